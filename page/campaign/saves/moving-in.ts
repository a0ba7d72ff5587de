import { readLibrary } from "../library/library";
import type { Met } from "./guard";
import { isChapterKey, isSaveKey, type SaveDatabase } from "./indexed-database";
import { campaignKey, copiedId, idOfKey, LIBRARY_KEY, OLD_SAVE_KEY } from "./keys";
import { type Known, known } from "./known";
import { isLeftText, readLeft } from "./leaving";
import { merged } from "./merging";
import type { SaveStore } from "./storage";

export interface Move {
  database: SaveDatabase;
  page: SaveStore;
  /** Told of every copy that was kept of a campaign's text. */
  kept(copy: string, key: string): void;
  isUntouchedStarter(text: string): boolean;
  /** Aborted when the start no longer waits: nothing may be changed after that. */
  signal: AbortSignal;
}

const spareKey = (key: string): string => `spare.${key}`;

/** Earlier versions moved keys that are not saves into the database too: they go back. */
async function handBack({ database, page, signal }: Move, strays: Map<string, string>) {
  for (const [key, text] of strays) {
    signal.throwIfAborted();
    try {
      if (page.getItem(key) === null) page.setItem(key, text);
      await database.del(key);
    } catch {
      // It stays in the database until the next start.
    }
  }
}

/** What was on its way to the database when a window closed goes there now. */
async function takeLeft({ database, page, kept, signal }: Move, left: Map<string, string>) {
  for (const [place, text] of left) {
    signal.throwIfAborted();
    const write = readLeft(place, text);
    let met: Met;
    if (write) met = await database.put(write.key, write.text, write.guard);
    if (met === "beside" && write?.guard.beside) kept(write.guard.beside, write.key);
    await database.del(place);
    try {
      page.removeItem(place);
    } catch {
      // At the next start the database knows that it had this write.
    }
  }
}

/**
 * What the player's shelf holds beside the open campaign: the other campaigns of the list, restore
 * points and copies. A campaign that the list lacks is read, since the list is mended with it.
 */
function restOf(keys: readonly string[], list: string | undefined): Set<string> {
  const { active, campaigns } = readLibrary(list) ?? { active: "", campaigns: [] };
  const opened = campaigns.find(({ id }) => id === active) ?? campaigns[0];
  const others = campaigns.filter((entry) => entry !== opened && !entry.placeholder);
  const spared = new Set(others.map(({ id }) => id));
  const isSpared = (key: string): boolean => {
    const id = idOfKey(key);
    if (id) return spared.has(id);
    return isSaveKey(key) && key !== LIBRARY_KEY && key !== OLD_SAVE_KEY && !key.endsWith(".snaps");
  };
  return new Set(keys.filter(isSpared));
}

type Pairs = Awaited<ReturnType<SaveDatabase["loadAll"]>>;

/** The pairs that a start needs, and the keys of the others. */
async function firstPairs({ database, page }: Move): Promise<[Pairs, rest: Set<string>]> {
  const { read } = database;
  // What page storage holds is compared with all that is here.
  const isAlone = !page.keys().some((key) => isSaveKey(key) || isLeftText(key));
  const keys = isAlone && read ? await database.keys?.() : undefined;
  if (!keys || !read || keys.some(isLeftText)) return [await database.loadAll(), new Set()];
  const rest = restOf(keys, (await read(LIBRARY_KEY))?.text);
  const pairs = keys
    .filter((key) => !rest.has(key))
    .map(async (key) => {
      const { text = "", mark } = (await read(key)) ?? {};
      return [key, text, mark] as const;
    });
  return [await Promise.all(pairs), rest];
}

/** The pairs of the database; keys that are no saves are handed back to page storage. */
async function readAll(move: Move): Promise<Known> {
  const { database, page } = move;
  let [pairs, rest] = await firstPairs(move);
  const left = new Map(
    pairs.map(([key, text]) => [key, text] as const).filter(([key]) => isLeftText(key)),
  );
  for (const key of page.keys().filter(isLeftText)) left.set(key, page.getItem(key) ?? "");
  if (left.size) {
    await takeLeft(move, left);
    pairs = await database.loadAll();
  }
  const saves = known();
  for (const key of rest) saves.unread.add(key);
  const strays = new Map<string, string>();
  for (const [key, text, mark = ""] of pairs) {
    if (isSaveKey(key)) saves.learn(key, { text, mark });
    else if (key.startsWith("talewright.")) strays.set(key, text);
  }
  await handBack(move, strays);
  return saves;
}

/** A chapter is written once: another text under its name is another story's, and is kept. */
async function putChapter({ database, signal }: Move, key: string, text: string): Promise<void> {
  const other = await database.get(key);
  signal.throwIfAborted();
  if (other !== null && other !== text) await database.put(`${key}.${Date.now()}`, other);
  signal.throwIfAborted();
  await database.put(key, text);
}

/**
 * Reads the saves of the database that a start needs into memory, and moves in the ones that page storage
 * still holds. Page storage gives nothing up before the database holds all of it, so a start
 * that breaks off anywhere is simply made again.
 */
export async function moveIn(move: Move): Promise<Known> {
  const { database, page, signal } = move;
  const saves = await readAll(move);
  const waiting = new Map<string, string>();
  for (const key of page.keys().filter(isSaveKey)) {
    const text = page.getItem(key) ?? "";
    // A spare copy that page storage would not give up: it was moved in at an earlier start.
    if ((await database.get(spareKey(key))) !== text) waiting.set(key, text);
  }
  const { writes, removals } = merged(waiting, saves.texts, move.isUntouchedStarter);
  for (const [key, text] of writes) {
    signal.throwIfAborted();
    if (isChapterKey(key)) {
      await putChapter(move, key, text);
      continue;
    }
    saves.texts.set(key, text);
    const guard = saves.guard(key);
    // Another window may have written since it was read: the start goes on from that text.
    const met = await database.put(key, text, guard);
    if (!met) saves.landed(key, guard.mark);
    if (met === "beside" && guard.beside) move.kept(guard.beside, key);
    const id = copiedId(key);
    if (id) move.kept(key, campaignKey(id));
  }
  for (const key of removals) {
    signal.throwIfAborted();
    await database.del(key, saves.removal(key));
    saves.texts.delete(key);
  }

  signal.throwIfAborted();
  for (const [key, text] of waiting) {
    try {
      // Another window may still play from page storage: what it wrote meanwhile stays.
      if (page.getItem(key) === text) page.removeItem(key);
    } catch {
      await database.put(spareKey(key), text);
    }
  }
  return saves;
}
