/*
 * Describes the device, the saves, the cloud and the program's speed as text for a report. The
 * functions only read: from preferences, storage, the performance counters and the optional
 * modules on TW, any of which may be absent. Parts that can't be read get a fallback text or
 * figure, so that one broken piece doesn't cost the player the rest of the report. Those that
 * return a list can leave their section out by returning an empty one.
 */
import { isRecord } from "../../basics/data";
import { num } from "../../basics/numbers";
import { type LibraryEntry, library } from "../../campaign/library/library";
import { type Counter, perf } from "../../campaign/live/diagnostics";
import { get } from "../../campaign/live/open";
import { snapshots } from "../../campaign/live/restore-points";
import { undoInfo } from "../../campaign/live/undo";
import { isDesktop } from "../../campaign/release";
import { webStore } from "../../campaign/saves/browser-store";
import { native } from "../../campaign/saves/native";
import { prefs } from "../../campaign/saves/preferences";
import { saving } from "../../campaign/saves/status";
import { store } from "../../campaign/saves/storage";
import { TW } from "../../tw";
import { errors } from "./errors";
import { clock, line } from "./line";

/** What the report says of this device and of how the program runs on it. */

declare module "../../dice/tumble" {
  interface Dice3d {
    /** Why the dice can't be drawn. */
    readonly error?: string;
    readonly lastRoll?: { frames: number; ms: number; worstMs: number; pixels: number };
  }
}

const LATEST_ACTIONS = 25;
/**
 * In milliseconds, like the times it is compared with.
 */
const TEN_MINUTES = 600_000;

export function display(): string {
  const { mode, dice3d, diceTheme, readAloud } = prefs.get();
  const why = TW.dice3d?.error ? `: ${TW.dice3d.error}` : "";
  // The reason is shown only while 3D dice are unavailable, which includes the case where the dice
  // module isn't there at all.
  const missing = TW.dice3d?.available ? "" : ` (3D unavailable${why})`;
  return line(
    `Display: ${mode} mode`,
    `dice ${dice3d ? diceTheme : "flat"}${missing}`,
    TW.voice && `voice ${readAloud ? "on" : "off"}`,
  );
}

/** The length of everything that this program keeps here. */
function stored(): number {
  // Adds up the lengths of the values under the program's own prefix; the keys themselves and
  // other entries of the store don't count.
  try {
    return store
      .keys()
      .filter((key) => key.startsWith("talewright."))
      .reduce((sum, key) => sum + (store.getItem(key)?.length ?? 0), 0);
  } catch {
    // Storage that refuses to be read counts as 0 KB, and the report goes on.
    return 0;
  }
}

export function saves(): string {
  const { ok, error } = saving.status;
  const failed = webStore.failed ? " (could not open the saved games this time)" : "";
  return line(
    `Save: ${ok ? "OK" : `PROBLEM — ${error}`}`,
    `Restore points ${snapshots().length}`,
    `Storage ${Math.round(stored() / 1024)} KB`,
    `ChatGPT updates applied ${get().meta.appliedUpdates.length}`,
    !isDesktop && `saves in ${webStore.backend}${failed}`,
  );
}

/**
 * A time that comes out as 0 reads "never". Others are rounded to whole minutes: 100,000 ms ago is
 * "2 min ago".
 */
const ago = (at: unknown): string =>
  num(at) ? `${Math.round((Date.now() - num(at)) / 60_000)} min ago` : "never";

/**
 * The order matters: a campaign deleted elsewhere may still have a version number, and must not be
 * reported as uploaded.
 */
function syncState({ cloud }: LibraryEntry): string {
  if (!isRecord(cloud)) return "not uploaded yet";
  if (cloud.gone) return "deleted elsewhere";
  if (!cloud.rev) return "not uploaded yet";
  const pending = cloud.pending ? ", upload not confirmed" : "";
  return `version ${cloud.rev}, ${ago(cloud.at)}${pending}`;
}

function campaignState(entry: LibraryEntry): string {
  // A placeholder has no day worth telling. The trim removes the space left behind when an entry
  // has a day but no time.
  const when = entry.placeholder ? "starter" : `Day ${entry.day || "?"} ${entry.time ?? ""}`.trim();
  const open = entry.id === library().active ? " (open)" : "";
  return `"${entry.name}" ${when}: ${syncState(entry)}${open}`;
}

export function cloud(): string[] {
  const account = TW.cloud;
  // Without the cloud module there is no line at all; signed out, there is one line and the
  // campaigns aren't listed.
  if (!account) return [];
  if (!account.signedIn()) return ["Cloud: signed out on this device"];
  const { status, error, lastSync } = account;
  const campaigns = library().campaigns.map(campaignState).join("; ");
  const why = error ? ` (${error})` : "";
  return [line(`Cloud: ${status}${why}`, `last synced ${ago(lastSync)}`, campaigns)];
}

/**
 * The average is 0 before the first measurement, where dividing would give NaN. A total of 90 ms
 * over 4 runs is shown as 23 ms.
 */
const timing = ({ n, total, max }: Counter, more = ""): string =>
  `avg ${n ? Math.round(total / n) : 0} ms (max ${Math.round(max)} ms${more})`;

export function performanceLine(): string {
  const { save, render, saveKB, longTasks } = perf;
  const dice = TW.dice3d?.lastRoll;
  const since = Date.now() - TEN_MINUTES;
  // Each long task is a pair of its time and its length; only those of the last ten minutes count,
  // and their lengths are kept.
  const freezes = longTasks.filter(([at]) => at > since).map(([, length]) => length);
  const worst = freezes.length ? ` (worst ${Math.max(...freezes)} ms)` : "";
  // Megapixels to one decimal: 2,073,600 pixels are 20.7 hundred-thousands, rounded to 21 and
  // shown as 2.1 MP.
  const thrown =
    dice &&
    `${dice.frames} frames in ${dice.ms} ms, worst frame ${dice.worstMs} ms, ${Math.round(dice.pixels / 100_000) / 10} MP`;
  return line(
    `Performance: save ${timing(save, `, ${saveKB} KB, ${save.n} saves`)}`,
    `screen redraw ${timing(render)}`,
    `last 3D roll ${thrown ?? "none"}`,
    `freezes over 50 ms in last 10 min: ${freezes.length}${worst}`,
    `undo memory ${Math.round(undoInfo().estimatedBytes / 1_048_576)} MB`,
  );
}

export function lastActions(): string[] {
  // The trail has its newest entry first, so the cut from the front keeps the latest 25.
  const actions = (TW.trail ?? [])
    .slice(0, LATEST_ACTIONS)
    .map(({ at, view, label }) => `${clock(at)}  [${view}] ${label}`);
  return [
    "",
    "--- Last actions (newest first) ---",
    ...(actions.length ? actions : ["(none this session)"]),
  ];
}

export function caughtErrors(): string[] {
  const lines = errors.map(({ at, msg }) => `${clock(at)}  ${msg}`);
  return ["", "--- Errors caught ---", ...(lines.length ? lines : ["none"]), ""];
}

export function desktop(): string[] {
  const bridge = native();
  // A browser has no bridge, and a bridge may lack this call; either way the section is left out.
  if (!bridge?.diagnostics) return [];
  const heading = "--- Desktop diagnostics (retained across restarts) ---";
  try {
    return [heading, JSON.stringify(bridge.diagnostics(), null, 2), ""];
  } catch {
    // Reached when the bridge throws or its answer can't be written as JSON; the heading stays, to
    // show that the section was tried.
    return [heading, "Desktop diagnostics unavailable", ""];
  }
}

function openedFrom(): string {
  if (isDesktop) return "desktop app";
  // A page opened from a file has no host to name.
  return location.protocol === "file:" ? "html file" : location.host;
}

export function device(): string[] {
  const touch = navigator.maxTouchPoints > 0 ? "yes" : "no";
  return [
    "--- Device ---",
    navigator.userAgent,
    line(
      `Viewport ${innerWidth}×${innerHeight} @${devicePixelRatio}x`,
      navigator.language,
      `touch ${touch}`,
      `opened from ${openedFrom()}`,
    ),
  ];
}
