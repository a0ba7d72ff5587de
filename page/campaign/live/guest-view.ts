import { clone } from "../../basics/data";
import { TW } from "../../tw";
import { shelf } from "../library/library";
import { openActive } from "../library/loading";
import { migrate } from "../migrate";
import type { CampaignState } from "../record";
import { flushSave, persistSoon } from "../saves/saves";
import { saving } from "../saves/status";
import { emit } from "./events";
import { get, open, setState } from "./open";
import { clearUndo } from "./undo";

/** The player's own campaign, kept here when it could not be written before the visit. */
let unsaved: { id: string; state: CampaignState; wasPaused: boolean } | null = null;

export function isRemote(): boolean {
  return open.remote;
}

/** Writes the own campaign, or keeps it in memory when that isn't possible. */
function keepOwn(): void {
  flushSave();
  const { paused, status } = saving;
  const written = status.ok && !paused;
  unsaved = written ? null : { id: shelf.library.active, state: get(), wasPaused: paused };
  clearUndo();
}

/** Shows a friend's campaign in place of the own one; nothing of it is saved on this device. */
export function enterRemote(campaign: CampaignState, heroId = ""): void {
  const shown = migrate(clone(campaign));
  const { party } = TW;
  if (party?.on(shown)) party.switchTo(shown, heroId);
  if (!open.remote) keepOwn();
  open.remote = true;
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
  // A save that can be read by now is the campaign: what stood in for it must not replace it.
  const isNewest = kept && (saving.paused || !kept.wasPaused);
  if (isNewest && kept.id === shelf.library.active) {
    setState(kept.state);
    persistSoon();
  }
  emit("switch");
}
