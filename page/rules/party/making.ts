import { hashOf } from "../../basics/seeds";
import { literally } from "../../basics/texts";
import { BITE, NATURAL_WEAPONS, type NaturalWeapon } from "./making-tables";

/** True when the key stands in the text as a whole word: "half elf" holds "Half-Elf". */
export function wordIn(key: string, text: string): boolean {
  const word = literally(key.toLowerCase()).replaceAll("-", "[- ]?");
  return new RegExp(`(?:^|[^a-z])${word}(?:$|[^a-z])`).test(text.toLowerCase());
}

/** What an animal of that kind attacks with. */
export function natural(kind: string): NaturalWeapon {
  return NATURAL_WEAPONS.find(([words]) => words.test(kind))?.[1] ?? BITE;
}

/** Fractions from 0 up to 1 that are always the same for the same text. */
export function seeded(text: string): () => number {
  let state = hashOf(text);
  return () => {
    const one = Math.imul(state ^ (state >>> 15), 2246822507);
    const other = Math.imul(state ^ (state >>> 13), 3266489909);
    state = (one ^ other) >>> 0;
    return state / 2 ** 32;
  };
}
