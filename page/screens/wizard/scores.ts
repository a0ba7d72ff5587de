import { clamp } from "../../basics/numbers";
import { ABILITIES } from "../../campaign/figures/skills";
import type { Ability } from "../../campaign/record";
import { OTHER } from "../../rules/creation/own-rulebook";
import { eachAbility, POINT_COST, STANDARD_ARRAY, suggestOrder } from "../../rules/creation/scores";
import { placed, rolled } from "../../rules/party/scores";
import type { Answers, HeroForm, Method } from "./answers";

export const POINTS = 27;
export const [LEAST_BOUGHT, MOST_BOUGHT] = [8, 15];
const NOT_FOR_SALE = 99;

/** A pool of six numbers, each used once. */
export const isDealt = ({ method }: HeroForm): boolean =>
  method === "standard" || method === "roll";

function bestOrder({ cls, customClass }: HeroForm): Ability[] {
  if (cls !== OTHER) return suggestOrder(cls);
  const main = customClass.main || "STR";
  return [...new Set<Ability>([main, "CON", "DEX", "WIS", "INT", "CHA", "STR"])];
}

/** The highest number to the ability that the class needs most, and so on. */
export function deal(answers: Answers): void {
  const { hero } = answers;
  hero.scores = placed(bestOrder(hero), hero.pool);
  delete answers.swap;
}

export function dealAgain(answers: Answers): void {
  if (isDealt(answers.hero)) deal(answers);
}

export function rollPool(answers: Answers): void {
  answers.hero.pool = Object.values(rolled());
  deal(answers);
}

/** What each method begins with. */
const BEGIN: Readonly<Record<Method, (answers: Answers) => void>> = {
  standard(answers) {
    answers.hero.pool = STANDARD_ARRAY;
    deal(answers);
  },
  roll: rollPool,
  point({ hero }) {
    hero.scores = eachAbility(() => LEAST_BOUGHT);
  },
  manual() {},
};

export function beginMethod(answers: Answers): void {
  delete answers.swap;
  BEGIN[answers.hero.method](answers);
}

/** Gives the ability that number of the pool; who had it takes the ability's old one. */
export function assign(answers: Answers, ability: Ability, value: number): void {
  const { hero } = answers;
  const before = hero.scores[ability];
  const other = ABILITIES.find((one) => one !== ability && hero.scores[one] === value);
  delete answers.swap;
  if (before === value) return;
  hero.scores = { ...hero.scores, [ability]: value, ...(other && { [other]: before }) };
  if (other) answers.swap = { a: ability, b: other, va: value, vb: before };
}

export const pointsSpent = ({ scores }: HeroForm): number =>
  ABILITIES.reduce((sum, ability) => sum + (POINT_COST[scores[ability]] ?? NOT_FOR_SALE), 0);

/** Buys or gives back one step; false when the points don't reach. */
export function buy(hero: HeroForm, ability: Ability, step: number): boolean {
  const score = clamp(hero.scores[ability] + step, LEAST_BOUGHT, MOST_BOUGHT);
  const scores = { ...hero.scores, [ability]: score };
  if (pointsSpent({ ...hero, scores }) > POINTS) return false;
  hero.scores = scores;
  return true;
}

/** A score of the player's own dice or book. */
export function enter(hero: HeroForm, ability: Ability, typed: unknown): void {
  const score = typeof typed === "number" && Number.isFinite(typed) ? Math.round(typed) : 10;
  hero.scores = { ...hero.scores, [ability]: clamp(score, 3, 20) };
}
