/*
 * Puts a hero's equipment slots in order, changing the given state in place. repair clears the
 * placements that invalid reports, tries to move the misplaced items and sets the armor class
 * anew. migrate treats a stored hero: old slot names are replaced first, then absent items, a
 * blocked off hand and misplaced items are dealt with in turn. That order matters, because worn
 * looks up slots and items without a check and relies on renameOldSlots having removed unknown
 * keys and ids.
 */
import { Refusal } from "../../basics/refusal";
import { journal } from "../../campaign/figures/journal";
import type { HeroView, Item } from "../../campaign/record";
import { itemOf } from "../actions/items";
import { withYou } from "../actions/with-you";
import { gearAC, keepingArmor, setAC } from "./armor-class";
import { armHands, equip, fillSlot, isTwoHanded } from "./equip";
import { compatible, invalid, suggest } from "./placing";
import { type Slot, slot, WEAPON_SLOTS } from "./slots";
import { clearSlot } from "./taking-off";

/** The slot where a misplaced item belongs, when it is free. */
function freeSlotFor({ character }: HeroView, item: Item): Slot | undefined {
  const place = slot(suggest(item));
  // Only an empty slot counts, so a move never pushes another item out.
  return place && !character.equipped[place.k] && compatible(place.k, item) ? place : undefined;
}

/** Mends every impossible placement; gives a line for each change. */
export function repair(state: HeroView): string[] {
  const misfits = invalid(state);
  const lines = misfits.map(({ slot: key, id, item, reason }) => {
    clearSlot(state, key);
    return `${item?.name ?? id}: cleared ${key} (${reason})`;
  });
  // Starts once every misfit is cleared, so an item can move into a slot that another misfit has
  // just left.
  for (const { item, reason } of misfits) {
    const place = item && reason === "wrong slot" && freeSlotFor(state, item);
    if (place && canEquip(state, place, item)) lines.push(`${item.name} moved to ${place.label}`);
  }
  // With nothing to mend, neither the armor class nor the journal is touched.
  if (!lines.length) return lines;
  setAC(state, gearAC(state).ac);
  journal(state, "Reviewed equipment slots", lines.join("; "));
  return lines;
}

/** A move that isn't allowed leaves the item in the pack: the others go on. */
function canEquip(state: HeroView, place: Slot, item: Item): boolean {
  try {
    equip(state, place.k, item.id);
    return true;
  } catch (error) {
    // A Refusal is the rules saying no; any other error is a real failure and is passed on.
    if (error instanceof Refusal) return false;
    throw error;
  }
}

/** The slots of the earliest saves. */
const OLD_SLOTS = { weapon: "mainHand", armor: "body", shield: "offHand" } as const;

function renameOldSlots({ character, items }: HeroView): void {
  const { equipped } = character;
  const isItem = (id: unknown): boolean => items.some((item) => item.id === id);
  for (const [old, key] of Object.entries(OLD_SLOTS)) {
    // The new slot wins when both are filled: an old "weapon" moves to mainHand only if that is
    // empty and the id belongs to an item. The old key goes either way.
    if (!equipped[key] && isItem(equipped[old])) equipped[key] = equipped[old]!;
    delete equipped[old];
  }
  // Comes after the renaming, which would otherwise find its old keys already deleted as unknown.
  for (const [key, id] of Object.entries(equipped)) {
    if (!slot(key) || !isItem(id)) delete equipped[key];
  }
}

/** The slots with their items, in the order in which they stand on the sheet. */
function worn(state: HeroView): (readonly [Slot, Item])[] {
  return Object.entries(state.character.equipped).map(([key, id]) => [
    slot(key)!,
    itemOf(state, id)!,
  ]);
}

function putAwayAbsent(state: HeroView): string[] {
  const absent = worn(state).filter(([, item]) => !withYou(item));
  return absent.map(([place, { name, location }]) => {
    // Only the slot is emptied. The item's location stays, as it tells where the thing was left.
    delete state.character.equipped[place.k];
    return `${name} unequipped (it's at ${location})`;
  });
}

function freeOffHand(state: HeroView): string[] {
  const { mainHand = "", offHand } = state.character.equipped;
  const weapon = itemOf(state, mainHand);
  // Nothing is put away unless both hands are filled and the main weapon needs the two of them.
  if (!offHand || !weapon || !isTwoHanded(weapon)) return [];
  clearSlot(state, "offHand");
  const name = itemOf(state, offHand)?.name || "Off-hand item";
  return [`${name} put away (two-handed weapon)`];
}

function moveMisplaced(state: HeroView): string[] {
  const misplaced = worn(state).filter(([place, item]) => !compatible(place.k, item));
  if (!misplaced.length) return [];
  // All of them first, so that two items can change places.
  for (const [place] of misplaced) delete state.character.equipped[place.k];
  return misplaced.map(([from, item]) => {
    const to = freeSlotFor(state, item);
    if (to) {
      fillSlot(state, to.k, item);
      return `${item.name} moved from ${from.label} to ${to.label}`;
    }
    // The same item may still stand in another slot, and then it stays "Equipped". Any other
    // location, too, is left as it is.
    const isWorn = Object.values(state.character.equipped).includes(item.id);
    if (item.location === "Equipped" && !isWorn) item.location = "Carried";
    return `${item.name} taken out of the ${from.label} slot (it doesn't go there)`;
  });
}

/** Brings the slots of a stored hero to the rules of today. */
export function migrate(state: HeroView): HeroView {
  // Has to come first, since every later step reads or writes this record.
  state.character.equipped ??= {};
  renameOldSlots(state);
  // The steps run in the order written and each reads the slots afresh, so an item that one step
  // has taken out is not reported again by the next.
  const lines = keepingArmor(state, () => [
    ...putAwayAbsent(state),
    ...freeOffHand(state),
    ...moveMisplaced(state),
  ]);
  // Waits until the moves are done, so that it works on the weapon slots as they will stay.
  armHands(state, ...WEAPON_SLOTS);
  if (lines.length && state.journal) journal(state, "Equipment corrected", lines.join("; "));
  return state;
}
