import { isChapterKey, isSaveKey, type SaveDatabase } from "./indexed-database";
import { merged } from "./merging";
import type { SaveStore } from "./storage";

export interface Move {
  database: SaveDatabase;
  page: SaveStore;
  isUntouchedStarter(text: string): boolean;
  /** Aborted when the start no longer waits: nothing may be changed after that. */
  signal: AbortSignal;
}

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

async function put({ database, signal }: Move, key: string, text: string): Promise<void> {
  signal.throwIfAborted();
  await database.put(key, text);
}

/** A chapter is written once: another text under its name is another story's, and is kept. */
async function keepOtherChapter(move: Move, key: string, text: string): Promise<void> {
  const other = await move.database.get(key);
  if (other !== null && other !== text) await put(move, `${key}.${Date.now()}`, other);
}

/**
 * Reads every save of the database into memory, and moves in the ones that page storage
 * still holds. Page storage gives nothing up before the database holds all of it, so a start
 * that breaks off anywhere is simply made again.
 */
export async function moveIn(move: Move): Promise<Map<string, string>> {
  const { database, page, signal } = move;
  const memory = new Map<string, string>();
  const strays = new Map<string, string>();
  for (const [key, text] of await database.loadAll()) {
    if (isSaveKey(key)) memory.set(key, text);
    else if (key.startsWith("talewright.")) strays.set(key, text);
  }
  await handBack(move, strays);

  const waiting = new Map<string, string>();
  for (const key of page.keys().filter(isSaveKey)) waiting.set(key, page.getItem(key) ?? "");
  const { writes, removals } = merged(waiting, memory, move.isUntouchedStarter);
  for (const [key, text] of writes) {
    if (isChapterKey(key)) await keepOtherChapter(move, key, text);
    else memory.set(key, text);
    await put(move, key, text);
  }
  for (const key of removals) {
    signal.throwIfAborted();
    await database.del(key);
    memory.delete(key);
  }

  signal.throwIfAborted();
  for (const [key, text] of waiting) {
    try {
      // Another window may still play from page storage: what it wrote meanwhile stays.
      if (page.getItem(key) === text) page.removeItem(key);
    } catch {
      // A spare copy does no harm.
    }
  }
  return memory;
}
