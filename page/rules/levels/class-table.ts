import type { HeroSheet } from "../../campaign/record";
import type { ClassName } from "../creation/classes";
import { wordIn } from "../party/making";
import { CASTING_CLASSES } from "./casting-classes";
import { FIGHTING_CLASSES } from "./fighting-classes";

/** A sheet as an older save may hold it; `class` is its old name of the class path. */
export type Sheet = Partial<HeroSheet> & { class?: string };

/** In the order in which a hero of two classes is read: the first one found counts. */
export const CLASS_LEVELS: Readonly<Record<ClassName, readonly string[]>> = {
  Barbarian: FIGHTING_CLASSES.Barbarian,
  Bard: CASTING_CLASSES.Bard,
  Cleric: CASTING_CLASSES.Cleric,
  Druid: CASTING_CLASSES.Druid,
  Fighter: FIGHTING_CLASSES.Fighter,
  Monk: FIGHTING_CLASSES.Monk,
  Paladin: FIGHTING_CLASSES.Paladin,
  Ranger: FIGHTING_CLASSES.Ranger,
  Rogue: FIGHTING_CLASSES.Rogue,
  Sorcerer: CASTING_CLASSES.Sorcerer,
  Warlock: CASTING_CLASSES.Warlock,
  Wizard: CASTING_CLASSES.Wizard,
};

/** In a level's text: the class's ability score improvement. */
export const IMPROVEMENT = "§";

/** The levels of a custom class's ability score improvements. */
export const CUSTOM_IMPROVEMENTS: readonly number[] = [4, 8, 12, 16, 19];

const NAMES = Object.keys(CLASS_LEVELS) as ClassName[];

/** The rules class behind the hero's own class text; null for a custom class. */
export function classOf(hero: Sheet | undefined): ClassName | null {
  const path = hero?.classPath || hero?.class || "";
  return NAMES.find((name) => wordIn(name, path)) ?? null;
}

/** The lines of one level of a class. */
export function linesOf(name: ClassName | null, level: number): string[] {
  const text = name && CLASS_LEVELS[name][level - 1];
  return text ? text.split("; ") : [];
}
