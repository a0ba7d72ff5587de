import { has, isRecord, type Loose, listOf } from "../../basics/data";
import { isNumeric, num } from "../../basics/numbers";
import { folded } from "../../basics/texts";
import { parseTime } from "../../campaign/figures/clock";
import { textOf } from "../../campaign/figures/collections";
import { get } from "../../campaign/live/open";
import { known } from "../../rules/actions/given";
import { TOLD } from "../../rules/keys/entries";
import { inGold, minutesIn, readFigures } from "./figures";
import { COUNTED, newItem, sortThings } from "./things";

/*
 * Small models know what changed and miss the shape: a list in place of a record, a name in
 * place of an item, a number as a word. What is plainly meant is taken; nothing is guessed.
 */

/** A list of records as the one record it should have been. */
function merged(value: unknown): unknown {
  const records = Array.isArray(value) && value.length > 0 && value.every(isRecord);
  return records ? Object.assign({}, ...value) : value;
}

/** {"Rat": {"hp": 5}} as [{"name": "Rat", "hp": 5}]. */
function rowsOf(value: unknown): unknown[] {
  const rows = isRecord(value) ? Object.entries(value) : [];
  const isByName = rows.length > 0 && rows.every(([, row]) => isRecord(row));
  return isByName ? rows.map(([name, row]) => ({ name, ...(row as Loose) })) : listOf(value);
}

/** [{"name": "Bran", …}] as {"Bran": {…}}; a hero who comes twice keeps both changes. */
function byHero(value: unknown): unknown {
  if (!Array.isArray(value)) return value;
  const heroes = new Map<string, Loose>();
  for (const entry of value.filter(isRecord)) {
    const { name, hero, ...changes } = entry;
    const called = textOf(name) || textOf(hero);
    // Else it is {"Bran": {…}} by itself.
    const named = called ? [[called, changes] as const] : Object.entries(entry);
    for (const [who, said] of named) {
      if (isRecord(said)) heroes.set(who, { ...heroes.get(who), ...said });
    }
  }
  return heroes.size ? Object.fromEntries(heroes) : value;
}

/** Null is what the model doesn't know; only of conditions it may say that there are none. */
function sheet(value: unknown): unknown {
  const said = merged(value);
  if (!isRecord(said)) return said;
  const parts = Object.entries(known(said))
    .map(([key, part]) => [key, isRecord(part) ? known(part) : part] as const)
    .filter(([, part]) => !isRecord(part) || Object.keys(part).length);
  return { ...Object.fromEntries(parts), ...(said.conditions === null && { conditions: [] }) };
}

/** "Thugs" is a Thug, twice; "Wolves" and "Harpies" stay, as "Cyclops" does. */
const singular = (name: string): string => name.replace(/(?<![sue]|op)s$/i, "");

/** A fight's foes may be told by their names alone. */
function fight(value: unknown): unknown {
  const said = merged(value);
  if (!isRecord(said) || !has(said, "foes")) return said;
  const foe = (entry: unknown): unknown => {
    if (typeof entry !== "string" || !entry.trim()) return entry;
    const [, count = 1, name = entry] = COUNTED.exec(entry) ?? [];
    return { name: Number(count) > 1 ? singular(name) : name, count: Number(count) };
  };
  return { ...said, foes: rowsOf(said.foes).map(foe) };
}

/** The clock at a time of day that is only named, for another day than this. */
const HOURS = new Map([
  ["dawn", "6:00 a.m."],
  ["morning", "8:00 a.m."],
  ["noon", "12:00 p.m."],
  ["afternoon", "2:00 p.m."],
  ["evening", "7:00 p.m."],
  ["night", "10:00 p.m."],
]);

/** "Evening" may be long past today: that moves no clock, and is no reason to lose the rest. */
function moment(said: Loose): Loose {
  const { time, ...rest } = said;
  if (typeof time !== "string" || parseTime(time) !== null) return said;
  const hour = num(rest.day) > get().meta.day && HOURS.get(folded(time));
  return hour ? { ...rest, time: hour } : rest;
}

/** 10 and "2 hours" are time that passed; "8:00 a.m." is left to who knows the clock. */
function elapsed(value: unknown): unknown {
  const minutes = isNumeric(value)
    ? Number(value)
    : minutesIn(typeof value === "string" ? value : "");
  if (minutes || isNumeric(value)) return { advanceMinutes: minutes };
  const said = merged(value);
  return isRecord(said) ? moment(said) : said;
}

const SIGNED = /^\s*[+−–-]\s*\d/;

/** -3 and "+5 sp" are changes. A number without a sign may be what the purse holds now. */
function coins(entry: unknown): unknown {
  const isChange = typeof entry === "number" ? entry < 0 : SIGNED.test(textOf(entry));
  return isChange && !isRecord(entry) ? { desc: TOLD, change: entry } : entry;
}

/** 250 and {"amount": 250} are for the hero; a skill track is always named. */
function earned(entry: unknown): unknown {
  const { charXP, smithXP, track, xp, amount, ...told } = isRecord(entry) ? entry : { xp: entry };
  const points = xp ?? amount;
  const isPlain = [charXP, smithXP, track].every((one) => one === undefined);
  if (!isPlain || !isNumeric(points)) return entry;
  return { activity: TOLD, ...told, charXP: Number(points) };
}

/** A name in place of the record that has it. */
const called =
  (field: string) =>
  (entry: unknown): unknown => {
    if (typeof entry === "string" && entry.trim()) return { [field]: entry };
    const isElse = isRecord(entry) && !has(entry, field) && !has(entry, "id");
    return isElse && textOf(entry.name) ? { ...entry, [field]: entry.name } : entry;
  };

const each =
  (change: (entry: unknown) => unknown) =>
  (value: unknown): unknown =>
    rowsOf(value).map(change);

/** "1st" is the level 1. */
function bySlotLevel(value: unknown): unknown {
  if (!isRecord(value) || !isRecord(value.slots)) return value;
  const slots = Object.entries(value.slots).map(([level, change]) => [
    /^\D*(\d)\D*$/.exec(level)?.[1] ?? level,
    change,
  ]);
  return { ...value, slots: Object.fromEntries(slots) };
}

const SHAPES: Readonly<Record<string, (value: unknown) => unknown>> = {
  meta: merged,
  character: sheet,
  combat: fight,
  upsert: merged,
  heroes: byHero,
  newItems: each(newItem),
  gold: each(coins),
  quests: each(called("title")),
  tracks: each(called("name")),
  time: elapsed,
  xp: each(earned),
  spells: bySlotLevel,
  ventures: (value) => inGold(value),
};

/** What belongs under "character" and stands beside it. */
const OF_THE_SHEET = ["hp", "tempHp", "conditions", "exhaustion", "inspiration"];

function moveIntoSheet(update: Loose): void {
  const said = OF_THE_SHEET.filter((key) => has(update, key));
  const own = has(update, "character") ? update.character : {};
  if (!said.length || !isRecord(own)) return;
  update.character = { ...Object.fromEntries(said.map((key) => [key, update[key]])), ...own };
  for (const key of said) delete update[key];
}

/**
 * A rest moves the clock by itself: told as well, the minutes would refuse them both. The moment
 * at which it ends may be told.
 */
function withoutElapsed(update: Loose): void {
  const { day, time } = isRecord(update.time) ? update.time : {};
  delete update.advanceMinutes;
  delete update.time;
  if (day !== undefined || time !== undefined) update.time = { day, time };
}

/** Brings an update into the shape that it was meant to have, in place. */
export function mendShapes(update: Loose): void {
  readFigures(update);
  for (const key of Object.keys(update)) if (update[key] === null) delete update[key];
  moveIntoSheet(update);
  for (const [key, mend] of Object.entries(SHAPES)) {
    if (has(update, key)) update[key] = mend(update[key]);
  }
  if (update.items) sortThings(update);
  if (update.rest) withoutElapsed(update);
  if (!isRecord(update.heroes)) return;
  for (const hero of Object.values(update.heroes).filter(isRecord)) {
    if (!has(hero, "heroes")) mendShapes(hero);
  }
}
