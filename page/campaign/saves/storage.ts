import { parsed } from "../../basics/data";
import { Refusal } from "../../basics/refusal";
import type { Merge } from "./guard";
import { unreadableKey } from "./keys";

/**
 * The storage interface: texts under keys, read and written at once. Which store stands
 * behind it (the desktop's files, the browser's database, page storage) is handed in at
 * start; until then, and in tests, the texts lie in memory.
 */
export interface SaveStore {
  /** null when the key holds nothing; throws when a value exists but can't be read, or not yet. */
  getItem(key: string): string | null;
  /**
   * Throws when the write fails. A store that several windows share never replaces what this
   * one doesn't know: `merge` then makes one text of both; without it the own is kept as a copy.
   */
  setItem(key: string, text: string, merge?: Merge): void;
  /**
   * `keptAs` names the key that was just given the last copy of this text. A store that
   * writes later leaves the removal out when that copy could not be written.
   */
  removeItem(key: string, keptAs?: string): void;
  keys(): string[];
}

export function memoryStore(texts: Map<string, string> = new Map()): SaveStore {
  return {
    getItem: (key) => texts.get(key) ?? null,
    setItem: (key, text) => {
      texts.set(key, String(text));
    },
    removeItem: (key) => {
      texts.delete(key);
    },
    keys: () => [...texts.keys()],
  };
}

let behind: SaveStore = memoryStore();

export function useStore(next: SaveStore): void {
  behind = next;
}

export const store: SaveStore = {
  getItem: (key) => behind.getItem(key),
  setItem: (key, text, merge) => behind.setItem(key, text, merge),
  removeItem: (key, keptAs) => behind.removeItem(key, keptAs),
  keys: () => behind.keys(),
};

/** What is stored under the key as JSON; nothing when there is none or it can't be read. */
export function storedValue(key: string): unknown {
  try {
    return parsed(readAgain(key));
  } catch {
    return undefined;
  }
}

/** True for a text that can't be read, too: it is somebody's. */
export function isStored(key: string): boolean {
  return store.keys().includes(key);
}

/** Refuses work on a text that is still being read. */
export function awaitText(key: string): void {
  try {
    store.getItem(key);
  } catch (error) {
    if (error instanceof Refusal) throw error;
  }
}

/** Keeps an unusable text beside its key; gives its new key, or null when there was no room. */
export function park(key: string, text: string): string | null {
  try {
    // It may be met at every start: copies without end would fill the storage.
    const isCopy = (other: string): boolean =>
      other.startsWith(`${key}.unreadable.`) && store.getItem(other) === text;
    const known = store.keys().find(isCopy);
    if (known) return known;
    const beside = unreadableKey(key);
    store.setItem(beside, text);
    return beside;
  } catch {
    return null;
  }
}

/** Removes what does no harm where it can't be removed. */
export function discard(key: string, keptAs?: string): void {
  try {
    store.removeItem(key, keptAs);
  } catch {
    // It only takes room.
  }
}

/** Reads once more when the first try fails: a file may be busy for a moment. */
export function readAgain(key: string): string | null {
  try {
    return store.getItem(key);
  } catch {
    return store.getItem(key);
  }
}
