import { isNumeric, num } from "../../basics/numbers";
import { Refusal } from "../../basics/refusal";
import { purseOf } from "../../campaign/figures/ledger";
import type { HeroView, Purse } from "../../campaign/record";

/** Sums of coins and weights are no exact numbers. */
const A_HAIR = 1e-9;

/** Whether more is asked for than is there. */
export const exceeds = (asked: number, there: number): boolean => asked > there + A_HAIR;

/** Where the gold of a quick transaction goes or comes from: the pocket, as long as it can pay. */
export function purseFor(s: HeroView, change: number): Purse {
  return change >= 0 || !exceeds(-change, purseOf(s).carried) ? "carried" : "forge";
}

/** An amount that was given as a number, or as a text that is one as a whole; "12 gp" is refused. */
export function amountOf(
  value: unknown,
  refusal: string,
  least = Number.NEGATIVE_INFINITY,
): number {
  if (!isNumeric(value) || num(value) < least) throw new Refusal(refusal);
  return num(value);
}
