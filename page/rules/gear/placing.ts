import type { Misfit } from "../../campaign/neighbours";
import type { HeroView, Item } from "../../campaign/record";
import { withYou } from "../actions/with-you";
import { belongingsOf } from "./belongings";
import { lookup } from "./catalogue/lookup";
import { classify, DAMAGE, type Thing } from "./classify";
import { RANGED_WORDS } from "./shooting";
import { isRing, SLOTS, type SlotKey, slot, wearableSlot } from "./slots";
import { itself, whole } from "./words";

/** An item with the player's own answer where it is worn. */
export type Placed = Thing & Partial<Pick<Item, "slot">>;

const RANGED = whole(RANGED_WORDS);

/** The slot that suits an item best; nothing when none does. */
export function suggest(item: Placed): SlotKey | undefined {
  const own = slot(item.slot);
  if (own) return own.k;
  const name = itself(item.name ?? "");
  const { category = "" } = item;
  const text = `${name} ${category}`;
  const worn = wearableSlot(name)?.k;
  // First what it is: a shield that catches arrows is no ammunition.
  if (classify(item).kind === "shield") return "offHand";
  if (/armou?r/i.test(category)) return worn ?? "body";
  if (slot("ammo")!.re.test(text)) return worn ?? "ammo";
  if (RANGED.test(text)) return "ranged";
  if (/weapon/i.test(category)) return "mainHand";
  return worn ?? SLOTS.find(({ re }) => re.test(text))?.k;
}

/** Whether the item may go in the slot. */
export function compatible(key: unknown, item: Placed): boolean {
  const place = slot(key);
  if (!place) return false;
  const own = slot(item.slot);
  if (own) return own === place || (isRing(own.k) && isRing(key));
  const { kind, hands } = classify(item);
  if (kind === "weapon") {
    const isHeld = key === "mainHand" || key === "offHand" || key === "ranged";
    return isHeld && !(key === "offHand" && hands === 2);
  }
  if (kind === "shield") return key === "offHand";
  if (kind === "armor") return key === suggest(item);
  const worn = wearableSlot(itself(item.name ?? ""));
  if (worn) return worn === place;
  return !(key === "offHand" && hands === 2);
}

/** Whether the program knows by itself where the item goes. */
export function sure(item: Placed): boolean {
  const { name = "", category = "", props = "" } = item;
  return (
    !!item.slot ||
    /weapon|armou?r|ammunition/i.test(category) ||
    !!lookup(name) ||
    DAMAGE.test(props) ||
    SLOTS.some(({ re }) => re.test(itself(name)))
  );
}

function faultOf(key: string, item: Item | undefined, onHand: number): string {
  if (!item) return "missing item";
  if (onHand <= 0) return "none remaining";
  if (!withYou(item)) return "not carried";
  return compatible(key, item) ? "" : "wrong slot";
}

/** What stands in a slot without being able to. */
export function invalid(state: HeroView): Misfit[] {
  const { find, onHand } = belongingsOf(state);
  return Object.entries(state.character.equipped).flatMap(([key, id]) => {
    const item = find(id);
    const reason = faultOf(key, item, onHand(id));
    return reason ? [{ slot: key, id, ...(item && { item }), reason }] : [];
  });
}
