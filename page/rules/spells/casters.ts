/*
 * Holds the casting classes with their ability, slot progression and first spells, and finds the
 * one that a class path names. The table is the single source: the type of class names, the
 * letters and the search order are derived from it, so a new class needs an entry only here.
 */
import { literally } from "../../basics/texts";
import type { Ability, HeroSheet } from "../../campaign/record";

export interface Caster {
  /** The class's letter in the spell list. */
  letter: string;
  /**
   * The ability whose modifier goes into the save DC, the spell attack and the dice of spells that
   * add it.
   */
  ability: Ability;
  /**
   * Chooses the slot table in maxSlots; a pact also gets its slots back on a short rest.
   */
  type: "full" | "half" | "pact";
  /** What a new caster can cast. */
  spells: readonly string[];
}

/**
 * Checked against Caster without being widened to it, so the class names stay literal keys for
 * CasterName.
 */
const casters = {
  Bard: {
    letter: "B",
    ability: "CHA",
    type: "full",
    spells: [
      "Vicious Mockery",
      "Minor Illusion",
      "Healing Word",
      "Charm Person",
      "Faerie Fire",
      "Thunderwave",
    ],
  },
  Cleric: {
    letter: "C",
    ability: "WIS",
    type: "full",
    spells: [
      "Sacred Flame",
      "Guidance",
      "Light",
      "Cure Wounds",
      "Guiding Bolt",
      "Bless",
      "Healing Word",
    ],
  },
  Druid: {
    letter: "D",
    ability: "WIS",
    type: "full",
    spells: ["Produce Flame", "Druidcraft", "Cure Wounds", "Entangle", "Goodberry", "Thunderwave"],
  },
  Paladin: {
    letter: "P",
    ability: "CHA",
    type: "half",
    spells: ["Bless", "Cure Wounds", "Divine Favor", "Shield of Faith"],
  },
  Ranger: {
    letter: "R",
    ability: "WIS",
    type: "half",
    spells: ["Hunter’s Mark", "Cure Wounds", "Goodberry"],
  },
  Sorcerer: {
    letter: "S",
    ability: "CHA",
    type: "full",
    spells: [
      "Fire Bolt",
      "Ray of Frost",
      "Mage Hand",
      "Prestidigitation",
      "Magic Missile",
      "Shield",
    ],
  },
  Warlock: {
    letter: "K",
    ability: "CHA",
    type: "pact",
    spells: ["Eldritch Blast", "Minor Illusion", "Hellish Rebuke", "Charm Person"],
  },
  Wizard: {
    letter: "W",
    ability: "INT",
    type: "full",
    spells: [
      "Fire Bolt",
      "Mage Hand",
      "Light",
      "Magic Missile",
      "Shield",
      "Sleep",
      "Mage Armor",
      "Detect Magic",
    ],
  },
} as const satisfies Record<string, Caster>;

export type CasterName = keyof typeof casters;

export const CASTERS: Readonly<Record<CasterName, Caster>> = casters;

/**
 * Keeps the order of the table, which decides between two classes in one path.
 */
const NAMES = Object.keys(casters) as CasterName[];

/** The letter of each class in the spell list. */
export const CLASS_KEY = Object.fromEntries(
  NAMES.map((name) => [name, casters[name].letter]),
) as Readonly<Record<CasterName, string>>;

/** The first caster class that the hero's class path names as a whole word. */
export function classOf({ classPath }: Pick<HeroSheet, "classPath">): CasterName | undefined {
  // "Warlock / Paladin" gives Paladin, which stands earlier in the table, and "Bardic College"
  // gives nothing, because Bard must end at a word boundary.
  return NAMES.find((name) => new RegExp(`\\b${literally(name)}\\b`, "i").test(classPath));
}
