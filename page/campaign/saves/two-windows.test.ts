/*
 * Opens several stores over one fake IndexedDB and one page storage map, as windows of the same
 * browser, and checks that what they write or remove against each other ends in the save or in a
 * copy. Windows hear of each other through hand-made channels; a deaf one learns of foreign texts
 * only when it asks or when its own write meets them. Database, map and channels are replaced
 * before each test, so a window opened later in a test starts from what the earlier ones left.
 * Page storage without a database is held to the same rule.
 */
import "fake-indexeddb/auto";
import { IDBFactory } from "fake-indexeddb";
import { beforeEach, describe, expect, onTestFinished, test, vi } from "vitest";
import { seededRandom } from "../../../tests/fixtures/random";
import { writtenBeside } from "./beside";
import { type BrowserStore, type BrowserStoreOptions, create } from "./browser-store";
import { givingWay } from "./giving-way";
import { indexedDatabase, type SaveDatabase } from "./indexed-database";
import { sharedPage } from "./shared-page";
import { isWriting, noteWriting, noteWritten, saving } from "./status";
import { memoryStore } from "./storage";
import { writer } from "./writer";

const QUEST = "talewright.campaign.quest.v1";
const COPY = "talewright.deleted.quest.1";

type Channel = NonNullable<BrowserStoreOptions["channel"]>;

/** What all windows of one browser share. */
let page = new Map<string, string>();
let channels: Channel[] = [];

beforeEach(() => {
  globalThis.indexedDB = new IDBFactory();
  page = new Map();
  channels = [];
});

function channel(): Channel {
  // Leaves the sender out, as a BroadcastChannel does, but calls the others within `postMessage`
  // itself and hands them the same object, not a clone.
  const own: Channel = {
    onmessage: null,
    postMessage(data) {
      for (const other of channels) {
        if (other !== own) other.onmessage?.call(null as never, { data } as MessageEvent);
      }
    },
  };
  channels.push(own);
  return own;
}

interface Window extends BrowserStore {
  /** The copies it told of, as they could be read at that moment. */
  kept: [text: string | null, key: string][];
  changed: string[];
  /** All copies that the database holds. */
  copies(): string[];
}

/**
 * Texts are read from the map that `page` names when this is called, while `length` and `key`
 * follow the variable. A test that puts another map in its place therefore reaches only windows
 * opened afterwards with its texts.
 */
const pageStorage = (): NonNullable<BrowserStoreOptions["pageStorage"]> => ({
  get length() {
    return page.size;
  },
  key: (index) => [...page.keys()][index] ?? null,
  ...memoryStore(page),
});

/** A window; a deaf one hears nothing of the others until it asks. */
async function open(options: BrowserStoreOptions & { isDeaf?: boolean } = {}, base?: SaveDatabase) {
  const kept: Window["kept"] = [];
  const changed: string[] = [];
  const made = create(base ?? indexedDatabase()!, {
    pageStorage: pageStorage(),
    channel: options.isDeaf ? undefined : channel(),
    // Reads the copy while being told of it, so an announced copy must be readable already. `made`
    // has to exist by then, too: no event may come from within `create`.
    kept: (copy, key) => void kept.push([made.store.getItem(copy), key]),
    changed: (key) => void changed.push(key),
    ...options,
  });
  await made.ready;
  // The rest of the shelf.
  await made.catchUp();
  const copies = (): string[] =>
    made.store
      .keys()
      .filter((key) => key.startsWith("talewright.synced-over."))
      .map((key) => made.store.getItem(key)!);
  return Object.assign(made, { kept, changed, copies }) as Window;
}

/** The database with a helper that writes every text, and may be gone at any moment. */
function besideBase(isThere = (): boolean => true): SaveDatabase {
  const { write } = writer(indexedDatabase()!);
  const ask = async (name: string, given: unknown[]): Promise<unknown> => {
    if (name === "isHere") return true;
    const sent = structuredClone(given) as Parameters<typeof write>;
    await new Promise((done) => setTimeout(done));
    // Asked before and after the write, as both losses look alike to the window: the text never
    // arrived, or it did and only the answer is missing.
    if (!isThere()) throw new Error("gone");
    const written = await write(...sent);
    if (!isThere()) throw new Error("gone");
    return written;
  };
  return writtenBeside(indexedDatabase()!, ask, 0);
}

const textIn = (window: BrowserStore): string | null => window.store.getItem(QUEST);

test("what one window writes or removes, the others have at once", async () => {
  const [one, two] = [await open(), await open()];
  one.store.setItem(QUEST, "day 77");
  await vi.waitFor(() => expect(textIn(two)).toBe("day 77"));
  expect(two.changed).toEqual([QUEST]);
  two.store.removeItem(QUEST);
  await vi.waitFor(() => expect(textIn(one)).toBe(null));
  // What is gone for both is free again.
  one.store.setItem(QUEST, "a new quest");
  await one.flush();
  expect(one.kept).toEqual([]);
});

test("a start reads the open campaign and the list; nothing is lost on what it hasn't read", async () => {
  const LIST = "talewright.library.v1";
  const SAGA = "talewright.campaign.saga.v1";
  const list = { active: "quest", campaigns: [{ id: "quest" }, { id: "saga" }] };
  const texts = { [LIST]: JSON.stringify(list), [QUEST]: "day 1", [SAGA]: "day 900", [COPY]: "" };
  const first = await open();
  for (const [key, text] of Object.entries(texts)) first.store.setItem(key, text);
  await first.flush();

  const read: string[] = [];
  const real = indexedDatabase()!;
  const base: SaveDatabase = {
    ...real,
    read(key) {
      read.push(key);
      return real.read!(key);
    },
  };
  const next = create(base, { pageStorage: pageStorage(), restAfter: 50 });
  await next.ready;
  expect(new Set(read)).toEqual(new Set([LIST, QUEST]));
  expect(next.store.keys()).toEqual(expect.arrayContaining(Object.keys(texts)));
  expect(() => next.store.getItem(SAGA)).toThrow("still being read");
  next.store.removeItem(COPY);
  // This window knows that the key is there but not its text, so the write can't replace it: "day
  // 900" stays the save and this text becomes a copy.
  next.store.setItem(SAGA, "written without a look");
  await next.bring(SAGA);
  await next.flush();
  await next.catchUp();
  expect(next.store.getItem(SAGA)).toBe("day 900");
  const isCopy = (key: string): boolean => key.startsWith("talewright.synced-over.saga.");
  const copies = next.store.keys().filter(isCopy);
  expect(copies.map(next.store.getItem)).toEqual(["written without a look"]);
  expect(next.store.keys()).not.toContain(COPY);
});

describe("a window that missed what another one wrote", () => {
  // `behind` is opened on "day 1" and, being deaf, doesn't learn of "day 77": its next write meets
  // a text that it doesn't know. A second call in the same test works as well, since its new
  // windows start from what the database holds.
  async function apart(): Promise<[ahead: Window, behind: Window]> {
    const first = await open({ isDeaf: true });
    first.store.setItem(QUEST, "day 1");
    await first.flush();
    const behind = await open({ isDeaf: true });
    first.store.setItem(QUEST, "day 77");
    await first.flush();
    return [first, behind];
  }

  test("writes over nothing: all of its own is in one copy, and it goes on from theirs", async () => {
    const [, behind] = await apart();
    for (const text of ["day 1, noon", "day 1, evening"]) behind.store.setItem(QUEST, text);
    // Told once for each write, though both share one copy: the second text takes the place of the
    // first in it.
    await vi.waitFor(() => expect(behind.kept).toHaveLength(2));
    expect(new Set(behind.kept.map(([, key]) => key))).toEqual(new Set([QUEST]));
    expect([textIn(behind), behind.copies()]).toEqual(["day 77", ["day 1, evening"]]);
    behind.store.setItem(QUEST, "day 78");
    await behind.flush();
    expect([textIn(await open()), behind.copies()]).toEqual(["day 78", ["day 1, evening"]]);
  });

  test("takes it over when it asks, and first writes what it holds itself", async () => {
    const [, behind] = await apart();
    await behind.catchUp();
    expect([textIn(behind), behind.changed, behind.copies()]).toEqual(["day 77", [QUEST], []]);

    const [, unsaved] = await apart();
    let step: string | undefined = "a step in memory";
    const holder = await open({
      isDeaf: true,
      writeUnsaved(key) {
        const text = key === QUEST && step;
        step = undefined;
        // Written before the foreign text is taken over, so this window still counts from "day
        // 77", meets "day 78", and its step lands in a copy.
        if (text) holder.store.setItem(key, text);
        return !!text;
      },
    });
    unsaved.store.setItem(QUEST, "lost its place");
    // Without this wait "day 78" would be written from the same old knowledge and go into a copy
    // as well.
    await vi.waitFor(() => expect(unsaved.kept).toHaveLength(1));
    unsaved.store.setItem(QUEST, "day 78");
    await unsaved.flush();
    await holder.catchUp();
    expect(textIn(holder)).toBe("day 78");
    expect(holder.copies()).toContain("a step in memory");
  });

  test("makes one text of both where it can, also of its next one", async () => {
    const [, behind] = await apart();
    const add = (own: string) => (theirs: string | null) => `${theirs} + ${own}`;
    behind.store.setItem(QUEST, "a", add("a"));
    behind.store.setItem(QUEST, "b", add("b"));
    // The first merge gives "day 77 + a", and the second must build on that result; on "day 77"
    // alone it would lose the "a".
    await vi.waitFor(() => expect(textIn(behind)).toBe("day 77 + a + b"));
    expect(behind.copies()).toEqual([]);
  });

  test("hears whether a guarded text landed", async () => {
    const [ahead, behind] = await apart();
    const write = (window: Window, text: string): Promise<boolean> => {
      window.store.setItem(QUEST, text, () => null);
      return window.landed(QUEST);
    };
    // `behind` meets the unknown "day 77", and a merge that gives null doesn't let its text land.
    // `ahead` wrote that "day 77" itself, so nothing foreign is in its way.
    expect(await write(behind, "from the account")).toBe(false);
    expect(await write(ahead, "from the account")).toBe(true);
    expect(ahead.copies()).toEqual([]);
  });

  test("removes nothing that it hasn't seen, unless the newest text is kept", async () => {
    const [, behind] = await apart();
    behind.store.removeItem(QUEST);
    await vi.waitFor(() => expect(textIn(behind)).toBe("day 77"));
    const [, other] = await apart();
    other.store.setItem(COPY, "day 1");
    other.store.removeItem(QUEST, COPY);
    // The copy named in the removal held "day 1"; it now has the newer text, so the removal loses
    // nothing.
    await vi.waitFor(() => expect(other.store.getItem(COPY)).toBe("day 77"));
    expect(textIn(await open())).toBe(null);
  });
});

test("a helper that dies in the middle of a write holds up no save", async () => {
  vi.useFakeTimers({ toFake: ["setTimeout", "clearTimeout"] });
  onTestFinished(() => void vi.useRealTimers());
  const silent = (name: string): Promise<unknown> =>
    name === "isHere" ? Promise.resolve(true) : new Promise(() => {});
  const base = writtenBeside(indexedDatabase()!, silent, 0);
  const guard = (mark: string, ...line: string[]) => ({ line: [undefined, ...line], mark });
  const first = base.put(QUEST, "day 1", guard("a"));
  vi.useRealTimers();
  await first;
  vi.useFakeTimers({ toFake: ["setTimeout", "clearTimeout"] });
  // Both are begun before any time passes, so both wait for the dead helper, and the later text
  // must still end on top.
  const ends = [base.put(QUEST, "day 2", guard("b", "a"))];
  ends.push(base.put(QUEST, "day 3", guard("c", "a", "b")));
  // The limit after which a write stops waiting for the helper has to lie within these ten
  // seconds.
  vi.advanceTimersByTime(10_000);
  vi.useRealTimers();
  await Promise.all(ends);
  expect(await base.get(QUEST)).toBe("day 3");
});

describe("only one of two windows played", () => {
  const day = (number: number, name = "Quest"): string =>
    JSON.stringify({ campaign: { name }, meta: { day: number, savedAt: "" } });
  const write = ({ store }: Window, text: string): void =>
    store.setItem(QUEST, text, givingWay(text));

  async function both(base?: SaveDatabase): Promise<[player: Window, other: Window]> {
    const player = await open({ isDeaf: true }, base);
    write(player, day(1));
    await player.flush();
    return [player, await open({ isDeaf: true })];
  }

  test("a new name from the other one costs no step", async () => {
    const [player, other] = await both();
    write(other, day(1, "Saga"));
    await other.flush();
    write(player, day(2));
    write(player, day(3));
    // Day 3 is the player's and "Saga" the other's: two steps written with the old name don't
    // bring it back.
    await vi.waitFor(() => expect(textIn(player)).toBe(day(3, "Saga")));
    expect([textIn(await open()), player.copies()]).toEqual([day(3, "Saga"), []]);
  });

  test("a step that the disk refused is play all the same when it is written again", async () => {
    const real = indexedDatabase()!;
    let isFull = false;
    const put: SaveDatabase["put"] = async (...args) => {
      if (isFull) throw new Error("full");
      return real.put(...args);
    };
    const [player, other] = await both({ ...real, put });
    isFull = true;
    write(player, day(2));
    await player.flush().catch(() => {});
    isFull = false;
    write(other, day(7));
    await other.flush();
    // The same text as before, but the disk never had it. Taken for a mere repetition it would
    // give way to day 7 and vanish; as play it gets a copy.
    write(player, day(2));
    await vi.waitFor(() => expect(textIn(player)).toBe(day(7)));
    expect(player.copies()).toEqual([day(2)]);
  });
});

describe("a window that closes while it writes", () => {
  /** A database that takes nothing from some moment on, as when its page is gone. */
  function closing(): SaveDatabase & { isGone: boolean } {
    const real = indexedDatabase()!;
    const base = {
      ...real,
      isGone: false,
      // A write after the page is gone doesn't fail, it just never ends. The flag is read from
      // `base` at each call, so tests must switch it on this very object, not on a spread copy.
      put: (...write: Parameters<typeof real.put>) =>
        base.isGone ? new Promise<never>(() => {}) : real.put(...write),
    };
    return base;
  }

  async function closed(): Promise<void> {
    const base = closing();
    const window = await open({ isDeaf: true }, base);
    window.store.setItem(QUEST, "day 1");
    await window.flush();
    base.isGone = true;
    window.store.setItem(QUEST, "day 2");
    window.leave();
  }

  test("leaves its last text for the next start", async () => {
    await closed();
    const next = await open();
    expect([textIn(next), next.copies(), next.kept]).toEqual(["day 2", [], []]);
    expect([...page.keys()]).toEqual(["tw.savesInIndexedDB"]);
  });

  test("leaves a copy when another window has gone on since", async () => {
    const other = await open({ isDeaf: true });
    await closed();
    // Makes "day 1" known to this window, so that its own text replaces it without a copy and only
    // "day 2" is left over.
    await other.catchUp();
    other.store.setItem(QUEST, "day 1, elsewhere");
    await other.flush();
    const next = await open();
    expect([textIn(next), next.copies()]).toEqual(["day 1, elsewhere", ["day 2"]]);
    expect(next.kept).toEqual([["day 2", QUEST]]);
  });

  test("leaves its text beside that of another one, which closes at the same moment", async () => {
    const first = await open();
    first.store.setItem(QUEST, "day 1");
    await first.flush();
    const bases = [closing(), closing()];
    const windows = [await open({}, bases[0]), await open({}, bases[1])];
    for (const [place, window] of windows.entries()) {
      bases[place]!.isGone = true;
      window.store.setItem(QUEST, `day 1, in window ${place}`);
    }
    for (const window of windows) window.leave();
    const next = await open();
    // Which of the two becomes the save isn't settled here, so save and copy are compared sorted.
    const texts = [textIn(next), ...next.copies()].sort();
    expect(texts).toEqual(["day 1, in window 0", "day 1, in window 1"]);
    expect([...page.keys()]).toEqual(["tw.savesInIndexedDB"]);
  });

  test("undoes nothing with a text that had arrived after all", async () => {
    const window = await open();
    window.store.setItem(QUEST, "day 1");
    window.leave();
    // Page storage as it was on leaving, with "day 1" still in it. The flush then clears that
    // text, and putting this map back plays a start that finds it all the same.
    const left = new Map(page);
    await window.flush();
    expect(page.size).toBeLessThan(left.size);
    window.store.setItem(QUEST, "day 2");
    await window.flush();
    page = left;
    const next = await open();
    // "day 1" had reached the database and "day 2" went on from it, so the leftover is neither put
    // back nor kept as a copy.
    expect([textIn(next), next.copies()]).toEqual(["day 2", []]);
  });
});

describe("page storage, where there is no database", () => {
  function pageWindow() {
    const told: string[][] = [];
    const store = sharedPage(memoryStore(page), {
      changed: (key) => void told.push(["changed", key]),
      kept: (...copy) => void told.push(["kept", ...copy]),
    });
    return Object.assign(store, { told });
  }

  test("keeps to the same rule", async () => {
    const [one, two] = [pageWindow(), pageWindow()];
    one.setItem(QUEST, "day 1");
    expect(two.getItem(QUEST)).toBe("day 1");
    one.setItem(QUEST, "day 77");
    two.follow(QUEST);
    expect([two.getItem(QUEST), two.told]).toEqual(["day 77", [["changed", QUEST]]]);

    two.setItem(QUEST, "day 78");
    one.setItem(QUEST, "day 77, noon");
    // Taking over and telling of the copy are queued as a microtask by the write, so one turn is
    // enough to see both.
    await Promise.resolve();
    const copy = one.keys().find((key) => key.startsWith("talewright.synced-over."))!;
    expect([one.getItem(QUEST), one.getItem(copy)]).toEqual(["day 78", "day 77, noon"]);
    expect(one.told).toEqual([
      ["changed", QUEST],
      ["kept", copy, QUEST],
    ]);

    two.setItem(QUEST, "day 79");
    one.setItem(COPY, "day 78");
    // This window last knew "day 78" while the page holds "day 79", so the newer text goes into
    // the named copy and the key is emptied.
    one.removeItem(QUEST, COPY);
    expect([page.get(QUEST), one.getItem(COPY)]).toEqual([undefined, "day 79"]);
  });
});

test("in page storage a step that found no room is never replaced by another window's", () => {
  const texts = memoryStore(page);
  let isFull = false;
  const changed = vi.fn();
  const full = {
    ...texts,
    setItem(key: string, text: string) {
      if (isFull) throw new DOMException("No room", "QuotaExceededError");
      texts.setItem(key, text);
    },
  };
  const [one, two] = [sharedPage(full, { changed }), sharedPage(texts, {})];
  one.setItem(QUEST, "day 1");
  two.getItem(QUEST);
  two.setItem(QUEST, "day 2");
  isFull = true;
  expect(() => one.setItem(QUEST, "day 1, noon")).toThrow("No room");
  // The failed write left the key among the refused ones, so this returns before `known` changes,
  // and the next write still meets "day 2" as a foreign text.
  one.follow(QUEST);
  expect(changed).not.toHaveBeenCalled();
  isFull = false;
  one.setItem(QUEST, "day 1, noon");
  expect([...page.values()].sort()).toEqual(["day 1, noon", "day 2"]);
});

test("page storage is saved when the browser has brought it to the disk", () => {
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  const store = sharedPage(memoryStore(page), { writing: noteWriting, written: noteWritten });
  store.setItem(QUEST, "day 1");
  // Page storage counts as on the disk after 5000 ms. The warning for slow writes would come only
  // after 4000 + 5000 = 9000 ms, so the status stays good at 4900.
  vi.advanceTimersByTime(4900);
  expect([isWriting(), saving.status.ok]).toEqual([true, true]);
  vi.advanceTimersByTime(100);
  expect([isWriting(), saving.status.ok]).toEqual([false, true]);
});

test("whatever two windows write in whatever order, every step is in the save or in a copy", async () => {
  // A failing run names its seed; giving it as `SEED` starts the random numbers the same way. 0
  // counts as not given.
  const seed = Number(process.env.SEED) || Math.floor(Math.random() * 1e9);
  const random = seededRandom(seed);
  // Asked twice per write, so about 4 in 100 writes (1 - 0.98 × 0.98) lose the helper before or
  // after the text is stored.
  const isThere = (): boolean => random() > 0.02;
  const windows = [
    await open(),
    await open({}, besideBase()),
    await open({}, besideBase(isThere)),
    await open({ isDeaf: true }, besideBase()),
  ];
  const steps: string[] = [];
  for (let count = 0; count < 300; count++) {
    const { store, catchUp } = random.pick(windows);
    if (random() < 0.1) await catchUp();
    // The brackets keep steps apart in the search below: "<1>" isn't found inside "<12>", as a
    // bare 1 would be in 12.
    const step = `<${count}>`;
    steps.push(step);
    // Each text carries the steps of the line it grew from, so a copy saves everything that the
    // window had when it lost its place.
    store.setItem(QUEST, `${store.getItem(QUEST) ?? ""}${step}`);
    if (random() < 0.4) await new Promise((done) => setTimeout(done, random.below(4)));
  }
  // A text that still waits in a window would look lost to the one opened next.
  for (const window of windows) await window.flush();
  const last = await open();
  const texts = [textIn(last), ...last.copies()].join();
  expect(
    steps.filter((step) => !texts.includes(step)),
    `seed ${seed}`,
  ).toEqual([]);
  await Promise.all(windows.map(({ catchUp }) => catchUp()));
  expect(windows.map(textIn), `seed ${seed}`).toEqual(windows.map(() => textIn(last)));
});
