import { derive } from "../../../campaign/figures/derive";
import { remembered } from "../../../campaign/live/open";
import type { HeroView } from "../../../campaign/record";
import { TW } from "../../../tw";
import { type GoldChange, gold } from "../../actions/gold";

/** What can be paid or promised. */
export const isAmount = (value: unknown): boolean => Number.isFinite(value) && Number(value) >= 0;

/** The parts of a campaign that have a venture of their own to keep their books. */
export type Module = "holdings" | "guild";

/**
 * Books what the settlement or the guild earns or pays. True for money that its venture can't take
 * or pay yet: it stands there as unpaid until the books are settled.
 */
export function book(state: HeroView, module: Module, entry: GoldChange): boolean {
  const row = { purse: "forge", ...entry };
  if (TW.ventures) return !!TW.ventures.modulePost(state, module, row).deferred;
  gold(state, row);
  return false;
}

/**
 * What the settlement or the guild may spend; refused while its venture has no owner. A screen asks
 * for every building that it offers: the sum of a long ledger is made once.
 */
export function funds(state: HeroView, module: Module): number {
  return remembered(
    state,
    `funds of ${module}`,
    () => TW.ventures?.moduleBalance(state, module) ?? derive(state).purse.forge,
  );
}
