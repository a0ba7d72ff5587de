import { num } from "../../basics/numbers";
import { derive } from "../../campaign/figures/derive";
import { mod } from "../../campaign/figures/skills";
import type { ListedSpell } from "../../campaign/neighbours";
import type { HeroView } from "../../campaign/record";
import { CASTERS, classOf as casterOf } from "../spells/casters";
import { LIST, sameSpell } from "../spells/list";
import { maxSlots } from "../spells/slots";
import { choices } from "./choices";
import { classOf } from "./class-table";
import { hitDieSides, hpBonus, newFeatures, prof, rewards } from "./rewards";
import type { Suggestion } from "./suggestions";

/** What a hero's next level brings, before anything of it is chosen. */
export interface NextLevel {
  level: number;
  /** "d10". */
  hitDie: string;
  average: number;
  con: number;
  /** What the hero's features add to every level's hit points. */
  bonus: number;
  hpGain: number;
  proficiency: number;
  rewards: string[];
  /** What the class gives by itself. */
  features: string[];
  /** The rules class behind the hero's own words; null for one of the player's making. */
  className: string | null;
  suggestions: Suggestion[];
}

export function nextLevel(hero: HeroView): NextLevel {
  const { character, features } = hero;
  const level = derive(hero).char.level + 1;
  const sides = hitDieSides(character) || 10;
  const average = Math.floor(sides / 2) + 1;
  const con = mod(character.abilities.CON);
  const bonus = hpBonus(character, features);
  return {
    level,
    hitDie: `d${sides}`,
    average,
    con,
    bonus,
    hpGain: average + con + bonus,
    proficiency: prof(level),
    rewards: rewards(character, level, features),
    features: newFeatures(character, level),
    className: classOf(character),
    suggestions: choices(character, level, features),
  };
}

/** The highest slot that the hero has at a level; 0 without any. */
function highestSlot({ character: { spellcasting } }: HeroView, level: number): number {
  return Math.max(0, ...Object.keys(maxSlots({ level, spellcasting })).map(num));
}

function isOfClass({ character }: HeroView, { cls }: ListedSpell): boolean {
  const caster = casterOf(character);
  return !caster || cls.includes(CASTERS[caster].letter);
}

/** Whether the hero can learn the spell once they have reached the level. */
export function canLearn(hero: HeroView, spell: ListedSpell, level: number): boolean {
  return spell.level <= highestSlot(hero, level) && isOfClass(hero, spell);
}

/** The spells that are new to the hero and open to them at the level. */
export function newSpells(hero: HeroView, level: number): ListedSpell[] {
  const known = hero.character.spellcasting?.spells ?? [];
  const highest = Math.max(1, highestSlot(hero, level));
  return LIST.filter(
    (spell) =>
      spell.level <= highest &&
      isOfClass(hero, spell) &&
      !known.some(({ name }) => sameSpell(name, spell.name)),
  );
}
