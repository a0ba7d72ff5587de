import { round } from "../../basics/numbers";
import { textOf } from "../../campaign/figures/collections";
import { toGp } from "../../campaign/figures/money";
import type { HeroView, LedgerEntry } from "../../campaign/record";
import { type Given, isGiven } from "./given";
import { stamp } from "./stamp";

type Coins = "pp" | "gp" | "ep" | "sp" | "cp";

/** A change of gold: as `change`, as `amount`, or in coins. */
export type GoldChange = Given<LedgerEntry & Record<"description" | "amount" | Coins, unknown>>;

/** Sets the gold in the pocket: what is moved to or from the stored gold is no income. */
export function moveGold(s: HeroView, carried: number): void {
  s.meta.goldCarried = Math.max(0, round(carried));
}

export function gold(s: HeroView, entry: GoldChange): LedgerEntry {
  const change = round(toGp([entry.change, entry.amount].find(isGiven) ?? entry));
  const row: LedgerEntry = {
    ...stamp(s, "GOLD", entry.id, entry.day),
    category: textOf(entry.category) || (change >= 0 ? "Income" : "Expense"),
    desc: textOf(entry.desc) || textOf(entry.description),
    change,
    relatedId: textOf(entry.relatedId),
    notes: textOf(entry.notes),
  };
  if (entry.purse === "carried" || entry.purse === "forge") row.purse = entry.purse;
  if (row.purse === "carried") moveGold(s, s.meta.goldCarried + change);
  s.ledger.push(row);
  return row;
}
