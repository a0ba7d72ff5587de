import { onChange as onCampaign } from "../../campaign/live/events";
import { isRemote } from "../../campaign/live/guest-view";
import { get } from "../../campaign/live/open";
import type { CampaignState } from "../../campaign/record";
import { server, whenProbed } from "../server";
import { onChange as onAccount, session, signedIn } from "../session";
import { sync, whenSynced } from "./sync";

const AFTER_CHANGE_MS = 20_000;
/** A step of weight goes out at once: the player may take up another device next. */
const AFTER_WEIGHT_MS = 1000;
const AFTER_START_MS = 1500;
const EVERY_MS = 300_000;
/** A window that the player comes back to syncs when the last time is longer ago than this. */
const BACK_MS = 5000;
/** Another device may have played in the meantime: the next move asks first. */
const STALE_MS = 60_000;
/** No move waits longer for a slow line. */
const MOST_WAIT_MS = 4000;

let afterChange: ReturnType<typeof setTimeout> | undefined;
let isWeighty = false;
let known = "";

/** What a player would miss first on another device: a level, a reply, a fight's end. */
function weight({ campaign, character, combat, saga }: CampaignState): string {
  const reply = saga.turns.findLast(({ role }) => role === "gm")?.id;
  return [campaign.id, character.level, combat.active, reply].join();
}

function now(): void {
  if (!signedIn()) return;
  isWeighty = false;
  known = weight(get());
  void sync();
}

onCampaign((reason) => {
  if (reason === "remote" || !signedIn() || isRemote()) return;
  const next = weight(get());
  isWeighty ||= next !== known;
  known = next;
  clearTimeout(afterChange);
  afterChange = setTimeout(now, isWeighty ? AFTER_WEIGHT_MS : AFTER_CHANGE_MS);
});

/** Under way since this device came forward: until it is done, another one may be further. */
let comingForward: Promise<unknown> | undefined;
/** When a move last waited: a server that fails must not hold up every one. */
let lastWait = 0;

function comeForward(first: Promise<unknown> = whenSynced()): void {
  const asking = first.then(now).then(whenSynced);
  comingForward = asking;
  void asking.then(() => {
    if (comingForward === asking) comingForward = undefined;
  });
}

/**
 * Done when this device has what the others have played, or the line is too slow to wait for;
 * nothing when it has that already.
 */
export function newest(): Promise<unknown> | undefined {
  if (!signedIn() || !server() || isRemote() || session.status === "offline") return undefined;
  if (!comingForward && Date.now() - Math.max(session.lastSync, lastWait) > STALE_MS) comeForward();
  if (!comingForward) return undefined;
  const late = new Promise((done) => setTimeout(done, MOST_WAIT_MS));
  return Promise.race([comingForward, late]).then(() => {
    comingForward = undefined;
    lastWait = Date.now();
  });
}

let user = session.user?.id;

/** Whoever signs in finds their campaigns. */
onAccount(() => {
  const next = signedIn() ? session.user?.id : undefined;
  if (next === user) return;
  user = next;
  if (next) comeForward();
});

setInterval(now, EVERY_MS);
globalThis.addEventListener?.("online", now);
globalThis.addEventListener?.("focus", () => {
  if (Date.now() - session.lastSync > BACK_MS) comeForward();
});
globalThis.document?.addEventListener?.("visibilitychange", () => {
  if (!document.hidden) return comeForward();
  // Put away, the page may not live to see its timer.
  clearTimeout(afterChange);
  now();
});

/** Called once the page is ready. */
export function firstSync(): void {
  comeForward(whenProbed().then(() => new Promise((done) => setTimeout(done, AFTER_START_MS))));
}
