import { shelf } from "../campaign/library/library";
import { reopen } from "../campaign/library/loading";
import { open, version } from "../campaign/live/open";
import { webStore } from "../campaign/saves/browser-store";
import { copyKey, LIBRARY_KEY } from "../campaign/saves/keys";
import { isUnsaved } from "../campaign/saves/saves";
import { saving } from "../campaign/saves/status";
import { store } from "../campaign/saves/storage";
import { toast } from "../kit/notices";
import { TW } from "../tw";

/**
 * A window that was left open knows nothing of what was played in another one since: its next
 * save would write over it. So it looks when the player comes back to it.
 */
async function catchUp(): Promise<void> {
  if (open.remote || saving.paused || TW.gm?.busy) return;
  const { key } = open;
  const before = isUnsaved() ? undefined : version();
  const theirs = await webStore.newer?.(key);
  const list = await webStore.newer?.(LIBRARY_KEY);
  if (!theirs || open.key !== key) return;
  if (version() !== before) {
    // The player has gone on here already: what was played there is kept beside it.
    store.setItem(copyKey(shelf.library.active), theirs);
    return;
  }
  store.setItem(key, theirs);
  if (list) store.setItem(LIBRARY_KEY, list);
  reopen();
  toast("This campaign went on in another window: here is its newest state.", "good");
}

export function followOtherWindows(): void {
  window.addEventListener("focus", () => {
    // A database that doesn't answer now is asked again the next time.
    catchUp().catch(() => {});
  });
}
