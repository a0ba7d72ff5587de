import { type DBSchema, type IDBPDatabase, type IDBPObjectStore, openDB } from "idb";

interface Schema extends DBSchema {
  saves: { key: string; value: string };
}
type Saves = IDBPObjectStore<Schema, ["saves"], "saves", "readwrite">;

/** The browser's database as the browser store sees it: texts under their storage keys. */
export interface SaveDatabase {
  /** Every pair but the story chapters. */
  loadAll(): Promise<[key: string, text: string][]>;
  get(key: string): Promise<string | null>;
  /** Done when the text has reached the disk. */
  put(key: string, text: string): Promise<void>;
  del(key: string): Promise<void>;
}

/** The keys of campaigns and of what hangs off them; all others stay in page storage. */
export function isSaveKey(key: string): boolean {
  return /^talewright\.(campaign|library|deleted|synced-over|save)\./.test(key);
}

/** Story chapters are the largest texts and the least used: they are never held in memory. */
export function isChapterKey(key: string): boolean {
  return isSaveKey(key) && key.includes(".v1.ch.");
}

/** Nothing where the browser offers no database. */
export function indexedDatabase(): SaveDatabase | undefined {
  if (!globalThis.indexedDB) return undefined;
  let connection: Promise<IDBPDatabase<Schema>> | undefined;

  function connect(): Promise<IDBPDatabase<Schema>> {
    return new Promise((resolve, reject) => {
      openDB<Schema>("lanternfall", 1, {
        upgrade: (database) => void database.createObjectStore("saves"),
        blocked: () => reject(new Error("blocked")),
        // Phones cut the connection of a page in the background; the next write opens it again.
        terminated: () => {
          connection = undefined;
        },
      }).then(resolve, reject);
    });
  }

  async function opened(): Promise<IDBPDatabase<Schema>> {
    connection ??= connect();
    try {
      return await connection;
    } catch (error) {
      connection = undefined;
      throw error;
    }
  }

  async function change(edit: (saves: Saves) => Promise<unknown>): Promise<void> {
    // Strict: page storage is cleared, and a campaign deleted, on the word of a finished write.
    const options = { durability: "strict" } as const;
    const transaction = (await opened()).transaction("saves", "readwrite", options);
    const edited = edit(transaction.store);
    // A page that is being closed doesn't live to see the answer: without this word all is lost.
    transaction.commit();
    await Promise.all([edited, transaction.done]);
  }

  return {
    async loadAll() {
      const saves = (await opened()).transaction("saves").store;
      const keys = (await saves.getAllKeys()).filter((key) => !isChapterKey(key));
      return Promise.all(
        keys.map(async (key): Promise<[string, string]> => [key, String(await saves.get(key))]),
      );
    },
    async get(key) {
      const text = await (await opened()).get("saves", key);
      return text === undefined ? null : String(text);
    },
    put: (key, text) => change((saves) => saves.put(text, key)),
    del: (key) => change((saves) => saves.delete(key)),
  };
}
