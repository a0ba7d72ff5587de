import { changeEvent } from "../../basics/change-event";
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

const SLOW =
  "Not saved yet — this device takes long to write. Keep this window open until it says Saved";
const SLOW_MS = 4000;

/** Told when the disk has caught up, or falls behind: no campaign changes by it. */
export const { onChange: onStatus, changed: tellStatus } = changeEvent();

/** The writes of each key that the disk hasn't finished. */
const underWay = new Map<string, number>();
/** How long the store takes for a write when all is well. */
let usual = 0;
let slow: ReturnType<typeof setTimeout> | undefined;
let isSlow = false;

/** Keys whose newest text is in memory only, because the database refused it. */
const unwritten = new Set<string>();

export const saving = {
  status: { ok: true, at: null, error: "" } as SaveStatus,
  loadError: null as LoadError | null,
  /** The stored save was unreadable: while set, the open campaign is never written. */
  paused: false,
  /** Copies of what this window wrote and another one's text replaced, until the player knows. */
  copies: [] as readonly string[],
  /** The stored library could not be read: it is not written over in this run. */
  libraryPaused: false,
};

let lastSaved: string | null = null;

const failed = (error: string): void => {
  saving.status = { ok: false, at: null, error };
};

/** True while the database lacks a text that it refused. */
export const wasRefused = (): boolean => unwritten.size > 0;

export const isWriting = (): boolean => underWay.size > 0;

/** null when nothing was written since the campaign loaded. */
export function noteSaved(at: string | null): void {
  lastSaved = at;
  if (unwritten.size) failed(NOT_SAVED);
  else if (isSlow) failed(SLOW);
  // The time is that of the last write that the disk has.
  else saving.status = { ok: true, at: at && isWriting() ? saving.status.at : at, error: "" };
}

export const noteNotSaved = (): void => failed(NOT_SAVED);
export const notePaused = (): void => failed(PAUSED);
export const noteLibraryNotSaved = (): void => failed(LIBRARY_NOT_SAVED);

/** Only keys that are written again count: a restore point that failed would warn for ever. */
const isCounted = (key: string): boolean => key === LIBRARY_KEY || idOfKey(key) !== undefined;

function watch(): void {
  clearTimeout(slow);
  slow = isWriting() ? setTimeout(noteSlow, SLOW_MS + usual) : undefined;
}

function noteSlow(): void {
  isSlow = true;
  if (!saving.status.ok) return;
  failed(SLOW);
  emit("save");
}

/** The beginning of a write that a store finishes later. */
export function noteWriting(key: string, usualMs = 0): void {
  if (!isCounted(key)) return;
  usual = usualMs;
  underWay.set(key, (underWay.get(key) ?? 0) + 1);
  if (!slow) watch();
}

/** Its end. */
export function noteWritten(key: string, ok: boolean): void {
  if (!isCounted(key)) return;
  const { ok: wasOk } = saving.status;
  const count = (underWay.get(key) ?? 1) - 1;
  if (count > 0) underWay.set(key, count);
  else underWay.delete(key);
  watch();
  const failures = unwritten.size;
  if (ok) unwritten.delete(key);
  else unwritten.add(key);
  const hasRecovered = (failures > 0 && !unwritten.size) || isSlow;
  isSlow = false;
  if (!ok) failed(NOT_SAVED);
  else if (!saving.paused && (wasOk || hasRecovered)) noteSaved(lastSaved);
  if (saving.status.ok !== wasOk || failures !== unwritten.size) emit("save");
  else if (!isWriting()) tellStatus();
}

/** What else is done for the campaigns, in a word each: the page tells it where it says "Saved". */
const works = new Map<symbol, string>();
/** Work that is over sooner is not worth a word. */
const WORTH_MS = 400;

export const workWords = (): string | undefined => [...works.values()].at(-1);

/** Tells that work goes on; the answer ends it. */
export function noteWork(words: string): () => void {
  const work = Symbol(words);
  const begun = setTimeout(() => {
    works.set(work, words);
    tellStatus();
  }, WORTH_MS);
  return () => {
    clearTimeout(begun);
    if (works.delete(work)) tellStatus();
  };
}
