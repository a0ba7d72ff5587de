import { remembered } from "../../../campaign/live/open";
import type { HeroView } from "../../../campaign/record";
import type { GoldChange } from "../../actions/gold";
import { moduleBalance, modulePost } from "../ventures/books";

/** What can be paid or promised. */
export const isAmount = (value: unknown): boolean => Number.isFinite(value) && Number(value) >= 0;

/** The parts of a campaign that have a venture of their own to keep their books. */
export type Module = "holdings" | "guild";

/**
 * Books what the settlement or the guild earns or pays. True for money that its venture can't take
 * or pay yet: it stands there as unpaid until the books are settled.
 */
export function book(state: HeroView, module: Module, entry: GoldChange): boolean {
  return "deferred" in modulePost(state, module, { purse: "forge", ...entry });
}

/**
 * What the settlement or the guild may spend; refused while its venture has no owner. A screen asks
 * for every building that it offers: the sum of a long ledger is made once.
 */
export function funds(state: HeroView, module: Module): number {
  return remembered(state, `funds of ${module}`, () => moduleBalance(state, module));
}
