import { emit } from "../live/events";
import { idOfKey, LIBRARY_KEY } from "./keys";

export interface SaveStatus {
  /** Whether the last write of the open campaign, or of the library after it, succeeded. */
  ok: boolean;
  at: string | null;
  error: string;
}

/** Why the open campaign's stored save could not be used. */
export interface LoadError {
  message: string;
  /** Where the unreadable text was parked; null when that was not possible. */
  backupKey: string | null;
  /** The unreadable text, for the player to download. */
  raw: string;
}

const PAUSED = "Saving paused — your previous save could not be read";
const NOT_SAVED = "Not saved — browser storage is full or blocked";
const LIBRARY_NOT_SAVED =
  "The campaign list could not be saved — your campaigns are safe and will be found again on the next start";

/** Keys whose newest text is in memory only, because the database refused it. */
const unwritten = new Set<string>();

export const saving = {
  status: { ok: true, at: null, error: "" } as SaveStatus,
  loadError: null as LoadError | null,
  /** The stored save was unreadable: while set, the open campaign is never written. */
  paused: false,
  /** The stored library could not be read: it is not written over in this run. */
  libraryPaused: false,
};

let lastSaved: string | null = null;

const failed = (error: string): void => {
  saving.status = { ok: false, at: null, error };
};

/** null when nothing was written since the campaign loaded. */
export function noteSaved(at: string | null): void {
  lastSaved = at;
  if (unwritten.size) failed(NOT_SAVED);
  else saving.status = { ok: true, at, error: "" };
}

export const noteNotSaved = (): void => failed(NOT_SAVED);
export const notePaused = (): void => failed(PAUSED);
export const noteLibraryNotSaved = (): void => failed(LIBRARY_NOT_SAVED);

/**
 * The end of a write that a store finished later. Only keys that are written again count:
 * a restore point that failed once would keep the warning up for ever.
 */
export function noteWritten(key: string, ok: boolean): void {
  if (key !== LIBRARY_KEY && !idOfKey(key)) return;
  const before = unwritten.size;
  if (ok) unwritten.delete(key);
  else unwritten.add(key);
  if (!ok) failed(NOT_SAVED);
  else if (before && !unwritten.size && !saving.paused) noteSaved(lastSaved);
  if (before !== unwritten.size) emit("save");
}
