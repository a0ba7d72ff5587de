import { Refusal } from "../../basics/refusal";
import type { HeroView, Item } from "../../campaign/record";
import { itemOf } from "../actions/items";
import { followLinks } from "../actions/stacks";
import { withYou } from "../actions/with-you";
import { gearAC, syncAC } from "./armor-class";
import { ensureAttack } from "./attack-rows";
import { belongingsOf } from "./belongings";
import { classify } from "./classify";
import { compatible } from "./placing";
import { isRing, type Slot, type SlotKey, slot, WEAPON_SLOTS } from "./slots";
import { clearSlot } from "./taking-off";

/** An item may stand in these and in other slots as well. */
const isShared = (key: string): boolean => isRing(key) || key === "ammo";

export const isTwoHanded = (item: Item): boolean => classify(item).hands === 2;

/** Puts the item in the slot, in place of what was there and of where it was. */
export function fillSlot(state: HeroView, key: SlotKey, item: Item): void {
  const { equipped } = state.character;
  if (equipped[key] !== item.id) clearSlot(state, key);
  for (const other of Object.keys(equipped)) {
    if (equipped[other] === item.id && !isShared(other)) delete equipped[other];
  }
  equipped[key] = item.id;
  if (key !== "ammo") item.location = "Equipped";
}

/** Gives the sheet an attack for every weapon that is held. */
export function armHands(state: HeroView, ...keys: readonly string[]): void {
  for (const key of WEAPON_SLOTS) {
    const item = keys.includes(key) && itemOf(state, state.character.equipped[key] ?? "");
    if (item) ensureAttack(state, item);
  }
}

function refuseUnfit(state: HeroView, place: Slot, item: Item): void {
  const { name, location } = item;
  if (!compatible(place.k, item)) {
    throw new Refusal(`${name} does not belong in the ${place.label} slot.`);
  }
  if (belongingsOf(state).onHand(item.id) <= 0) throw new Refusal(`${name}: none left to equip`);
  if (!withYou(item)) {
    throw new Refusal(`${name} isn't with the hero (${location}) — pick it up first`);
  }
  const held = place.k === "offHand" && itemOf(state, state.character.equipped.mainHand ?? "");
  if (held && held !== item && isTwoHanded(held)) {
    throw new Refusal(`${held.name} needs both hands — put it away before using the off hand`);
  }
}

/** Puts an item in a slot, or empties it; says what was done, and refuses what can't be. */
export function equip(state: HeroView, key: string, itemId?: string | null): string {
  const before = gearAC(state).ac;
  const place = slot(key);
  if (!place) throw new Refusal(`Unknown equipment slot: ${key}`);
  if (!itemId) {
    clearSlot(state, key);
    syncAC(state, before);
    return `${place.label} emptied`;
  }
  const item = itemOf(state, followLinks(state, itemId));
  if (!item) throw new Refusal(`Unknown item ${itemId}`);
  refuseUnfit(state, place, item);
  fillSlot(state, place.k, item);
  armHands(state, key);
  if (key === "mainHand" && isTwoHanded(item)) clearSlot(state, "offHand");
  syncAC(state, before);
  return `${item.name} → ${place.label}`;
}
