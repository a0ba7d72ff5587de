import { wordsOf } from "../../basics/report";
import { emit } from "../live/events";
import { get, open, setState } from "../live/open";
import { clearUndo } from "../live/undo";
import { admit, migrate } from "../migrate";
import type { CampaignState } from "../record";
import { campaignKey, FIRST_ID, OLD_SAVE_KEY } from "../saves/keys";
import { cancelSave, persist, save } from "../saves/saves";
import { notePaused, noteSaved, saving } from "../saves/status";
import { park, readAgain, store } from "../saves/storage";
import { recallUntold } from "../saves/untold";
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
  return { state: usable(key, text), stored: true };
}

/** The campaign in a stored text; nothing when it can't be used, which is told and kept. */
function usable(key: string, text: string): CampaignState | undefined {
  try {
    const state = JSON.parse(text) as CampaignState;
    const problems = admit(state);
    if (!problems.length) return state;
    refuse(key, text, problems.join("; "));
  } catch (error) {
    refuse(key, text, wordsOf(error));
  }
  return undefined;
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
  recallUntold();
  loadActive();
  return get();
}

/**
 * Takes the open campaign from the store again: another window has played on. When its text
 * can't be used, what is on screen is the last good state: it stays, and is written again.
 */
export function openNewest(): boolean {
  const text = store.getItem(open.key);
  if (!text) return false;
  const state = usable(open.key, text);
  if (!state) {
    // Without a copy of the unreadable text, it is the player who says what becomes of it.
    saving.paused = !saving.loadError?.backupKey;
    if (!saving.paused) saving.loadError = null;
    save();
    return false;
  }
  saving.loadError = null;
  cancelSave();
  clearUndo();
  saving.paused = false;
  noteSaved(null);
  state.campaign.id = shelf.library.active;
  setState(state);
  open.version += 1;
  refreshEntry(state);
  emit("replace");
  return true;
}
