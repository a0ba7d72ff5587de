import { clone, has, own, safeKey } from "../../basics/data";
import { num, round } from "../../basics/numbers";
import { Refusal } from "../../basics/refusal";
import { itemText, textOf } from "../../campaign/figures/collections";
import { defaultLocation } from "../../campaign/figures/defaults";
import { seqId } from "../../campaign/figures/ids";
import type { HeroView, Item, MaterialEvent } from "../../campaign/record";
import { enrich } from "../gear/enrich";
import { isWorn, takeOff } from "../gear/taking-off";
import { type Given, known } from "./given";
import { followLinks } from "./stacks";
import { stamp } from "./stamp";

export type MaterialChange = Given<
  MaterialEvent & Record<"eventId" | "notes" | "name" | "category" | "unit" | "location", unknown>
>;

export type NewItem = Given<Item>;

export function itemOf(s: HeroView, id: string): Item | undefined {
  return s.items.find((item) => item.id === id);
}

/** Makes the item's record, or updates it; quantities live in the material log alone. */
export function registerItem(s: HeroView, given: NewItem): Item {
  // Holds are counted in `reserved` too: only `hold` may write them.
  const { qty, prefix, holds, ...rest } = given;
  const id = safeKey(textOf(given.id));
  const fields = itemText(clone(known({ ...rest, id })));
  let item = itemOf(s, id);
  if (!item) {
    item = {
      id,
      name: id,
      category: "Other",
      location: defaultLocation(s),
      unit: "item",
      reserved: 0,
      props: "",
      source: "",
      status: "Recorded",
    };
    s.items.push(item);
  }
  Object.assign(item, fields);
  item.name = textOf(item.name) || id;
  item.reserved = round(item.reserved, 3);
  enrich(item);
  s.itemNames[id] = item.name;
  return item;
}

/** What is left of one item; asked for a single one, the log needn't be summed up whole. */
export const left = ({ materialLog }: HeroView, itemId: string): number =>
  materialLog.reduce((sum, row) => (row.itemId === itemId ? round(sum + num(row.qty), 3) : sum), 0);

/**
 * Records a change of quantity; an item that nobody knows yet is registered first. Whatever takes
 * the last of a thing comes by here: what is used up is worn no longer.
 */
export function material(s: HeroView, event: MaterialChange): MaterialEvent {
  const given = textOf(event.itemId) || textOf(event.id);
  if (!given) throw new Refusal("Material change is missing itemId");
  const itemId = followLinks(s, safeKey(given));
  if (!itemOf(s, itemId)) {
    const { category, unit, location } = event;
    const name = own(s.itemNames, itemId) || event.name;
    registerItem(s, { id: itemId, name, category, unit, location });
  }
  const qty = round(event.qty, 3);
  const row: MaterialEvent = {
    ...stamp(s, "MAT", event.eventId, event.day),
    itemId,
    reason: textOf(event.reason) || (qty >= 0 ? "Acquired" : "Consumed"),
    qty,
    project: textOf(event.project),
    evidence: textOf(event.evidence) || textOf(event.notes),
  };
  s.materialLog.push(row);
  if (qty < 0 && isWorn(s, itemId) && left(s, itemId) <= 0) takeOff(s, itemId);
  return row;
}

/** Adds an item that the hero never had; an id once used belongs to its item for ever. */
export function newItem<Fields extends NewItem>(
  s: HeroView,
  item: Fields,
): Fields & { id: string } {
  const wanted = safeKey(textOf(item.id));
  if (wanted && (has(s.itemNames, wanted) || itemOf(s, wanted))) {
    const owner = own(s.itemNames, wanted) ?? wanted;
    throw new Refusal(`Item ID ${wanted} already belongs to "${owner}"`);
  }
  const id = wanted || seqId(Object.keys(s.itemNames), textOf(item.prefix) || "EQ");
  const added = Object.assign(item, { id });
  registerItem(s, added);
  const { qty, source } = item;
  const reason = textOf(item.reason) || "Acquired";
  if (num(qty)) material(s, { itemId: id, qty, reason, evidence: source });
  return added;
}
