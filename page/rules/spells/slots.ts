import { own } from "../../basics/data";
import { clamp, num, wholeIn } from "../../basics/numbers";
import type { HeroSheet, HeroView } from "../../campaign/record";

/** Slot level to a number of slots. */
export type Slots = Record<string, number>;

export const MOST_LEVEL = 9;
export const MOST_SLOTS = 99;

/** A full caster's slots at each character level, from the 1st slot level upward. */
const FULL: readonly (readonly number[])[] = [
  [],
  [2],
  [3],
  [4, 2],
  [4, 3],
  [4, 3, 2],
  [4, 3, 3],
  [4, 3, 3, 1],
  [4, 3, 3, 2],
  [4, 3, 3, 3, 1],
  [4, 3, 3, 3, 2],
  [4, 3, 3, 3, 2, 1],
  [4, 3, 3, 3, 2, 1],
  [4, 3, 3, 3, 2, 1, 1],
  [4, 3, 3, 3, 2, 1, 1],
  [4, 3, 3, 3, 2, 1, 1, 1],
  [4, 3, 3, 3, 2, 1, 1, 1],
  [4, 3, 3, 3, 2, 1, 1, 1, 1],
  [4, 3, 3, 3, 3, 1, 1, 1, 1],
  [4, 3, 3, 3, 3, 2, 1, 1, 1],
  [4, 3, 3, 3, 3, 2, 2, 1, 1],
];

const fromRow = (row: number): Slots =>
  Object.fromEntries((FULL[row] ?? []).map((count, index) => [index + 1, count]));

/** The character levels from which a pact has one slot more. */
const PACT_STEPS = [1, 2, 11, 17];

/** The slots of each kind of caster; another word in a record means a full one. */
const KINDS: Readonly<Record<string, (level: number) => Slots>> = {
  full: fromRow,
  half: (level) => fromRow(level < 2 ? 0 : Math.ceil(level / 2)),
  pact: (level) => ({
    [Math.min(5, Math.ceil(level / 2))]: PACT_STEPS.filter((step) => level >= step).length,
  }),
};

function customSlots(counts: Readonly<Slots> = {}): Slots {
  const kept = Object.entries(counts).flatMap(([level, count]) => {
    const pair = [wholeIn(level, 1, MOST_LEVEL), wholeIn(count, 1, MOST_SLOTS)];
    return pair.includes(undefined) ? [] : [pair];
  });
  return Object.fromEntries(kept);
}

/** All slots of the hero by their level; a level without slots isn't there. */
export function maxSlots({
  level,
  spellcasting,
}: Pick<HeroSheet, "level" | "spellcasting">): Slots {
  if (!spellcasting) return {};
  const { type, custom } = spellcasting;
  if (type === "custom") return customSlots(custom);
  return (own(KINDS, type) ?? fromRow)(clamp(num(level) || 1, 1, 20));
}

/** The slots of that level which are not spent. */
export function free({ character }: HeroView, level: number): number {
  const all = own(maxSlots(character), String(level)) ?? 0;
  return Math.max(0, all - num(character.spellcasting?.used[level]));
}

/** The slot levels with which a spell of that level can be cast now, the lowest first. */
export function openSlots(state: HeroView, level: number): number[] {
  const levels = Object.keys(maxSlots(state.character)).map(Number);
  return levels.filter((slot) => slot >= level && free(state, slot) > 0);
}

const ORDINALS = ["Cantrip", "1st", "2nd", "3rd"];

/** The word for a spell's or slot's level. */
export const ORD = (level: number): string => ORDINALS[level] ?? `${level}th`;
