/*
 * Carries out what the buttons of the alerts offer. A button is known by a key, either a name or a
 * name and a record's id joined by a colon, which actionOf takes apart. isReady tells whether to
 * offer the button, and onAlert runs the action once it is pressed. Some actions deal with
 * unreadable saves and kept copies; those of play are passed on to TW.flows.
 */
import { isKeyOf } from "../basics/data";
import { openKeptCopy } from "../campaign/library/kept-copies";
import type { Flows } from "../campaign/neighbours";
import { resumeSaving } from "../campaign/saves/saves";
import { saving } from "../campaign/saves/status";
import { noteTold } from "../campaign/saves/untold";
import { confirm } from "../kit/dialogs";
import { download } from "../kit/files";
import { refuse } from "../kit/notices";
import { visibleViews } from "../kit/views";
import { noteReplacedRead, noteVersionsRead } from "../online/sync/records-here";
import { encounters } from "../rules/combat";
import { TW } from "../tw";
import { loadAnew } from "./rest";

interface AlertAction {
  run(id: string): unknown;
  /** Without it the alert shows no button for the action. */
  isReady?(): boolean;
}

/** An action of play. */
const play = (run: (flows: Flows, id: string) => unknown): AlertAction => ({
  // TW.flows is read when the button is pressed, not when the table is built, so the flows may be
  // registered later. Without them the press does nothing.
  run: (id) => TW.flows && run(TW.flows, id),
});

async function goOn(): Promise<void> {
  // The copy is mentioned only if the load error names a backupKey; with null the text starts at
  // the advice to download.
  const parked = saving.loadError?.backupKey
    ? "A copy of the unreadable save stays parked in this browser, "
    : "";
  const text = `${parked}Download the unreadable save first if you want to try to rescue it.`;
  // Saving stays paused unless the player confirms.
  if (await confirm("Continue with workbook data?", text, "Continue")) resumeSaving();
}

function noteSeen(copy: string): void {
  noteTold(copy);
  TW.render?.();
}

function noteRead(copy: string): void {
  noteReplacedRead(copy);
  TW.render?.();
}

/**
 * The copy is noted only after it has opened. If opening throws, the player gets the refusal and
 * the copy isn't marked as seen. The second parameter chooses which record of seen copies is kept.
 */
function openCopy(copy: string, note = noteSeen): void {
  try {
    openKeptCopy(copy);
    note(copy);
  } catch (error) {
    refuse(error, "The copy could not be opened.");
  }
}

function keepVersions(id: string): void {
  noteVersionsRead(id);
  TW.render?.();
}

async function openVersion(id: string): Promise<void> {
  // The versions count as read only when the campaign did open; a false result or a missing
  // openCampaign leaves them as they were.
  if (await TW.openCampaign?.(id)) keepVersions(id);
}

/**
 * The satisfies clause checks each entry but keeps the exact names, from which AlertKey is made.
 * An action that works on a record also has to be named in the second half of that type.
 */
const ACTIONS = {
  rest: { run: loadAnew },
  downloadBad: {
    // A file that the disk refused to read has no text to save.
    isReady: () => !!saving.loadError?.raw,
    run: () =>
      download(
        `talewright-UNREADABLE-${Date.now()}.json`,
        saving.loadError?.raw ?? "",
        "text/plain",
      ),
  },
  resume: { run: goOn },
  openCopy: { run: (copy) => openCopy(copy) },
  leaveCopy: { run: noteSeen },
  openReplaced: { run: (copy) => openCopy(copy, noteRead) },
  leaveReplaced: { run: noteRead },
  openVersion: { run: openVersion },
  keepVersions: { run: keepVersions },
  deathSave: play((flows) => flows.deathSave()),
  heal: play((flows) => flows.hp("heal")),
  defeat: play((flows) => flows.defeat()),
  raise: play((flows) => flows.raise()),
  wind: play((flows) => flows.secondWind()),
  short: play((flows) => flows.shortRest()),
  hitDice: play((flows) => flows.hitDice()),
  levelUp: play((flows) => flows.levelUp()),
  recover: play((flows, id) => flows.recoverCache(id)),
  inv: {
    // The button is left out while the inventory isn't among the visible views.
    isReady: () => visibleViews().some(({ id }) => id === "inventory"),
    run: () => TW.go?.("inventory"),
  },
  review: { run: (id) => encounters.review?.(id) },
} as const satisfies Record<string, AlertAction>;

/** An action, or an action and the record it is for. */
export type AlertKey =
  | keyof typeof ACTIONS
  | `${"recover" | "review" | "openCopy" | "leaveCopy" | "openReplaced" | "leaveReplaced" | "openVersion" | "keepVersions"}:${string}`;

function actionOf(key: string): [action: AlertAction | undefined, id: string] {
  // Only the first colon separates: "openCopy:a:b" gives the name openCopy and the id "a:b", and
  // "heal" gives an empty id. A name that isn't in the table gives no action.
  const [name = "", ...rest] = key.split(":");
  return [isKeyOf(ACTIONS, name) ? ACTIONS[name] : undefined, rest.join(":")];
}

export function isReady(key: AlertKey): boolean {
  const [action] = actionOf(key);
  // An action without a check of its own counts as ready. A false from the check stays false,
  // since ?? replaces only null and undefined.
  return action?.isReady?.() ?? true;
}

/**
 * Takes any string, and a key without an action does nothing. It doesn't ask isReady again.
 */
export function onAlert(key: string): void {
  const [action, id] = actionOf(key);
  action?.run(id);
}
