import { own } from "../../basics/data";
import type { HeroView } from "../../campaign/record";
import { type ItemRow, itemRows } from "../gear/item-row";

/** What is worn or held in the slot. */
export function worn(state: HeroView, slot: string): ItemRow | undefined {
  const id = own(state.character.equipped, slot);
  return id ? itemRows(state).find(({ item }) => item.id === id) : undefined;
}
