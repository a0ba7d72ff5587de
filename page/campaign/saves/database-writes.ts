import { TW } from "../../tw";
import type { Guard, Met } from "./guard";
import type { SaveDatabase } from "./indexed-database";

const NOTICE_EVERY_MS = 10_000;

export interface Write {
  key: string;
  /** null removes. */
  text: string | null;
  guard: Guard;
}

export interface DatabaseWrites {
  put(write: Write): void;
  /**
   * When `keptAs` was just given the last copy of the text, the removal waits for that copy;
   * if the copy fails, the text stays and `putBack` is called.
   */
  remove(write: Write, keptAs: string | undefined, putBack: () => void): void;
  /** Waits for the newest change of the key; rejects when the database hasn't taken it. */
  settled(key: string): Promise<Met>;
  isUnderWay(key: string): boolean;
  /** The newest changes that the database hasn't made. */
  unfinished(): Write[];
  /** Waits for every change begun so far; rejects when one of them failed. */
  flush(): Promise<void>;
}

export interface WriteEvents {
  /** Told at the end of every write of a save. */
  written(key: string, ok: boolean, error?: unknown): void;
  /** The database has done with a change; `met` tells what stood in its way. */
  ended(write: Write, met: Met): void;
}

/** The changes that are on their way to the database, in the order of the calls. */
export function databaseWrites(database: SaveDatabase, events: WriteEvents): DatabaseWrites {
  const underWay = new Set<Promise<Met>>();
  /** The newest change of each key that the database hasn't made; a failed one stays. */
  const newest = new Map<string, { change: Promise<Met>; write: Write }>();
  let toldAt = Number.NEGATIVE_INFINITY;

  function tellPlayer(): void {
    if (Date.now() - toldAt < NOTICE_EVERY_MS) return;
    toldAt = Date.now();
    TW.ui?.toast("Could not save on this device. Export a backup from Settings!", "bad");
  }

  function begin(write: Write, change: Promise<Met>): void {
    const { key } = write;
    underWay.add(change);
    newest.set(key, { change, write });
    change
      .then((met) => {
        if (newest.get(key)?.change === change) newest.delete(key);
        events.ended(write, met);
      }, tellPlayer)
      .finally(() => underWay.delete(change));
  }

  async function put({ key, text, guard }: Write): Promise<Met> {
    let met: Met;
    try {
      met = await database.put(key, text ?? "", guard);
    } catch (error) {
      events.written(key, false, error);
      throw error;
    }
    events.written(key, true);
    return met;
  }

  async function remove({ key, guard }: Write): Promise<Met> {
    const met = await database.del(key, guard);
    // Nothing of this key is left to be saved.
    events.written(key, true);
    return met;
  }

  return {
    put: (write) => begin(write, put(write)),
    remove(write, keptAs, putBack) {
      const copy = keptAs === undefined ? undefined : newest.get(keptAs)?.change;
      if (!copy) return begin(write, remove(write));
      // A campaign made meanwhile under the same key is not what was to be removed.
      const isCurrent = (): boolean => newest.get(write.key)?.change === change;
      const change: Promise<Met> = copy.then(
        () => (isCurrent() ? remove(write) : undefined),
        () => {
          if (!isCurrent()) return undefined;
          putBack();
          // Nobody writes it again before the next start: a warning would stay until then.
          events.written(write.key, true);
          return undefined;
        },
      );
      begin(write, change);
    },
    settled: (key) => newest.get(key)?.change ?? Promise.resolve(undefined),
    isUnderWay: (key) => newest.has(key),
    unfinished: () => [...newest.values()].map(({ write }) => write),
    async flush() {
      const ends = await Promise.allSettled(underWay);
      const failed = ends.find((end) => end.status === "rejected");
      if (failed) throw failed.reason;
    },
  };
}
