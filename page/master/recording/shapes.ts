import { has, isRecord, type Loose, listOf } from "../../basics/data";
import { isNumeric, num } from "../../basics/numbers";
import { spelledNumber } from "../../basics/spelled";
import { sameName } from "../../basics/texts";
import { textOf } from "../../campaign/figures/collections";
import { toGp } from "../../campaign/figures/money";
import { get } from "../../campaign/live/open";
import { known } from "../../rules/actions/given";
import { list, type PartyEntry } from "../../rules/heroes/list";

/*
 * Small models know what changed and miss the shape: a list in place of a record, a name in
 * place of an item, a number as a word. What is plainly meant is taken; nothing is guessed.
 */

/** Fields that hold a number and nothing else. */
const NUMBERS = new Set(
  "change amount qty charXP smithXP xp cur max tempHp exhaustion advanceMinutes minutes dc usesLeft damage rewardGp".split(
    " ",
  ),
);
const DEEPEST = 8;

/** Every number that was spelled out, in place. */
function readNumbers(value: unknown, depth = 0): void {
  if (depth > DEEPEST || typeof value !== "object" || value === null) return;
  for (const [key, part] of Object.entries(value)) {
    const number = typeof part === "string" && NUMBERS.has(key) ? spelledNumber(part) : undefined;
    if (number !== undefined) (value as Loose)[key] = number;
    else readNumbers(part, depth + 1);
  }
}

/** A list of records as the one record it should have been. */
function merged(value: unknown): unknown {
  const records = Array.isArray(value) && value.length > 0 && value.every(isRecord);
  return records ? Object.assign({}, ...value) : value;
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

const COUNTED = /^(\d{1,4})\s*(?:x|×)?\s+(\S.*)$/i;

/** "3 torches" or a bare record: a thing that somebody gets is there once, and on them. */
function newItem(entry: unknown): unknown {
  if (typeof entry === "string" && entry.trim()) {
    const [, qty = 1, name = entry.trim()] = COUNTED.exec(entry.trim()) ?? [];
    return { name, qty: Number(qty), location: "Carried" };
  }
  if (!isRecord(entry)) return entry;
  const qty = isNumeric(entry.qty) ? entry.qty : (entry.quantity ?? entry.count ?? entry.qty ?? 1);
  return { ...entry, qty, location: textOf(entry.location) || "Carried" };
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
  return { ...said, foes: listOf(said.foes).map(foe) };
}

const MINUTES = /^\s*\+?(\d+)\s*(?:m\b|min)/i;
const HOURS = /^\s*\+?(\d+)\s*h/i;
const DAYS = /^\s*\+?(\d+)\s*days?\b/i;

/** 10 and "2 hours" are time that passed; "8:00 a.m." is left to who knows the clock. */
function elapsed(value: unknown): unknown {
  if (isNumeric(value)) return { advanceMinutes: Number(value) };
  const text = typeof value === "string" ? value : "";
  const hours = Number(HOURS.exec(text)?.[1] ?? Number(DAYS.exec(text)?.[1]) * 24);
  const minutes = Number(MINUTES.exec(text)?.[1] ?? hours * 60);
  return minutes ? { advanceMinutes: minutes } : merged(value);
}

const SIGNED = /^\s*[+−–-]\s*\d/;

/** -3 and "+5 sp" are changes. A number without a sign may be what the purse holds now. */
function coins(entry: unknown): unknown {
  const isChange = typeof entry === "number" ? entry < 0 : SIGNED.test(textOf(entry));
  return isChange && !isRecord(entry) ? { desc: "Told in the story", change: entry } : entry;
}

/** 250 and {"amount": 250} are for the hero; a skill track is always named. */
function earned(entry: unknown): unknown {
  const { charXP, smithXP, track, xp, amount, ...told } = isRecord(entry) ? entry : { xp: entry };
  const points = xp ?? amount;
  const isPlain = [charXP, smithXP, track].every((one) => one === undefined);
  if (!isPlain || !isNumeric(points)) return entry;
  return { activity: "Told in the story", ...told, charXP: Number(points) };
}

const IN_COINS = new Set(["change", "wage", "value", "gold"]);
const COIN = /\d\s*(?:[pgesc]p|gold|silver|copper|platinum|electrum)\b/i;

/** A purse is told "3 sp", and so is a wage; the books of a business hold gold pieces. */
function inGold(value: unknown, depth = 0): unknown {
  if (depth > DEEPEST || typeof value !== "object" || value === null) return value;
  if (Array.isArray(value)) return value.map((part) => inGold(part, depth + 1));
  const parts = Object.entries(value).map(([key, part]) => {
    const isCoin = IN_COINS.has(key) && typeof part === "string" && COIN.test(part);
    return [key, isCoin ? toGp(part) : inGold(part, depth + 1)];
  });
  return Object.fromEntries(parts);
}

const titled = (entry: unknown): unknown =>
  typeof entry === "string" && entry.trim() ? { title: entry } : entry;

const each =
  (change: (entry: unknown) => unknown) =>
  (value: unknown): unknown =>
    listOf(value).map(change);

const SHAPES: Readonly<Record<string, (value: unknown) => unknown>> = {
  meta: merged,
  character: sheet,
  combat: fight,
  upsert: merged,
  heroes: byHero,
  newItems: each(newItem),
  gold: each(coins),
  quests: each(titled),
  time: elapsed,
  xp: each(earned),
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

const ID = /^[A-Z]+-\d+$/;

/** A thing that nobody owned before, told among the changes to what is there. */
function newThing(row: unknown): Loose[] {
  if (!isRecord(row) || !(num(row.qty) > 0)) return [];
  const name = textOf(row.name ?? row.itemId ?? row.id).trim();
  const isOwned = ({ view }: PartyEntry): boolean =>
    view.items.some((item) => sameName(item.name, name));
  const isKnown = [name, row.itemId, row.id].some((said) => ID.test(textOf(said)));
  return name && !isKnown && !list(get()).some(isOwned) ? [{ ...row, name }] : [];
}

/** "qty": 0 only says that the hero still has it. */
const isNoChange = (row: unknown): boolean =>
  isRecord(row) && isNumeric(row.qty) && Number(row.qty) === 0;

function moveNewThings(update: Loose): void {
  const rows = listOf(update.items).filter((row) => !isNoChange(row));
  update.items = rows;
  const found = rows.flatMap(newThing);
  if (!found.length) return;
  update.newItems = [...listOf(update.newItems), ...found];
  update.items = rows.filter((row) => !newThing(row).length);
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
  readNumbers(update);
  for (const key of Object.keys(update)) if (update[key] === null) delete update[key];
  moveIntoSheet(update);
  for (const [key, mend] of Object.entries(SHAPES)) {
    if (has(update, key)) update[key] = mend(update[key]);
  }
  if (update.items) moveNewThings(update);
  if (update.rest) withoutElapsed(update);
  if (!isRecord(update.heroes)) return;
  for (const hero of Object.values(update.heroes).filter(isRecord)) {
    if (!has(hero, "heroes")) mendShapes(hero);
  }
}
