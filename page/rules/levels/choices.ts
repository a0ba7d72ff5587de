/*
 * Finds the options that a hero can pick from at one level. The class path is resolved to a rules
 * class, and the text of that class's level decides which list or builder supplies the options;
 * without a rules class, the level number and the words of ancestry and path decide. What the hero
 * has already is then dropped by name, and the rest is cut to the maximum and copied, so a caller
 * can't change the shared lists.
 */
import { num } from "../../basics/numbers";
import { ABILITIES } from "../../campaign/figures/skills";
import type { Ability } from "../../campaign/record";
import { CLASS_CHOICES } from "../creation/class-choices";
import { suggestOrder } from "../creation/scores";
import { CUSTOM_IMPROVEMENTS, classOf, IMPROVEMENT, linesOf, type Sheet } from "./class-table";
import type { KnownFeatures } from "./rewards";
import {
  BEAST_TRAITS,
  CUSTOM_TRAITS,
  INVOCATIONS,
  improvements,
  LANDS,
  METAMAGIC,
  PACT_BOONS,
  type Suggestion,
} from "./suggestions";

const MOST = 5;

const ANIMAL =
  /\b(?:wolf|dog|hound|warg|horse|bear|cat|panther|hawk|eagle|owl|raven|fox|boar|beast)\b/i;

/** What a class chooses from when the text of its level holds the word. */
const CHOICES: readonly (readonly [
  word: string,
  options: (hero: Sheet) => readonly Suggestion[],
])[] = [
  [IMPROVEMENT, improvementsFor],
  ["Fighting Style", fightingStyles],
  ["Pact Boon", () => PACT_BOONS],
  ["Circle of the Land", () => LANDS],
  ["Metamagic", () => METAMAGIC],
  ["Eldritch Invocations", () => INVOCATIONS],
  ["Expertise", expertise],
];

/** Suggestions for the choice that a level offers, without those the hero has already. */
export function choices(hero: Sheet, level: number, features: KnownFeatures = []): Suggestion[] {
  // Names are compared in lower case, so a feature typed as "agonizing blast" still hides
  // "Agonizing Blast".
  const known = new Set(features.map(({ name }) => name.toLowerCase()));
  // The filter runs before the cut, so a known option frees its place for a later one.
  return optionsFor(hero, level)
    .filter(({ name }) => !known.has(name.toLowerCase()))
    .slice(0, MOST)
    .map((option) => ({ ...option }));
}

function optionsFor(hero: Sheet, level: number): readonly Suggestion[] {
  const name = classOf(hero);
  if (!name) {
    if (CUSTOM_IMPROVEMENTS.includes(level)) return improvementsFor(hero);
    return ANIMAL.test([hero.ancestry, hero.classPath].join(" ")) ? BEAST_TRAITS : CUSTOM_TRAITS;
  }
  const text = linesOf(name, level).join();
  // The first word found in table order wins, so a level whose text holds two of the words offers
  // only the options of the earlier entry.
  return CHOICES.find(([word]) => text.includes(word))?.[1](hero) ?? [];
}

function improvementsFor(hero: Sheet): Suggestion[] {
  const name = classOf(hero);
  const main = name ? suggestOrder(name)[0]! : bestAbility(hero);
  // The second ability is CON, or DEX when CON is the main one, so the pair never names the same
  // ability twice.
  return improvements(main, main === "CON" ? "DEX" : "CON");
}

function bestAbility({ abilities }: Sheet): Ability {
  const score = (ability: Ability): number => num(abilities?.[ability]);
  // Only a strictly higher score replaces the best, so a tie keeps the ability that comes first in
  // ABILITIES: DEX 16 and CHA 16 give DEX.
  return ABILITIES.reduce((best, ability) => (score(ability) > score(best) ? ability : best));
}

function fightingStyles(): Suggestion[] {
  const styles = CLASS_CHOICES.Fighter?.options ?? {};
  return Object.entries(styles).map(([name, effect]) => ({
    name: `Fighting Style: ${name}`,
    effect,
  }));
}

function expertise({ skillProfs = [], expertise: mastered = [] }: Sheet): Suggestion[] {
  return skillProfs
    .filter((skill) => !mastered.includes(skill))
    .slice(0, MOST)
    .map((skill) => ({
      name: `Expertise: ${skill}`,
      effect: `Double proficiency bonus on ${skill} checks.`,
    }));
}
