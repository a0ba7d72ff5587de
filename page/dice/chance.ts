/** A whole number from 0 up to, not including, 2^32, each equally likely. */
export type Source = () => number;

/** Throws one die of so many sides. */
export type Die = (sides: number) => number;

const RANGE = 2 ** 32;

const secure: Source = () => crypto.getRandomValues(new Uint32Array(1))[0]!;
const ordinary: Source = () => Math.floor(Math.random() * RANGE);

/** The face a die lands on: 1 to `sides`, each exactly equally likely. */
export function rnd(sides: number, source: Source = globalThis.crypto ? secure : ordinary): number {
  // The range is no multiple of most dice: its rest would favour the low faces.
  const end = RANGE - (RANGE % sides);
  let drawn = source();
  while (drawn >= end) drawn = source();
  return (drawn % sides) + 1;
}
