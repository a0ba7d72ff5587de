import { num } from "../../basics/numbers";
import { mod } from "../../campaign/figures/skills";
import type { Ability, HeroView, Item } from "../../campaign/record";
import { rowOf } from "../combat/heroes";
import { activeId, campaignOf, idOf } from "../heroes/model";
import { classify } from "./classify";
import { hasStyle } from "./fighting-style";

export interface GearAC {
  ac: number;
  /** What made it up, for the player. */
  parts: string[];
}

const itemIn = ({ items, character }: HeroView, slot: string): Item | undefined =>
  items.find(({ id }) => id === character.equipped[slot]);

/** What is worn and held, slot by slot; ammunition protects nobody. */
function* protecting(state: HeroView): Generator<Item> {
  for (const slot of Object.keys(state.character.equipped)) {
    const item = slot === "ammo" ? undefined : itemIn(state, slot);
    if (item) yield item;
  }
}

/** The armor in the body slot; clothes are none. */
export function bodyArmor(state: HeroView): Item | undefined {
  const item = itemIn(state, "body");
  return item && !classify(item).isNoArmor ? item : undefined;
}

const WITH_DEXTERITY = { light: " + DEX", medium: " + DEX (max 2)", heavy: "" };

function inArmor(item: Item, dexterity: number): GearAC {
  const { armor } = classify(item);
  if (!armor) return { ac: 10 + dexterity, parts: [`${item.name} (no AC listed)`] };
  const { base, weight } = armor;
  const added = { light: dexterity, medium: Math.min(dexterity, 2), heavy: 0 }[weight];
  return { ac: base + added, parts: [`${item.name} ${base}${WITH_DEXTERITY[weight]}`] };
}

const DRACONIC = /draconic (?:bloodline|resilience)/i;

function isDraconic({ character, features }: HeroView): boolean {
  return (
    DRACONIC.test(character.classPath) ||
    features.some(({ name, effect }) => DRACONIC.test(name) || DRACONIC.test(effect))
  );
}

/** The skin of who wears no armor, and what their class makes of it. */
function bare(state: HeroView, dexterity: number): GearAC {
  const { classPath, abilities } = state.character;
  const defended = (ability: Ability): GearAC => ({
    ac: 10 + dexterity + mod(abilities[ability]),
    parts: [`Unarmored Defense: 10 + DEX + ${ability}`],
  });
  if (/barbarian/i.test(classPath)) return defended("CON");
  const hasShield = (): boolean =>
    [...protecting(state)].some((item) => classify(item).kind === "shield");
  if (/monk/i.test(classPath) && !hasShield()) return defended("WIS");
  if (/sorcerer/i.test(classPath) && isDraconic(state)) {
    return { ac: 13 + dexterity, parts: ["Draconic Resilience: 13 + DEX"] };
  }
  return { ac: 10 + dexterity, parts: ["no armor: 10 + DEX"] };
}

const SHIELD = 2;

/** The armor class that the worn gear gives, whatever the sheet says. */
export function gearAC(state: HeroView): GearAC {
  const dexterity = mod(state.character.abilities.DEX);
  const body = bodyArmor(state);
  const total = body ? inArmor(body, dexterity) : bare(state, dexterity);
  const add = (bonus: number, part: string): void => {
    total.ac += bonus;
    total.parts.push(part);
  };
  const inBody = itemIn(state, "body");
  for (const item of protecting(state)) {
    if (item === inBody) continue;
    const { acBonus, kind } = classify(item);
    const bonus = acBonus ?? (kind === "shield" ? SHIELD : 0);
    if (bonus) add(bonus, `${item.name} +${bonus}`);
  }
  if (body && hasStyle(state, "Defense")) add(1, "Defense fighting style +1");
  return total;
}

/** Writes the armor class on the sheet, and where the fight has it noted. */
export function setAC(state: HeroView, ac: number): void {
  state.character.ac = ac;
  const campaign = campaignOf(state);
  const id = idOf(state);
  const row = rowOf(campaign.combat, { id, active: id === activeId(campaign) });
  if (row) row.ac = ac;
}

/** Lets the sheet follow the gear, as long as the player hasn't set a number of their own. */
export function syncAC(state: HeroView, before: number): void {
  if (num(state.character.ac) !== before) return;
  setAC(state, gearAC(state).ac);
}

/** Makes a change to a hero or to what they have; the armor class follows. */
export function keepingArmor<Result>(hero: HeroView, change: () => Result): Result {
  const before = gearAC(hero).ac;
  const result = change();
  syncAC(hero, before);
  return result;
}

/** What magic gear adds to every saving throw. */
export function saveBonusFromGear(state: HeroView): number {
  let bonus = 0;
  for (const item of protecting(state)) bonus += classify(item).saveBonus;
  return bonus;
}
