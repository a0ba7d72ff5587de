/*
 * Takes portrait names apart into species, sex and role, and finds for a species, a class or a
 * free text the word that such names use. Its tables are searched from the top and the first match
 * wins, so the order of their rows is part of the result.
 */
import { art } from "../../kit/art";
import { classIn } from "../look/era-clothes";

/* The program's painted heroes: "elf-f-caster", "human-m-paladin-2". */

export interface Painting {
  name: string;
  species: string;
  sex: string;
  /** A class, or a kind of hero. */
  role: string;
}

/**
 * "Half-Elf" matches both halfelf and elf, so the longer word has to stand first. A plain "Orc"
 * becomes "halforc", and "Goliath" or an empty text matches nothing and ends as "human".
 */
const SPECIES: readonly (readonly [word: string, test: RegExp])[] = [
  ["dragonborn", /dragonborn/i],
  ["halforc", /orc/i],
  ["halfelf", /half-?elf/i],
  ["tiefling", /tiefling/i],
  ["halfling", /halfling/i],
  ["gnome", /gnome/i],
  ["dwarf", /dwarf/i],
  ["elf", /elf/i],
];

export function speciesWord(species: string): string {
  return SPECIES.find(([, test]) => test.test(species))?.[0] ?? "human";
}

/**
 * The lookahead keeps "witch hunter" and "witch-hunter" out, so they reach "hunter" in ROGUE.
 * CASTER is asked first: "arcane archer" is a caster.
 */
const CASTER =
  /wizard|sorcer|warlock|cleric|druid|bard|mage|priest|witch(?!.?hunt)|shaman|necro|magic|arcan|mystic|oracle|sage|alchem/i;
const ROGUE = /rogue|ranger|monk|thief|scout|hunter|assassin|archer|spy|pirate|smuggl/i;

export function kindOf(className: string): string {
  const text = classIn(className) ?? className;
  if (CASTER.test(text)) return "caster";
  return ROGUE.test(text) ? "rogue" : "warrior";
}

const NAME = /^([a-z]+)-([fm])-([a-z]+)(?:-\d+)?$/;

/** The paintings that can stand for a hero; other names are only shown in the gallery. */
export function paintings(): Painting[] {
  return art("portraits").flatMap((name) => {
    // A name of another shape leaves role empty and is dropped in the next step;
    // "human-m-paladin-2" gives human, m and paladin.
    const [, species = "", sex = "", role = ""] = NAME.exec(name) ?? [];
    return role && species !== "beast" ? [{ name, species, sex, role }] : [];
  });
}

/**
 * A "wolfhound" is a wolf, as that row comes before the dog's.
 */
const ANIMALS: readonly (readonly [word: string, test: RegExp])[] = [
  ["wolf", /wolf|warg/i],
  ["dog", /dog|hound|mastiff/i],
  ["horse", /horse|pony|steed|mule/i],
  ["hawk", /hawk|falcon|eagle|owl|raven|bird/i],
  ["cat", /cat|panther|lynx|tiger|lion/i],
  ["bear", /bear/i],
];

export function animalIn(text: string): string | undefined {
  return ANIMALS.find(([, test]) => test.test(text))?.[0];
}

export const addressOf = (name: string): string => `art/portraits/${name}.jpg`;
