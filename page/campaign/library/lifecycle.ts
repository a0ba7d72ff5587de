import { isRecord } from "../../basics/data";
import { clamp, num } from "../../basics/numbers";
import { Refusal } from "../../basics/refusal";
import { TW } from "../../tw";
import { carryChapters } from "../chapters/carry";
import { emit } from "../live/events";
import { open, stateText, touched } from "../live/open";
import { keepName } from "../live/undo";
import { migrate } from "../migrate";
import type { CampaignState } from "../record";
import { campaignKey, deletedKey, pointIndexKey } from "../saves/keys";
import { isUnsaved, persist } from "../saves/saves";
import { saving, wasRefused } from "../saves/status";
import { awaitText, discard, isStored, store } from "../saves/storage";
import {
  addEntry,
  entryOf,
  type LibraryEntry,
  newCampaignId,
  STARTER_ID,
  saveLibrary,
  shelf,
  starterEntry,
} from "./library";
import { openActive } from "./loading";
import { isUntouchedStarter } from "./starter";
import { newUid } from "./uid";

const WIZARD_AFTER_MS = 300;

/** True for the player's own campaign on screen: a friend's campaign there is never written. */
export function isOnScreen(id: string): boolean {
  return id === shelf.library.active && !open.remote;
}

/** A campaign's text: the open one from memory, another one as stored. */
export function campaignJSON(id: string): string | null {
  return isOnScreen(id) ? stateText() : store.getItem(campaignKey(id));
}

/** Leaving a campaign that is written already must not come in another window's way. */
function isWritten(): boolean {
  try {
    return !isUnsaved() && !wasRefused() && stateText() === store.getItem(open.key);
  } catch {
    return false;
  }
}

export function switchCampaign(id: string): boolean {
  if (open.remote) {
    TW.ui?.toast(
      "You are in a friend's game. Leave it first (Friends → Leave) to open your own campaigns.",
      "bad",
    );
    return false;
  }
  if (!entryOf(id) || id === shelf.library.active) return false;
  awaitText(campaignKey(id));
  if (!saving.paused && !isWritten() && !persist()) {
    TW.ui?.toast(
      "This campaign could not be saved, so it stays open. Free some space or back it up (Settings → Saves & backups), then try again.",
      "bad",
      { ms: 8000 },
    );
    return false;
  }
  shelf.library.active = id;
  openActive();
  emit("switch");
  return true;
}

export function isUntouched({ id }: LibraryEntry): boolean {
  try {
    const text = campaignJSON(id);
    return !text || isUntouchedStarter(text);
  } catch {
    // Who knows what a save holds that can't be read.
    return false;
  }
}

/** Starters give way to real campaigns: an untouched one goes, a played one stays as such. */
function tidyPlaceholders(keep: string): void {
  const { library } = shelf;
  const before = library.campaigns.length;
  library.campaigns = library.campaigns.filter((entry) => {
    if (!entry.placeholder || entry.id === keep) return true;
    if (!isUntouched(entry)) {
      delete entry.placeholder;
      return true;
    }
    discard(campaignKey(entry.id));
    return false;
  });
  saveLibrary();
  if (library.campaigns.length !== before) emit("switch");
}

/** Stores, lists and opens a new campaign. */
export function addCampaign(state: CampaignState): string {
  // A file may hold anything there: the id would be lost on it.
  if (!isRecord(state.campaign)) Object.assign(state, { campaign: {} });
  const { id: from } = state.campaign;
  const id = newCampaignId(state.campaign.name);
  Object.assign(state.campaign, { id, created: new Date().toISOString(), uid: newUid() });
  const migrated = migrate(state);
  store.setItem(campaignKey(id), JSON.stringify(migrated));
  addEntry(migrated);
  saveLibrary();
  carryChapters(from, migrated).catch(() => {
    const text = `The oldest story of “${migrated.campaign.name}” could not be stored: there is no room for it. It is still in the campaign that this is a copy of.`;
    TW.ui?.toast(text, "bad", { ms: 8000 });
  });
  if (switchCampaign(id)) tidyPlaceholders(id);
  return id;
}

export function duplicateCampaign(id: string): string | null {
  const text = campaignJSON(id);
  if (!text) return null;
  return addCopy(JSON.parse(text));
}

/** Adds and opens a campaign that was one before, under a name that says so. */
export function addCopy(state: CampaignState): string {
  const copy = migrate(state);
  copy.campaign.name = `${copy.campaign.name} (copy)`;
  return addCampaign(copy);
}

function renamed(text: string, name: string): string {
  const state = JSON.parse(text) as CampaignState;
  // The oldest saves have no such record.
  return JSON.stringify({ ...state, campaign: { ...state.campaign, name } });
}

export function renameCampaign(id: string, name: string): boolean {
  const entry = entryOf(id);
  const next = String(name ?? "").trim();
  if (!entry || !next) return false;
  const refused = "The campaign name could not be saved. Its name has not changed.";
  if (isOnScreen(id)) {
    const { campaign } = open.state;
    const before = campaign.name;
    campaign.name = next;
    const written = persist();
    if (!written) campaign.name = before;
    touched();
    if (!written) throw new Refusal(refused);
    keepName(next);
  } else {
    const text = store.getItem(campaignKey(id));
    if (!text) throw new Refusal("That campaign save is missing.");
    try {
      // Played on in another window meanwhile, it is that state which gets the name.
      store.setItem(
        campaignKey(id),
        renamed(text, next),
        (theirs) => theirs && renamed(theirs, next),
      );
    } catch {
      throw new Refusal(refused);
    }
  }
  entry.name = next;
  saveLibrary();
  emit("library");
  return true;
}

export function moveCampaign(id: string, position: number): boolean {
  const { campaigns } = shelf.library;
  const from = campaigns.findIndex((entry) => entry.id === id);
  const to = clamp(Math.round(num(position)), 0, campaigns.length - 1);
  if (from < 0 || from === to) return false;
  campaigns.splice(to, 0, ...campaigns.splice(from, 1));
  saveLibrary();
  emit("library");
  return true;
}

/** Copies the last state of a campaign and the index of its restore points; gives the key. */
function keepCopy(id: string): string | undefined {
  const text = saving.paused || !isOnScreen(id) ? store.getItem(campaignKey(id)) : stateText();
  if (!text) return undefined;
  const copy = deletedKey(id, isStored);
  try {
    store.setItem(copy, text);
    const points = store.getItem(pointIndexKey(campaignKey(id)));
    if (points) store.setItem(pointIndexKey(copy), points);
  } catch {
    throw new Refusal(
      "Could not keep the recovery copy. The campaign was not deleted. Export a backup and free storage, then try again.",
    );
  }
  return copy;
}

export function deleteCampaign(id: string): void {
  if (!entryOf(id)) throw new Refusal("That campaign is no longer in the library.");
  const key = campaignKey(id);
  const next = shelf.library.campaigns.find((entry) => entry.id !== id);
  if (next) awaitText(campaignKey(next.id));
  const copy = keepCopy(id);
  try {
    store.removeItem(key, copy);
  } catch {
    throw new Refusal("Could not remove the campaign file. It remains in the library.");
  }
  // Left behind, the next campaign of this name would show these points as its own.
  discard(pointIndexKey(key), copy && pointIndexKey(copy));
  const { library } = shelf;
  const wasOpen = id === library.active;
  library.campaigns = library.campaigns.filter((entry) => entry.id !== id);
  const emptied = library.campaigns.length === 0;
  if (emptied) {
    library.campaigns.push(starterEntry(id === STARTER_ID ? `${STARTER_ID}-2` : STARTER_ID));
    shelf.firstRun = true;
  }
  if (wasOpen || emptied) {
    library.active = library.campaigns[0]!.id;
    openActive();
  }
  saveLibrary();
  emit("switch");
  const wizard = TW.campaigns?.wizard;
  if (emptied && wizard) {
    shelf.firstRun = false;
    setTimeout(wizard, WIZARD_AFTER_MS);
  }
}

/** A fresh device opens the first campaign that the account brought. */
export function openArrived(id: string): boolean {
  const active = entryOf(shelf.library.active);
  if (!active?.placeholder || !isUntouched(active) || !entryOf(id)) return false;
  if (!switchCampaign(id)) return false;
  tidyPlaceholders(id);
  return true;
}
