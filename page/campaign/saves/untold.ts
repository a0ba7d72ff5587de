import { saving } from "./status";
import { isStored, store, storedValue } from "./storage";

/*
 * The window that kept a copy tells the player. It may close before anybody has read that, so the
 * next start tells it again.
 */

const KEY = "talewright.untold-copies.v1";

function stored(): string[] {
  const keys = storedValue(KEY);
  return Array.isArray(keys) ? keys.filter((key) => typeof key === "string" && isStored(key)) : [];
}

function remember(copies: readonly string[]): void {
  try {
    store.setItem(KEY, JSON.stringify(copies));
  } catch {
    // This window tells it all the same.
  }
}

export function noteUntold(copy: string): void {
  saving.copies = [...saving.copies, copy];
  remember([...stored(), copy]);
}

export function noteTold(copy: string): void {
  saving.copies = saving.copies.filter((key) => key !== copy);
  remember(stored().filter((key) => key !== copy));
}

/** Called at the start. */
export function recallUntold(): void {
  saving.copies = [...new Set([...saving.copies, ...stored()])];
}
