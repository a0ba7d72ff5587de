/*
 * Holds the choices some classes make at level 1 and reads a choice back from a hero's features.
 * No separate field is consulted for that: the feature is found by its name, and the option by the
 * start of its effect text. Feature names and option keys are therefore data that finished heroes
 * depend on, not just labels.
 */
import { own } from "../../basics/data";
import type { Feature } from "../../campaign/record";
import type { ClassName } from "./classes";

/** The choice that a class makes at level 1. */
export interface ClassChoice {
  label: string;
  /** The class feature that the choice fills in. */
  feature: string;
  /** Option to effect text; the first one is the default. */
  options: Readonly<Record<string, string>>;
  /**
   * The three fields with a 2 describe a second choice and belong together; in this table only the
   * Ranger has one. Its options are bare names without effect texts, and choiceTaken does not look
   * at it.
   */
  label2?: string;
  feature2?: string;
  options2?: readonly string[];
}

/**
 * Classes without a choice at level 1 are absent, so a lookup can give undefined. The feature
 * names must equal those in the class table. Reordering options changes the default, and renaming
 * one means that effects written with the old name are no longer recognised.
 */
export const CLASS_CHOICES: Readonly<Partial<Record<ClassName, ClassChoice>>> = {
  Fighter: {
    label: "Fighting style",
    feature: "Fighting Style",
    options: {
      Defense: "+1 AC while wearing armor.",
      Dueling: "+2 damage with a melee weapon in one hand and no other weapon.",
      "Great Weapon Fighting": "Reroll 1s and 2s on the damage dice of two-handed melee weapons.",
      Archery: "+2 to attack rolls with ranged weapons.",
      Protection:
        "With a shield, use your reaction to give disadvantage to an attack against an ally within 5 ft.",
      "Two-Weapon Fighting": "Add your ability modifier to the damage of your off-hand attack.",
    },
  },
  Cleric: {
    label: "Divine domain",
    feature: "Divine Domain",
    options: {
      "Life Domain":
        "Disciple of Life: healing spells restore an extra 2 + the spell’s level HP. Heavy armor training. Domain spells: Bless, Cure Wounds (always prepared).",
    },
  },
  Sorcerer: {
    label: "Sorcerous origin",
    feature: "Sorcerous Origin",
    options: {
      "Draconic Bloodline":
        "Draconic Resilience: +1 maximum HP per level and AC 13 + DEX without armor. You speak Draconic and have a dragon ancestor.",
    },
  },
  Warlock: {
    label: "Otherworldly patron",
    feature: "Otherworldly Patron",
    options: {
      "The Fiend":
        "Dark One’s Blessing: when you drop a hostile creature to 0 HP, gain temporary HP equal to your CHA modifier + warlock level.",
    },
  },
  Ranger: {
    label: "Favored enemy",
    feature: "Favored Enemy",
    options: {
      Beasts: "Wild animals and monsters of the wilds.",
      Undead: "Zombies, ghouls, wraiths and worse.",
      Monstrosities: "Owlbears, basilisks and other unnatural beasts.",
      Fiends: "Demons and devils.",
      Fey: "Hags, pixies and the courts of faerie.",
      Giants: "Ogres, trolls and giants.",
      Dragons: "True dragons and their kin.",
      Aberrations: "Beholders, aboleths and things from beyond.",
      "Humanoids (two kinds)": "Bandits, cultists, orcs — pick two kinds with your GM.",
    },
    label2: "Favored terrain",
    feature2: "Natural Explorer",
    options2: [
      "Forest",
      "Mountain",
      "Grassland",
      "Coast",
      "Swamp",
      "Desert",
      "Arctic",
      "Underdark",
    ],
  },
};

/** The choice as the feature tells it that it filled in; empty when none was made. */
export function choiceTaken(className: string, features: readonly Feature[]): string {
  const row = own(CLASS_CHOICES, className);
  // A class without a row leaves row undefined; no feature name equals that, so the effect becomes
  // an empty string and the result is empty too.
  const effect = features.find(({ name }) => name === row?.feature)?.effect ?? "";
  // An effect starting with "Dueling:" gives "Dueling". The colon keeps an option from matching a
  // longer name that merely begins the same way. The Fighter's untouched text, "Choose a fighting
  // style (e.g. Defense …", starts with no option and colon, so it counts as no choice.
  return Object.keys(row?.options ?? {}).find((option) => effect.startsWith(`${option}:`)) ?? "";
}
