import { has, isRecord, type Loose, listOf } from "../../basics/data";
import { isNumeric } from "../../basics/numbers";
import { UPDATE_ORDER, type UpdateName } from "./table";

/*
 * A key under another name would change nothing, and nobody would be told: the story says that
 * somebody joined the party, and the party doesn't know them. What is plainly meant is understood
 * by this table alone; what isn't in it is told, see `ignored.ts`.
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

/** The fields of a record, each with its other names. */
type Names = Readonly<Record<string, readonly string[]>>;

const SHEET: Names = {
  hp: ["hitPoints"],
  tempHp: ["temporaryHp", "temporaryHitPoints"],
  ac: ["armorClass"],
};
const POOL: Names = { cur: ["current", "now"], max: ["maximum"] };
const ITEM: Names = {
  name: ["item"],
  qty: ["quantity", "count"],
  category: ["type"],
  desc: ["description"],
};
const FOES = ["enemies", "monsters", "opponents", "hostiles"];
const BLOW: Names = { amount: ["damage", "hp"], name: ["target"] };
const FOE: Names = {
  hp: ["hitPoints"],
  ac: ["armorClass"],
  count: ["quantity"],
  dist: ["distance"],
};

const QUEST: Names = {
  where: ["location", "place"],
  note: ["notes", "description", "details", "progress"],
};

const ROLL: Names = {
  label: ["name", "reason"],
  attack: ["weapon"],
  expr: ["dice", "formula"],
  dc: ["dc", "difficulty"],
};

/** Where the fields of each record are found: the path down to it, through lists or not. */
const FIELDS: readonly (readonly [path: readonly string[], names: Names])[] = [
  [["meta"], { location: ["place"] }],
  [["quests"], QUEST],
  [["rolls"], ROLL],
  [["character"], SHEET],
  [["character", "hp"], POOL],
  [["newItems"], ITEM],
  [["inventory"], ITEM],
  // A "quantity" may be what is left.
  [["items"], { qty: ["change"] }],
  [["remember"], { person: ["npc"], place: ["location"], kind: ["type"] }],
  [["companions"], { species: ["race"], leave: ["left", "leaves"] }],
  [["combat"], { foes: FOES, end: ["ended", "over"] }],
  [["combat", "foes"], FOE],
  [["combat", "damage"], BLOW],
  [["combat", "heal"], BLOW],
  [["rest"], { type: ["kind", "rest"] }],
  [["spells"], { learn: ["learned"], forget: ["forgotten"] }],
];

/** One key in all its spellings: "new_items", "NewItem" and "newItems". */
const folded = (key: string): string => key.toLowerCase().replace(/[^a-z]/g, "");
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

/** Gives the fields their own names, in place; what stands there by its own name stays. */
function nameFields(row: Loose, names: Names): void {
  for (const [name, others] of Object.entries(names)) {
    const spellings = others.map(folded);
    const said = Object.keys(row).find((key) => spellings.includes(folded(key)));
    if (said === undefined || row[said] == null || row[name] != null) continue;
    row[name] = row[said];
    delete row[said];
  }
}

const recordsAt = (update: Loose, path: readonly string[]): Loose[] =>
  path.reduce<Loose[]>(
    (rows, key) => rows.flatMap((row) => (has(row, key) ? listOf(row[key]).filter(isRecord) : [])),
    [update],
  );

/** What belongs under "meta" and stands beside it. */
const OF_THE_SCENE = ["location", "situation", "nextAction", "threats"];

function moveIntoScene(update: Loose): void {
  const meta = has(update, "meta") ? update.meta : {};
  const told = OF_THE_SCENE.filter((key) => typeof update[key] === "string");
  if (!isRecord(meta) || !told.length) return;
  update.meta = { ...Object.fromEntries(told.map((key) => [key, update[key]])), ...meta };
  for (const key of told) delete update[key];
}

/** A figure or a record: "hp": "badly hurt" only tells of the hero. */
const isFigure = (value: unknown): boolean => isNumeric(value) || isRecord(value);

/** What belongs on the hero's sheet and stands beside it: {"hp": 5, "conditions": ["Prone"]}. */
function moveOntoSheet(update: Loose): void {
  const sheet = has(update, "character") ? update.character : {};
  if (!isRecord(sheet)) return;
  const told: Loose = {};
  for (const [name, others] of Object.entries({ ...SHEET, exhaustion: [], conditions: [] })) {
    const fits = name === "conditions" ? Array.isArray : isFigure;
    const key = [name, ...others].find((one) => has(update, one) && fits(update[one]));
    if (key === undefined) continue;
    told[name] = update[key];
    delete update[key];
  }
  if (Object.keys(told).length) update.character = { ...told, ...sheet };
}

/** Foes that stand beside the fight belong in it. */
function moveIntoFight(update: Loose): void {
  const key = ["foes", ...FOES].find((name) => listOf(update[name]).some(isRecord));
  // "combat": "start" says no more than the foes do.
  const fight = isRecord(update.combat) ? update.combat : {};
  if (!key || has(fight, "foes")) return;
  update.combat = { ...fight, foes: update[key] };
  delete update[key];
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
    if (came.length) update.newItems = [...listOf(update.newItems), ...came];
    if (went.length) update.items = [...listOf(update.items), ...went];
  }
}

const DAY = 24 * 60;
/** Minutes of each word for time that passed. "hour" and "minute" may be the clock's. */
const ELAPSED = {
  minutes: 1,
  mins: 1,
  hours: 60,
  days: DAY,
  weeks: 7 * DAY,
  months: 30 * DAY,
  years: 365 * DAY,
} as const;

/** {"hours": 1, "minutes": 30}; where the moment is told too, it says the same and is surer. */
function addUpTime({ time }: Loose): void {
  if (!isRecord(time) || ["advanceMinutes", "advance", "day", "time"].some((key) => has(time, key)))
    return;
  const told = Object.entries(ELAPSED).filter(([key]) => has(time, key));
  const total = told.reduce((sum, [key, minutes]) => sum + Number(time[key]) * minutes, 0);
  if (!told.length || !Number.isFinite(total)) return;
  for (const [key] of told) delete time[key];
  time.advanceMinutes = total;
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

/** Gives the keys and fields of an update the names that the app knows, in place. */
export function nameKeys(update: Loose, isHero = false): void {
  unwrap(update);
  for (const [key, value] of Object.entries(update)) {
    const name = (UPDATE_ORDER as readonly string[]).includes(key) ? key : meant(key, value);
    if (!name || name === key || has(update, name)) continue;
    update[name] = value;
    delete update[key];
  }
  if (!isHero) {
    moveIntoScene(update);
    moveIntoFight(update);
  }
  moveOntoSheet(update);
  sortGoods(update);
  for (const [path, names] of FIELDS) {
    for (const row of recordsAt(update, path)) nameFields(row, names);
  }
  addUpTime(update);
  if (isHero || !isRecord(update.heroes)) return;
  for (const hero of Object.values(update.heroes).filter(isRecord)) nameKeys(hero, true);
}
