import type { HeroView } from "../../campaign/record";
import { keepingArmor } from "./armor-class";

/** Empties the slot; an item that stands in no other goes back to the pack. */
export function clearSlot({ character: { equipped }, items }: HeroView, key: string): void {
  const item = items.find(({ id }) => id === equipped[key]);
  delete equipped[key];
  if (item?.location !== "Equipped") return;
  if (!Object.values(equipped).includes(item.id)) item.location = "Carried";
}

const slotsOf = ({ character: { equipped } }: HeroView, itemId: string): string[] =>
  Object.keys(equipped).filter((slot) => equipped[slot] === itemId);

export const isWorn = (state: HeroView, itemId: string): boolean =>
  slotsOf(state, itemId).length > 0;

/** An item that is gone is worn and held no longer, and the armor class follows. */
export function takeOff(state: HeroView, itemId: string): void {
  const slots = slotsOf(state, itemId);
  if (!slots.length) return;
  keepingArmor(state, () => {
    for (const slot of slots) clearSlot(state, slot);
  });
}
