/*
 * Rebuilds a first-level hero as another class in place, keeping damage taken, gear and anything
 * the old class did not give. The request is read first and throws if it is refused, so a refused
 * hero stays as it was. The old values are then copied into a history, and hit points, skills,
 * features, spellcasting and armor class are worked out in turn. Several helpers read the old
 * sheet, so they must run before the step that overwrites what they read.
 */
import { clone } from "../../basics/data";
import { sameName } from "../../basics/texts";
import { journal } from "../../campaign/figures/journal";
import type { Feature, HeroSheet, HeroView } from "../../campaign/record";
import { blankState } from "../creation/blank-state";
import { CLASSES, type ClassName } from "../creation/classes";
import { exchangeWeaknesses } from "../creation/drawbacks";
import { trainedSkills } from "../creation/trained-skills";
import { gearAC, setAC } from "../gear/armor-class";
import { migrate as migrateSpells } from "../spells/record";
import { type ClassRequest, readRequest } from "./request";

const MOST_KEPT = 5;
const TITLE = "Starting class corrected";

/** Rebuilds a new hero as one of another class; gives the class's name. */
export function apply(state: HeroView, value: unknown): string {
  const request = readRequest(state, value);
  const { character, features } = state;
  // The cast holds because readRequest has refused any hero whose present class is not a key of
  // CLASSES.
  const before = character.classPath as ClassName;
  const { classPath, skills, expertise } = request;
  const { saves, die } = CLASSES[classPath];
  const classFeatures = newFeatures(character, request);
  // Must come before rebuildHealth, which changes hp in place; later the history would record the
  // new numbers.
  remember(character, features);
  // Looks for the old dragon feature, so it has to run before state.features is replaced.
  rebuildHealth(state, before, request);
  // Reads skillProfs as the old class left them, so it comes before the assignment below.
  const kept = otherSkills(state, before);
  Object.assign(character, {
    classPath,
    hitDie: `d${die}`,
    saveProfs: [...saves],
    skillProfs: [...new Set([...skills, ...kept])],
    expertise,
  });
  state.features = [...keptFeatures(features, before, classPath), ...classFeatures];
  exchangeWeaknesses(state, before, classPath);
  // Removed first so that the migration does not meet the old class's spellcasting.
  delete character.spellcasting;
  migrateSpells(state);
  setAC(state, gearAC(state).ac);
  journal(
    state,
    TITLE,
    `${character.name}: ${before} → ${classPath}. Gear, XP, gold and ability scores preserved. Remaining hit dice unchanged; HP preserves existing damage. Previous mechanics retained in class repair history.`,
  );
  return classPath;
}

/** What background and species train, and all that came on top of the old class's picks. */
function otherSkills({ character, features }: HeroView, before: ClassName): string[] {
  const { background, ancestry, skillProfs } = character;
  const traits = features.find(({ type }) => type === "Ancestry")?.effect;
  const trained = trainedSkills(background, ancestry, traits);
  const others = skillProfs.filter((skill) => !trained.includes(skill));
  // Relies on order: the first n skills beyond the trained ones count as the old class's picks.
  // For a Fighter with n = 2, Acrobatics, Insight, Nature, Stealth leaves Nature and Stealth.
  return [...trained, ...others.slice(CLASSES[before].n)];
}

/** The class features of a hero made anew with the same scores. */
function newFeatures(
  { name, ancestry, abilities }: HeroSheet,
  { classPath, ...chosen }: ClassRequest,
): Feature[] {
  // Feeds a throwaway hero from which only the class features are taken. The scores are copied, so
  // the two heroes do not share them.
  const hero = {
    name,
    species: ancestry,
    cls: classPath,
    scores: { ...abilities },
    applySpecies: false,
    noStartingGear: true,
    ...chosen,
  };
  return blankState({ preset: "standard", hero }).features.filter(({ type }) => type === "Class");
}

/** What the correction replaces stays on the sheet, so that it can be put back by hand. */
function remember(character: HeroSheet, features: readonly Feature[]): void {
  const { classPath, hp, hitDie, saveProfs, skillProfs, expertise = [], spellcasting } = character;
  const replaced = { classPath, hp, hitDie, saveProfs, skillProfs, expertise, features };
  // A deep copy, since hp is later changed in place. Missing spellcasting is stored as null, which
  // records that there was none.
  const entry = clone({ ...replaced, spellcasting: spellcasting ?? null });
  // Beyond five entries the oldest drops out.
  character.classRepairHistory = [...(character.classRepairHistory ?? []), entry].slice(-MOST_KEPT);
}

/** The damage that was taken stays. */
function rebuildHealth(
  { character: { hp }, features }: HeroView,
  before: ClassName,
  { classPath, choice }: ClassRequest,
): void {
  const hadDragon = features.some(
    ({ type, effect }) => type === "Class" && effect.includes("Draconic Resilience"),
  );
  const hasDragon = classPath === "Sorcerer" && choice.main === "Draconic Bloodline";
  // The difference of the dice, plus or minus the dragon's one point. Fighter to Wizard gives 6 −
  // 10 = −4, so a maximum of 12 becomes 8.
  const gain = CLASSES[classPath].die - CLASSES[before].die + Number(hasDragon) - Number(hadDragon);
  const damage = hp.max - hp.cur;
  hp.max = Math.max(1, hp.max + gain);
  // With 5 of 12 left the damage is 7, and 8 − 7 leaves 1. A hero at 0 is skipped, because a
  // larger maximum would otherwise bring them back up.
  if (hp.cur !== 0) hp.cur = Math.max(0, hp.max - damage);
}

/** Everything but the old class's features and what the new class's are called. */
function keptFeatures(
  features: readonly Feature[],
  before: ClassName,
  after: ClassName,
): Feature[] {
  const namesOf = (className: ClassName) => CLASSES[className].features.map(([name]) => name);
  const replaced = [...namesOf(before), ...namesOf(after)];
  // Catches names such as "Spellcasting: notes", which begin with a new class feature's name and a
  // colon.
  const begun = namesOf(after).map((name) => `${name}:`.toLowerCase());
  return features.filter(({ name, type }) => {
    // Features of type Class go whatever their name; others go only if they share a name with a
    // feature of either class.
    if (type === "Class" || replaced.some((one) => sameName(one, name))) return false;
    return !begun.some((beginning) => name.toLowerCase().startsWith(beginning));
  });
}
