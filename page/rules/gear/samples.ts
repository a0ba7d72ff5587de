/*
 * Builds campaign states and loose items for tests of the gear rules. A state starts as Ash's
 * one-hero party, takes the given sheet, and then gains its items through newItem, so they pass
 * through the same step as any other new item.
 */
import type { CampaignState, HeroSheet, Item } from "../../campaign/record";
import { newItem } from "../actions/items";
import { partyOf } from "../party/samples";
import type { SlotKey } from "./slots";
import ".";

export type Piece = Partial<Item> & Pick<Item, "name"> & { qty?: number };

export const thing = (name: string, category = "Other", props = ""): Item => ({
  id: "EQ-001",
  name,
  category,
  props,
  location: "Carried",
  unit: "item",
  reserved: 0,
  source: "",
  status: "Recorded",
});

/** A hero with these things in the slots, and these in the pack: EQ-001 and on. */
export function heroWith(
  worn: Partial<Record<SlotKey, Piece>>,
  pack: readonly Piece[] = [],
  sheet: Partial<HeroSheet> = {},
): CampaignState {
  const state = partyOf("Ash");
  const abilities = { STR: 10, DEX: 10, CON: 10, INT: 10, WIS: 10, CHA: 10, ...sheet.abilities };
  // The merged abilities come last, or a sheet that names only STR would wipe out the other five.
  Object.assign(state.character, { classPath: "", attacks: [], ...sheet, abilities });
  state.character.equipped = {};
  for (const [slot, piece] of Object.entries(worn)) {
    // The piece's own fields win over these defaults.
    const { id } = newItem(state, { qty: 1, location: "Equipped", ...piece });
    state.character.equipped[slot] = id;
  }
  for (const piece of pack) newItem(state, { qty: 1, location: "Carried", ...piece });
  return state;
}
