/*
 * Holds the three dialogs that change an item: where it is, how much is reserved, and what is
 * known of it. Each hands `editRow` a way to find the row, the fields, and a text that names the
 * step; `write` then puts the answers onto the row. Changes of place go through `putAt` in both
 * forms that offer one, so that its rules hold for either. No form here offers the quantity on
 * hand.
 */
import { num, round } from "../../basics/numbers";
import { Refusal } from "../../basics/refusal";
import { deathRule } from "../../campaign/figures/defaults";
import { journal } from "../../campaign/figures/journal";
import { get } from "../../campaign/live/open";
import type { CampaignState, Item } from "../../campaign/record";
import { editRow, type FindRow } from "../../kit/edit-row";
import { toast } from "../../kit/notices";
import { qty } from "../../kit/pieces";
import { RARITIES } from "../../kit/shared";
import { itemOf } from "../../rules/actions/items";
import { putAt } from "../../rules/actions/moving";
import { guessWeight } from "../../rules/gear/weights";
import { remove, upsert } from "../../rules/update/records";
import { CATEGORIES, LOCATIONS } from "../play/words";

/**
 * A search rather than the item itself, so that the row is looked up in whichever state `editRow`
 * passes in.
 */
const byId =
  (id: string): FindRow<Item> =>
  (state) =>
    itemOf(state, id);

/**
 * The fallback serves as long as no list of places is loaded.
 */
const places = (): readonly string[] => LOCATIONS ?? ["Equipped", "Carried", "Storage"];

/**
 * Falls back to the id, so titles and step names have a text even for an item that is gone.
 */
const nameOf = (id: string): string => itemOf(get(), id)?.name ?? id;

/** Asks where an item is now. */
export function moveItem(id: string): void {
  const name = nameOf(id);
  const help =
    deathRule() === "respawn"
      ? "Carried items drop into the recovery cache on defeat; stored items are always safe."
      : "Equipped and Carried items are on your hero; anything else is stored somewhere.";
  editRow(byId(id), {
    title: `Move ${name}`,
    submit: "Move",
    fields: [
      {
        key: "location",
        label: "Where is it now? (pick one or type a place)",
        options: places(),
        required: true,
        full: true,
        help,
      },
      { key: "note", label: "Note (optional)", full: true },
    ],
    value: ({ location }) => ({ location }),
    // A location that is undefined was left as it is, so the step then names the present place.
    step: ({ location }) => `${name} → ${location ?? itemOf(get(), id)?.location}`,
    write(item, { location, note }, state) {
      // Must be read before `putAt` moves the item, or the journal would name the new place twice.
      const from = item.location;
      const to = location === undefined ? from : putAt(state, item, location);
      // With only a note, say "lent", an item that stays put is logged as "Carried → Carried.
      // lent".
      journal(state, `Moved ${item.name}`, `${from} → ${to}.${note ? ` ${note}` : ""}`);
    },
  });
}

/** Asks how much of an item is set aside for orders. */
export function reserveItem(id: string, onHand: number): void {
  const item = itemOf(get(), id);
  const name = nameOf(id);
  editRow(byId(id), {
    title: `Reserve ${name}`,
    fields: [
      {
        key: "reserved",
        label: `Reserved for orders (of ${qty(onHand)} ${item?.unit ?? ""})`,
        type: "number",
        full: true,
        help: 'Reserved stock is held back from "available". Release it when used or cancelled.',
      },
    ],
    value: ({ reserved }) => ({ reserved: num(reserved) }),
    step: ({ reserved }) => `${name}: ${qty(reserved)} reserved`,
    write(row, { reserved }) {
      // Kept to three decimals and never below zero: 1.23456 becomes 1.235, and -2 becomes 0.
      row.reserved = Math.max(0, round(reserved, 3));
    },
  });
}

const STATUSES = [
  "Recorded",
  "Research specimen",
  "Experimental specimen",
  "Research reference",
  "Reserved for order",
];

const SERVINGS = [
  { value: "", label: "Detect common food / water names" },
  { value: "food", label: "Edible food serving" },
  { value: "water", label: "Clean-water serving" },
  { value: "none", label: "Not a survival serving" },
];

/** What the player changed, onto the row as it is now: an estimate that nobody touched stays one. */
function write(
  item: Item,
  { location, ...changed }: Partial<Record<string, unknown>>,
  state: CampaignState,
): void {
  // Checked before the first change, so a refusal leaves the item untouched. Figures that weren't
  // edited are absent from `changed` and pass.
  if ([changed.weight, changed.value].some((figure) => num(figure) < 0)) {
    throw new Refusal("Weight and value can't be less than 0.");
  }
  // The id comes last, so nothing in `changed` can turn the update towards another row. The
  // location was taken out above, because `putAt` has to handle it.
  upsert(state, "items", { ...changed, id: item.id });
  // An emptied value is removed altogether, unlike a weight, which gets a new estimate.
  if (changed.value === null) delete item.value;
  // An emptied weight is estimated again.
  if (changed.weight === null) {
    Object.assign(item, { weight: guessWeight(item), weightGuess: true });
  }
  // What is put into storage is no longer worn.
  if (location !== undefined) putAt(state, item, String(location));
}

/** Edits what is known of an item; quantities change through the material log alone. */
export function editItem(id: string): void {
  // Unlike the other two dialogs, this one needs the item at once, for its category, and so stops
  // with a notice if it is gone.
  const item = itemOf(get(), id);
  if (!item) {
    toast("That item is no longer held", "bad");
    return;
  }
  const categories = CATEGORIES ?? [];
  // A category that the list doesn't know is put in front of it. Otherwise the select couldn't
  // show it, and saving some other field might change it.
  const own = item.category;
  editRow(byId(id), {
    title: `Edit ${nameOf(id)}`,
    wide: true,
    fields: [
      { key: "name", label: "Name", required: true },
      {
        key: "category",
        label: "Category",
        type: "select",
        options: categories.includes(own) ? categories : [own, ...categories],
      },
      { key: "location", label: "Location", options: places() },
      { key: "unit", label: "Unit" },
      { key: "status", label: "Status", options: STATUSES },
      { key: "source", label: "Source / owner" },
      { key: "rarity", label: "Rarity", type: "select", options: RARITIES, default: "common" },
      {
        key: "survivalKind",
        label: "Survival use",
        type: "select",
        options: SERVINGS,
        help: "One inventory unit is one serving. Do not mark containers or spoiled supplies as edible.",
      },
      {
        key: "props",
        label:
          'Stats (e.g. "AC 13 + DEX (max 2) · medium armor", "1d8 slashing · versatile (1d10)")',
        type: "textarea",
        rows: 2,
      },
      { key: "desc", label: "Description", type: "textarea" },
      { key: "value", label: "Value (gp)", type: "number" },
      { key: "weight", label: "Weight (lb)", type: "number" },
    ],
    // The name is there only if it was edited; otherwise the step uses the present one.
    step: ({ name }) => `Updated ${name ?? nameOf(id)}`,
    write,
    remove: {
      step: `Removed ${nameOf(id)} row`,
      // Removes the row by its id from the state handed in, once the question below is answered.
      run: (state) => remove(state, "items", id),
      question: {
        title: "Remove from holdings?",
        text: "This hides the item row. Its history stays in the material log. Only do this for items with nothing on hand.",
        label: "Remove",
      },
    },
  });
}
