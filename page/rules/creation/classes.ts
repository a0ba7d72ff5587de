/*
 * Defines what a class gives a hero at level 1: hit die, saves, skills, armor, weapon and
 * features. One literal table is the source of both the data and the list of class names, and that
 * list in turn forces the other class tables to be complete. The rows hold starting values and
 * rules text only; figures that depend on ability scores, such as the armor class or the number of
 * uses, are stored as a kind or a marker to be worked out for the hero.
 */
import type { SkillName } from "../../campaign/figures/skills";
import type { Ability } from "../../campaign/record";
import type { ArmorKind } from "./armor";

/** Name, damage die, attack ability and damage type. */
export type StartingWeapon = readonly [name: string, die: string, ability: Ability, type: string];

/** "CHA" is the Charisma modifier, at least 1; "CHA+1" is one more than a positive one. */
export type ClassFeature = readonly [
  name: string,
  effect: string,
  uses?: number | "CHA" | "CHA+1",
  recovery?: string,
];

/**
 * The shape shared by the rows below. Values that depend on the hero are left symbolic, so one row
 * can serve heroes with any scores.
 */
export interface ClassRow {
  /** Sides of the hit die. */
  die: number;
  /**
   * Exactly two, and different ones in all rows below; customClass keeps to the same rule by
   * replacing a repeated second save.
   */
  saves: readonly [Ability, Ability];
  /** How many class skills the player picks. */
  n: number;
  /**
   * "any" stands for the whole skill list, as the Bard has it. Otherwise the list must offer at
   * least n different skills, or the player could not complete the picks: the Rogue chooses 4 out
   * of 11.
   */
  skills: readonly SkillName[] | "any";
  /**
   * A kind, not a number: armorClass combines it with the hero's modifiers. A Barbarian with DEX
   * +2 and CON +3 gets 10 + 2 + 3 = 15 from "unarmored-con", while the Paladin's "chain-shield" is
   * 18 whatever the DEX.
   */
  ac: ArmorKind;
  /**
   * The ability is written out for the weapon and not derived from it, so the Rogue's Rapier names
   * DEX and the Fighter's Longsword STR.
   */
  weapon: StartingWeapon;
  /**
   * A feature without uses has nothing to count, like Unarmored Defense. With a CHA modifier of
   * +3, "CHA" means 3 uses and "CHA+1" means 4; with -1 both come to 1. Fixed numbers are for
   * level 1: Lay on Hands has 5 because its pool is 5 × level.
   */
  features: readonly ClassFeature[];
}

/**
 * satisfies checks the rows against ClassRow but keeps the twelve keys as literal types.
 * Annotating the constant as Record<string, ClassRow> would widen ClassName to string, and the
 * other tables would no longer be checked for missing classes. Some feature names, such as
 * "Fighting Style" and "Divine Domain", are also used by the level 1 choices to find the feature,
 * so they must change in both places together.
 */
const rows = {
  Barbarian: {
    die: 12,
    saves: ["STR", "CON"],
    n: 2,
    skills: ["Animal Handling", "Athletics", "Intimidation", "Nature", "Perception", "Survival"],
    ac: "unarmored-con",
    weapon: ["Greataxe", "1d12", "STR", "slashing"],
    features: [
      [
        "Rage",
        "Bonus action: advantage on STR checks/saves, +2 melee damage, resistance to bludgeoning/piercing/slashing for 1 minute.",
        2,
        "Long rest",
      ],
      ["Unarmored Defense", "AC = 10 + DEX + CON without armor."],
    ],
  },
  Bard: {
    die: 8,
    saves: ["DEX", "CHA"],
    n: 3,
    skills: "any",
    ac: "leather",
    weapon: ["Rapier", "1d8", "DEX", "piercing"],
    features: [
      [
        "Bardic Inspiration",
        "Bonus action: a creature gains a d6 to add to one roll within 10 minutes.",
        "CHA",
        "Long rest",
      ],
      ["Spellcasting", "Charisma spellcaster. Cantrips: 2; spells known: 4; 1st-level slots: 2."],
    ],
  },
  Cleric: {
    die: 8,
    saves: ["WIS", "CHA"],
    n: 2,
    skills: ["History", "Insight", "Medicine", "Persuasion", "Religion"],
    ac: "scale-shield",
    weapon: ["Mace", "1d6", "STR", "bludgeoning"],
    features: [
      [
        "Spellcasting",
        "Wisdom spellcaster. Cantrips: 3; prepare WIS mod + level spells; 1st-level slots: 2.",
      ],
      ["Divine Domain", "Choose a domain; it grants domain spells and a feature."],
    ],
  },
  Druid: {
    die: 8,
    saves: ["INT", "WIS"],
    n: 2,
    skills: [
      "Arcana",
      "Animal Handling",
      "Insight",
      "Medicine",
      "Nature",
      "Perception",
      "Religion",
      "Survival",
    ],
    ac: "leather-shield",
    weapon: ["Quarterstaff", "1d6", "STR", "bludgeoning"],
    features: [
      ["Druidic", "Secret language of druids."],
      [
        "Spellcasting",
        "Wisdom spellcaster. Cantrips: 2; prepare WIS mod + level spells; 1st-level slots: 2.",
      ],
    ],
  },
  Fighter: {
    die: 10,
    saves: ["STR", "CON"],
    n: 2,
    skills: [
      "Acrobatics",
      "Animal Handling",
      "Athletics",
      "History",
      "Insight",
      "Intimidation",
      "Perception",
      "Survival",
    ],
    ac: "chain",
    weapon: ["Longsword", "1d8", "STR", "slashing"],
    features: [
      [
        "Fighting Style",
        "Choose a fighting style (e.g. Defense +1 AC, Dueling +2 damage, Great Weapon Fighting).",
      ],
      ["Second Wind", "Bonus action: regain 1d10 + fighter level HP.", 1, "Short / long rest"],
    ],
  },
  Monk: {
    die: 8,
    saves: ["STR", "DEX"],
    n: 2,
    skills: ["Acrobatics", "Athletics", "History", "Insight", "Religion", "Stealth"],
    ac: "unarmored-wis",
    weapon: ["Shortsword", "1d6", "DEX", "piercing"],
    features: [
      ["Unarmored Defense", "AC = 10 + DEX + WIS without armor or shield."],
      [
        "Martial Arts",
        "Use DEX for unarmed/monk weapons; unarmed strike 1d4; bonus-action unarmed strike.",
      ],
    ],
  },
  Paladin: {
    die: 10,
    saves: ["WIS", "CHA"],
    n: 2,
    skills: ["Athletics", "Insight", "Intimidation", "Medicine", "Persuasion", "Religion"],
    ac: "chain-shield",
    weapon: ["Longsword", "1d8", "STR", "slashing"],
    features: [
      [
        "Divine Sense",
        "Action: sense celestials, fiends and undead within 60 ft.",
        "CHA+1",
        "Long rest",
      ],
      ["Lay on Hands", "Pool of 5 × paladin level HP to heal by touch.", 5, "Long rest"],
    ],
  },
  Ranger: {
    die: 10,
    saves: ["STR", "DEX"],
    n: 3,
    skills: [
      "Animal Handling",
      "Athletics",
      "Insight",
      "Investigation",
      "Nature",
      "Perception",
      "Stealth",
      "Survival",
    ],
    ac: "scale",
    weapon: ["Longbow", "1d8", "DEX", "piercing"],
    features: [
      [
        "Favored Enemy",
        "Advantage on Survival to track and INT checks to recall info about your chosen enemy type.",
      ],
      ["Natural Explorer", "Expert in one favored terrain: travel and tracking benefits."],
    ],
  },
  Rogue: {
    die: 8,
    saves: ["DEX", "INT"],
    n: 4,
    skills: [
      "Acrobatics",
      "Athletics",
      "Deception",
      "Insight",
      "Intimidation",
      "Investigation",
      "Perception",
      "Performance",
      "Persuasion",
      "Sleight of Hand",
      "Stealth",
    ],
    ac: "leather",
    weapon: ["Rapier", "1d8", "DEX", "piercing"],
    features: [
      [
        "Sneak Attack",
        "Once per turn +1d6 damage with a finesse/ranged weapon when you have advantage or an ally is next to the target.",
      ],
      ["Expertise", "Double proficiency in two chosen skills."],
      ["Thieves' Cant", "Secret rogue language."],
    ],
  },
  Sorcerer: {
    die: 6,
    saves: ["CON", "CHA"],
    n: 2,
    skills: ["Arcana", "Deception", "Insight", "Intimidation", "Persuasion", "Religion"],
    ac: "none",
    weapon: ["Light crossbow", "1d8", "DEX", "piercing"],
    features: [
      ["Spellcasting", "Charisma spellcaster. Cantrips: 4; spells known: 2; 1st-level slots: 2."],
      ["Sorcerous Origin", "The source of your magic grants a feature."],
    ],
  },
  Warlock: {
    die: 8,
    saves: ["WIS", "CHA"],
    n: 2,
    skills: [
      "Arcana",
      "Deception",
      "History",
      "Intimidation",
      "Investigation",
      "Nature",
      "Religion",
    ],
    ac: "leather",
    weapon: ["Light crossbow", "1d8", "DEX", "piercing"],
    features: [
      ["Otherworldly Patron", "A pact with a powerful being grants features."],
      [
        "Pact Magic",
        "Charisma caster. Cantrips: 2; spells known: 2; one 1st-level slot, regained on a short rest.",
        1,
        "Short / long rest",
      ],
    ],
  },
  Wizard: {
    die: 6,
    saves: ["INT", "WIS"],
    n: 2,
    skills: ["Arcana", "History", "Insight", "Investigation", "Medicine", "Religion"],
    ac: "none",
    weapon: ["Quarterstaff", "1d6", "STR", "bludgeoning"],
    features: [
      [
        "Spellcasting",
        "Intelligence caster with a spellbook. Cantrips: 3; prepare INT mod + level spells; 1st-level slots: 2.",
      ],
      [
        "Arcane Recovery",
        "Once a day after a short rest, recover spell slots worth up to half your level.",
        1,
        "Long rest",
      ],
    ],
  },
} satisfies Record<string, ClassRow>;

/**
 * Derived from the table, so adding a row adds a name. The ease and trait tables then fail to
 * compile until they have it too, but the table of level 1 choices is partial and stays silent.
 */
export type ClassName = keyof typeof rows;

/**
 * The same object as rows, seen through the general row type, so callers handle any class alike
 * and must reckon with "any" as well as a list of skills. Readonly protects only the keys, and
 * only at compile time: die or n can still be assigned, and since the rows are shared, such a
 * write would reach all later readers. Copy a row before adjusting it for one hero.
 */
export const CLASSES: Readonly<Record<ClassName, ClassRow>> = rows;

/** How hard a class is for a new player. */
export const CLASS_EASE: Readonly<Record<ClassName, "Easy" | "Medium" | "Complex">> = {
  Fighter: "Easy",
  Barbarian: "Easy",
  Rogue: "Easy",
  Cleric: "Medium",
  Paladin: "Medium",
  Ranger: "Medium",
  Monk: "Medium",
  Bard: "Medium",
  Warlock: "Medium",
  Sorcerer: "Medium",
  Wizard: "Complex",
  Druid: "Complex",
};
