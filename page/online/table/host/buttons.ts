/*
 * Turns a guest's button press into a call on the Game Master or the dice, after cutting and
 * converting the details that came with it. `press` handles a retry, free dice and manual rolls by
 * themselves; other presses are looked up in a table and need a turn that is the guest's to
 * settle. Free dice and manual rolls run through `asHero` with the guest's hero, so the guest must
 * have one by then.
 */
import { type Loose, own } from "../../../basics/data";
import { num, numberOrNull } from "../../../basics/numbers";
import { get } from "../../../campaign/live/open";
import type { GameMaster } from "../../../campaign/neighbours";
import { activeId, on } from "../../../rules/heroes/model";
import { TW } from "../../../tw";
import { record, text } from "../fields";
import { asHero } from "./keyboard";
import type { Guest } from "./table";

/* The Game Master's buttons that a guest may press, for their own hero only. */

const ID = text(60);
const ASKED = ["label", "skill", "ability", "save", "attack", "damage", "mode", "expr"] as const;
const MOST_DIFFICULT = 40;

/** Whether the reply is the guest's to settle. */
function isTheirs(gm: GameMaster, { heroId }: Guest, turnId: string): boolean {
  const state = get();
  const turn = state.saga.turns.find(({ id }) => id === turnId);
  const owner = gm.ownerOf(state, turn);
  // A turn that isn't found belongs to nobody. One with an owner is for that hero alone; one
  // without is open to any guest while `on` is false, and otherwise to the active hero only.
  return !!turn && (owner ? owner === heroId : !on(state) || activeId(state) === heroId);
}

function wantedRoll(given: unknown) {
  const asked = record(given);
  const told = ASKED.filter((field) => field in asked).map((field) => [
    field,
    // A weapon's damage is asked for by a yes.
    asked[field] === true || String(asked[field] ?? "").slice(0, 80),
  ]);
  // The difficulty is rounded and held between 0 and 40: 57.6 becomes 40 and -3 becomes 0. Without
  // a number the `dc` field is left out altogether.
  const dc = numberOrNull(asked.dc);
  const difficulty =
    dc === null ? {} : { dc: Math.min(MOST_DIFFICULT, Math.max(0, Math.round(dc))) };
  return { ...Object.fromEntries(told), ...difficulty };
}

/** Dice that a guest throws outside the story: they stand under that hero's name alone. */
function throwFor({ heroId }: Guest, { label, expr, mode, crit }: Loose): unknown {
  const { dice } = TW;
  const thrown = String(expr ?? "").slice(0, 80);
  if (!dice?.valid(thrown)) return undefined;
  const named = String(label ?? "")
    .replaceAll(":", " ")
    .slice(0, 80);
  const how = mode === "adv" || mode === "dis" ? mode : "normal";
  const options = { expr: thrown, mode: how, crit: crit === true, quiet: true } as const;
  // Whether the hero is lucky is looked up inside the callback, so that it is asked under `asHero`
  // like the roll itself, and only for a d20.
  const throwNow = () => {
    const lucky = /d20\b/i.test(thrown) && dice.hasLucky(get());
    return dice.roll({ ...options, lucky, ...(named && { label: named }) });
  };
  return asHero(heroId!, throwNow);
}

type Button = (gm: GameMaster, details: Loose, turnId: string) => unknown;

const OF_A_TURN: Readonly<Record<string, Button>> = {
  "send-rolls": (gm, _, turnId) => gm.sendRolls(turnId),
  "fix-books": (gm, { i, apply, amount }, turnId) =>
    gm.fixBooks(turnId, num(i), !!apply, numberOrNull(amount) ?? undefined),
  "fix-count": (gm, { itemId, kind }, turnId) =>
    gm.fixCount(turnId, ID(itemId), kind === "keep" ? "keep" : "set"),
  "fix-item": (gm, { itemId, kind }, turnId) => gm.fixItem(turnId, ID(itemId), ID(kind)),
  "apply-pending": (gm, _, turnId) => gm.applyPending(turnId),
  "dismiss-pending": (gm, _, turnId) => gm.dismissPending(turnId),
};

/** What a press ends in: done, or refused with a word. */
export interface Pressed {
  refused?: string;
  done?: unknown;
}

export function press(gm: GameMaster, guest: Guest, what: string, details: Loose): Pressed {
  // A retry needs a failed reply and an idle Game Master; otherwise the press quietly does
  // nothing.
  if (what === "retry") return { done: gm.error && !gm.busy ? gm.retry() : undefined };
  if (what === "dice") return { done: throwFor(guest, details) };
  if (what === "manual-roll") {
    const roll = wantedRoll(details.r);
    const sendNow = details.sendNow !== false;
    return { done: asHero(guest.heroId!, () => gm.manualRoll(roll, sendNow)) };
  }
  const button = own(OF_A_TURN, what);
  // An unknown button gives neither `done` nor `refused`.
  if (!button) return {};
  const turnId = ID(details.turnId);
  if (!isTheirs(gm, guest, turnId)) return { refused: "That belongs to another hero." };
  return { done: button(gm, details, turnId) };
}
