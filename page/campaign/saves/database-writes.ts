import { TW } from "../../tw";
import type { SaveDatabase } from "./indexed-database";

const NOTICE_EVERY_MS = 10_000;

export interface DatabaseWrites {
  put(key: string, text: string): void;
  /**
   * When `keptAs` was just given the last copy of the text, the removal waits for that copy;
   * if the copy fails, the text stays and `putBack` is called.
   */
  remove(key: string, keptAs: string | undefined, putBack: () => void): void;
  /** Waits for every change begun so far; rejects when one of them failed. */
  flush(): Promise<void>;
}

/** The changes that are on their way to the database, in the order of the calls. */
export function databaseWrites(
  database: SaveDatabase,
  written: (key: string, ok: boolean) => void,
): DatabaseWrites {
  const underWay = new Set<Promise<void>>();
  /** The newest change of each key that the database hasn't made; a failed one stays. */
  const newest = new Map<string, Promise<void>>();
  let toldAt = Number.NEGATIVE_INFINITY;

  function tellPlayer(): void {
    if (Date.now() - toldAt < NOTICE_EVERY_MS) return;
    toldAt = Date.now();
    TW.ui?.toast("Could not save on this device. Export a backup from Settings!", "bad");
  }

  function begin(key: string, change: Promise<void>): void {
    underWay.add(change);
    newest.set(key, change);
    change
      .then(() => {
        if (newest.get(key) === change) newest.delete(key);
      }, tellPlayer)
      .finally(() => underWay.delete(change));
  }

  async function put(key: string, text: string): Promise<void> {
    try {
      await database.put(key, text);
    } catch (error) {
      written(key, false);
      throw error;
    }
    written(key, true);
  }

  async function remove(key: string): Promise<void> {
    await database.del(key);
    // Nothing of this key is left to be saved.
    written(key, true);
  }

  return {
    put: (key, text) => begin(key, put(key, text)),
    remove(key, keptAs, putBack) {
      const copy = keptAs === undefined ? undefined : newest.get(keptAs);
      if (!copy) return begin(key, remove(key));
      // A campaign made meanwhile under the same key is not what was to be removed.
      const isCurrent = (): boolean => newest.get(key) === change;
      const change: Promise<void> = copy.then(
        () => (isCurrent() ? remove(key) : undefined),
        () => (isCurrent() ? putBack() : undefined),
      );
      begin(key, change);
    },
    async flush() {
      const ends = await Promise.allSettled(underWay);
      const failed = ends.find((end) => end.status === "rejected");
      if (failed) throw failed.reason;
    },
  };
}
