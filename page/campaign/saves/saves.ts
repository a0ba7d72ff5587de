import { TW } from "../../tw";
import { refreshEntry, saveLibrary } from "../library/library";
import { perf, perfNote } from "../live/diagnostics";
import { type ChangeReason, emit } from "../live/events";
import { open, stampedText, touched } from "../live/open";
import { giveUpPoints, isQuotaError, writeCampaignText } from "./room";
import {
  isWriting,
  noteNotSaved,
  notePaused,
  noteSaved,
  noteWritten,
  saving,
  tellStatus,
} from "./status";
import { store } from "./storage";

const BATCH_MS = 250;

let timer: ReturnType<typeof setTimeout> | undefined;

/** Drops the pending write: the campaign it was for is being replaced. */
export function cancelSave(): void {
  clearTimeout(timer);
  timer = undefined;
}

/** Writes the open campaign now; false when it could not be written. */
export function persist(): boolean {
  cancelSave();
  if (open.remote) return true;
  if (saving.paused) {
    notePaused();
    return false;
  }
  const at = new Date().toISOString();
  const begun = performance.now();
  try {
    const text = stampedText(at);
    perf.saveKB = Math.round(text.length / 1024);
    writeCampaignText(open.key, text);
  } catch {
    noteNotSaved();
    TW.ui?.toast("Could not save — browser storage is full or blocked. Export a backup!", "bad");
    return false;
  }
  perfNote("save", performance.now() - begun);
  noteSaved(at);
  refreshEntry(open.state);
  saveLibrary();
  return true;
}

/** Whoever shows "Saved" must hear when that is no longer true. */
function persistAndTell(): void {
  const { ok } = saving.status;
  persist();
  if (saving.status.ok !== ok) emit("save");
  else tellStatus();
}

/** One write for a burst of changes, a moment after the first of them. */
export function persistSoon(): void {
  timer ??= setTimeout(persistAndTell, BATCH_MS);
}

/** True while a step is in memory only. */
export function isUnsaved(): boolean {
  return timer !== undefined;
}

/** True until the disk has everything. */
export function isSaving(): boolean {
  return isUnsaved() || isWriting();
}

/** Writes what of this key is in memory only; false when there is nothing. */
export function writeUnsaved(key: string): boolean {
  return key === open.key && isUnsaved() && persist();
}

/** Restore points made room for the newest save: if it finds none even so, more would go in vain. */
let hasRoom = false;
/** A point of the same evening is a little shorter than the save, and room enough for it. */
const ENOUGH = 0.8;

/** The end of a write that a store finished later. */
export function writeEnded(key: string, ok: boolean, error?: unknown): void {
  noteWritten(key, ok);
  if (key !== open.key) return;
  if (ok) hasRoom = false;
  else if (!hasRoom && isQuotaError(error)) {
    hasRoom = giveUpPoints(key, ENOUGH * (store.getItem(key)?.length ?? 0)) > 0;
    if (hasRoom) persistSoon();
  }
}

export function flushSave(): void {
  if (isUnsaved()) persist();
}

/** Writes at once what was changed outside a commit, and tells everybody. */
export function save(reason: ChangeReason = "save"): void {
  touched();
  persist();
  emit(reason);
}

/** The same for small things that come often, such as a roll: told at once, written with the next batch. */
export function saveSoon(reason: ChangeReason): void {
  touched();
  persistSoon();
  emit(reason);
}

/** The player goes on with the campaign on screen: it may now replace what was unreadable. */
export function resumeSaving(): void {
  saving.paused = false;
  saving.libraryPaused = false;
  saving.loadError = null;
  save();
}
