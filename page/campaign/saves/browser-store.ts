import { Refusal } from "../../basics/refusal";
import { TW } from "../../tw";
import { databaseWrites, type Write } from "./database-writes";
import type { Met } from "./guard";
import { isChapterKey, isSaveKey, type SaveDatabase } from "./indexed-database";
import type { Known } from "./known";
import { isLeft, leftKey, leftText } from "./leaving";
import { moveIn } from "./moving-in";
import { type PageStorage, pageStore } from "./page-storage";
import { sharedPage, type WindowEvents } from "./shared-page";
import { memoryStore, type SaveStore } from "./storage";

/** Set in page storage once the saves live in the database: a start then waits longer for it. */
const IN_DATABASE_KEY = "tw.savesInIndexedDB";
const FIRST_WAIT_MS = 5_000;
const WAIT_MS = 60_000;
const UNREAD = "This save is still being read. Please try again in a moment.";

export interface BrowserStoreOptions extends WindowEvents {
  /** In memory when none is handed in. */
  pageStorage?: PageStorage;
  /** True for the text of a starter campaign that nobody has changed. */
  isUntouchedStarter?(text: string): boolean;
  /** Carries the keys that one window has written to the others. */
  channel?: Pick<BroadcastChannel, "postMessage" | "onmessage">;
  /** How long a window may wait before it takes over what it heard of, in milliseconds. */
  idle?(): number;
  /** When the rest of the shelf is read, in milliseconds after the start: the page is drawn first. */
  restAfter?: number;
  /** Asks the browser not to clear its data when room gets short. */
  persist?(): Promise<unknown>;
  /** How long the start waits for the database, in milliseconds. */
  timeout?: number;
}

export interface BrowserStore {
  readonly store: SaveStore;
  /** Resolves when the saves are in memory, or the database was given up; never rejects. */
  readonly ready: Promise<void>;
  readonly backend: "indexeddb" | "localStorage";
  /** The saves live in the database, which could not be opened this time. */
  readonly failed: boolean;
  /** Reads any key, the story chapters included. */
  getAsync(key: string): Promise<string | null>;
  /** Another window has written this key to page storage. */
  hear(key: string): void;
  /**
   * Reads all that isn't in memory yet, and takes over what other windows have written: for those
   * that could not tell.
   */
  catchUp(): Promise<void>;
  /** Reads one text before all others that aren't in memory yet. */
  bring(key: string): Promise<void>;
  /** Resolves when the newest write of the key has ended; true when its text stands there. */
  landed(key: string): Promise<boolean>;
  /** The page may end now: what is on its way lies in page storage too until it has arrived. */
  leave(): void;
  /** Resolves when every write begun so far has reached the database. */
  flush(): Promise<void>;
}

function pageOf({ pageStorage }: BrowserStoreOptions): SaveStore {
  return pageStorage ? pageStore(pageStorage) : memoryStore();
}

/**
 * Campaigns outgrow page storage, so the saves live in a database behind the same interface.
 * The database is the truth, for all windows; each reads it into memory once, is served from
 * there, and takes over what the others write. Until the database has answered, and for the
 * whole visit when it doesn't, everything goes to page storage.
 */
export function create(database: SaveDatabase, options: BrowserStoreOptions = {}): BrowserStore {
  const page = pageOf(options);
  const shared = sharedPage(page, options);
  const { channel, kept = () => {} } = options;
  const wasInDatabase = page.getItem(IN_DATABASE_KEY) === "1";
  let saves: Known | undefined;
  let failed = false;
  /** Keys of which page storage holds a text that was on its way when the page hid. */
  const left = new Map<string, () => void>();
  const writes = databaseWrites(database, {
    written: (key, ok, error) => options.written?.(key, ok, error),
    ended,
  });

  function ended({ key, text, guard }: Write, met: Met): void {
    if (!met) saves?.landed(key, text === null ? undefined : guard.mark);
    if (!met || met === "merged") saves?.stored(key, text);
    if (!writes.isUnderWay(key)) {
      left.get(key)?.();
      left.delete(key);
    }
    if (met !== "left") channel?.postMessage(key);
    if (met) void meet(key, text, met === "beside" ? guard.beside : undefined).catch(() => {});
  }

  /** Another window wrote first: its text stands, and what was kept of this one's is told. */
  async function meet(key: string, text: string | null, copy: string | undefined): Promise<void> {
    if (copy && !isChapterKey(copy)) {
      saves?.learn(copy, await database.read?.(copy));
      channel?.postMessage(copy);
    }
    await follow(key);
    if (copy && text !== null) kept(copy, key);
  }

  /** Takes over what another window wrote, once all of this one's own lies in the database. */
  async function follow(key: string): Promise<void> {
    while (saves && database.read && !isChapterKey(key)) {
      await writes.settled(key);
      const newest = saves.newest(key);
      const saved = await database.read(key);
      if (!saves.unread.has(key) && saves.knows(key, saved?.mark)) return;
      // A step made here meanwhile goes to the database first: there it is kept.
      if (saves.newest(key) !== newest || options.writeUnsaved?.(key)) continue;
      const isNews = saved?.text !== saves.texts.get(key);
      saves.learn(key, saved);
      if (isNews) options.changed?.(key);
      return;
    }
  }

  const heard = new Set<string>();

  /** One reading for a burst of writes. */
  function hear(key: string): void {
    if (!heard.size) setTimeout(followHeard, options.idle?.() ?? 0);
    heard.add(key);
  }

  function followHeard(): void {
    for (const key of heard) {
      if (saves) void follow(key).catch(() => {});
      else shared.follow(key);
    }
    heard.clear();
  }

  async function followAll(): Promise<void> {
    const marks = await database.marks?.();
    if (!marks || !saves) return;
    for (const key of new Set([...marks.keys(), ...saves.texts.keys(), ...saves.unread])) {
      const isKnown = !saves.unread.has(key) && saves.knows(key, marks.get(key));
      // One that could not be written here must not hold up the others.
      if (!isKnown) await follow(key).catch(() => {});
    }
  }

  let following: Promise<void> = Promise.resolve();

  /** One after the other: two at a time would read every text twice. */
  function catchUp(): Promise<void> {
    const done = following.then(followAll);
    following = done.catch(() => {});
    return done;
  }

  async function start(): Promise<void> {
    const copies: [copy: string, key: string][] = [];
    const note = (...copy: [string, string]): void => void copies.push(copy);
    const patience = new AbortController();
    const { signal } = patience;
    const wait = options.timeout ?? (wasInDatabase ? WAIT_MS : FIRST_WAIT_MS);
    const timer = setTimeout(() => patience.abort(), wait);
    const late = new Promise<never>((_, reject) => {
      signal.addEventListener("abort", () => reject(signal.reason));
    });
    try {
      const { isUntouchedStarter = () => false } = options;
      const move = moveIn({ database, page, kept: note, isUntouchedStarter, signal });
      saves = await Promise.race([move, late]);
    } catch {
      patience.abort();
      failed = wasInDatabase;
      return;
    } finally {
      clearTimeout(timer);
    }
    for (const copy of copies) kept(...copy);
    if (channel) {
      channel.onmessage = ({ data }) => hear(String(data));
    }
    // Whatever they wrote while this one was reading, and the rest of the shelf.
    const begin = (): void => void catchUp().catch(() => {});
    if (saves.unread.size && options.restAfter) setTimeout(begin, options.restAfter);
    else begin();
    try {
      page.setItem(IN_DATABASE_KEY, "1");
    } catch {
      // Without the mark the next start only waits less.
    }
  }

  const store: SaveStore = {
    getItem(key) {
      if (saves?.unread.has(key)) throw new Refusal(UNREAD);
      return saves && isSaveKey(key) ? (saves.texts.get(key) ?? null) : shared.getItem(key);
    },
    setItem(key, value, merge) {
      if (!saves || !isSaveKey(key)) return shared.setItem(key, value, merge);
      const text = String(value);
      if (!isChapterKey(key)) saves.texts.set(key, text);
      saves.unread.delete(key);
      options.writing?.(key);
      writes.put({ key, text, guard: saves.guard(key, merge) });
    },
    removeItem(key, keptAs) {
      if (!saves || !isSaveKey(key)) return shared.removeItem(key, keptAs);
      // Who hasn't read a text may not remove it.
      if (saves.unread.has(key)) {
        const remove = (): void => store.removeItem(key, keptAs);
        void follow(key).then(remove, () => {});
        return;
      }
      const { texts } = saves;
      const text = texts.get(key);
      texts.delete(key);
      writes.remove({ key, text: null, guard: saves.removal(key, keptAs) }, keptAs, () => {
        if (text !== undefined) texts.set(key, text);
      });
    },
    keys() {
      if (!saves) return page.keys();
      return [
        ...saves.texts.keys(),
        ...saves.unread,
        ...page.keys().filter((key) => !isSaveKey(key)),
      ];
    },
  };

  async function bring(key: string): Promise<void> {
    if (saves?.unread.has(key)) await follow(key);
  }

  const ready = start();
  // Nobody waits for the answer: some browsers ask the player first.
  ready.then(() => saves && options.persist?.()).catch(() => {});

  return {
    store,
    ready,
    get backend() {
      return saves ? "indexeddb" : "localStorage";
    },
    get failed() {
      return failed;
    },
    async getAsync(key) {
      await bring(key);
      const text = store.getItem(key);
      return text === null && saves && isSaveKey(key) ? database.get(key) : text;
    },
    hear,
    catchUp,
    bring,
    landed: (key) =>
      writes.settled(key).then(
        (met) => !met,
        () => false,
      ),
    leave() {
      for (const write of writes.unfinished().filter(isLeft)) {
        const place = leftKey(write);
        try {
          page.setItem(place, leftText(write));
          left.set(write.key, () => page.removeItem(place));
        } catch {
          // No room there: a write that waits for no answer is the next best.
          database.put(place, leftText(write)).catch(() => {});
          left.set(write.key, () => void database.del(place).catch(() => {}));
        }
      }
    },
    flush: writes.flush,
  };
}

/** Where there is no database, page storage is all there is to offer. */
export interface WebStore
  extends Pick<BrowserStore, "store" | "ready" | "backend">,
    Partial<Omit<BrowserStore, "store" | "ready" | "backend">> {
  create: typeof create;
  begin: typeof begin;
}

function onPage(options: BrowserStoreOptions): Pick<BrowserStore, "store" | "hear"> {
  const store = sharedPage(pageOf(options), options);
  return { store, hear: store.follow };
}

/** Makes the page's own store, once at start: from then on `webStore` speaks for it. */
function begin(database: SaveDatabase | undefined, options: BrowserStoreOptions): SaveStore {
  const made = database ? create(database, options) : onPage(options);
  // As they are declared: `backend` and `failed` change when the database answers.
  Object.defineProperties(webStore, Object.getOwnPropertyDescriptors(made));
  // Further ones stand beside the same page storage.
  webStore.create = (other, more) => create(other, { ...options, ...more });
  return webStore.store;
}

export const webStore: WebStore = {
  store: memoryStore(),
  ready: Promise.resolve(),
  backend: "localStorage",
  create,
  begin,
};

declare module "../../tw" {
  interface Modules {
    webStore: WebStore;
  }
}

TW.webStore = webStore;
