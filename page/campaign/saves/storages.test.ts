/*
 * Puts the memory store, page storage and the browser database through the same tests of keeping,
 * refusing, removing and failing to read. A `Disk` outlives the store opened on it, so opening a
 * second store on the same one plays the next start. Memory and page storage keep their texts in
 * it; the database takes only its failure flags from it and keeps the texts in the fake IndexedDB,
 * which stays the same within a test. Refusals come in two ways, as a throw at once or as a key in
 * `unwritten` later, and `write` turns both into false.
 */
import "fake-indexeddb/auto";
import { IDBFactory } from "fake-indexeddb";
import { beforeEach, describe, expect, test } from "vitest";
import { create } from "./browser-store";
import { indexedDatabase, type SaveDatabase } from "./indexed-database";
import { type PageStorage, pageStore } from "./page-storage";
import { memoryStore, type SaveStore } from "./storage";

/** Texts that outlive a store, with the failures that a test switches on. */
class Disk extends Map<string, string> {
  full = false;
  broken = false;
  late = false;

  override get(key: string): string | undefined {
    // Only a key that is there can fail, so a missing one still reads as null while the disk is
    // broken.
    if (this.broken && this.has(key)) throw new Error("could not read");
    return super.get(key);
  }
  override set(key: string, text: string): this {
    // Thrown before anything is set, so the former text stays as it was.
    if (this.full) throw new DOMException("No room", "QuotaExceededError");
    return super.set(key, text);
  }
}

function pageStorageOn(disk: Disk): PageStorage {
  return {
    get length() {
      return disk.size;
    },
    key: (index) => [...disk.keys()][index] ?? null,
    getItem: (key) => disk.get(key) ?? null,
    setItem: (key, text) => void disk.set(key, text),
    removeItem: (key) => void disk.delete(key),
  };
}

/** The real database code, failing as the disk does. */
function databaseOn(disk: Disk): SaveDatabase {
  const real = indexedDatabase()!;
  const answer = async (): Promise<void> => {
    if (disk.late) await new Promise((done) => setTimeout(done, 2));
    if (disk.full) throw new DOMException("No room", "QuotaExceededError");
  };
  return {
    ...real,
    keys: () => (disk.broken ? Promise.reject(new Error("could not read")) : real.keys!()),
    put: (...write) => answer().then(() => real.put(...write)),
    // A full disk still lets texts be removed, as long as it isn't late as well.
    del: (...removal) =>
      (disk.late ? answer() : Promise.resolve()).then(() => real.del(...removal)),
  };
}

interface Opened {
  store: SaveStore;
  /** True when the store said that its saves can't be read. */
  failed?: boolean;
  /** The keys of writes that failed after the call. */
  unwritten?: Set<string>;
  settled?(): Promise<unknown>;
}

const KINDS: Record<string, (disk: Disk) => Promise<Opened> | Opened> = {
  memory: (disk) => ({ store: memoryStore(disk) }),
  "page storage": (disk) => ({ store: pageStore(pageStorageOn(disk)) }),
  "browser database": async (disk) => {
    const unwritten = new Set<string>();
    const made = create(databaseOn(disk), {
      pageStorage: pageStorageOn(page),
      isUntouchedStarter: () => false,
      written: (key, ok) => void (ok ? unwritten.delete(key) : unwritten.add(key)),
    });
    // After `ready` alone, texts other than the list and the open campaign may still be unread,
    // and reading them would throw.
    await made.ready;
    await made.catchUp();
    // Swallows the failure of a flush: the tests learn from `unwritten` which key it was.
    const settled = (): Promise<unknown> => made.flush().catch(() => {});
    return { store: made.store, failed: made.failed, unwritten, settled };
  },
};

/** The page storage beside the database: it never fails here. */
let page = new Disk();

beforeEach(() => {
  page = new Disk();
  globalThis.indexedDB = new IDBFactory();
});

const KEY = "talewright.campaign.iron.v1";
const COPY = "talewright.deleted.iron.1";
const OLD = "talewright.save.v1";

/** Writes as callers do; false when the store says, at once or later, that it could not. */
async function write({ store, unwritten, settled }: Opened, key: string, text: string) {
  try {
    store.setItem(key, text);
  } catch {
    return false;
  }
  // The database refuses only after `setItem` has returned, so the set is looked at once its
  // writes are over. The other kinds have neither, and not having thrown is their success.
  await settled?.();
  return !unwritten?.has(key);
}

describe.each(Object.entries(KINDS))("%s", (_, open) => {
  test.each([false, true])("keeps texts beyond its own life (late disk: %s)", async (late) => {
    const disk = new Disk();
    disk.late = late;
    const { store, settled } = await open(disk);
    expect(store.getItem(KEY)).toBe(null);
    store.setItem(KEY, "one");
    store.setItem(KEY, "two");
    store.setItem(COPY, "");
    store.setItem(OLD, "old");
    store.removeItem(OLD);
    // `getItem` is passed on without its store, so it must work without `this`.
    const texts = [KEY, COPY, OLD].map(store.getItem);
    expect(texts).toEqual(["two", "", null]);
    await settled?.();

    const next = (await open(disk)).store;
    expect([KEY, COPY, OLD].map(next.getItem)).toEqual(texts);
    expect(next.keys()).toEqual(expect.arrayContaining([KEY, COPY]));
    expect(next.keys()).not.toContain(OLD);
  });

  test("tells of a write that finds no room, and loses nothing by it", async () => {
    const disk = new Disk();
    const opened = await open(disk);
    expect(await write(opened, KEY, "before")).toBe(true);
    disk.full = true;
    expect(await write(opened, KEY, "after")).toBe(false);
    expect((await open(disk)).store.getItem(KEY)).toBe("before");
    disk.full = false;
    expect(await write(opened, KEY, "later")).toBe(true);
    expect((await open(disk)).store.getItem(KEY)).toBe("later");
  });

  test("removes the original only when its copy was kept", async () => {
    const disk = new Disk();
    const opened = await open(disk);
    await write(opened, KEY, "story");
    const move = async (): Promise<void> => {
      try {
        opened.store.setItem(COPY, "story");
        // Memory and page storage have thrown by now when the disk is full. The database hasn't,
        // so only the name of the copy tells it to leave the original alone if that copy fails.
        opened.store.removeItem(KEY, COPY);
      } catch {
        // Refused at once: the removal is never asked for.
      }
      await opened.settled?.();
    };
    disk.full = true;
    await move();
    expect(opened.store.getItem(KEY)).toBe("story");
    expect((await open(disk)).store.getItem(KEY)).toBe("story");
    disk.full = false;
    await move();
    const { store } = await open(disk);
    expect([KEY, COPY].map(store.getItem)).toEqual([null, "story"]);
  });

  test("never takes what it can't read for nothing", async () => {
    const disk = new Disk();
    await write(await open(disk), KEY, "story");
    disk.broken = true;
    const opened = await open(disk);
    // The database can't list its keys and says so on opening; the others find out when the text
    // is asked for.
    if (!opened.failed) expect(() => opened.store.getItem(KEY)).toThrow("could not read");
    disk.broken = false;
    expect((await open(disk)).store.getItem(KEY)).toBe("story");
  });
});

test("a campaign that is being deleted warns of no unsaved step any more, copied or not", async () => {
  const disk = new Disk();
  const { store, unwritten, settled } = await KINDS["browser database"]!(disk);
  disk.full = true;
  store.setItem(KEY, "story");
  await settled?.();
  expect(unwritten).toContain(KEY);
  store.setItem(COPY, "story");
  store.removeItem(KEY, COPY);
  await settled?.();
  // The copy was refused too, so the removal was left out and the text is still there, yet the key
  // is no longer counted as unwritten.
  expect(unwritten).not.toContain(KEY);
  expect(store.getItem(KEY)).toBe("story");
});
