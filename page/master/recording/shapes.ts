import { has, isRecord, type Loose, listOf } from "../../basics/data";
import { isNumeric, num } from "../../basics/numbers";
import { minutesIn } from "../../basics/spelled";
import { folded } from "../../basics/texts";
import { parseTime } from "../../campaign/figures/clock";
import { textOf } from "../../campaign/figures/collections";
import { get } from "../../campaign/live/open";
import { known } from "../../rules/actions/given";
import { TOLD } from "../../rules/keys/entries";
import { heroesIn } from "../../rules/keys/other-names";
import { inGold, readFigures } from "./figures";
import { COUNTED, newItem, sortThings } from "./things";

/*
 * Small models know what changed and miss the shape: a list in place of a record, a name in
 * place of an item, a number as a word. What is plainly meant is taken; nothing is guessed.
 */

/** A list of records as the one record it should have been; words in its place say nothing. */
function merged(value: unknown): Loose | undefined {
  const records = listOf(value).filter(isRecord);
  return records.length ? Object.assign({}, ...records) : undefined;
}

/** {"Rat": {"hp": 5}} as [{"name": "Rat", "hp": 5}]. */
function rowsOf(value: unknown): unknown[] {
  const rows = isRecord(value) ? Object.entries(value) : [];
  const isByName = rows.length > 0 && rows.every(([, row]) => isRecord(row));
  return isByName ? rows.map(([name, row]) => ({ name, ...(row as Loose) })) : listOf(value);
}

/** Null is what the model doesn't know; only of conditions it may say that there are none. */
function sheet(value: unknown): unknown {
  const said = merged(value);
  if (!said) return undefined;
  const parts = Object.entries(known(said))
    .map(([key, part]) => [key, isRecord(part) ? known(part) : part] as const)
    .filter(([, part]) => !isRecord(part) || Object.keys(part).length);
  return { ...Object.fromEntries(parts), ...(said.conditions === null && { conditions: [] }) };
}

/** "Thugs" is a Thug, twice; "Wolves" and "Harpies" stay, as "Cyclops" does. */
const singular = (name: string): string => name.replace(/(?<![sue]|op)s$/i, "");

/** A fight's foes may be told by their names alone. */
function foe(entry: unknown): unknown {
  if (typeof entry !== "string" || !entry.trim()) return entry;
  const [, count = 1, name = entry] = COUNTED.exec(entry) ?? [];
  return { name: Number(count) > 1 ? singular(name) : name, count: Number(count) };
}

const FIGHT_LISTS = ["damage", "heal", "foes", "actions"];

function fight(value: unknown): unknown {
  const said = merged(value);
  for (const key of FIGHT_LISTS.filter((one) => said && has(said, one))) {
    const rows = rowsOf(said![key]).map((row) => (key === "foes" ? foe(row) : row));
    said![key] = rows.filter((row) => isRecord(row) || Array.isArray(row));
  }
  return said;
}

/** The clock at a time of day that is only named. */
const HOURS = new Map([
  ["dawn", "6:00 a.m."],
  ["morning", "8:00 a.m."],
  ["noon", "12:00 p.m."],
  ["afternoon", "2:00 p.m."],
  ["evening", "7:00 p.m."],
  ["night", "10:00 p.m."],
]);

/** What is long past today moves no clock, and is no reason to lose the rest. */
function moment(said: Loose): Loose | undefined {
  const { time, ...rest } = said;
  if (typeof time !== "string" || parseTime(time) !== null) return said;
  const { meta } = get();
  const hour = HOURS.get(folded(time));
  const isToCome = num(parseTime(hour)) > num(parseTime(meta.time));
  const day = num(rest.day ?? meta.day);
  if (hour && (day > meta.day || (day === meta.day && isToCome))) return { ...rest, time: hour };
  return Object.keys(rest).length ? rest : undefined;
}

/** 10 and "2 hours" are time that passed; "8:00 a.m." is left to who knows the clock. */
function elapsed(value: unknown): unknown {
  if (isNumeric(value)) return { advanceMinutes: Number(value) };
  const minutes = typeof value === "string" ? minutesIn(value) : undefined;
  if (minutes !== undefined) return { advanceMinutes: minutes };
  return moment(merged(value) ?? { time: value });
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
const named = (entry: unknown): unknown =>
  typeof entry === "string" && entry.trim() ? { name: entry } : entry;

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
  heroes: merged,
  companions: rowsOf,
  newItems: each(newItem),
  gold: each(coins),
  quests: each(named),
  tracks: each(named),
  time: elapsed,
  xp: each(earned),
  spells: bySlotLevel,
  ventures: (value) => inGold(value),
};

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
  for (const [key, mend] of Object.entries(SHAPES)) {
    if (!has(update, key)) continue;
    update[key] = mend(update[key]);
    if (update[key] === undefined) delete update[key];
  }
  if (update.items) sortThings(update);
  if (update.rest) withoutElapsed(update);
  for (const hero of heroesIn(update)) if (!has(hero, "heroes")) mendShapes(hero);
}
