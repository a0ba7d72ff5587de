import { native } from "../../campaign/saves/native";
import { prefs } from "../../campaign/saves/preferences";
import { toast } from "../../kit/notices";
import { TW } from "../../tw";

declare module "../../campaign/saves/preference-defaults" {
  interface Preferences {
    /** Whether full screen was last on: the desktop's window opens so again. */
    fullScreen?: boolean;
  }
}

const SETTLED_MS = 120;
const REFUSED = "This browser did not allow full screen. Press F11 instead.";

const desktop = native()?.window;
/** What the desktop's window told last. */
let reported = false;

export function isFull(): boolean {
  return desktop ? reported : document.fullscreenElement !== null;
}

/** Keeps the new state, and draws the page again once the window has its new size. */
function settle(): void {
  if (isFull() !== (prefs.get().fullScreen ?? false)) prefs.set({ fullScreen: isFull() });
  setTimeout(() => TW.render?.(), SETTLED_MS);
}

function note(on: boolean): void {
  reported = on;
  settle();
}

async function askBrowser(on: boolean): Promise<void> {
  if (on === isFull()) return;
  try {
    await (on ? document.documentElement.requestFullscreen() : document.exitFullscreen());
  } catch {
    toast(REFUSED, "bad");
  }
}

/** Goes into or out of full screen, by itself into the other state; gives the new one. */
export async function fullScreen(on = !isFull()): Promise<boolean> {
  if (!desktop) await askBrowser(on);
  // Without an answer nothing is lost: F11 of the window's own menu still works.
  else await desktop.fullScreen(on).then(note, () => {});
  return isFull();
}

function leaveWithEscape({ key }: KeyboardEvent): void {
  const isFree = !document.querySelector(".modal-back");
  if (key === "Escape" && reported && isFree) void fullScreen(false);
}

if (desktop) {
  desktop.onFullScreen(note);
  document.addEventListener("keydown", leaveWithEscape);
  if (prefs.get().fullScreen) void fullScreen(true);
} else {
  document.addEventListener("fullscreenchange", settle);
}
