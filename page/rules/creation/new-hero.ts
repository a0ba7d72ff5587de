/*
 * Reads a hero's raw answers once and settles everything that the sheet, features and gear are
 * made from. Class and species come first, since the choice, lineage, scores, skills and armor all
 * depend on them. Unknown answers fall back to defaults instead of failing, so even empty answers
 * give a complete hero: a Human Fighter.
 */
import { isKeyOf, own } from "../../basics/data";
import type { Ability } from "../../campaign/record";
import type { HeroAnswers } from "./answers";
import { type Modifiers, type StartingArmor, startingArmor } from "./armor";
import { CLASS_CHOICES } from "./class-choices";
import { CLASSES, type ClassName, type ClassRow } from "./classes";
import { MIXED, mixedSpecies } from "./mixed-heritage";
import { customClass, customSpecies, OTHER } from "./own-rulebook";
import { eachAbility, modifiersOf } from "./scores";
import { LINEAGES, type LineageRow, SPECIES, type SpeciesName, type SpeciesRow } from "./species";
import { trainedSkills } from "./trained-skills";

/** A row of a table under its key, or one that the player built. */
interface Picked<Key extends string, Row> {
  /**
   * The key tells where the row came from and is what other tables are searched by. The name is
   * for display and may be the player's own, so a homemade class called "Fighter" does not pick up
   * the built-in Fighter's choices.
   */
  key: Key;
  name: string;
  row: Row;
}

/** A hero's answers with everything read that the sheet, features and gear are made from. */
export interface NewHero {
  answers: HeroAnswers;
  cls: Picked<ClassName | typeof OTHER, ClassRow>;
  species: Picked<SpeciesName | typeof OTHER | typeof MIXED, SpeciesRow>;
  lineage?: LineageRow;
  /** The level-1 choice, empty unless it is an option of the class. */
  choice: string;
  dragon: string;
  abilities: Record<Ability, number>;
  modifiers: Modifiers;
  skills: string[];
  /** Those among them that background and species train. */
  trained: string[];
  armor: StartingArmor;
}

export function newHero(answers: HeroAnswers): NewHero {
  const cls = classOf(answers);
  const species = speciesOf(answers);
  // The answer only says whether a lineage is wanted; which one follows from the species, and a
  // species without a row gets none.
  const lineage = answers.lineage ? own(LINEAGES, species.key) : undefined;
  const options = own(CLASS_CHOICES, cls.key)?.options ?? {};
  const main = answers.choice?.main;
  // A main choice that belongs to another class is dropped, so later code can look the choice up
  // in the options without a further check.
  const choice = isKeyOf(options, main) ? main : "";
  // The order matters: modifiers are taken from scores that already include the species and
  // lineage bonuses, and the armor is worked out from those modifiers.
  const abilities = scoresOf(answers, species, lineage);
  const modifiers = modifiersOf(abilities);
  const trained = trainedSkills(answers.background ?? "", species.key, species.row.traits);
  return {
    answers,
    cls,
    species,
    lineage,
    choice,
    dragon: answers.dragon || "Red",
    abilities,
    modifiers,
    skills: skillsOf(answers, species.key, trained),
    trained,
    armor: startingArmor(cls.row.ac, choice, modifiers),
  };
}

/**
 * The player's own class brings its own row; any other unknown or missing answer becomes Fighter.
 */
function classOf(answers: HeroAnswers): NewHero["cls"] {
  if (answers.cls === OTHER) {
    const row = customClass(answers.customClass);
    return { key: OTHER, name: row.name, row };
  }
  const key = isKeyOf(CLASSES, answers.cls) ? answers.cls : "Fighter";
  return { key, name: key, row: CLASSES[key] };
}

function speciesOf(answers: HeroAnswers): NewHero["species"] {
  if (answers.species === OTHER) {
    const row = customSpecies(answers.customSpecies);
    return { key: OTHER, name: row.name, row };
  }
  if (answers.species === MIXED) {
    const row = mixedSpecies(answers.mixed);
    return { key: MIXED, name: row.name, row };
  }
  const key = isKeyOf(SPECIES, answers.species) ? answers.species : "Human";
  return { key, name: key, row: SPECIES[key] };
}

const SCORES: Modifiers = { STR: 15, DEX: 14, CON: 13, INT: 12, WIS: 10, CHA: 8 };

function scoresOf(
  answers: HeroAnswers,
  species: NewHero["species"],
  lineage: LineageRow | undefined,
): Record<Ability, number> {
  // Defaults fill in ability by ability, so a hero who gives only STR 16 still has DEX 14, CON 13
  // and so on.
  const picked = eachAbility((ability) => answers.scores?.[ability] ?? SCORES[ability]);
  // Switching the species off skips the lineage and flexible points too.
  if (answers.applySpecies === false) return picked;
  const flexible = species.key === "Half-Elf" ? flexAbilities(answers) : [];
  return eachAbility(
    (ability) =>
      picked[ability] +
      (species.row.bonus[ability] ?? 0) +
      (lineage?.bonus[ability] ?? 0) +
      (flexible.includes(ability) ? 1 : 0),
  );
}

/** CHA already has the Half-Elf's +2. */
export function flexAbilities({ flex = [] }: HeroAnswers): string[] {
  // Filtering comes before the cut, so an invalid pick does not use up a place: CHA, DEX and CON
  // in that order leave DEX and CON.
  return flex.filter((ability) => isKeyOf(SCORES, ability) && ability !== "CHA").slice(0, 2);
}

function skillsOf(answers: HeroAnswers, species: string, trained: readonly string[]): string[] {
  const extra = species === "Half-Elf" ? (answers.extraSkills ?? []).slice(0, 2) : [];
  // The set drops repeats and keeps the first place of each skill, so one that was both picked and
  // trained by the background is listed once, among the picks.
  return [...new Set([...(answers.skills ?? []), ...trained, ...extra])];
}
