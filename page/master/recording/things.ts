import { has, isRecord, type Loose, listOf } from "../../basics/data";
import { isNumeric, num } from "../../basics/numbers";
import { sameName } from "../../basics/texts";
import { textOf } from "../../campaign/figures/collections";
import { get } from "../../campaign/live/open";
import { list, type PartyEntry } from "../../rules/heroes/list";
import { withRows } from "../../rules/keys/other-names";

/** "3 torches" and "2 × rope": how many, and of what. */
export const COUNTED = /^(\d{1,4})\s*(?:x|×)?\s+(\S.*)$/i;

/** "3 torches" or a bare record: a thing that somebody gets is there once, and on them. */
export function newItem(entry: unknown): unknown {
  if (typeof entry === "string" && entry.trim()) {
    const [, qty = 1, name = entry.trim()] = COUNTED.exec(entry.trim()) ?? [];
    return { name, qty: Number(qty), location: "Carried" };
  }
  if (!isRecord(entry)) return entry;
  return { ...entry, qty: entry.qty ?? 1, location: textOf(entry.location) || "Carried" };
}

const ID = /^[A-Z]+-\d+$/;

/** A thing that nobody owned before, told among the changes to what is there. */
function newThing(row: unknown): Loose[] {
  if (!isRecord(row) || !(num(row.qty) > 0)) return [];
  const name = textOf(row.name ?? row.itemId ?? row.id).trim();
  const isOwned = ({ view }: PartyEntry): boolean =>
    view.items.some((item) => sameName(item.name, name));
  const isKnown = [name, row.itemId, row.id].some((said) => ID.test(textOf(said)));
  return name && !isKnown && !list(get()).some(isOwned) ? [{ ...row, name }] : [];
}

const DETAILS = ["props", "desc", "rarity", "value", "weight"];

/** What an owned thing has become, told among the changes of how many there are. */
function changedThing(row: unknown): Loose[] {
  if (!isRecord(row) || num(row.qty) || !DETAILS.some((key) => has(row, key))) return [];
  const { itemId, id = itemId, qty: _, ...details } = row;
  const isOwned = list(get()).some(({ view }) => view.items.some((item) => item.id === id));
  return isOwned ? [{ id, ...details }] : [];
}

/** "qty": 0 only says that the hero still has it. */
const isNoChange = (row: unknown): boolean =>
  isRecord(row) && isNumeric(row.qty) && Number(row.qty) === 0;

/** Takes out of the changed quantities what is none of them, and puts it where it belongs. */
export function sortThings(update: Loose): void {
  const rows = listOf(update.items);
  const gained = rows.flatMap(newThing);
  const changed = rows.flatMap(changedThing);
  if (gained.length) update.newItems = withRows(update.newItems, gained);
  if (changed.length) {
    const upsert = isRecord(update.upsert) ? update.upsert : {};
    update.upsert = { ...upsert, items: [...listOf(upsert.items), ...changed] };
  }
  update.items = rows.filter(
    (row) => !isNoChange(row) && !newThing(row).length && !changedThing(row).length,
  );
}
