/*
 * Defines what each species and its lineage give a hero: speed, ability bonuses and the words of
 * the ancestry feature. A lineage is filed under its species' key and its bonuses come on top, so
 * a dwarf with one has CON +2 and WIS +1. SpeciesName is derived from the rows and types the other
 * tables, so renaming a key here shows up there as a type error.
 */
import type { Ability } from "../../campaign/record";

/**
 * An ability that is left out doesn't change. Values may be negative, as the drawback penalties
 * are.
 */
export type AbilityChanges = Readonly<Partial<Record<Ability, number>>>;

export interface SpeciesRow {
  /** Feet. */
  speed: number;
  /**
   * Holds fixed bonuses only: a Half-Elf has just CHA +2 here, as the two free +1s depend on the
   * player's pick.
   */
  bonus: AbilityChanges;
  /** The text of the hero's ancestry feature. */
  traits: string;
}

/**
 * The wording of traits is tested too: a row counts as seeing in the dark if its text contains
 * "darkvision", and a Half-Elf who hasn't chosen must still be told "of your choice". The sheet
 * code also compares the keys Dwarf and Dragonborn by name.
 */
const rows = {
  Human: {
    speed: 30,
    bonus: { STR: 1, DEX: 1, CON: 1, INT: 1, WIS: 1, CHA: 1 },
    traits: "Versatile and ambitious.",
  },
  Dwarf: {
    speed: 25,
    bonus: { CON: 2 },
    traits:
      "Darkvision 60 ft; dwarven resilience (advantage vs poison, resistance to poison damage).",
  },
  Elf: {
    speed: 30,
    bonus: { DEX: 2 },
    traits: "Darkvision 60 ft; keen senses (Perception); fey ancestry; trance.",
  },
  Halfling: { speed: 25, bonus: { DEX: 2 }, traits: "Lucky (reroll natural 1s); brave; nimble." },
  Dragonborn: {
    speed: 30,
    bonus: { STR: 2, CHA: 1 },
    traits: "Breath weapon (2d6, DC 8 + CON + prof); damage resistance by ancestry.",
  },
  Gnome: {
    speed: 25,
    bonus: { INT: 2 },
    traits: "Darkvision 60 ft; gnome cunning (advantage on INT/WIS/CHA saves vs magic).",
  },
  "Half-Elf": {
    speed: 30,
    bonus: { CHA: 2 },
    traits: "Darkvision 60 ft; fey ancestry; +1 to two other abilities of your choice.",
  },
  "Half-Orc": {
    speed: 30,
    bonus: { STR: 2, CON: 1 },
    traits:
      "Darkvision 60 ft; relentless endurance (drop to 1 HP instead of 0, once per long rest).",
  },
  Tiefling: {
    speed: 30,
    bonus: { CHA: 2, INT: 1 },
    traits: "Darkvision 60 ft; fire resistance; infernal legacy cantrip.",
  },
  Goliath: {
    speed: 35,
    bonus: { STR: 2, CON: 1 },
    traits:
      "Giant ancestry: one gift of your giant forebears, usable a number of times per long rest equal to your proficiency bonus (Cloud: teleport 30 ft as a bonus action · Fire: +1d10 fire on a hit · Frost: +1d6 cold and −10 ft speed on a hit · Hill: knock a Large or smaller target prone on a hit · Stone: reaction, reduce damage by 1d12 + CON · Storm: reaction, 1d8 thunder to an attacker within 60 ft). Powerful Build: count as one size larger for carrying, pushing and grappling. From level 5, Large Form: grow to Large for 10 minutes once per long rest (advantage on STR checks, +10 ft speed).",
  },
  Orc: {
    speed: 30,
    bonus: { STR: 2, CON: 1 },
    traits:
      "Darkvision 120 ft. Adrenaline Rush: Dash as a bonus action and gain temporary HP equal to your proficiency bonus, a number of times per short or long rest equal to your proficiency bonus. Relentless Endurance: drop to 1 HP instead of 0, once per long rest.",
  },
} satisfies Record<string, SpeciesRow>;

export type SpeciesName = keyof typeof rows;

export const SPECIES: Readonly<Record<SpeciesName, SpeciesRow>> = rows;

/**
 * The sheet stores the name as the hero's lineage, or an empty string if there is none. The traits
 * are only words: a hill dwarf's extra hit point at level 1 is added by hitPoints, not read from
 * here.
 */
export interface LineageRow {
  name: string;
  bonus: AbilityChanges;
  traits: string;
}

/** The one subrace that a species offers, on top of the species' own row. */
export const LINEAGES: Readonly<Partial<Record<SpeciesName, LineageRow>>> = {
  Dwarf: {
    name: "Hill dwarf",
    bonus: { WIS: 1 },
    traits: "Dwarven Toughness: +1 maximum HP per level.",
  },
  Elf: {
    name: "High elf",
    bonus: { INT: 1 },
    traits:
      "One wizard cantrip of your choice; one extra language; trained with longsword, shortsword, shortbow and longbow.",
  },
  Halfling: {
    name: "Lightfoot halfling",
    bonus: { CHA: 1 },
    traits: "Naturally Stealthy: you can hide behind a creature at least one size larger than you.",
  },
  Gnome: {
    name: "Rock gnome",
    bonus: { CON: 1 },
    traits:
      "Artificer's Lore (double proficiency on History about magic items and devices); Tinker: build tiny clockwork toys, fire starters and music boxes.",
  },
};
