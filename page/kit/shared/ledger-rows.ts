import { html, type Markup } from "../../basics/markup";
import { num } from "../../basics/numbers";
import { gp } from "../pieces";

/** A sum of money with its sign: gains pale gold, losses red. */
export function moneyChange(change: unknown): Markup {
  return html`<b class="${num(change) < 0 ? "loss" : "gain"}">${gp(change, { sign: true })}</b>`;
}

export interface LedgerLine<Row> {
  row: Row;
  /** The day is written once, at its first row. */
  opensDay: boolean;
}

/** Rows of a ledger, newest first, each with whether it is the first of its day. */
export function ledgerLines<Row extends { day: unknown }>(rows: readonly Row[]): LedgerLine<Row>[] {
  return rows.map((row, index) => ({ row, opensDay: row.day !== rows[index - 1]?.day }));
}
