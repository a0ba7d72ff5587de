import { clone, has, isRecord, type Loose, listOf } from "../../basics/data";
import { isNumeric, num } from "../../basics/numbers";
import { Refusal } from "../../basics/refusal";
import { sameName } from "../../basics/texts";
import { textOf } from "../../campaign/figures/collections";
import { notesAside, spelledConditions, spelledNotes } from "../../campaign/figures/conditions";
import { ABILITIES, ABILITY_NAMES, SKILLS } from "../../campaign/figures/skills";
import { namesOf } from "../../campaign/migrate/stored";
import type { Ability, HeroSheet } from "../../campaign/record";
import { CAME, WENT } from "../keys/other-names";

/*
 * What the Game Master says of a hero's sheet, in whatever words and forms, made what the
 * sheet takes. What can't be read refuses the update.
 */

/** The ability of a name such as "Str", "s.t.r." or "Strength". */
function abilityOf(name: string): Ability | undefined {
  const letters = name.toLowerCase().replace(/[^a-z]/g, "");
  return ABILITIES.find(
    (ability) => sameName(letters, ability) || sameName(letters, ABILITY_NAMES[ability]),
  );
}

/** The classic skill of that name, or the name itself when it can be a skill of the player's own. */
function skillOf(name: string): string | undefined {
  const skill = name.trim();
  const classic = Object.keys(SKILLS).find((known) => sameName(known, skill));
  return classic ?? (skill.length >= 2 && skill.length <= 40 ? skill : undefined);
}

const TRAINING = [
  { key: "saveProfs", label: "saving throw proficiency", resolve: abilityOf },
  { key: "skillProfs", label: "skillProfs", resolve: skillOf },
  { key: "expertise", label: "expertise", resolve: skillOf },
] as const;

function readTraining(change: Loose): void {
  for (const { key, label, resolve } of TRAINING) {
    if (!has(change, key)) continue;
    const said = change[key];
    const names: unknown = typeof said === "string" ? namesOf(said) : said;
    if (!Array.isArray(names)) throw new Refusal(`${label} must be a list.`);
    const known = names.map((name) => typeof name === "string" && resolve(name));
    if (!known.every(Boolean)) throw new Refusal(`Unknown ${label} entry.`);
    change[key] = [...new Set(known)];
  }
}

function readAbilities(change: Loose): void {
  if (!isRecord(change.abilities)) return;
  const scores: Loose = {};
  for (const [name, score] of Object.entries(change.abilities)) {
    const ability = abilityOf(name);
    if (!ability) throw new Refusal("Unknown ability score.");
    if (has(scores, ability) && scores[ability] !== score) {
      throw new Refusal("Conflicting ability scores.");
    }
    scores[ability] = score;
  }
  change.abilities = scores;
}

const isNamed = (record: unknown): boolean =>
  isRecord(record) && typeof record.name === "string" && record.name.trim() !== "";

const NUMBERS = ["ac", "tempHp", "exhaustion", "speed", "initiative", "level", "proficiency"];
const NUMBER_RECORDS = ["hp", "hitDice", "abilities", "deathSaves"];
const RECORDS = ["conditionNotes", "customSkills", "equipped", "proficiencies", "spellcasting"];

function readNumber(holder: Loose, key: string, label: string): void {
  if (!isNumeric(holder[key])) throw new Refusal(`Invalid ${label}: send a finite number.`);
  holder[key] = num(holder[key]);
}

/** {"change": -3} and "+3" say how the hit points move: merged, they would be what is left. */
function readHp(change: Loose, { hp }: HeroSheet): void {
  if (!has(change, "hp")) return;
  const { change: moved, ...told } = isRecord(change.hp) ? change.hp : { cur: change.hp };
  const isHealed = textOf(told.cur).trim().startsWith("+");
  const by = isHealed ? told.cur : moved;
  if (isNumeric(by) && (isHealed || !has(told, "cur"))) told.cur = hp.cur + num(by);
  // After a rest many say only that.
  if (/^\s*(?:full|max)/i.test(textOf(told.cur))) told.cur = hp.max;
  change.hp = told;
}

/** Each condition that is told as a change, and whether it begins. */
function conditionChanges(said: unknown): [name: string, begins: boolean][] {
  if (isRecord(said)) {
    return Object.entries(said).flatMap(([key, value]): [string, boolean][] => {
      if (typeof value === "boolean") return [[key, value]];
      const begins = CAME.includes(key);
      const isChange = begins || WENT.includes(key);
      return isChange ? listOf(value).map((name) => [textOf(name), begins]) : [];
    });
  }
  const signed = listOf(said).map((name) => /^\s*([+−–-])\s*(\p{L}.*)$/u.exec(textOf(name)));
  return signed.every(Boolean) ? signed.map((one) => [one![2]!, one![1] === "+"]) : [];
}

/** {"add": ["Prone"]}, {"prone": true} and ["+Prone"] leave the other conditions as they are. */
function conditionsAfter(said: unknown, before: readonly string[]): string[] {
  const changes = conditionChanges(said);
  if (!changes.length) return namesOf(said);
  const kept = before.filter((one) => !changes.some(([name]) => sameName(one, name)));
  return [...kept, ...changes.filter(([, begins]) => begins).map(([name]) => name)];
}

function readNumbers(change: Loose, character: HeroSheet): void {
  for (const key of NUMBERS) if (has(change, key)) readNumber(change, key, key);
  readHp(change, character);
  for (const key of NUMBER_RECORDS) {
    if (!has(change, key)) continue;
    const record = change[key];
    if (!isRecord(record)) throw new Refusal(`Invalid ${key} update.`);
    for (const field of Object.keys(record)) readNumber(record, field, `${key}.${field}`);
  }
}

/** The parts that can't be folded into the sheet's own: they cost themselves, not the update. */
export function misshapen(said: Loose): string[] {
  return RECORDS.filter((key) => has(said, key) && !isRecord(said[key]));
}

/** A class is more than its name: only its own key may change it. */
function refuseNewClass(
  { classPath, class: named, cls }: Loose,
  { classPath: own }: HeroSheet,
): void {
  const said = classPath ?? named ?? cls;
  if (said === undefined || said === null || said === own) return;
  throw new Refusal(
    "A class label alone does not rebuild a hero. Use rebuildClass with the confirmed class skills and choices, or Character → Correct class.",
  );
}

/** What the app itself keeps on the sheet, and other words for the class. */
const NOT_TAKEN = ["class", "cls", "keepHere", "survival"];

/** All that a sheet holds; another word would lie there unread, told as a change. */
const FIELDS = [
  "name",
  "title",
  "ancestry",
  "classPath",
  "background",
  "level",
  "hp",
  "tempHp",
  "ac",
  "speed",
  "initiative",
  "proficiency",
  "conditions",
  "conditionNotes",
  "exhaustion",
  "inspiration",
  "hitDie",
  "hitDice",
  "abilities",
  "saveProfs",
  "skillProfs",
  "expertise",
  "customSkills",
  "proficiencies",
  "attacks",
  "equipped",
  "goal",
  "deathSaves",
  "alignment",
  "portrait",
  "lineage",
  "dragon",
  "lastLongRestEnd",
  "spellcasting",
  "classRepairHistory",
];

/** What is told of the hero and is on no sheet. */
export const unread = (said: Loose, sheet: HeroSheet): string[] =>
  Object.keys(said).filter(
    (key) => !FIELDS.includes(key) && !NOT_TAKEN.includes(key) && !has(sheet, key),
  );

/** The change as the sheet takes it; the block itself stays as it was sent. */
export function readSheet(character: HeroSheet, said: Loose): Loose {
  const change = clone(said);
  if (has(change, "name") && !isNamed(change)) {
    throw new Refusal("A hero name must be nonempty text.");
  }
  readTraining(change);
  readAbilities(change);
  if (has(change, "attacks") && !(Array.isArray(change.attacks) && change.attacks.every(isNamed))) {
    throw new Refusal("Attacks must be a list of named attack records.");
  }
  readNumbers(change, character);
  refuseNewClass(change, character);
  const left = [...NOT_TAKEN, ...misshapen(change), ...unread(change, character)];
  for (const key of left) delete change[key];
  if (isRecord(change.conditionNotes)) change.conditionNotes = spelledNotes(change.conditionNotes);
  if (has(change, "conditions")) {
    const names = conditionsAfter(change.conditions, character.conditions);
    const notes = notesAside(names);
    change.conditions = spelledConditions(names);
    if (Object.keys(notes).length) {
      change.conditionNotes = { ...notes, ...(change.conditionNotes as Loose | undefined) };
    }
  }
  if (has(change, "inspiration")) {
    change.inspiration = [true, "true", 1].some((yes) => yes === change.inspiration);
  }
  return change;
}

/** Folds a partial record into a stored one; lists and single values take the old ones' place. */
export function deepMerge(target: object, source: Loose): void {
  if (!isRecord(target)) return;
  for (const [key, value] of Object.entries(source)) {
    const old = has(target, key) ? target[key] : undefined;
    if (isRecord(value) && isRecord(old)) deepMerge(old, value);
    else target[key] = value;
  }
}
