/*
 * Works out the attack a hero makes without a weapon. Worn gear and class path first decide
 * between the plain blow and the monk's, and that choice sets both the ability and the damage.
 */
import { num } from "../../basics/numbers";
import { mod, proficiencyOf, signed } from "../../campaign/figures/skills";
import type { Attack, HeroView, Item } from "../../campaign/record";
import { type Belongings, belongingsOf } from "./belongings";
import { lookup } from "./catalogue/lookup";
import { classify } from "./classify";

/**
 * Read from the top, so the rows must fall by level: level 12 misses 17, takes 11 and rolls a d8.
 * The 0 row catches the rest.
 */
const MARTIAL_DICE = [
  [17, 10],
  [11, 8],
  [5, 6],
  [0, 4],
] as const;

function fightsAsMonk({ state, worn }: Belongings): boolean {
  const body = worn("body");
  const isArmored = !!body && isArmor(body);
  // Empty hands drop out here, and a monk who holds nothing passes the weapon check below.
  const held = [worn("mainHand"), worn("offHand")].filter((item) => item !== undefined);
  return (
    /^monk$/i.test(state.character.classPath.trim()) &&
    !isArmored &&
    !held.some(({ name, props }) => /\bshields?\b/i.test(`${name} ${props}`)) &&
    held.every(isMonkWeapon)
  );
}

function isArmor(item: Item): boolean {
  // A name ruled out as armor wins over the item's category.
  const { isNoArmor, armor } = classify(item);
  return !isNoArmor && (/armou?r/i.test(item.category) || !!armor);
}

function isMonkWeapon({ name, props }: Item): boolean {
  const text = `${lookup(name)?.base.props ?? ""} ${props}`;
  // Short swords count although they are no simple weapons.
  if (/\bshort ?sword/i.test(name)) return true;
  return /simple melee/i.test(text) && !/two.hand|heavy/i.test(text);
}

/** Fists and feet: no row of the sheet, and always there. */
export function unarmed(state: HeroView): Attack {
  const { abilities, level } = state.character;
  const strength = mod(abilities.STR);
  const blow = { name: "Unarmed strike", type: "bludgeoning", natural: true };
  const proficiency = proficiencyOf(state);
  if (!fightsAsMonk(belongingsOf(state))) {
    // STR 6 gives 1 - 2, which is held at 0.
    const damage = String(Math.max(0, 1 + strength));
    return { ...blow, bonus: strength + proficiency, damage };
  }
  const modifier = Math.max(strength, mod(abilities.DEX));
  const [, die] = MARTIAL_DICE.find(([from]) => (num(level) || 1) >= from)!;
  const damage = `1d${die}${signed(modifier)}`;
  return { ...blow, bonus: modifier + proficiency, damage };
}
