/*
 * Transfers goods between a hero's inventory and a venture's stock. moveStock checks the quantity,
 * finds the hero and hands over to moveIn or moveOut, which record the change on both sides:
 * stockChange for the venture, material or newItem for the hero. The checks written here come
 * before the first change, so a wrong pick leaves both sides as they were.
 */
import { round } from "../../../basics/numbers";
import { Refusal } from "../../../basics/refusal";
import { sameName } from "../../../basics/texts";
import { derive } from "../../../campaign/figures/derive";
import type { HeroView, Venture } from "../../../campaign/record";
import { itemOf, material, newItem } from "../../actions/items";
import { putAt } from "../../actions/moving";
import { campaignOf } from "../../heroes/model";
import { amountOf, exceeds } from "../booking";
import { kindOf, sameKind, stockChange } from "./stock";

/**
 * Leaving out toVenture means that goods go from the venture to the hero.
 */
export type StockMove =
  | { toVenture: true; itemId: string; qty: unknown }
  | { toVenture?: false; stockId: string; qty: unknown };

/** Moves goods between the bag of the hero at the keyboard and a venture; no money is booked. */
export function moveStock(state: HeroView, venture: Venture, move: StockMove): void {
  const refusal = "Transfer quantity must be a positive number.";
  // Rounding comes before the check, so 0.0004 turns into 0 and is refused instead of being logged
  // as an empty move.
  const qty = round(amountOf(move.qty, refusal), 3);
  if (qty <= 0) throw new Refusal(refusal);
  const hero = campaignOf(state);
  if (move.toVenture) moveIn(hero, venture, move.itemId, qty);
  else moveOut(hero, venture, move.stockId, qty);
}

function moveIn(hero: HeroView, venture: Venture, itemId: string, qty: number): void {
  const item = itemOf(hero, itemId);
  // These figures date from before the transfer, and the test on held.onHand below depends on
  // that: with 5 on hand and 5 moved, nothing is left and the row goes to "Carried".
  const held = derive(hero).items.find(({ id }) => id === itemId);
  if (!item || !held) throw new Refusal("Pick an item from your inventory");
  const { name, unit } = item;
  if (exceeds(qty, held.available)) {
    throw new Refusal(
      held.available > 0
        ? `Only ${held.available} ${unit} of ${name} are free — the rest are held for orders`
        : `${name} is held for an order — release the hold first`,
    );
  }
  material(hero, {
    itemId,
    qty: -qty,
    reason: "Transferred",
    project: venture.id,
    evidence: `To ${venture.name}`,
  });
  // Its row stays, out of every slot: goods that come back join it with all that is known of them.
  if (!exceeds(held.onHand, qty)) putAt(hero, item, "Carried");
  const meta = kindOf(item);
  const { item: goods } = stockChange(hero, venture, {
    name,
    unit,
    qty,
    meta,
    reason: "From owner",
  });
  // Written whether the goods are new or were there before; moveOut reads it to find or rebuild
  // the hero's item.
  goods.meta = meta;
}

function moveOut(hero: HeroView, venture: Venture, stockId: string, qty: number): void {
  const goods = venture.stock.find(({ id }) => id === stockId);
  if (!goods) throw new Refusal("Pick a stock item");
  // The stock goes down first, so if stockChange throws, the hero receives nothing.
  stockChange(hero, venture, { stockId, qty: -qty, reason: "To owner" });
  const { name, unit, meta = {} } = goods;
  // Name, unit and kind must all agree, and the row must be "Carried", which is where moveIn puts
  // a row that it has emptied.
  const like = hero.items.find(
    (item) =>
      item.location === "Carried" &&
      item.unit === unit &&
      sameName(item.name, name) &&
      sameKind(item, meta, "category"),
  );
  const source = `From ${venture.name}`;
  if (like) {
    const moved = { reason: "Transferred", project: venture.id, evidence: source };
    material(hero, { itemId: like.id, qty, ...moved });
  } else {
    // Empty values are dropped so that they can't overwrite the default: a category of "" ends up
    // as "Other".
    const kind = Object.fromEntries(Object.entries(meta).filter(([, value]) => value));
    // Later entries win, so the goods' own name and unit override anything of that name in the
    // meta.
    const fields = { category: "Other", ...kind, name, unit, location: "Carried" };
    newItem(hero, { ...fields, qty, reason: "Transferred", source });
  }
}
