import { sameName } from "../../basics/texts";
import { mod, proficiencyOf } from "../../campaign/figures/skills";
import type { Attack, HeroView, Item } from "../../campaign/record";
import { diceWith } from "../creation/sheet";
import { find as findSpell } from "../spells/list";
import { type Belongings, belongingsOf } from "./belongings";
import { lookup } from "./catalogue/lookup";
import { classify } from "./classify";
import { hasStyle } from "./fighting-style";

const DUELING = 2;

/** Dueling needs a melee weapon in one hand, and none in the other. */
export function duelingBonus(state: HeroView, item: Item): number {
  const { isRanged, hands } = classify(item);
  if (isRanged || hands === 2 || !hasStyle(state, "Dueling")) return 0;
  const { worn } = belongingsOf(state);
  const held = [worn("mainHand"), worn("offHand")];
  return held.some((other) => other && other !== item && classify(other).damage) ? 0 : DUELING;
}

/** What the hero's abilities add to a blow or a shot with the item. */
export function modifierWith({ character: { abilities } }: HeroView, item: Item): number {
  const { isRanged, isFinesse } = classify(item);
  const [strength, dexterity] = [mod(abilities.STR), mod(abilities.DEX)];
  if (isRanged) return dexterity;
  return isFinesse ? Math.max(strength, dexterity) : strength;
}

/** An attack that the item's own figures make; nothing for what does no damage. */
export function attackFromItem(state: HeroView, item: Item): Attack | null {
  const { damage, magic } = classify(item);
  if (!damage) return null;
  const modifier = modifierWith(state, item);
  // "Longsword +1" with "1d8+1" tells the same bonus twice.
  const own = damage.added === magic ? 0 : damage.added;
  return {
    itemId: item.id,
    name: item.name,
    bonus: modifier + proficiencyOf(state) + magic,
    damage: diceWith(damage.dice, modifier + magic + own + duelingBonus(state, item)),
    type: damage.type,
    auto: true,
  };
}

/** The row of the sheet that belongs to the item. */
export function rowFor({ state, current }: Belongings, item: Item): Attack | null {
  const { attacks } = state.character;
  const bound = attacks.find(({ itemId }) => itemId === item.id);
  if (bound) return bound;
  // Bound to a row that was stacked away or used up, it belongs to the one that is there now.
  const moved = attacks.find(
    ({ itemId, name }) => itemId && sameName(name, item.name) && current(itemId) === item,
  );
  if (moved) return moved;
  const [only, another] = attacks.filter(
    ({ itemId, name }) => !itemId && sameName(name, item.name),
  );
  return only && !another ? only : null;
}

export const attackFor = (state: HeroView, item: Item): Attack | null =>
  rowFor(belongingsOf(state), item);

/** Gives the sheet a row for the weapon, or ties the row that is there to it. */
export function ensureAttack(state: HeroView, item: Item): Attack | null {
  const known = attackFor(state, item);
  if (known) {
    known.itemId = item.id;
    return known;
  }
  const made = attackFromItem(state, item);
  if (made) state.character.attacks.push(made);
  return made;
}

const wordsOf = (name: string): string =>
  ` ${name
    .toLowerCase()
    .replace(/[^\p{L}\p{N}]+/gu, " ")
    .trim()} `;

/** Whether one of the names holds the other, in whole words: "Bite" is no "Frostbite". */
function holds(one: string, other: string): boolean {
  const [words, others] = [wordsOf(one), wordsOf(other)];
  if (!words.trim() || !others.trim()) return false;
  return words.includes(others) || others.includes(words);
}

/** The weapon behind an attack. */
export function weaponOf(
  { state, current, onHand, isHere }: Belongings,
  { natural, itemId, name }: Attack,
): Item | null {
  if (natural) return null;
  if (itemId) return current(itemId) ?? null;
  const named = state.items.filter((item) => sameName(item.name, name));
  const candidates = named.length ? named : state.items.filter((item) => holds(item.name, name));
  return (
    candidates.find(isHere) ?? candidates.find(({ id }) => onHand(id) > 0) ?? candidates[0] ?? null
  );
}

export const attackItem = (state: HeroView, attack: Attack): Item | null =>
  weaponOf(belongingsOf(state), attack);

/** Whether the attack needs an item to be made. */
export function requiresItem({
  natural,
  requiresItem: needs,
  itemId,
  auto,
  name,
}: Attack): boolean {
  if (natural || needs === false) return false;
  if (needs || itemId || auto) return true;
  // A spell may be called after a weapon.
  return lookup(name)?.base.category === "Weapon" && !findSpell(name);
}

export function canBeMade(belongings: Belongings, attack: Attack): boolean {
  const item = weaponOf(belongings, attack);
  return item ? belongings.isHere(item) : !requiresItem(attack);
}

export const attackHere = (state: HeroView, attack: Attack): boolean =>
  canBeMade(belongingsOf(state), attack);
