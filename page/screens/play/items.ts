/*
 * Offers two dialogs that change what a hero owns: one records a gain or loss of a known item, the
 * other adds a new item. On saving, both read the current state again and check it before
 * committing, so a refusal changes nothing. The item and the gold that goes with it are written in
 * the same commit, so that one undo takes back both.
 */
import { has, own } from "../../basics/data";
import { num } from "../../basics/numbers";
import { Refusal } from "../../basics/refusal";
import { derive } from "../../campaign/figures/derive";
import { seqId } from "../../campaign/figures/ids";
import { commit } from "../../campaign/live/commit";
import { get } from "../../campaign/live/open";
import type { HeroView } from "../../campaign/record";
import { form } from "../../kit/forms";
import { qty as quantity } from "../../kit/pieces";
import { gold as book } from "../../rules/actions/gold";
import { newItem as addItem, itemOf, material } from "../../rules/actions/items";
import { checkFunds, purseFor } from "./money";
import { CATEGORIES, LOCATIONS, PREFIXES, REASONS, UNITS } from "./words";

/**
 * Shared by both gold fields; the step of 0.01 admits parts of a gold piece.
 */
const PAID = { type: "number", step: 0.01 } as const;

/** The purchase or sale that goes with an item. */
function pay(
  s: HeroView,
  entry: { change: number; reason: string; what: string; relatedId: string; notes?: string },
): void {
  // What stays in rest is relatedId and notes, which reach the ledger action unchanged.
  const { change, reason, what, ...rest } = entry;
  // Without gold there is nothing to book, so the callers need not check for a zero themselves.
  if (!change) return;
  const desc = `${reason}: ${what}`;
  book(s, { ...rest, category: reason, desc, change, purse: purseFor(s, change) });
}

/**
 * Values that fill the form in advance, each replacing the usual one. The evidence is shown as
 * "Notes"; it goes to the material action and, if gold is involved, to the ledger as its notes.
 */
export interface ItemEventStart {
  qty?: number;
  reason?: string;
  project?: string;
  gold?: number;
  evidence?: string;
}

/** Records that more or less of an item is there. */
export function itemEvent(itemId?: string, start: ItemEventStart = {}): void {
  // This list serves the choice of item and shows the stock at opening; the limit is worked out
  // afresh on saving.
  const { items } = derive(get());
  form({
    title: "Item change",
    fields: [
      {
        key: "itemId",
        label: "Item",
        type: "select",
        full: true,
        options: items.map(({ id, name, onHand, unit }) => ({
          value: id,
          label: `${id} · ${name} (${quantity(onHand)} ${unit})`,
        })),
      },
      {
        key: "qty",
        label: "Quantity change (+ gained / − used)",
        type: "number",
        required: true,
      },
      { key: "reason", label: "Reason", options: REASONS },
      {
        key: "gold",
        label: "Gold paid (−) or received (+), optional",
        ...PAID,
        full: true,
        help: "Fill this for purchases/sales to log the ledger in the same step.",
      },
      {
        key: "project",
        label: "Related project / contract",
        placeholder: "CRAFT-015, COM-013, Meal…",
        rare: true,
      },
      { key: "evidence", label: "Notes", full: true, rare: true },
    ],
    rareTitle: "Project or contract, notes",
    value: { itemId: itemId ?? items[0]?.id, reason: "Consumed", qty: -1, ...start },
    submit: "Record",
    onSave({ itemId: id, qty, reason, project, gold, evidence }) {
      const change = num(qty);
      const paid = num(gold);
      if (!change) throw new Refusal("Quantity change cannot be 0");
      const state = get();
      // An item with no entry counts as 0 on hand, so it can be gained but not used.
      const left = derive(state).onHand[id] ?? 0;
      // With 2 on hand a change of -2 leaves 0 and passes; if the stock has dropped to 1
      // meanwhile, the result is -1 and the change is refused.
      if (left + change < 0) {
        throw new Refusal(`Only ${quantity(left)} on hand — you can't use ${quantity(-change)}`);
      }
      // The sign matters here: gold paid is negative and is held against both purses together.
      checkFunds(state, paid, (total) => `Only ${total} available`);
      const name = itemOf(state, id)?.name ?? id;
      commit(`${change > 0 ? "+" : ""}${quantity(change)} ${name}`, (now) => {
        material(now, { itemId: id, qty: change, reason, project, evidence });
        // The description drops the sign, since the reason in front of it already tells the
        // direction.
        const what = `${quantity(Math.abs(change))} ${name}`;
        pay(now, { change: paid, reason, what, relatedId: id, notes: evidence });
      });
    },
  });
}

export interface NewItemStart {
  name?: string;
  category?: string;
  location?: string;
  qty?: number;
  unit?: string;
  reason?: string;
  gold?: number;
  id?: string;
  source?: string;
  props?: string;
}

/** An id that was ever used belongs to its item for ever. */
function freeId({ items, itemNames }: HeroView, wanted: string, category: string): string {
  // A typed id wins; otherwise the next one in the category's series is taken, with "EQ" for a
  // category that has no prefix. After TL-001 and TL-004 a new Tool becomes TL-005. Upper case
  // makes a typed tl-004 collide with TL-004 instead of passing as a different id.
  const id = (
    wanted || seqId(Object.keys(itemNames), own<string>(PREFIXES, category) ?? "EQ")
  ).toUpperCase();
  // The name list is searched as well as the items, so an id stays taken when its item is no
  // longer in the list.
  if (has(itemNames, id) || items.some((item) => item.id === id)) {
    const owner = own(itemNames, id) || id;
    throw new Refusal(`${id} already belongs to "${owner}" — leave the ID blank for a new one`);
  }
  return id;
}

/** Adds an item that the hero never had. */
export function newItem(start: NewItemStart = {}): void {
  // Starting values for a plain call; whatever the caller passes in start overrides them, because
  // it is spread last.
  const usual = { category: "Equipment", location: "Carried", unit: "item", reason: "Acquired" };
  form({
    title: "Add new item",
    fields: [
      { key: "name", label: "Name", required: true, full: true },
      { key: "category", label: "Category", type: "select", options: CATEGORIES },
      { key: "location", label: "Location", options: LOCATIONS },
      { key: "qty", label: "Quantity", type: "number" },
      { key: "unit", label: "Unit", options: UNITS },
      { key: "reason", label: "How acquired", options: REASONS },
      { key: "gold", label: "Gold paid (−) / received (+)", ...PAID },
      { key: "props", label: "Properties / quality", type: "textarea", rows: 2 },
      { key: "id", label: "Item ID (blank = auto)", placeholder: "auto", rare: true },
      { key: "source", label: "Source / owner", rare: true },
    ],
    rareTitle: "Item ID, source",
    value: { ...usual, qty: 1, ...start },
    submit: "Add item",
    onSave({ gold, qty, id: wanted, ...item }) {
      const state = get();
      // Chosen on saving rather than at opening, so items added while the form was open are
      // counted.
      const id = freeId(state, wanted, item.category);
      const paid = num(gold);
      checkFunds(state, paid, () => "Not enough gold for that");
      commit(`Added ${item.name}`, (now) => {
        addItem(now, { ...item, id, qty: num(qty) });
        pay(now, { change: paid, reason: item.reason, what: item.name, relatedId: id });
      });
    },
  });
}
