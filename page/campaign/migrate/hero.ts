import { asText, has, isRecord, type Loose, safeKey } from "../../basics/data";
import { clamp, isNumeric, num, numberOrNull, round } from "../../basics/numbers";
import { sameName } from "../../basics/texts";
import { itemText } from "../figures/collections";
import { notesAside, spelledConditions, spelledNotes } from "../figures/conditions";
import { seqId } from "../figures/ids";
import { ABILITIES } from "../figures/skills";
import { FIRST_SAVES, FIRST_SKILLS, firstAttacks } from "./first-campaign";
import { namesOf, recordIn, rowsIn, toNumbers, toTexts } from "./stored";

const TEXTS = [
  "name",
  "title",
  "ancestry",
  "classPath",
  "background",
  "goal",
  "alignment",
  "lineage",
  "dragon",
];
const FEATURE_TEXTS = ["name", "type", "effect", "recovery", "status", "notes"];
const NUMBERS = ["level", "ac", "speed", "initiative", "proficiency", "tempHp"];
const MOST_EXHAUSTED = 6;
/** A reserve of food or water. */
const FULL = 100;

/** Puts a hero's sheet and features in order: those of a campaign or of a parked hero. */
export function normalizeHero(hero: object): void {
  const slots = hero as Loose;
  const sheet = recordIn(slots, "character");
  toTexts(sheet, TEXTS);
  if (isRecord(sheet.profile)) toTexts(sheet.profile, Object.keys(sheet.profile));
  else delete sheet.profile;
  toNumbers(sheet, NUMBERS);
  sheet.level ||= 1;
  sheet.proficiency ||= 2;
  normalizeBody(sheet);
  normalizeTraining(sheet);
  for (const feature of rowsIn(slots, "features", FEATURE_TEXTS)) normalizeUses(feature);
}

function normalizeBody(sheet: Loose): void {
  const hp = recordIn(sheet, "hp");
  const most = Math.max(1, num(hp.max));
  hp.max = most;
  hp.cur = clamp(num(hp.cur), 0, most);
  if (!isRecord(sheet.hitDice)) sheet.hitDice = { cur: sheet.level, max: sheet.level };
  toNumbers(recordIn(sheet, "hitDice"), ["cur", "max"]);
  toNumbers(recordIn(sheet, "deathSaves"), ["ok", "fail"]);
  const names = namesOf(sheet.conditions);
  sheet.conditions = spelledConditions(names);
  const notes = spelledNotes(recordIn(sheet, "conditionNotes"));
  sheet.conditionNotes = { ...notesAside(names), ...notes };
  if (isRecord(sheet.survival)) {
    const { survival } = sheet;
    for (const need of ["food", "water"]) {
      survival[need] = clamp(isNumeric(survival[need]) ? num(survival[need]) : FULL, 0, FULL);
    }
  }
  sheet.exhaustion = clamp(round(sheet.exhaustion, 0), 0, MOST_EXHAUSTED);
}

function normalizeTraining(sheet: Loose): void {
  const abilities = recordIn(sheet, "abilities");
  for (const ability of ABILITIES) abilities[ability] = num(abilities[ability]) || 10;
  sheet.skillProfs = namesOf(sheet.skillProfs ?? FIRST_SKILLS);
  sheet.saveProfs = namesOf(sheet.saveProfs ?? FIRST_SAVES);
  sheet.expertise = namesOf(sheet.expertise);
  toTexts(recordIn(sheet, "proficiencies"), ["weapons", "smithTools", "other"]);
  sheet.attacks ??= firstAttacks();
  for (const attack of rowsIn(sheet, "attacks", ["name", "damage", "type"])) {
    toNumbers(attack, ["bonus"]);
  }
  recordIn(sheet, "equipped");
}

/** What is left never outnumbers what there is, and without a limit nothing is counted. */
export function normalizeUses(feature: { usesMax?: unknown; usesLeft?: unknown }): void {
  const most = numberOrNull(feature.usesMax);
  feature.usesMax = most;
  // One that nobody has counted yet has all its uses.
  feature.usesLeft = most === null ? null : clamp(numberOrNull(feature.usesLeft) ?? most, 0, most);
}

const LOG_TEXTS = {
  ledger: ["id", "category", "desc", "relatedId", "notes"],
  materialLog: ["id", "itemId", "reason", "project", "evidence"],
  xpLog: ["id", "activity", "relatedId", "notes"],
};

/** Two records under one id share its stock, and no change could say which of them it means. */
function withoutDoubles(items: Loose[], names: Loose): Loose[] {
  const known = new Map<unknown, Loose>();
  return items.filter((item) => {
    const first = known.get(item.id);
    if (first && sameName(first.name, item.name)) return false;
    if (first) item.id = seqId([...Object.keys(names), ...known.keys()], "EQ");
    known.set(item.id, item);
    return true;
  });
}

/** More than anybody ever owned: the sum of such figures would be no number any more. */
const MOST = 1e12;

function amount(value: unknown, decimals = 2): number {
  const read = round(value, decimals);
  return Math.abs(read) <= MOST ? read : 0;
}

/** Puts one hero's items and logs in order. */
export function normalizeBelongings(hero: Loose): void {
  const names = recordIn(hero, "itemNames");
  hero.items = withoutDoubles(rowsIn(hero, "items", ["id", "name"]), names);
  for (const item of rowsIn(hero, "items", ["id", "name"])) {
    itemText(item);
    item.reserved = Math.max(0, num(item.reserved));
    recordIn(item, "holds");
    // An id that isn't listed here would be given to another item.
    const id = safeKey(asText(item.id));
    if (id && !has(names, id)) names[id] = item.name;
  }
  for (const [log, texts] of Object.entries(LOG_TEXTS)) {
    for (const row of rowsIn(hero, log, texts)) row.day = numberOrNull(row.day) ?? row.day;
  }
  for (const entry of rowsIn(hero, "ledger")) entry.change = amount(entry.change);
  for (const event of rowsIn(hero, "materialLog")) event.qty = amount(event.qty, 3);
  for (const award of rowsIn(hero, "xpLog")) {
    for (const xp of ["smithXP", "charXP"]) award[xp] = amount(award[xp], 6);
  }
  for (const cache of rowsIn(hero, "caches", ["id", "site", "notes"])) {
    toNumbers(cache, ["gold"]);
    cache.items = namesOf(cache.items);
  }
}
