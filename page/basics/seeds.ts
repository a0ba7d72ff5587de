/**
 * The 32-bit FNV-1a hash of a text: the first code unit of each of its characters. Where
 * every code unit counts, hand in `text.split("")`.
 */
export function hashOf(characters: Iterable<string>): number {
  let hash = 2166136261;
  for (const character of characters) {
    hash = Math.imul(hash ^ character.charCodeAt(0), 16777619);
  }
  return hash >>> 0;
}

/** The seed that a text stands for: the same text draws the same things on every device. */
export const seedOf = (text: string): number => hashOf(text);

/** Numbers from 0 to 1, always the same ones for the same seed. */
export type Draw = () => number;

export function rng(seed: number): Draw {
  let state = seed >>> 0;
  return () => {
    state = (state + 0x6d2b79f5) >>> 0;
    let mixed = Math.imul(state ^ (state >>> 15), state | 1);
    mixed ^= mixed + Math.imul(mixed ^ (mixed >>> 7), mixed | 61);
    return ((mixed ^ (mixed >>> 14)) >>> 0) / 4294967296;
  };
}
