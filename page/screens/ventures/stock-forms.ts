/*
 * Holds the forms that change what a venture has in store: one books goods in or out, the other
 * moves them between the hero's bag and the venture. Both check the quantity before they commit,
 * so a refusal leaves the state untouched and the form open. Inside the commit the venture is
 * looked up again in the state being changed. What is on hand comes from onHand, not from a figure
 * kept on the stock row.
 */
import { num, round } from "../../basics/numbers";
import { Refusal } from "../../basics/refusal";
import { derive } from "../../campaign/figures/derive";
import { commit } from "../../campaign/live/commit";
import { get } from "../../campaign/live/open";
import { form } from "../../kit/forms";
import { toast } from "../../kit/notices";
import { qty as shown } from "../../kit/pieces";
import { exceeds } from "../../rules/economy/booking";
import { onHand } from "../../rules/economy/ventures/logs";
import { moveStock } from "../../rules/economy/ventures/moving-stock";
import { find } from "../../rules/economy/ventures/records";
import { stockChange } from "../../rules/economy/ventures/stock";
import { ventureOf } from "./venture-form";

/** Goods in or out, with what was paid for them. */
export function stockForm(ventureId: string, stockId = ""): void {
  // A venture that no longer exists opens no form.
  const venture = find(get(), ventureId);
  if (!venture) return;
  const goods = venture.stock.find(({ id }) => id === stockId);
  // A function and not a number, since it is read twice: for the label at opening and again on
  // saving, when the stock may have changed. Goods without a count, such as new ones, give 0, so
  // taking 1 out is refused with "Only 0 on hand".
  const there = (): number => onHand(ventureOf(get(), ventureId))[stockId] ?? 0;
  const isShared = venture.books === "shared";
  form({
    title: goods ? `${goods.name} — stock change` : `Add stock to ${venture.name}`,
    fields: [
      {
        key: "name",
        label: "Item",
        options: venture.stock.map(({ name }) => name),
        required: true,
      },
      {
        key: "qty",
        label: `Quantity change (+ in, − out)${goods ? ` · on hand ${shown(there())}` : ""}`,
        type: "number",
        required: true,
      },
      { key: "unit", label: "Unit", placeholder: "lb, crate, item" },
      { key: "value", label: "Value each (gp)", type: "number" },
      {
        key: "reason",
        label: "Why",
        options: ["Bought", "Sold", "Made", "Used", "Spoiled", "Delivered", "Counted"],
      },
      {
        key: "gold",
        label: `Gold (${isShared ? "your purse" : "venture treasury"}): + received, − paid`,
        type: "number",
      },
    ],
    value: goods ? { ...goods, qty: null } : { qty: 1, unit: "item" },
    onSave({ name, qty, unit, value, reason, gold }) {
      const change = num(qty);
      if (!change) throw new Refusal("Enter a quantity");
      const have = there();
      // The change is negated so that only goods going out are held against the stock: −5 with 3
      // on hand compares 5 with 3 and is refused, while +5 compares −5 and passes.
      if (exceeds(-change, have)) throw new Refusal(`Only ${shown(have)} on hand`);
      // A minus comes with the number itself; only the plus has to be added, as in "+2 Lamp".
      const sign = change > 0 ? "+" : "";
      commit(`${venture.name}: ${sign}${change} ${name}`, (now) => {
        // The returned item is renamed within the same commit, so one undo takes back both the
        // quantity and the name.
        const { item } = stockChange(now, ventureOf(now, ventureId), {
          name,
          qty: change,
          unit,
          value,
          reason,
          gold,
          ...(goods && { stockId }),
        });
        // Nowhere else can goods be called by another name.
        if (goods) Object.assign(item, { name, unit: unit || item.unit });
      });
    },
  });
}

/**
 * One shape for goods from either side, so the form needn't know whether they come from the bag or
 * the stock.
 */
interface Movable {
  id: string;
  name: string;
  unit: string;
  there: number;
}

/** What lies in the hero's bag, or in the venture's stock. */
function movable(ventureId: string, toVenture: boolean): Movable[] {
  const state = get();
  const venture = ventureOf(state, ventureId);
  const have = onHand(venture);
  const all = toVenture
    ? derive(state).items.map(({ id, name, unit, onHand: there }) => ({ id, name, unit, there }))
    : venture.stock.map(({ id, name, unit }) => ({ id, name, unit, there: have[id] ?? 0 }));
  // Goods that have run out keep their row but can't be moved, so they aren't offered.
  return all.filter(({ there }) => there > 0);
}

/** Moves goods between the hero's bag and a venture. */
export function moveForm(ventureId: string, toVenture: boolean): void {
  const { name } = ventureOf(get(), ventureId);
  const goods = movable(ventureId, toVenture);
  // A list without options could never be saved, so the player gets a notice in place of the form.
  if (!goods.length) {
    const none = toVenture ? "Nothing in your inventory to move" : `${name} has no stock to send`;
    toast(none, "bad");
    return;
  }
  form({
    title: toVenture ? `Move goods to ${name}` : `Take goods from ${name}`,
    fields: [
      {
        key: "id",
        label: "Item",
        type: "select",
        options: goods.map((one) => ({
          value: one.id,
          label: `${one.name} (${shown(one.there)} ${one.unit})`,
        })),
      },
      { key: "qty", label: "How many", type: "number", required: true },
    ],
    value: { qty: 1 },
    submit: "Move",
    onSave({ id, qty: asked }) {
      // Rounded before the check, so that a tiny amount can't slip through: 0.0004 becomes 0 and
      // is refused.
      const qty = round(asked, 3);
      // An id that isn't among the goods on offer counts as 0 there, which refuses any quantity.
      const there = goods.find((one) => one.id === id)?.there ?? 0;
      if (qty <= 0 || exceeds(qty, there)) throw new Refusal(`Between 0 and ${shown(there)}`);
      commit(toVenture ? `Moved goods to ${name}` : `Took goods from ${name}`, (now) => {
        const venture = ventureOf(now, ventureId);
        // The two directions name the goods differently: an item id from the bag on the way in, a
        // stock id on the way out. Testing the flag here also lets the compiler tell the two calls
        // apart.
        if (toVenture) moveStock(now, venture, { toVenture, itemId: id, qty });
        else moveStock(now, venture, { stockId: id, qty });
      });
    },
  });
}
