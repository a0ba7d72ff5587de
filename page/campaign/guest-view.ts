import { clone } from "../basics/data";
import { TW } from "../tw";
import { emit } from "./events";
import { shelf } from "./library";
import { openActive } from "./loading";
import { migrate } from "./migrate";
import { get, open, setState } from "./open";
import type { CampaignState } from "./record";
import { cancelSave, flushSave, persistSoon } from "./saves";
import { saving } from "./status";
import { clearUndo } from "./undo";

/** The player's own campaign, kept here when the disk refused it before the visit. */
let unsaved: { id: string; state: CampaignState } | null = null;

export function isRemote(): boolean {
  return open.remote;
}

/** Writes the own campaign, or keeps it in memory when that isn't possible. */
function keepOwn(): void {
  flushSave();
  const id = shelf.library.active;
  const written = saving.status.ok && !saving.paused;
  unsaved = written ? null : { id, state: get() };
  clearUndo();
}

/** Shows a friend's campaign in place of the own one; nothing of it is saved on this device. */
export function enterRemote(campaign: CampaignState, heroId = ""): void {
  if (!open.remote) keepOwn();
  cancelSave();
  const shown = migrate(clone(campaign));
  open.remote = true;
  const { party } = TW;
  if (heroId && party?.on(shown) && party.hero(shown, heroId)) party.switchTo(shown, heroId);
  setState(shown);
  open.version += 1;
  emit("remote");
}

/** Ends the visit: the player's own campaign comes back as it was. */
export function leaveRemote(): void {
  if (!open.remote) return;
  open.remote = false;
  openActive();
  const kept = unsaved;
  unsaved = null;
  if (kept && kept.id === shelf.library.active) {
    setState(kept.state);
    persistSoon();
  }
  emit("switch");
}
