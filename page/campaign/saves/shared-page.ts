import { type Merge, meeting } from "./guard";
import { isSaveKey } from "./indexed-database";
import { copyKey, freeKey, idOfKey } from "./keys";
import type { SaveStore } from "./storage";

/** What a store shared by several windows tells those who show its texts. */
export interface WindowEvents {
  /** Writes what the page holds of this key in its own memory; false when there is nothing. */
  writeUnsaved?(key: string): boolean;
  /** The store took another window's text over. */
  changed?(key: string): void;
  /** Told at the beginning of every write of a save; `usualMs` is how long it always takes. */
  writing?(key: string, usualMs?: number): void;
  /** Told at its end. */
  written?(key: string, ok: boolean, error?: unknown): void;
  /** What this window wrote under the key lost its place to another one's text, and is kept. */
  kept?(copy: string, key: string): void;
}

/** Browsers answer at once, and bring page storage to the disk some seconds later. */
const TO_DISK_MS = 5000;

export interface SharedPage extends SaveStore {
  /** Takes over what another window wrote under the key. */
  follow(key: string): void;
}

/**
 * Page storage as the place of the saves, where there is no database: all windows share it, so
 * the same rule holds. Each window reads what it last knew until it has taken over the others'.
 */
export function sharedPage(page: SaveStore, events: WindowEvents): SharedPage {
  const known = new Map<string, string | null>();
  /** Keys whose newest text found no room: it is in the window's memory alone. */
  const refused = new Set<string>();

  function read(key: string): string | null {
    if (!known.has(key)) known.set(key, page.getItem(key));
    return known.get(key) ?? null;
  }

  function follow(key: string): void {
    if (!known.has(key)) return;
    events.writeUnsaved?.(key);
    const theirs = page.getItem(key);
    if (refused.has(key) || theirs === known.get(key)) return;
    known.set(key, theirs);
    events.changed?.(key);
  }

  function write(key: string, text: string | null, keptAs?: string, merge?: Merge): void {
    const theirs = page.getItem(key);
    const id = idOfKey(key);
    const isTaken = (place: string): boolean => page.getItem(place) !== null;
    const beside = keptAs ?? (id && text !== null ? freeKey(copyKey(id), isTaken) : undefined);
    const both = merge && ((other: string | null) => merge(other, read(key)));
    const { met, texts } =
      theirs === read(key)
        ? { met: undefined, texts: [[key, text]] as const }
        : meeting(key, text, theirs, { merge: both, beside });
    refused.add(key);
    for (const [place, value] of texts) {
      if (value === null) page.removeItem(place);
      else page.setItem(place, value);
      if (place !== key || met !== "merged") known.set(place, value);
    }
    refused.delete(key);
    events.writing?.(key, TO_DISK_MS);
    if (events.written) setTimeout(events.written, TO_DISK_MS, key, true);
    if (!met) return;
    // Whoever writes is still at work on the own text.
    queueMicrotask(() => {
      follow(key);
      if (met === "beside" && beside && text !== null) events.kept?.(beside, key);
    });
  }

  return {
    follow,
    keys: page.keys,
    getItem: (key) => (isSaveKey(key) ? read(key) : page.getItem(key)),
    setItem(key, text, merge) {
      if (isSaveKey(key)) write(key, text, undefined, merge);
      else page.setItem(key, text);
    },
    removeItem(key, keptAs) {
      if (isSaveKey(key)) write(key, null, keptAs);
      else page.removeItem(key);
    },
  };
}
