import { journal } from "../../campaign/figures/journal";
import type { HeroView, Item } from "../../campaign/record";
import { keepingArmor } from "../gear/armor-class";
import { equip } from "../gear/equip";
import { suggest } from "../gear/placing";
import { itemOf } from "./items";

const PLACES: readonly (readonly [words: RegExp, place: string])[] = [
  [/^(?:equipped|wield|wear|in hand)/i, "Equipped"],
  [/^(?:carried|carry|on me|on you|on hand|pack|backpack|inventory)$/i, "Carried"],
];

/** Puts the item in the slot that suits it, or takes it out of every slot. */
function fitSlots(s: HeroView, item: Item): void {
  const { equipped } = s.character;
  const slots = Object.keys(equipped).filter((slot) => equipped[slot] === item.id);
  if (item.location !== "Equipped") {
    for (const slot of slots) delete equipped[slot];
  } else if (!slots.length) {
    const slot = suggest(item);
    if (slot) equip(s, slot, item.id);
  }
}

/** Moves an item to a place, out of its slots or into the one that suits it; gives the place. */
export function putAt(s: HeroView, item: Item, to: string): string {
  return keepingArmor(s, () => {
    item.location = PLACES.find(([words]) => words.test(to.trim()))?.[1] ?? to;
    fitSlots(s, item);
    return item.location;
  });
}

/** Moves an item to a place and writes it down; null when the hero has no such item. */
export function moveItem(s: HeroView, itemId: string, to: string, note?: string): Item | null {
  const item = itemOf(s, itemId);
  if (!item) return null;
  const from = item.location;
  const place = putAt(s, item, to);
  journal(s, `${item.name}: ${from} → ${place}`, note || `${item.name} is now: ${place}.`);
  return item;
}
