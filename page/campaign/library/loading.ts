import { wordsOf } from "../../basics/report";
import { emit } from "../live/events";
import { get, open, setState } from "../live/open";
import { clearUndo } from "../live/undo";
import { admit, migrate } from "../migrate";
import type { CampaignState } from "../record";
import { campaignKey, FIRST_ID, OLD_SAVE_KEY } from "../saves/keys";
import { cancelSave, persist } from "../saves/saves";
import { notePaused, noteSaved, saving } from "../saves/status";
import { park, readAgain } from "../saves/storage";
import {
  entryOf,
  type LibraryEntry,
  loadLibrary,
  refreshEntry,
  saveLibrary,
  shelf,
} from "./library";
import { freshState } from "./starter";

/** Keeps a copy of an unusable save; the save itself is never written over. */
function refuse(key: string, raw: string, message: string): void {
  saving.loadError = { message, backupKey: park(key, raw), raw };
}

/** The first campaign stays in the old single save until it could be copied. */
function storedText(key: string): string | null {
  return readAgain(key) || (key === campaignKey(FIRST_ID) ? readAgain(OLD_SAVE_KEY) : null);
}

/** The stored campaign; nothing when there is none or when it can't be used. */
function storedState(key: string): { state?: CampaignState; stored: boolean } {
  let text: string | null;
  try {
    text = storedText(key);
  } catch (error) {
    const message = `${wordsOf(error)}. Nothing was changed; close the app and check the save folder`;
    saving.loadError = { message, backupKey: null, raw: "" };
    return { stored: true };
  }
  if (!text) return { stored: false };
  try {
    const state = JSON.parse(text) as CampaignState;
    const problems = admit(state);
    if (problems.length) refuse(key, text, problems.join("; "));
    else return { state, stored: true };
  } catch (error) {
    refuse(key, text, wordsOf(error));
  }
  return { stored: true };
}

/** Opens the library's active campaign; an unusable save pauses saving and shows a fresh one. */
function loadActive(): void {
  cancelSave();
  // Nothing of the campaign before can be undone into this one.
  clearUndo();
  const { active } = shelf.library;
  open.key = campaignKey(active);
  saving.paused = false;
  saving.loadError = null;
  noteSaved(null);
  const { state, stored } = storedState(open.key);
  saving.paused = saving.loadError !== null;
  const entry: LibraryEntry = entryOf(active) ?? { id: active };
  const next = state ?? migrate(freshState(entry));
  next.campaign.id = active;
  setState(next);
  if (saving.paused) notePaused();
  else if (!stored) persist();
  refreshEntry(next);
  saveLibrary();
}

/** Opens another campaign in place of the one in memory. */
export function openActive(): void {
  loadActive();
  open.version += 1;
}

/** Start-up: the library, then the campaign that was open last. */
export function load(): CampaignState {
  loadLibrary();
  loadActive();
  return get();
}

/** Takes the campaign and the list from the store again: another window has written them. */
export function reopen(): void {
  const { active } = shelf.library;
  loadLibrary();
  if (entryOf(active)) shelf.library.active = active;
  openActive();
  emit("switch");
}
