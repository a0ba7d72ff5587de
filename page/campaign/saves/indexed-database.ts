import { type DBSchema, type IDBPDatabase, type IDBPObjectStore, openDB } from "idb";
import { type Change, type Guard, type Mark, type Met, meeting, type Saved } from "./guard";

interface Schema extends DBSchema {
  saves: { key: string; value: string };
}
type Saves = IDBPObjectStore<Schema, ["saves"], "saves", "readwrite">;
type Requests = Promise<unknown>[];

/** The browser's database as the browser store sees it: texts under their storage keys. */
export interface SaveDatabase {
  /** Every pair but the story chapters, and the mark of the write that made each text. */
  loadAll(): Promise<(readonly [key: string, text: string, mark?: Mark])[]>;
  /** The keys of those pairs: a start that needs few of the texts reads no others. */
  keys?(): Promise<string[]>;
  get(key: string): Promise<string | null>;
  /**
   * Done when the text has reached the disk. A guarded write replaces only what its window
   * knows; the answer tells what it met instead.
   */
  put(key: string, text: string, guard?: Guard): Promise<Met>;
  del(key: string, guard?: Guard): Promise<Met>;
  /** For several windows on one database: a text with its mark, and the marks of all texts. */
  read?(key: string): Promise<Saved | undefined>;
  marks?(): Promise<Map<string, Mark>>;
}

/** The keys of campaigns and of what hangs off them; all others stay in page storage. */
export function isSaveKey(key: string): boolean {
  return /^talewright\.(campaign|library|deleted|synced-over|save)\./.test(key);
}

/** Story chapters are the largest texts and the least used: they are never held in memory. */
export function isChapterKey(key: string): boolean {
  return isSaveKey(key) && key.includes(".v1.ch.");
}

/** The marks of a text's last writes lie beside it: to compare them, no long text is read. */
const MARKS = "marks.";
const MARKS_KEPT = 40;
const markKey = (key: string): string => `${MARKS}${key}`;
const ALL_MARKS = (): IDBKeyRange => IDBKeyRange.bound(MARKS, `${MARKS}\uffff`);
const newestOf = (marks: string | undefined): string => marks?.split(" ")[0] ?? "";

/** The marks under a key, the newest first; none when nothing is stored. */
async function marksIn(saves: Saves, key: string): Promise<Mark[]> {
  const marks = await saves.get(markKey(key));
  if (marks !== undefined) return marks.split(" ");
  return (await saves.getKey(key)) === undefined ? [undefined] : [""];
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

  /** One transaction: what `edit` reads can't change before what it writes has landed. */
  async function change(edit: (saves: Saves, requests: Requests) => Promise<Met>): Promise<Met> {
    // Strict: page storage is cleared, and a campaign deleted, on the word of a finished write.
    const options = { durability: "strict" } as const;
    const transaction = (await opened()).transaction("saves", "readwrite", options);
    const requests: Requests = [transaction.done];
    try {
      const met = await edit(transaction.store, requests);
      // A page that is being closed doesn't live to see the answer: without this word all is lost.
      transaction.commit();
      await Promise.all(requests);
      return met;
    } catch (error) {
      await Promise.allSettled(requests);
      throw error;
    }
  }

  /** Puts the text, or removes it, as far as the guard allows. */
  const write = (key: string, text: string | null, guard: Guard | undefined): Promise<Met> =>
    change(async (saves, requests) => {
      const put = (place: string, value: string | null): void => {
        requests.push(value === null ? saves.delete(place) : saves.put(value, place));
      };
      const marks = guard ? await marksIn(saves, key) : [];
      // It landed when its window closed, and was played on since.
      if (guard && marks.includes(guard.mark)) return undefined;
      const isKnown = !guard || guard.line.includes(marks[0]);
      const { met, texts }: Change = isKnown
        ? { texts: [[key, text]] }
        : meeting(key, text, (await saves.get(key)) ?? null, guard);
      for (const [place, value] of texts) {
        put(place, value);
        if (place !== key) continue;
        // After a merge a mark that its window doesn't know: its next write has to merge too.
        const mark = met === "merged" ? `${guard?.mark}+` : guard?.mark;
        const newest = [mark, ...marks.filter(Boolean)].slice(0, MARKS_KEPT).join(" ");
        put(markKey(key), value === null || !guard ? null : newest);
      }
      return met;
    });

  const keysIn = async (saves: Pick<Saves, "getAllKeys">): Promise<string[]> =>
    (await saves.getAllKeys()).filter((key) => !isChapterKey(key) && !key.startsWith(MARKS));

  return {
    keys: async () => keysIn((await opened()).transaction("saves").store),
    async loadAll() {
      const saves = (await opened()).transaction("saves").store;
      const keys = await keysIn(saves);
      return Promise.all(
        keys.map(async (key) => {
          const [text, marks] = await Promise.all([saves.get(key), saves.get(markKey(key))]);
          return [key, String(text), newestOf(marks)] as const;
        }),
      );
    },
    async get(key) {
      const text = await (await opened()).get("saves", key);
      return text === undefined ? null : String(text);
    },
    put: (key, text, guard) => write(key, text, guard),
    del: (key, guard) => write(key, null, guard),
    async read(key) {
      const saves = (await opened()).transaction("saves").store;
      const [text, marks] = await Promise.all([saves.get(key), saves.get(markKey(key))]);
      return text === undefined ? undefined : { text: String(text), mark: newestOf(marks) };
    },
    async marks() {
      const saves = (await opened()).transaction("saves").store;
      const [keys, marked, marks] = await Promise.all([
        saves.getAllKeys(),
        saves.getAllKeys(ALL_MARKS()),
        saves.getAll(ALL_MARKS()),
      ]);
      const all = new Map<string, Mark>();
      for (const key of keys) if (isSaveKey(key) && !isChapterKey(key)) all.set(key, "");
      for (const [index, key] of marked.entries()) {
        const place = key.slice(MARKS.length);
        if (all.has(place)) all.set(place, newestOf(marks[index]));
      }
      return all;
    },
  };
}
