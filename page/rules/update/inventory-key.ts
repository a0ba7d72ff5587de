import { isRecord, type Loose, listOf } from "../../basics/data";
import { html } from "../../basics/markup";
import { isNumeric } from "../../basics/numbers";
import { textOf } from "../../campaign/figures/collections";
import type { HeroView, Item } from "../../campaign/record";
import type { UpdateKey, UpdateLog } from "../keys/table";
import { addItem, changeItems, itemMeant } from "./item-keys";

/** "+2", "-1" and -1 are changes; 2 may be what the bag holds now. */
const isChange = (qty: unknown): boolean => /^\s*[+-]/.test(String(qty));

/**
 * A new thing is new under any key. Of what the hero owns only a change with its sign is taken:
 * a reply may as well have listed the whole bag.
 */
function takeInventory(state: HeroView, value: unknown, log: UpdateLog): void {
  const unclear: Item[] = [];
  for (const said of listOf(value)) {
    const entry: Loose = isRecord(said) ? said : { name: said };
    const { qty = 1 } = entry;
    const name = textOf(entry.name);
    const item = itemMeant(state, entry);
    if (item && isChange(qty)) changeItems(state, { ...entry, itemId: item.id, qty }, log);
    else if (item) unclear.push(item);
    else if (name && isNumeric(qty) && Number(qty) > 0) {
      addItem(state, { location: "Carried", ...entry, qty }, log);
    }
  }
  const [first] = unclear;
  if (!first) return;
  const names = unclear.map((item) => item.name).join(", ");
  log.warn(
    html`Nothing was recorded of "inventory" for ${names}, owned already: the number could be a total. What was gained or used is written as "items": [{"itemId": "${first.id}", "qty": 1, "reason": "Bought"}].`,
  );
}

export const inventoryKey: UpdateKey = { key: "inventory", apply: takeInventory };
