import type { Item } from "../../campaign/record";

/** Whether the hero has the item at hand: worn, wielded, in the pack, or at no place recorded. */
export function withYou({ location }: Pick<Item, "location">): boolean {
  return !location || location === "Equipped" || location === "Carried";
}
