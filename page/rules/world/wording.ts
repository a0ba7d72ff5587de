import { textOf } from "../../campaign/figures/collections";
import { STOP } from "./tables";

/** Any value as one line of text, no longer than so many characters. */
export function clean(value: unknown, most = 240): string {
  return textOf(value).replace(/\s+/g, " ").trim().slice(0, most);
}

/** The ids that the Game Master writes into names, with what joins them to the name. */
const CODES = /\b(?:LOC|NPC|ROUTE|QUEST|COM|EQ)-\d{1,4}\b[\s:·—–-]*/gi;

export function unCode(text: unknown): string {
  return textOf(text).replace(CODES, "").trim();
}

/** A letter of another script than the Latin one. */
const FOREIGN = /[^\P{L}\p{Script=Latin}]/u;

/**
 * The words of a lower-case text, with single spaces between. Latin letters count without their
 * accents, so that "Café" is "Cafe", and yet "Åby" isn't "Öby".
 */
export function bareWords(text: string): string {
  const plain = FOREIGN.test(text) ? text : text.normalize("NFD").replace(/\p{M}+/gu, "");
  return plain.replace(/[^\p{L}\p{M}\p{N}]+/gu, " ").trim();
}

/** Names are compared at every change: each one's key is made once. */
const keys = new Map<string, string>();
const MOST_KEYS = 20_000;

/** The form in which names and facts are compared; empty only for an empty text. */
export function key(text: unknown): string {
  if (typeof text !== "string") return madeKey(text);
  const known = keys.get(text);
  if (known !== undefined) return known;
  if (keys.size >= MOST_KEYS) keys.clear();
  const made = madeKey(text);
  keys.set(text, made);
  return made;
}

function madeKey(text: unknown): string {
  const named = clean(unCode(text), 400)
    .toLowerCase()
    .replace(/^(?:the|an?) /, "");
  return bareWords(named) || named || clean(text, 400).toLowerCase();
}

/** The words that tell what a text is about. */
export function contentWords(text: string): Set<string> {
  const words = bareWords(text.toLowerCase()).split(" ");
  return new Set(words.filter((word) => (word.length > 2 || /\d/.test(word)) && !STOP.has(word)));
}

/** How much two texts tell the same, from 0 to 1. Very short ones can't be judged so. */
export function overlap(one: ReadonlySet<string>, other: ReadonlySet<string>): number {
  if (Math.min(one.size, other.size) < 3) return 0;
  const shared = [...one].filter((word) => other.has(word)).length;
  return shared / Math.max(one.size, other.size);
}
