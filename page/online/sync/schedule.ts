import { onChange as onCampaign } from "../../campaign/live/events";
import { isRemote } from "../../campaign/live/guest-view";
import { whenProbed } from "../server";
import { onChange as onAccount, session, signedIn } from "../session";
import { sync } from "./sync";

const AFTER_CHANGE_MS = 20_000;
const AFTER_START_MS = 1500;
const EVERY_MS = 300_000;
/** A window that the player comes back to syncs when the last time is longer ago than this. */
const STALE_MS = 60_000;

let afterChange: ReturnType<typeof setTimeout> | undefined;

function now(): void {
  if (signedIn()) void sync();
}

onCampaign((reason) => {
  if (reason === "remote" || !signedIn() || isRemote()) return;
  clearTimeout(afterChange);
  afterChange = setTimeout(now, AFTER_CHANGE_MS);
});

let user = session.user?.id;

/** Whoever signs in finds their campaigns. */
onAccount(() => {
  const next = signedIn() ? session.user?.id : undefined;
  if (next === user) return;
  user = next;
  now();
});

setInterval(now, EVERY_MS);
globalThis.addEventListener?.("online", now);
globalThis.addEventListener?.("focus", () => {
  if (Date.now() - session.lastSync > STALE_MS) now();
});
globalThis.document?.addEventListener?.("visibilitychange", () => {
  // Put away, the page may not live to see its timer.
  if (document.hidden) clearTimeout(afterChange);
  now();
});

/** Called once the page is ready. */
export function firstSync(): void {
  void whenProbed().then(() => setTimeout(now, AFTER_START_MS));
}
