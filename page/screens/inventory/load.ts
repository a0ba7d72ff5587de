import { num, round } from "../../basics/numbers";
import type { StockedItem } from "../../campaign/figures/derive";
import type { HeroView } from "../../campaign/record";
import { gp } from "../../kit/pieces";
import { weightOf } from "../../rules/gear/weights";

/** Only what is worn or in the pack is carried: an item without a place isn't counted. */
export const isCarried = ({ location }: StockedItem): boolean =>
  location === "Equipped" || location === "Carried";

/** Pounds that the hero carries of these items. */
export function carriedWeight(items: readonly StockedItem[]): number {
  let sum = 0;
  for (const item of items) if (isCarried(item)) sum += weightOf(item) * Math.max(0, item.onHand);
  return round(sum);
}

export const capacity = ({ character }: HeroView): number =>
  15 * (num(character.abilities.STR) || 10);

/** A figure of one item, and of all that are there. */
export interface Each {
  one: string;
  all?: string;
}

export function worthOf({ value, onHand }: StockedItem): Each {
  const each = num(value);
  if (each <= 0) return { one: "—" };
  return { one: gp(each), ...(onHand > 1 && { all: gp(round(each * onHand)) }) };
}

export function weightIn(item: StockedItem): Each {
  const each = weightOf(item);
  const about = item.weightGuess ? "≈ " : "";
  const pounds = (weight: number): string => `${about}${round(weight)} lb`;
  return { one: pounds(each), ...(item.onHand > 1 && { all: pounds(each * item.onHand) }) };
}
