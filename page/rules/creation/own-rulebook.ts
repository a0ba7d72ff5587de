/*
 * Turns the form for a homemade species or class into the same kind of row that the built-in
 * tables hold, so later steps can read either. customSpecies and customClass accept missing or
 * blank fields and put a default in each gap. The weapon and armor tables double as the lists of
 * permitted keys, against which the form's text is checked.
 */
import { isKeyOf } from "../../basics/data";
import { clamp, num } from "../../basics/numbers";
import type { Ability } from "../../campaign/record";
import type { ArmorKind } from "./armor";
import type { ClassFeature, ClassRow } from "./classes";
import type { SpeciesRow } from "./species";

/** Stands for a species or class from a rulebook that the player owns. */
export const OTHER = "__other";

/** The starting weapons of such a class: damage die, attack ability and damage type. */
export const CUSTOM_WEAPONS = {
  Longsword: ["1d8", "STR", "slashing"],
  Greatsword: ["2d6", "STR", "slashing"],
  Greataxe: ["1d12", "STR", "slashing"],
  Battleaxe: ["1d8", "STR", "slashing"],
  Warhammer: ["1d8", "STR", "bludgeoning"],
  Mace: ["1d6", "STR", "bludgeoning"],
  Spear: ["1d6", "STR", "piercing"],
  Quarterstaff: ["1d6", "STR", "bludgeoning"],
  Rapier: ["1d8", "DEX", "piercing"],
  Shortsword: ["1d6", "DEX", "piercing"],
  Dagger: ["1d4", "DEX", "piercing"],
  Longbow: ["1d8", "DEX", "piercing"],
  Shortbow: ["1d6", "DEX", "piercing"],
  "Light crossbow": ["1d8", "DEX", "piercing"],
  "Hand crossbow": ["1d6", "DEX", "piercing"],
} as const satisfies Record<string, readonly [die: string, ability: Ability, type: string]>;

/** The armor it may start in, as the form names it. */
export const CUSTOM_ARMOR = {
  none: "No armor",
  leather: "Light armor",
  "leather-shield": "Light armor + shield",
  scale: "Medium armor",
  "scale-shield": "Medium armor + shield",
  chain: "Heavy armor",
  "chain-shield": "Heavy armor + shield",
} as const satisfies Partial<Record<ArmorKind, string>>;

/** What the player enters of a species; numbers may still be a form's text. */
export interface CustomSpecies {
  name?: string;
  plus2?: Ability | "";
  plus1?: Ability | "";
  speed?: number | string;
  darkvision?: boolean;
  traits?: string;
}

/**
 * Any field may be missing or blank; customClass decides what a gap means, so a half-filled form
 * can be passed as it is.
 */
export interface CustomClass {
  name?: string;
  die?: number | string;
  main?: Ability | "";
  save1?: Ability | "";
  save2?: Ability | "";
  skills?: number | string;
  armor?: string;
  weapon?: string;
  /**
   * Blank means that the class gets no Spellcasting feature.
   */
  caster?: "" | "INT" | "WIS" | "CHA";
  notes?: string;
}

export interface NamedSpecies extends SpeciesRow {
  name: string;
}

export interface NamedClass extends ClassRow {
  name: string;
  main: Ability;
}

const trimmed = (text: string | undefined): string => (text ?? "").trim();

/**
 * Choosing one ability for both bonuses counts once: DEX twice gives { DEX: 2 }, where the second
 * spread would otherwise overwrite the 2 with a 1. A speed of 0 also becomes 30, because || picks
 * the default.
 */
export function customSpecies(basics: CustomSpecies = {}): NamedSpecies {
  const { plus2, plus1 } = basics;
  const traits =
    trimmed(basics.traits) || "Traits from your own rulebook — the Game Master applies them.";
  return {
    name: trimmed(basics.name) || "Custom species",
    speed: num(basics.speed) || 30,
    bonus: { ...(plus2 && { [plus2]: 2 }), ...(plus1 && plus1 !== plus2 && { [plus1]: 1 }) },
    traits: `${basics.darkvision ? "Darkvision 60 ft. " : ""}${traits}`,
  };
}

/**
 * A die or skill count of 0 takes its default, and the count is then held between 1 and 5, so 9
 * becomes 5. The weapon is flattened to name, die, ability and type, as in Mace, 1d6, STR,
 * bludgeoning.
 */
export function customClass(basics: CustomClass = {}): NamedClass {
  const name = trimmed(basics.name);
  const weapon = isKeyOf(CUSTOM_WEAPONS, basics.weapon) ? basics.weapon : "Longsword";
  // The two saves must differ. CON followed by CON or by nothing becomes CON and DEX; any other
  // first save is completed with CON.
  const first = basics.save1 || "STR";
  const second = basics.save2 && basics.save2 !== first ? basics.save2 : undefined;
  return {
    name: name || "Custom class",
    die: num(basics.die) || 8,
    saves: [first, second ?? (first === "CON" ? "DEX" : "CON")],
    n: clamp(num(basics.skills) || 2, 1, 5),
    skills: "any",
    ac: isKeyOf(CUSTOM_ARMOR, basics.armor) ? basics.armor : "leather",
    weapon: [weapon, ...CUSTOM_WEAPONS[weapon]],
    main: basics.main || "STR",
    features: classFeatures(name, basics),
  };
}

/**
 * Expects the trimmed name, which may be empty: the heading then reads "Class features", while the
 * row itself is called "Custom class".
 */
function classFeatures(name: string, { notes, caster }: CustomClass): ClassFeature[] {
  const book: ClassFeature = [
    `${name || "Class"} features`,
    trimmed(notes) || "Level 1 features from your own rulebook — the Game Master applies them.",
  ];
  if (!caster) return [book];
  const magic = `${caster} spellcaster (from your rulebook). Spell save DC 8 + proficiency + ${caster}; spell attack proficiency + ${caster}.`;
  return [book, ["Spellcasting", magic]];
}
