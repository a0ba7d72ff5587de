/*
 * Repairs stored ventures in place so that the other venture code can rely on their lists, texts
 * and numbers. migrate makes sure that there is a list, has shape go over each venture with the
 * row rules in ROWS, and then adds the ventures that linked modules need. Repairing comes first
 * because forLink compares the link texts that shape has put right.
 */
import { isRecord, type Loose } from "../../../basics/data";
import { num, round } from "../../../basics/numbers";
import { textOf } from "../../../campaign/figures/collections";
import type { CampaignState, Venture } from "../../../campaign/record";
import { TW } from "../../../tw";
import { add, blank, forLink } from "./records";
import { LINKED } from "./tables";

const LISTS = ["staff", "ledger", "stock", "stockLog", "daily", "moduleAccruals"] as const;
const TEXTS = ["id", "name", "kind", "tie", "link", "location", "notes"] as const;

/** What each row of a list must hold; a row that is no record is left out. */
const ROWS: Readonly<Record<(typeof LISTS)[number], (row: Loose) => object>> = {
  // Only the fields named here are rewritten; others, such as arrears, hired or trackXP, stay on
  // the row as stored. A negative wage becomes 0 and a level of 0 becomes 1.
  staff: (row) => ({
    ...textsOf(row, ["id", "name", "role", "team", "skill", "notes"]),
    wage: Math.max(0, num(row.wage)),
    level: num(row.level) || 1,
    status: textOf(row.status) || "Working",
  }),
  ledger: (row) => ({
    ...textsOf(row, ["id", "desc", "category"]),
    change: round(row.change),
    day: num(row.day),
  }),
  stock: (row) => ({ ...textsOf(row, ["id", "name", "unit"]), value: num(row.value) }),
  // Quantities keep three decimals, the same precision to which the stock log is summed.
  stockLog: (row) => ({
    ...textsOf(row, ["id", "stockId", "reason"]),
    qty: round(row.qty, 3),
    day: num(row.day),
  }),
  daily: (row) => ({ ...textsOf(row, ["id", "name"]), change: round(row.change) }),
  moduleAccruals: (row) => ({
    ...textsOf(row, ["desc", "category"]),
    change: round(row.change),
    day: num(row.day),
  }),
};

/**
 * ROWS can mention this function before its definition because the row rules run only when migrate
 * is called.
 */
const textsOf = (row: Loose, keys: readonly string[]): Loose =>
  Object.fromEntries(keys.map((key) => [key, textOf(row[key])]));

function shape(venture: Loose): void {
  Object.assign(venture, textsOf(venture, TEXTS));
  for (const name of LISTS) {
    // A list that is missing or no array becomes an empty one, so later code can loop over it
    // unchecked.
    const rows = Array.isArray(venture[name]) ? venture[name].filter(isRecord) : [];
    for (const row of rows) Object.assign(row, ROWS[name](row));
    venture[name] = rows;
  }
  venture.paidThrough = num(venture.paidThrough);
  // Anything other than "shared" means that the venture keeps its own ledger.
  venture.books = venture.books === "shared" ? "shared" : "own";
}

/** Makes the stored ventures right, and one for each module whose screen books through it. */
export function migrate(state: CampaignState): CampaignState {
  if (!Array.isArray(state.ventures)) state.ventures = [];
  for (const venture of state.ventures) shape(venture as Venture & Loose);
  for (const { link, isThere, name, kind, notes } of LINKED) {
    // The module must be in use, its content present and no venture linked to it yet; the last
    // condition keeps a later run from adding a second one.
    if (!state.campaign.modules.includes(link) || !isThere(state) || forLink(state, link)) continue;
    const made = { name: name(state), kind: kind(state), link, notes };
    // Each venture is added before the next is made, since blank picks an id by looking at the
    // list.
    add(state, blank(state, { ...made, books: "shared" }));
  }
  return state;
}

TW.migrateVentures = migrate;
