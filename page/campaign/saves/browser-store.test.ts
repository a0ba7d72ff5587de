/*
 * Runs the store over two maps, one as page storage and one as the database, and compares what
 * lies in each after starts, writes and removals. A test fills the maps, begins a store with
 * `begun`, waits for `ready`, then looks at the maps or asks the store. Failures and silence come
 * in through the `change` handed to `database`, or through a replaced `loadAll`.
 */
import { afterEach, beforeEach, describe, expect, test, vi } from "vitest";
import { TW } from "../../tw";
import { type BrowserStoreOptions, create, webStore } from "./browser-store";
import { isChapterKey, type SaveDatabase } from "./indexed-database";
import type { PageStorage } from "./page-storage";

const IRON = "talewright.campaign.iron.v1";
const CHAPTER = `${IRON}.ch.T-001`;
const LIBRARY = "talewright.library.v1";
const PREFERENCES = "talewright.prefs.v1";
const FLAG = "tw.savesInIndexedDB";

const campaign = (uid: string, story: string): string =>
  JSON.stringify({ campaign: { uid }, meta: {}, story });
const library = (active: string, ...entries: object[]): string =>
  JSON.stringify({ active, campaigns: entries });

function pageStorage(texts: Map<string, string>): PageStorage {
  return {
    get length() {
      return texts.size;
    },
    key: (index) => [...texts.keys()][index] ?? null,
    getItem: (key) => texts.get(key) ?? null,
    setItem: (key, text) => void texts.set(key, text),
    removeItem: (key) => void texts.delete(key),
  };
}

/** A database in memory; `change` may fail, or never answer, before or after it is made. */
function database(
  texts: Map<string, string>,
  change = async (edit: () => void): Promise<void> => edit(),
): SaveDatabase {
  // There is no `read` and no `marks`, so the store takes over nothing from other windows here.
  // Changes resolve to undefined, which the store reads as a write that nothing stood in the way
  // of.
  return {
    loadAll: async () => [...texts].filter(([key]) => !isChapterKey(key)),
    get: async (key) => texts.get(key) ?? null,
    put: (key, text) => change(() => texts.set(key, text)).then(() => undefined),
    del: (key) => change(() => texts.delete(key)).then(() => undefined),
  };
}

function begun(
  base: SaveDatabase,
  page: Map<string, string>,
  options: Partial<BrowserStoreOptions> = {},
) {
  return create(base, {
    pageStorage: pageStorage(page),
    isUntouchedStarter: (text) => text.includes("untouched"),
    ...options,
  });
}

const toast = vi.fn();
const never = new Promise<never>(() => {});

beforeEach(() => {
  TW.ui = { toast } as unknown as typeof TW.ui;
});
afterEach(() => {
  vi.useRealTimers();
  toast.mockReset();
  delete TW.ui;
});

describe("start", () => {
  test("moves the saves into the database and leaves the rest in page storage", async () => {
    const page = new Map([
      [IRON, "story"],
      [CHAPTER, "old story"],
      [LIBRARY, library("iron", { id: "iron" })],
      [PREFERENCES, "{}"],
    ]);
    const saves = new Map(page);
    saves.delete(PREFERENCES);
    const held = new Map<string, string>();
    const persist = vi.fn(async () => false);
    const { store, ready, ...made } = begun(database(held), page, { persist });
    await ready;
    expect(held).toEqual(saves);
    expect(page).toEqual(
      new Map([
        [PREFERENCES, "{}"],
        [FLAG, "1"],
      ]),
    );
    expect(persist).toHaveBeenCalledOnce();
    expect(store.keys().sort()).toEqual([IRON, LIBRARY, PREFERENCES, FLAG].sort());
    // Chapters stay out of memory.
    expect(store.getItem(CHAPTER)).toBe(null);
    expect(await made.getAsync(CHAPTER)).toBe("old story");
  });

  // Without the flag nothing says that saves lie in the database, so the start gives up early and
  // counts it as no failure. With it, page storage may lack the player's saves: the wait is longer
  // and `failed` is set.
  test.each([
    { flag: undefined, wait: 5_000, failed: false },
    { flag: "1", wait: 60_000, failed: true },
  ])("gives up a silent database after $wait ms", async ({ flag, wait, failed }) => {
    vi.useFakeTimers();
    const page = new Map([[IRON, "story"]]);
    if (flag) page.set(FLAG, flag);
    const held = new Map<string, string>();
    let answer = (): void => {};
    const late = {
      ...database(held),
      loadAll: () => new Promise<[]>((done) => (answer = () => done([]))),
    };
    // Kept whole, since `failed` and `backend` are getters: taken apart here, they would hold
    // their values from before the wait.
    const made = begun(late, page);
    let isReady = false;
    made.ready.then(() => (isReady = true));
    await vi.advanceTimersByTimeAsync(wait - 1);
    expect(isReady).toBe(false);
    await vi.advanceTimersByTimeAsync(1);
    expect([isReady, made.failed, made.backend]).toEqual([true, failed, "localStorage"]);

    // An answer after the deadline must change nothing: were the move to go on now, the story
    // would go to the database while the store keeps writing to page storage.
    answer();
    await vi.runAllTimersAsync();
    made.store.setItem(IRON, "played on");
    expect([made.backend, held.size, page.get(IRON)]).toEqual(["localStorage", 0, "played on"]);
  });

  test("gives keys that are no saves back, unless page storage has its own", async () => {
    const held = new Map([
      [PREFERENCES, "old"],
      ["talewright.account.v1", "token"],
      ["another.program", "its own"],
    ]);
    const page = new Map([[PREFERENCES, "new"]]);
    await begun(database(held), page).ready;
    expect(page.get(PREFERENCES)).toBe("new");
    expect(page.get("talewright.account.v1")).toBe("token");
    expect([...held.keys()]).toEqual(["another.program"]);
  });

  test("may break off at any change to the database without losing a story", async () => {
    // C-1 is the same campaign in both places, so the text from page storage ends up under its
    // key. C-2 and C-3 are two campaigns under one key: the second gets the id
    // `my-first-campaign-2` and an entry in the library.
    const inDatabase: [string, string][] = [
      [IRON, campaign("C-1", "iron, before")],
      ["talewright.campaign.my-first-campaign.v1", campaign("C-2", "years of play")],
      [CHAPTER, "first chapter"],
      [LIBRARY, library("iron", { id: "my-first-campaign" }, { id: "iron" })],
    ];
    const inPage: [string, string][] = [
      [IRON, campaign("C-1", "iron, played on")],
      ["talewright.campaign.my-first-campaign.v1", campaign("C-3", "a new game")],
      [CHAPTER, "another first chapter"],
      [LIBRARY, library("iron", { id: "my-first-campaign" }, { id: "iron" })],
    ];
    const stories = [...inDatabase, ...inPage]
      .map(([, text]) => text)
      .filter((text) => !text.includes("active"));
    let changes = 0;
    // Each round lets one more change through than the one before, until a start gets to its end.
    // With `last` at 2, two changes are made and the third hangs, once before it is made and once
    // after.
    for (let last = 0, whole = false; !whole; last++) {
      for (const isMade of [false, true]) {
        const held = new Map(inDatabase);
        const page = new Map(inPage);
        changes = 0;
        const breaking = database(held, async (edit) => {
          if (changes++ < last) return edit();
          if (isMade) edit();
          return never;
        });
        const first = begun(breaking, page, { timeout: 5 });
        await first.ready;
        whole = first.backend === "indexeddb";
        const kept = [...held.values(), ...page.values()];
        expect(stories.filter((text) => !kept.includes(text))).toEqual([]);

        // This start has a database that answers: it must finish the move from whatever the first
        // one left, with the same result at each breaking point.
        const { store, ready } = begun(database(held), page);
        await ready;
        expect(stories.filter((text) => ![...held.values()].includes(text))).toEqual([]);
        expect(store.getItem(IRON)).toBe(campaign("C-1", "iron, played on"));
        expect(JSON.parse(store.getItem(LIBRARY) ?? "").campaigns).toEqual([
          { id: "my-first-campaign" },
          { id: "iron" },
          { id: "my-first-campaign-2" },
        ]);
        expect([...page.keys()]).toEqual([FLAG]);
      }
    }
    // Counts the changes of the last, whole start: with fewer, the loop would have tried hardly
    // any breaking points.
    expect(changes).toBeGreaterThan(4);
  });

  test("leaves what another window wrote to page storage meanwhile", async () => {
    const page = new Map([[IRON, "story"]]);
    const held = new Map<string, string>();
    // The other window's write falls into the middle of the move, so the text in page storage is
    // no longer the one that was moved.
    const slow = database(held, async (edit) => {
      edit();
      page.set(IRON, "played on elsewhere");
    });
    await begun(slow, page).ready;
    expect(page.get(IRON)).toBe("played on elsewhere");
  });
});

describe("writes", () => {
  test("that fail are told once in a while, and each to `written`", async () => {
    vi.useFakeTimers();
    const ends: [string, boolean][] = [];
    let isFull = true;
    const base = database(new Map(), async (edit) => {
      if (isFull) throw new Error("full");
      edit();
    });
    const made = begun(base, new Map(), { written: (key, ok) => void ends.push([key, ok]) });
    await made.ready;
    made.store.setItem(IRON, "one");
    made.store.setItem(LIBRARY, "list");
    await expect(made.flush()).rejects.toThrow("full");
    expect(toast.mock.calls).toEqual([
      ["Could not save on this device. Export a backup from Settings!", "bad"],
    ]);
    expect(made.store.getItem(IRON)).toBe("one");
    // The notice is held back while less than 10,000 ms have passed, so exactly that many let the
    // next one through.
    vi.advanceTimersByTime(10_000);
    made.store.setItem(IRON, "two");
    await expect(made.flush()).rejects.toThrow("full");
    expect(toast).toHaveBeenCalledTimes(2);
    isFull = false;
    made.store.setItem(IRON, "three");
    await made.flush();
    expect(ends).toEqual([
      [IRON, false],
      [LIBRARY, false],
      [IRON, false],
      [IRON, true],
    ]);
  });

  test("a removal that waits for its copy spares a new campaign under the same key", async () => {
    const held = new Map([[IRON, "old"]]);
    let isFull = false;
    const base = database(held, async (edit) => {
      if (isFull) throw new Error("full");
      edit();
    });
    const made = begun(base, new Map());
    await made.ready;
    for (const full of [false, true]) {
      isFull = full;
      made.store.setItem("talewright.deleted.iron.1", "old");
      // The database looks at `isFull` during the call itself: by here the copy has failed or been
      // made, and the removal and the new text find room.
      isFull = false;
      made.store.removeItem(IRON, "talewright.deleted.iron.1");
      // This becomes the newest write of the key before the end of the copy is heard, so the
      // waiting removal finds itself outdated. It neither deletes the new text nor, after a failed
      // copy, puts the old one back in memory.
      made.store.setItem(IRON, "new");
      await made.flush().catch(() => {});
      expect([held.get(IRON), made.store.getItem(IRON)]).toEqual(["new", "new"]);
    }
  });
});

test("the page's own store speaks for the one that was begun", async () => {
  const options = { pageStorage: pageStorage(new Map()), isUntouchedStarter: () => false };
  // This has to come first: without a database only `store` and `hear` are set anew, and a
  // `getAsync` from an earlier call would stay.
  webStore.begin(undefined, options);
  expect([webStore.backend, webStore.getAsync]).toEqual(["localStorage", undefined]);
  const store = webStore.begin(database(new Map([[IRON, "story"]])), options);
  await webStore.ready;
  expect([webStore.backend, store.getItem(IRON)]).toEqual(["indexeddb", "story"]);
  const silent = { ...database(new Map()), loadAll: () => never };
  // `begin` has replaced `create` by one that hands on its own options, so this store finds the
  // flag that the one before left in page storage. That is why it counts as failed.
  const other = webStore.create(silent, { timeout: 1 });
  await other.ready;
  expect([other.backend, other.failed, other.store.getItem(FLAG)]).toEqual([
    "localStorage",
    true,
    "1",
  ]);
});
