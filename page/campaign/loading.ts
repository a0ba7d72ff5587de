import { wordsOf } from "../basics/report";
import { campaignKey, unreadableKey } from "./keys";
import {
  entryOf,
  type LibraryEntry,
  loadLibrary,
  refreshEntry,
  saveLibrary,
  shelf,
} from "./library";
import { migrate, validateSave } from "./migrate";
import { get, open, setState } from "./open";
import type { CampaignState } from "./record";
import { cancelSave, persist } from "./saves";
import { freshState } from "./starter";
import { notePaused, resetStatus, saving } from "./status";
import { readAgain, store } from "./storage";
import { clearUndo } from "./undo";

/** Parks the text of an unusable save; the save itself is never written over. */
function park(key: string, raw: string, message: string): void {
  let backupKey: string | null = unreadableKey(key);
  try {
    store.setItem(backupKey, raw);
  } catch {
    backupKey = null;
  }
  saving.loadError = { message, backupKey, raw };
}

/** The stored campaign; nothing when there is none or when it can't be used. */
function storedState(key: string): { state?: CampaignState; stored: boolean } {
  let text: string | null;
  try {
    text = readAgain(key);
  } catch (error) {
    const message = `${wordsOf(error)}. Nothing was changed; close the app and check the save folder`;
    saving.loadError = { message, backupKey: null, raw: "" };
    return { stored: true };
  }
  if (!text) return { stored: false };
  try {
    const state = JSON.parse(text) as CampaignState;
    const problems = validateSave(state);
    if (problems.length) park(key, text, problems.join("; "));
    else return { state: migrate(state), stored: true };
  } catch (error) {
    park(key, text, wordsOf(error));
  }
  return { stored: true };
}

/** Opens the library's active campaign; an unusable save pauses saving and shows a fresh one. */
export function loadActive(): void {
  cancelSave();
  // Nothing of the campaign before can be undone into this one.
  clearUndo();
  const { active } = shelf.library;
  open.key = campaignKey(active);
  saving.paused = false;
  saving.loadError = null;
  resetStatus();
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
