import { isRecord, parsed } from "../../basics/data";
import { TW } from "../../tw";
import { emit } from "../live/events";
import { open } from "../live/open";
import { recordIn } from "../migrate/stored";
import type { CampaignState } from "../record";
import { DELETED, idOfKey, LIBRARY_KEY } from "../saves/keys";
import { saving } from "../saves/status";
import { discard, store } from "../saves/storage";
import { noteUntold } from "../saves/untold";
import { entryOf, followLibrary, shelf } from "./library";
import { addCampaign } from "./lifecycle";
import { openActive, openNewest } from "./loading";
import { isUntouchedStarter } from "./starter";

/** True until the player has read that the campaign went on elsewhere. */
let hasMoved = false;

/** Another window wrote what this one shows: the list of campaigns, or the open one. */
export function textChanged(key: string): void {
  if (!open.key) return;
  if (key === LIBRARY_KEY) {
    followLibrary();
    emit("library");
  } else if (key === open.key && !open.remote) {
    hasMoved = openNewest() || hasMoved;
  }
}

/** The open campaign was deleted in another window: the first of the others takes its place. */
export function leaveDeleted(): void {
  const { library } = shelf;
  if (open.remote || entryOf(library.active) || !library.campaigns[0]) return;
  const copies = `${DELETED}${library.active}.`;
  library.active = library.campaigns[0].id;
  openActive();
  emit("switch");
  // An untouched starter only made room for a real campaign.
  if (!store.keys().some((key) => key.startsWith(copies))) return;
  TW.ui?.toast("That campaign was deleted in another window. A copy of it is kept.");
}

/** For a player who comes back to this window. */
export function tellMoved(): void {
  if (!hasMoved) return;
  hasMoved = false;
  TW.ui?.toast("This campaign went on in another window: here is its newest state.", "good");
}

const uidOf = (text: string | null): unknown => {
  const state = parsed(text);
  return isRecord(state) ? recordIn(state, "campaign").uid : undefined;
};

/** What was written here lost its place to another window's text and is kept under this key. */
export function copyKept(copy: string, key: string): void {
  const id = idOfKey(key);
  const text = store.getItem(copy);
  if (!id || !text || saving.copies.includes(copy)) return;
  if (isUntouchedStarter(text)) {
    discard(copy);
    return;
  }
  const theirs = store.getItem(key);
  if (open.key && theirs && uidOf(text) !== uidOf(theirs)) {
    // Not the same campaign: two windows gave new ones the same name at the same moment.
    addCampaign(parsed(text) as CampaignState);
    discard(copy);
    return;
  }
  noteUntold(copy);
  // Found while the page starts, it is shown with the first drawing.
  if (open.key) emit("save");
}
