/*
 * Supplies complete sets of answers for ready-made heroes, each with a label and a blurb beside
 * it. The hero part goes into blankState as it stands, so it has to agree with the class,
 * background and species tables. The types catch a misspelled name, but not a wrong number of
 * skills or a skill gained twice; the table test checks those for each entry.
 */
import type { SkillName } from "../../campaign/figures/skills";
import type { Ability } from "../../campaign/record";
import type { BackgroundName } from "./backgrounds";
import type { ClassName } from "./classes";
import type { DragonColor } from "./dragons";
import type { SpeciesName } from "./species";

export interface QuickHero {
  label: string;
  blurb: string;
  /**
   * Fields that depend on the class or species are optional, and the type doesn't tie them to it:
   * a rogue without expertise still compiles.
   */
  hero: {
    species: SpeciesName;
    cls: ClassName;
    background: BackgroundName;
    /**
     * Needs exactly as many skills as the class row asks for, taken from the class's own list if
     * it has one, and none that the background or extraSkills gives already.
     */
    skills: readonly SkillName[];
    /**
     * Matters for a Dragonborn; startingSheet writes an empty string for any other species.
     */
    dragon?: DragonColor;
    /**
     * The main option must be a key of the class's options, and a class without options must get
     * no choice at all. "Draconic Bloodline" also brings 1 more hit point in hitPoints.
     */
    choice?: { main: string; second?: string };
    /**
     * On the sheet this counts for a Rogue only, for trained skills only, and for two at most. The
     * rogue below names Stealth without picking it, so that training has to come from another
     * source, such as the background.
     */
    expertise?: readonly SkillName[];
    /** A Half-Elf's two abilities with +1, and two extra skills. */
    flex?: readonly Ability[];
    /**
     * Comes on top of skills: the bard has 3 + 2 picks besides what the background trains.
     */
    extraSkills?: readonly SkillName[];
  };
}

/** Ready-made heroes for new players; the first is the one-tap quick start. */
export const QUICK_HEROES: readonly QuickHero[] = [
  {
    label: "Shield-wall guardian",
    blurb: "Tough and armored, protects friends. The easiest hero to play.",
    hero: {
      species: "Human",
      cls: "Fighter",
      background: "Soldier",
      choice: { main: "Defense" },
      skills: ["Perception", "Survival"],
    },
  },
  {
    label: "Sneaky rogue",
    blurb: "Strikes from the shadows, picks locks, talks fast.",
    hero: {
      species: "Halfling",
      cls: "Rogue",
      background: "Criminal",
      skills: ["Acrobatics", "Perception", "Sleight of Hand", "Investigation"],
      expertise: ["Stealth", "Sleight of Hand"],
    },
  },
  {
    label: "Raging brute",
    blurb: "Huge, fearless, hits like a landslide.",
    hero: {
      species: "Goliath",
      cls: "Barbarian",
      background: "Outlander",
      skills: ["Intimidation", "Perception"],
    },
  },
  {
    label: "Battle healer",
    blurb: "Keeps the party alive and turns the undead.",
    hero: {
      species: "Dwarf",
      cls: "Cleric",
      background: "Acolyte",
      choice: { main: "Life Domain" },
      skills: ["Medicine", "Persuasion"],
    },
  },
  {
    label: "Wild hunter",
    blurb: "A bow, tracking and a sharp eye in the wilds.",
    hero: {
      species: "Elf",
      cls: "Ranger",
      background: "Outlander",
      choice: { main: "Beasts", second: "Forest" },
      skills: ["Perception", "Stealth", "Nature"],
    },
  },
  {
    label: "Holy knight",
    blurb: "Heavy armor, a sacred oath and healing hands.",
    hero: {
      species: "Dragonborn",
      dragon: "Gold",
      cls: "Paladin",
      background: "Noble",
      skills: ["Athletics", "Insight"],
    },
  },
  {
    label: "Fire sorcerer",
    blurb: "Dragon fire in the blood — raw magic.",
    hero: {
      species: "Dragonborn",
      dragon: "Red",
      cls: "Sorcerer",
      background: "Sage",
      choice: { main: "Draconic Bloodline" },
      skills: ["Intimidation", "Persuasion"],
    },
  },
  {
    label: "Clever wizard",
    blurb: "The biggest spellbook; solves problems with magic.",
    hero: {
      species: "Gnome",
      cls: "Wizard",
      background: "Sage",
      skills: ["Investigation", "Medicine"],
    },
  },
  {
    label: "Charming bard",
    blurb: "Talks, sings and inspires — magic through music.",
    hero: {
      species: "Half-Elf",
      cls: "Bard",
      background: "Entertainer",
      flex: ["DEX", "CON"],
      extraSkills: ["Insight", "Stealth"],
      skills: ["Persuasion", "Deception", "Sleight of Hand"],
    },
  },
  {
    label: "Dark pact warlock",
    blurb: "Power borrowed from a fiend. Eldritch blasts.",
    hero: {
      species: "Tiefling",
      cls: "Warlock",
      background: "Criminal",
      choice: { main: "The Fiend" },
      skills: ["Arcana", "Intimidation"],
    },
  },
  {
    label: "Orc martial artist",
    blurb: "Fast fists, no armor, a monk of the mountain.",
    hero: {
      species: "Orc",
      cls: "Monk",
      background: "Hermit",
      skills: ["Acrobatics", "Athletics"],
    },
  },
  {
    label: "Nature druid",
    blurb: "Speaks with beasts, and later becomes one.",
    hero: {
      species: "Elf",
      cls: "Druid",
      background: "Hermit",
      skills: ["Nature", "Perception"],
    },
  },
];
