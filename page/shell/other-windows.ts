import { leaveDeleted, tellMoved } from "../campaign/library/following";
import { entryOf, shelf } from "../campaign/library/library";
import { onChange } from "../campaign/live/events";
import { webStore } from "../campaign/saves/browser-store";
import { PREFERENCES_KEY } from "../campaign/saves/keys";
import { prefs } from "../campaign/saves/preferences";

/**
 * The windows tell each other what they write. One that slept, or a browser without that
 * word, asks the database when the player comes back to it and when a campaign is opened.
 */
async function catchUp(): Promise<void> {
  try {
    await webStore.catchUp?.();
  } catch {
    // A database that doesn't answer now is asked again the next time.
  }
  leaveDeleted();
  if (document.hasFocus()) tellMoved();
}

export function followOtherWindows(): void {
  for (const event of ["focus", "pageshow"]) window.addEventListener(event, catchUp);
  document.addEventListener("visibilitychange", () => {
    if (!document.hidden) void catchUp();
  });
  onChange((reason) => {
    const isGone = reason === "library" && !entryOf(shelf.library.active);
    if (reason === "switch" || isGone) void catchUp();
  });
  window.addEventListener("storage", ({ key }) => {
    if (key === PREFERENCES_KEY) prefs.follow();
    else if (key) webStore.hear?.(key);
  });
}
