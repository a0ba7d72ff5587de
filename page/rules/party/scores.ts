import { ABILITIES } from "../../campaign/figures/skills";
import type { Ability } from "../../campaign/record";
import { STANDARD_ARRAY, suggestOrder } from "../creation/scores";

type Scores = Record<Ability, number>;

const isAbility = (value: unknown): value is Ability => ABILITIES.some((one) => one === value);

/** The classes that fight in heavy gear, though another ability leads: it has to be carried. */
const needsStrength = (className: string): boolean =>
  suggestOrder(className).slice(1, 4).includes("STR");

/** The abilities a class wants its best scores in, the most important first. */
export function orderFor(className: string): Ability[] {
  const main = suggestOrder(className)[0]!;
  const strength: Ability[] = needsStrength(className) ? ["STR"] : [];
  return [...new Set<Ability>([main, "CON", ...strength, "DEX", "WIS", "INT", "CHA", "STR"])];
}

/** The best of them, which a companion of the class has in any case. */
export const leadingOf = (className: string): Ability[] =>
  orderFor(className).slice(0, needsStrength(className) ? 3 : 2);

/** The player's own order, when it names each ability once. */
export function validOrder(order: unknown): Ability[] | undefined {
  if (!Array.isArray(order) || order.length !== ABILITIES.length) return undefined;
  const named = new Set(order.filter(isAbility));
  return named.size === ABILITIES.length ? [...named] : undefined;
}

/** The highest value to the first ability of the order, and so on. */
export function placed(order: readonly Ability[], values: readonly number[]): Scores {
  const sorted = values.toSorted((one, other) => other - one);
  return Object.fromEntries(order.map((ability, index) => [ability, sorted[index]])) as Scores;
}

/** The standard array, placed for the class. */
export function arrayFor(className: string): Scores {
  return placed(orderFor(className), STANDARD_ARRAY);
}

/** Four dice for each ability, the lowest left out. */
export function rolled(random: () => number = Math.random): Scores {
  const score = (): number => {
    const dice = Array.from({ length: 4 }, () => 1 + Math.floor(random() * 6));
    return dice.reduce((sum, die) => sum + die, 0) - Math.min(...dice);
  };
  return Object.fromEntries(ABILITIES.map((ability) => [ability, score()])) as Scores;
}
