import { TW } from "../../tw";
import { databaseWrites } from "./database-writes";
import { isChapterKey, isSaveKey, type SaveDatabase } from "./indexed-database";
import { moveIn } from "./moving-in";
import { type PageStorage, pageStore } from "./page-storage";
import { memoryStore, type SaveStore } from "./storage";

/** Set in page storage once the saves live in the database: a start then waits longer for it. */
const IN_DATABASE_KEY = "tw.savesInIndexedDB";
const FIRST_WAIT_MS = 5_000;
const WAIT_MS = 60_000;

export interface BrowserStoreOptions {
  /** In memory when none is handed in. */
  pageStorage?: PageStorage;
  /** True for the text of a starter campaign that nobody has changed. */
  isUntouchedStarter?(text: string): boolean;
  /** Told at the end of every write of a save. */
  written?(key: string, ok: boolean): void;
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
  /** The text of a save that another window has written since; null when there is none. */
  newer(key: string): Promise<string | null>;
  /** Resolves when every write begun so far has reached the database. */
  flush(): Promise<void>;
}

function pageOf({ pageStorage }: BrowserStoreOptions): SaveStore {
  return pageStorage ? pageStore(pageStorage) : memoryStore();
}

/**
 * Campaigns outgrow page storage, so the saves live in a database behind the same interface:
 * read into memory once, served from there, and written to both. Until the database has
 * answered, and for the whole visit when it doesn't, everything goes to page storage.
 */
export function create(database: SaveDatabase, options: BrowserStoreOptions = {}): BrowserStore {
  const page = pageOf(options);
  const writes = databaseWrites(database, (key, ok) => options.written?.(key, ok));
  const wasInDatabase = page.getItem(IN_DATABASE_KEY) === "1";
  let memory: Map<string, string> | undefined;
  let failed = false;

  async function start(): Promise<void> {
    const patience = new AbortController();
    const { signal } = patience;
    const wait = options.timeout ?? (wasInDatabase ? WAIT_MS : FIRST_WAIT_MS);
    const timer = setTimeout(() => patience.abort(), wait);
    const late = new Promise<never>((_, reject) => {
      signal.addEventListener("abort", () => reject(signal.reason));
    });
    try {
      const { isUntouchedStarter = () => false } = options;
      memory = await Promise.race([moveIn({ database, page, isUntouchedStarter, signal }), late]);
    } catch {
      patience.abort();
      failed = wasInDatabase;
      return;
    } finally {
      clearTimeout(timer);
    }
    try {
      page.setItem(IN_DATABASE_KEY, "1");
    } catch {
      // Without the mark the next start only waits less.
    }
  }

  const store: SaveStore = {
    getItem: (key) => (memory && isSaveKey(key) ? (memory.get(key) ?? null) : page.getItem(key)),
    setItem(key, value) {
      if (!memory || !isSaveKey(key)) return page.setItem(key, value);
      const text = String(value);
      if (!isChapterKey(key)) memory.set(key, text);
      writes.put(key, text);
    },
    removeItem(key, keptAs) {
      const saves = memory;
      if (!saves || !isSaveKey(key)) return page.removeItem(key);
      const text = saves.get(key);
      saves.delete(key);
      writes.remove(key, keptAs, () => {
        if (text !== undefined) saves.set(key, text);
      });
    },
    keys() {
      if (!memory) return page.keys();
      return [...memory.keys(), ...page.keys().filter((key) => !isSaveKey(key))];
    },
  };

  const ready = start();
  // Nobody waits for the answer: some browsers ask the player first.
  ready.then(() => memory && options.persist?.()).catch(() => {});

  return {
    store,
    ready,
    get backend() {
      return memory ? "indexeddb" : "localStorage";
    },
    get failed() {
      return failed;
    },
    async getAsync(key) {
      const text = store.getItem(key);
      return text === null && memory && isSaveKey(key) ? database.get(key) : text;
    },
    async newer(key) {
      const known = memory?.get(key);
      if (known === undefined) return null;
      await writes.flush();
      const text = await database.get(key);
      const isCurrent = memory?.get(key) === known;
      return isCurrent && text !== known ? text : null;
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

/** Makes the page's own store, once at start: from then on `webStore` speaks for it. */
function begin(database: SaveDatabase | undefined, options: BrowserStoreOptions): SaveStore {
  const made = database ? create(database, options) : { store: pageOf(options) };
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
