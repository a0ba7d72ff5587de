/*
 * Chooses ability scores and skills for a companion, keeping what the story gives and filling the
 * rest by chance. All the chance comes through the draw function passed in, so the same sequence
 * of draws and the same input give the same companion.
 */
import { isRecord, listOf, own } from "../../basics/data";
import { num } from "../../basics/numbers";
import { sameName } from "../../basics/texts";
import { ABILITIES, SKILLS, type SkillName } from "../../campaign/figures/skills";
import type { Ability } from "../../campaign/record";
import { CLASSES } from "../creation/classes";
import { eachAbility } from "../creation/scores";
import type { Companion } from "./companion-reading";
import { arrayFor, leadingOf } from "./scores";

type Scores = Record<Ability, number>;

const BEAST_SCORES: Scores = { STR: 14, DEX: 14, CON: 13, INT: 3, WIS: 12, CHA: 6 };
/**
 * The order matters although the list is shuffled: the same draws on another order pick other
 * skills.
 */
const BEAST_SKILLS: readonly SkillName[] = [
  "Perception",
  "Stealth",
  "Survival",
  "Athletics",
  "Intimidation",
];
const EVERY_SKILL = Object.keys(SKILLS) as SkillName[];

type Calling = Pick<Companion, "cls" | "beast">;

/**
 * Swaps from the end down and takes one draw fewer than there are entries. Each draw must be at
 * least 0 and below 1, or the index leaves the list. With a, b, c and draws 0 and 0.5, c and a
 * change places, then b stays: c, b, a.
 */
function shuffled<T>(list: readonly T[], draw: () => number): T[] {
  // The class tables pass their own lists in, so the mixing works on a copy.
  const mixed = [...list];
  for (let last = mixed.length - 1; last > 0; last--) {
    const other = Math.floor(draw() * (last + 1));
    [mixed[last], mixed[other]] = [mixed[other]!, mixed[last]!];
  }
  return mixed;
}

/** The six scores that the story gives, when all of them can be a creature's. */
export function scoresGiven(abilities: unknown): Scores | undefined {
  if (!isRecord(abilities)) return undefined;
  // Keys may be in capitals or small letters, and figures may be text: "17" becomes 17, and 10.4
  // becomes 10.
  const scores = eachAbility((ability) =>
    Math.round(num(own(abilities, ability) ?? own(abilities, ability.toLowerCase()))),
  );
  // Both ends count as valid. A single score outside them, such as 21, discards all six.
  const isWhole = ABILITIES.every((ability) => scores[ability] >= 3 && scores[ability] <= 20);
  return isWhole ? scores : undefined;
}

/** The class's best scores where it needs them; the others are the companion's own. */
export function scoresFor({ cls, beast }: Calling, draw: () => number): Scores {
  if (beast) return { ...BEAST_SCORES };
  const scores = arrayFor(cls);
  const best = leadingOf(cls);
  const others = ABILITIES.filter((ability) => !best.includes(ability));
  // Only the values outside the class's leading abilities trade places, so the total stays the
  // same.
  const values = shuffled(
    others.map((ability) => scores[ability]),
    draw,
  );
  for (const [index, ability] of others.entries()) scores[ability] = values[index]!;
  return scores;
}

/** As many skills as the class has: those that the story names, then the companion's own. */
export function skillsFor(
  { cls, beast }: Calling,
  named: unknown,
  draw: () => number,
): SkillName[] {
  const { n, skills } = CLASSES[cls];
  const usual = skills === "any" ? EVERY_SKILL : skills;
  const pool = beast ? BEAST_SKILLS : usual;
  // Matched loosely and held once each; "stealth" becomes "Stealth", and "Juggling" falls away. A
  // named skill needn't be on the class's own list.
  const known = new Set(
    listOf(named).flatMap((name) => EVERY_SKILL.find((skill) => sameName(skill, name)) ?? []),
  );
  const others = pool.filter((skill) => !known.has(skill));
  // Named skills stand first, so the cut drops drawn ones before them. If n is 2 and one skill is
  // named, one drawn skill follows it.
  return [...known, ...shuffled(others, draw)].slice(0, n);
}
