import { has, isRecord, type Loose, listOf } from "../../basics/data";
import { isNumeric } from "../../basics/numbers";
import { minutesIn } from "../../basics/spelled";
import { textOf } from "../../campaign/figures/collections";
import { CONDITIONS } from "../../campaign/figures/conditions";
import { READ } from "./ignored";
import { FOES, folded, ITEM, type Names, nameAllFields, nameFields, SHEET } from "./other-fields";
import { UPDATE_ORDER, type UpdateName } from "./table";

/*
 * A key under another name would change nothing, and nobody would be told: the story says that
 * somebody joined the party, and the party doesn't know them. What is plainly meant is understood
 * by the tables here and in `other-fields.ts`; what isn't in them is told, see `ignored.ts`.
 */

/** What a key is called as well. Its own name in other spellings, "new_items", needs no entry. */
const KEYS: Partial<Record<UpdateName, readonly string[]>> = {
  options: ["choices", "suggestions"],
  xp: ["experience"],
  gold: ["money", "coins"],
  newItems: ["addItems", "itemsGained"],
  combat: ["fight", "battle"],
  heroes: ["characters", "party"],
};

const singular = (key: string): string => folded(key).replace(/s$/, "");

const KNOWN = new Map(UPDATE_ORDER.map((key) => [singular(key), key]));
const OTHERS = new Map(
  Object.entries(KEYS).flatMap(([key, names]) =>
    names.map((name) => [folded(name), key as UpdateName] as const),
  ),
);

function meant(key: string, value: unknown): string | undefined {
  const known = OTHERS.get(folded(key)) ?? KNOWN.get(singular(key));
  const isSpelling = known && folded(known) === folded(key);
  // "spell": "Sleep" beside the changes only says what the reply is about.
  return isSpelling || typeof value === "object" ? known : undefined;
}

const isText = (value: unknown): boolean => typeof value === "string";
/** Names alone may be of those who are near: a fight begins with them only when it is said to. */
const hasFoes = (value: unknown, { combat }: Loose): boolean =>
  listOf(value).some(isRecord) || /^\s*(?:start|begin)/i.test(textOf(combat));
/** "hp": "badly hurt" and "conditions": "grim" only tell of the hero. */
const CHANGE = new RegExp(`\\d|^\\s*(?:true|${CONDITIONS.join("|")})`, "i");
const isChange = (value: unknown): boolean =>
  value != null && (!isText(value) || CHANGE.test(textOf(value)));

/** What stands beside the record that it belongs in, when it says something there. */
const BESIDE: readonly (readonly [
  UpdateName,
  Names,
  fits: (value: unknown, update: Loose) => boolean,
])[] = [
  ["character", { ...SHEET, exhaustion: [], inspiration: [], conditions: [] }, isChange],
  ["meta", { location: [], situation: [], nextAction: [], threats: [] }, isText],
  ["combat", { foes: FOES }, hasFoes],
];

/** What the records hold already stays, and what stands beside it is ignored. */
function moveInside(update: Loose, isHero: boolean): void {
  for (const [key, names, fits] of BESIDE) {
    if (isHero && key !== "character") continue;
    nameFields(update, names);
    const record: Loose = Object.assign({}, ...listOf(update[key]).filter(isRecord));
    const isTold = (name: string): boolean =>
      has(update, name) && fits(update[name], update) && !has(record, name);
    for (const name of Object.keys(names).filter(isTold)) {
      record[name] = update[name];
      update[key] = record;
      delete update[name];
    }
  }
}

/** The words under which some models sort what came and what went. */
export const CAME = ["add", "added", "gained", "new", "bought", "acquired"];
export const WENT = ["remove", "removed", "lost", "used", "consumed", "sold", "spent"];

/** Something that is gone, once when no number is told. */
function gone(said: unknown): Loose {
  const row: Loose = isRecord(said) ? { ...said } : { name: said };
  nameFields(row, ITEM);
  const { qty = 1 } = row;
  return { ...row, qty: isNumeric(qty) ? -Math.abs(Number(qty)) : qty };
}

const thingIn = (row: unknown): string => {
  const { name, item = name, itemId = item } = isRecord(row) ? row : { name: row };
  return folded(textOf(itemId));
};

/** Rows that were told under another key: what stands here by that name is the same thing. */
export function withRows(own: unknown, more: readonly unknown[]): unknown[] {
  const told = listOf(own);
  return [...told, ...more.filter((row) => !told.some((one) => thingIn(one) === thingIn(row)))];
}

/** "inventory": {"add": [things], "remove": [things]}. */
function sortGoods(update: Loose): void {
  for (const key of ["inventory", "items"]) {
    const said = has(update, key) ? update[key] : undefined;
    if (!isRecord(said)) continue;
    const under = (words: readonly string[]): unknown[] =>
      words.flatMap((word) => (typeof said[word] === "object" ? listOf(said[word]) : []));
    const came = under(CAME);
    const went = under(WENT).map(gone);
    if (!came.length && !went.length) continue;
    delete update[key];
    if (came.length) update.newItems = withRows(update.newItems, came);
    if (went.length) update.items = withRows(update.items, went);
  }
}

/** "hour" and "minute" may be the clock's. */
const SPANS = ["minutes", "mins", "hours", "days", "weeks", "months", "years"];

/** {"hours": 1, "minutes": 30}; where the moment is told too, it says the same and is surer. */
function addUpTime({ time }: Loose): void {
  if (!isRecord(time) || READ.time.some((key) => has(time, key))) return;
  const told = SPANS.filter((key) => has(time, key));
  const minutes = minutesIn(told.map((key) => `${textOf(time[key])} ${key}`).join(" "));
  if (minutes === undefined) return;
  for (const key of told) delete time[key];
  time.advanceMinutes = minutes;
}

/** The block's own name, and what else stands around an update that was put into another record. */
const AROUND = ["tolveupdate", "update", "updates", "changes", "statechanges"];

function unwrap(update: Loose): void {
  for (const [key, inner] of Object.entries(update)) {
    if (!AROUND.includes(folded(key)) || !isRecord(inner)) continue;
    delete update[key];
    for (const [name, value] of Object.entries(inner)) if (!has(update, name)) update[name] = value;
  }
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

/** What an update tells of one hero alone, which is an update of its own. */
export function heroesIn({ heroes, companions }: Loose): Loose[] {
  const own = isRecord(heroes) ? Object.values(heroes) : [];
  return [...own, ...listOf(companions)].filter(isRecord);
}

/** Gives the keys and fields of an update the names that the app knows, in place. */
export function nameKeys(update: Loose, isHero = false): void {
  unwrap(update);
  for (const [key, value] of Object.entries(update)) {
    const name = (UPDATE_ORDER as readonly string[]).includes(key) ? key : meant(key, value);
    if (!name || name === key || has(update, name)) continue;
    update[name] = value;
    delete update[key];
  }
  moveInside(update, isHero);
  sortGoods(update);
  nameAllFields(update);
  addUpTime(update);
  if (isHero) return;
  if (has(update, "heroes")) update.heroes = byHero(update.heroes);
  for (const hero of heroesIn(update)) nameKeys(hero, true);
}
