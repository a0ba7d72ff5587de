/*
 * Moves goods in and out of a venture's stock and puts a value on what is there. stockChange reads
 * the numbers, looks for a logged row with the same id, finds or makes the goods, and makes its
 * own refusals before it touches the venture. Then it logs a row and, if gold is involved, has pay
 * post the money. The goods records hold no quantity; onHand supplies it by goods id.
 */
import { isRecord } from "../../../basics/data";
import { num, round } from "../../../basics/numbers";
import { Refusal } from "../../../basics/refusal";
import { folded, sameName } from "../../../basics/texts";
import { textOf } from "../../../campaign/figures/collections";
import { seqId } from "../../../campaign/figures/ids";
import type {
  GoodsKind,
  HeroView,
  Venture,
  VentureGoods,
  VentureStockRow,
} from "../../../campaign/record";
import { type Given, isGiven } from "../../actions/given";
import { amountOf, exceeds } from "../booking";
import { post } from "./books";
import { nextStockRowId, onHand } from "./logs";
import { ownerView } from "./owner";

export type StockChange = Given<
  Record<"id" | "stockId" | "name" | "qty" | "unit" | "value" | "gold" | "reason", unknown>
> & { meta?: GoodsKind };

export interface StockChanged {
  item: VentureGoods;
  row: VentureStockRow;
  duplicate?: true;
}

export function stockValue(venture: Venture): number {
  const have = onHand(venture);
  // A count below zero is valued as zero, so it can't lower the total; 3 casks at 2 gp add 6.
  const values = venture.stock.map(({ id, value }) => Math.max(0, have[id] ?? 0) * num(value));
  return round(values.reduce((sum, value) => sum + value, 0));
}

const KIND = ["category", "props", "rarity", "survivalKind"] as const;

export function kindOf(thing: object): GoodsKind {
  const fields = thing as Partial<Record<keyof GoodsKind, unknown>>;
  return Object.fromEntries(KIND.map((key) => [key, textOf(fields[key])]));
}

/** Whether two things are of one kind; what isn't said equals what is empty. */
export const sameKind = (one: object, other: object, but?: keyof GoodsKind): boolean => {
  const [first, second] = [kindOf(one), kindOf(other)];
  return KIND.every((key) => key === but || first[key] === second[key]);
};

/**
 * Used for making goods and for matching them, so an unsaid unit means "item" in both.
 */
const unitOf = (unit: unknown): string => textOf(unit).trim() || "item";

/**
 * A given stockId must exist; it doesn't fall back to the name. By name, kind and unit count only
 * when meta is given: without it, "Ale" finds the first Ale, whatever its unit.
 */
function goodsOf({ stock }: Venture, change: StockChange): VentureGoods | undefined {
  const { stockId, name, meta, unit } = change;
  if (isGiven(stockId)) {
    const named = stock.find(({ id }) => id === stockId);
    if (!named) throw new Refusal("That venture stock item no longer exists.");
    return named;
  }
  return stock.find(
    (one) =>
      sameName(one.name, name) &&
      (!meta || (sameKind(one.meta ?? {}, meta) && one.unit === unitOf(unit))),
  );
}

/** What is sold as "hinges" are the iron hinges, where there are no others. */
function soldAs({ stock }: Venture, name: unknown): VentureGoods | undefined {
  const words = folded(name).split(/\s+/);
  // Two matches count as none: with iron and brass hinges in stock, "hinges" names neither.
  const [only, another] = stock.filter((one) => {
    const own = folded(one.name).split(/\s+/);
    return words.every((word) => own.includes(word));
  });
  return another ? undefined : only;
}

/**
 * Makes the record without listing it; stockChange adds it once its checks have passed.
 */
function newGoods({ stock }: Venture, { name, unit, value }: StockChange): VentureGoods {
  const called = textOf(name).trim();
  if (!called) throw new Refusal("Stock change needs an item name");
  const id = seqId(
    stock.map((one) => one.id),
    "STK",
  );
  return { id, name: called, unit: unitOf(unit), value: num(value) };
}

const QUANTITY = "Stock change needs a finite nonzero quantity.";

/** The numbers of a change; none of them may be a guess. */
function numbersIn({ qty: asked, gold, value }: StockChange) {
  // Rounding comes before the zero check, so 0.0004 is refused as zero.
  const qty = round(amountOf(asked, QUANTITY), 3);
  if (!qty) throw new Refusal(QUANTITY);
  // An unsaid value stays undefined, which leaves the value of known goods alone.
  return {
    qty,
    gold: isGiven(gold) ? amountOf(gold, "Stock gold needs a finite amount.") : 0,
    value: isGiven(value)
      ? amountOf(value, "Stock value must be a nonnegative amount.", 0)
      : undefined,
  };
}

/** Goods in or out of a venture's stock, with what was paid for them. */
export function stockChange(state: HeroView, venture: Venture, given: StockChange): StockChanged {
  const change = isRecord(given) ? given : {};
  const { qty, gold, value } = numbersIn(change);
  // A change whose id is already logged returns before anything is moved or paid, so it can be
  // sent twice.
  const event = textOf(change.id);
  const before = event ? venture.stockLog.find(({ id }) => id === event) : undefined;
  if (before) {
    const item = venture.stock.find(({ id }) => id === before.stockId);
    // The goods of a logged row may no longer be listed; the answer then carries a new record that
    // isn't stored.
    return { item: item ?? newGoods(venture, change), row: before, duplicate: true };
  }
  // Only goods going out may match by part of the name. Incoming "Hinges" become goods of their
  // own beside "Iron hinges".
  const known = goodsOf(venture, change) ?? (qty < 0 ? soldAs(venture, change.name) : undefined);
  const item = known ?? newGoods(venture, change);
  // Goods with nothing logged count as 0, so taking from them is refused, just as taking 9 from 3
  // is.
  const have = onHand(venture)[item.id] ?? 0;
  if (qty < 0 && exceeds(-qty, have)) {
    throw new Refusal(`${venture.name} only has ${have} ${item.unit} of ${item.name}`);
  }
  // Comes ahead of the pushes below, so that a refusal leaves neither goods nor row behind.
  if (gold && venture.books === "shared" && !ownerView(state, venture)) {
    throw new Refusal("Choose a current venture owner before buying or selling stock.");
  }
  if (!known) venture.stock.push(item);
  if (value !== undefined) item.value = value;
  const [more, less] = gold ? ["Bought", "Sold"] : ["Stocked", "Used"];
  const row: VentureStockRow = {
    id: event || nextStockRowId(venture),
    day: num(state.meta.day),
    stockId: item.id,
    qty,
    reason: textOf(change.reason) || (qty > 0 ? more! : less!),
  };
  venture.stockLog.push(row);
  if (gold) pay(state, venture, item, row, gold, event);
  return { item, row };
}

function pay(
  state: HeroView,
  venture: Venture,
  { unit, name }: VentureGoods,
  { qty }: VentureStockRow,
  change: number,
  event: string,
): void {
  // The prefix keeps this id apart from a gold entry that was given the same one. The wording
  // follows the sign of the quantity, the category that of the gold.
  post(state, venture, {
    id: event && `stock:${event}`,
    desc: `${qty > 0 ? "Bought" : "Sold"} ${Math.abs(qty)} ${unit} ${name}`,
    change,
    category: change >= 0 ? "Sales" : "Purchases",
  });
}
