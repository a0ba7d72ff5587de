import { own } from "../../basics/data";
import { derive } from "../../campaign/figures/derive";
import { mod } from "../../campaign/figures/skills";
import type { Ability } from "../../campaign/record";
import { qty } from "../../kit/pieces";
import { blankState } from "../../rules/creation/blank-state";
import { CLASS_CHOICES } from "../../rules/creation/class-choices";
import { LEAST_SCORE } from "../../rules/creation/drawbacks";
import { type NewHero, newHero } from "../../rules/creation/new-hero";
import { eachAbility, modifiersOf } from "../../rules/creation/scores";
import { hitPoints } from "../../rules/creation/sheet";
import { SPECIES_TRAITS } from "../../rules/creation/species-traits";
import type { HeroForm } from "./answers";

/** The answers with the first of the class's level-1 choices where none was made. */
export function settled(hero: HeroForm): HeroForm {
  const options = own(CLASS_CHOICES, hero.cls)?.options;
  if (!options || hero.choice.main) return hero;
  return { ...hero, choice: { ...hero.choice, main: Object.keys(options)[0]! } };
}

/** What the rules make of the answers. */
export const madeFrom = (hero: HeroForm): NewHero => newHero(settled(hero));

export const speciesLabel = ({ lineage, species }: NewHero): string =>
  lineage?.name ?? species.name;

export const kinOf = (made: NewHero): string => `${speciesLabel(made)} ${made.cls.name}`;

export interface Score {
  final: number;
  modifier: number;
  /** What species and drawbacks change, as numbers. */
  bonus: number;
  penalty: number;
}

/** The six scores that the hero starts with, and what each is made of. */
export function scoresOf(hero: HeroForm, made = madeFrom(hero)): Record<Ability, Score> {
  const penalties = hero.drawbacks ? own(SPECIES_TRAITS, hero.species)?.penalty : undefined;
  return eachAbility((ability) => {
    const penalty = penalties?.[ability] ?? 0;
    const final = Math.max(LEAST_SCORE, made.abilities[ability] + penalty);
    const bonus = made.abilities[ability] - hero.scores[ability];
    return { final, modifier: mod(final), bonus, penalty };
  });
}

/** What the class gives the hero to begin with: "Longsword", "20 Arrows". */
export function classGear(hero: HeroForm): string[] {
  const { items } = derive(blankState({ hero: settled(hero) }));
  return items.map(({ name, onHand }) => (onHand > 1 ? `${qty(onHand)} ${name}` : name));
}

export function startingPoints(hero: HeroForm): { hp: number; initiative: number } {
  const made = madeFrom(hero);
  const scores = scoresOf(hero, made);
  const modifiers = modifiersOf(eachAbility((ability) => scores[ability].final));
  return { hp: hitPoints({ ...made, modifiers }), initiative: modifiers.DEX };
}
