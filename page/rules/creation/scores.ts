import { own } from "../../basics/data";
import { mod } from "../../campaign/figures/skills";
import type { Ability } from "../../campaign/record";
import type { Modifiers } from "./armor";
import type { ClassName } from "./classes";

export const STANDARD_ARRAY = [15, 14, 13, 12, 10, 8] as const;

/** What each score costs in point buy; a score without an entry can't be bought. */
export const POINT_COST: Readonly<Record<number, number>> = {
  8: 0,
  9: 1,
  10: 2,
  11: 3,
  12: 4,
  13: 5,
  14: 7,
  15: 9,
};

/** The abilities that each class leads with. */
const LEADING: Readonly<Record<ClassName, readonly Ability[]>> = {
  Barbarian: ["STR", "CON", "DEX"],
  Bard: ["CHA", "DEX", "CON"],
  Cleric: ["WIS", "CON", "STR"],
  Druid: ["WIS", "CON", "DEX"],
  Fighter: ["STR", "CON", "DEX"],
  Monk: ["DEX", "WIS", "CON"],
  Paladin: ["STR", "CHA", "CON"],
  // Scale mail and a whole pack: the weakest would begin with more than they can carry.
  Ranger: ["DEX", "WIS", "CON", "STR"],
  Rogue: ["DEX", "CON", "INT"],
  Sorcerer: ["CHA", "CON", "DEX"],
  Warlock: ["CHA", "CON", "DEX"],
  Wizard: ["INT", "CON", "DEX"],
};

/** The abilities in the order in which a pool of scores is best placed, the highest first. */
export function suggestOrder(className: string): Ability[] {
  const leading = own(LEADING, className) ?? LEADING.Fighter;
  return [...new Set<Ability>([...leading, "DEX", "WIS", "CON", "INT", "CHA", "STR"])];
}

export function eachAbility<T>(value: (ability: Ability) => T): Record<Ability, T> {
  return {
    STR: value("STR"),
    DEX: value("DEX"),
    CON: value("CON"),
    INT: value("INT"),
    WIS: value("WIS"),
    CHA: value("CHA"),
  };
}

export function modifiersOf(scores: Readonly<Record<Ability, number>>): Modifiers {
  return eachAbility((ability) => mod(scores[ability]));
}
