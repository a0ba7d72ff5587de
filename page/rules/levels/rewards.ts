/*
 * Works out what a level gives by itself, as numbers and as lines for the player. The lines begin
 * with what every hero gains, followed by the class's own text or, without a rules class, by
 * general lines for a custom path. Features are known only by their wording, so the hit point
 * bonus comes from searching their names and effects. Nothing here changes the sheet.
 */
import { num } from "../../basics/numbers";
import { mod } from "../../campaign/figures/skills";
import type { Feature } from "../../campaign/record";
import type { ClassName } from "../creation/classes";
import { CUSTOM_IMPROVEMENTS, classOf, IMPROVEMENT, linesOf, type Sheet } from "./class-table";

export type KnownFeatures = readonly Pick<Feature, "name" | "effect">[];

const ASI = "Ability Score Improvement — +2 to one ability or +1 to two";

type Casting = "full" | "pact" | "half";

/**
 * Classes that are missing here get no spell lines. "pact" gets the cantrip line but not the slot
 * lines.
 */
const CASTERS: Readonly<Partial<Record<ClassName, Casting>>> = {
  Bard: "full",
  Cleric: "full",
  Druid: "full",
  Sorcerer: "full",
  Wizard: "full",
  Warlock: "pact",
  Paladin: "half",
  Ranger: "half",
};

/** The proficiency bonus of a level. */
export function prof(level: number): number {
  // Steps up at levels 5, 9, 13 and 17: level 4 gives 2 + floor(3 / 4) = 2, level 5 gives 3.
  return 2 + Math.floor((Math.max(1, level) - 1) / 4);
}

/** The hit points that the hero's features add at every level. */
export function hpBonus(hero: Sheet, features: KnownFeatures = []): number {
  const texts = features.map(({ name, effect }) => `${name} ${effect}`.toLowerCase());
  const isDraconic = (text: string): boolean => text.includes("draconic resilience");
  // The draconic text holds the same phrase about hit points, so it is excluded here; otherwise it
  // would count for every class, and twice for a Sorcerer.
  const isTough = (text: string): boolean =>
    /dwarven (?:toughness|endurance)/.test(text) ||
    (text.includes("+1 maximum hp per level") && !isDraconic(text));
  const draconic = classOf(hero) === "Sorcerer" && texts.some(isDraconic);
  // Each of the two sources counts once, however many features mention it, so the result is 0, 1
  // or 2.
  return Number(texts.some(isTough)) + Number(draconic);
}

/** The sides of the hit die: "d10", and "1d10" as the Game Master may write it; 0 without one. */
export function hitDieSides({ hitDie }: Sheet): number {
  // Takes the first number that isn't a count before the "d". In "1d12" the 1 is passed over and
  // 12 is found; the \d* in the lookahead keeps "10d6" from matching on the 1 of its 10.
  return num(/\d+(?!\d*d)/i.exec(hitDie || "")?.[0]);
}

const dieOf = (hero: Sheet): number => hitDieSides(hero) || 8;

/** The hit points of one more level: the die's average, CON and the features' own. */
export function hpGain(hero: Sheet, features: KnownFeatures = []): number {
  const average = Math.floor(dieOf(hero) / 2) + 1;
  // A very low CON can't make a level cost hit points: a d6 with CON 3 gives 4 − 4 = 0, raised to
  // 1.
  return Math.max(1, average + mod(hero.abilities?.CON ?? 10) + hpBonus(hero, features));
}

/** The class's own features of a level, without what every hero gets. */
export function newFeatures(hero: Sheet, level: number): string[] {
  return linesOf(classOf(hero), level).filter((line) => line !== IMPROVEMENT);
}

/** What reaching a level gives, line by line. */
export function rewards(hero: Sheet, level: number, features: KnownFeatures = []): string[] {
  const name = classOf(hero);
  return [
    ...commonGains(hero, level, features),
    ...(name ? classGains(name, level) : customGains(level)),
  ];
}

function commonGains(hero: Sheet, level: number, features: KnownFeatures): string[] {
  // The first level is where the hero starts, so there is nothing to add to.
  if (level <= 1) return [];
  const source = hpBonus(hero, features) ? "CON + HP features" : "CON";
  const hp = `+${hpGain(hero, features)} max HP (d${dieOf(hero)} average + ${source}) and +1 Hit Die`;
  if (prof(level) === prof(level - 1)) return [hp];
  return [hp, `Proficiency bonus +${prof(level)} (attacks, skills, saves, spell DC)`];
}

function classGains(name: ClassName, level: number): string[] {
  const lines = linesOf(name, level).map((line) => (line === IMPROVEMENT ? ASI : line));
  const casting = CASTERS[name];
  // These lines are added after the class's own, and level 1 is left out because its slots aren't
  // "more" yet.
  if (casting === "full" && level > 1) lines.push("More spell slots and a new spell");
  if (casting === "half" && level > 2) lines.push("More spell slots");
  if (casting && casting !== "half" && (level === 4 || level === 10)) {
    lines.push("A new cantrip, and cantrips grow stronger at 5, 11 and 17");
  }
  return lines;
}

function customGains(level: number): string[] {
  if (level === 1) return ["Your starting class features"];
  const lines = ["A class feature — your Game Master picks one that fits your path"];
  // Lines put in front appear before the general one. Level 5 is no improvement level, so the two
  // conditions never meet.
  if (level === 5) lines.unshift("Usually a big power step (Extra Attack or 3rd-level spells)");
  if (CUSTOM_IMPROVEMENTS.includes(level)) lines.unshift(ASI);
  return lines;
}
