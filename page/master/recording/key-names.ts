import { has, isRecord, type Loose, listOf } from "../../basics/data";
import { UPDATE_ORDER } from "../../rules/keys/table";

/*
 * A key under another name would change nothing, and nobody would be told: the story says that
 * somebody joined the party, and the party doesn't know them.
 */

/** One key in all its spellings: "new_items", "NewItem" and "newItems". */
const folded = (key: string): string => key.toLowerCase().replace(/[^a-z]/g, "");
const singular = (key: string): string => folded(key).replace(/s$/, "");

const KNOWN = new Map(UPDATE_ORDER.map((key) => [singular(key), key]));
const ALSO = new Map([
  ["choices", "options"],
  ["suggestions", "options"],
  ["experience", "xp"],
  ["money", "gold"],
  ["additems", "newItems"],
]);
/** What belongs under "meta" and stands beside it. */
const OF_THE_SCENE = ["location", "situation", "nextAction", "threats"];

function meant(key: string, value: unknown): string | undefined {
  const known = ALSO.get(folded(key)) ?? KNOWN.get(singular(key));
  const isSpelling = known && folded(known) === folded(key);
  // "spell": "Sleep" beside the changes only says what the reply is about.
  return isSpelling || typeof value === "object" ? known : undefined;
}

function moveIntoScene(update: Loose): void {
  const meta = has(update, "meta") ? update.meta : {};
  const told = OF_THE_SCENE.filter((key) => typeof update[key] === "string");
  if (!isRecord(meta) || !told.length) return;
  update.meta = { ...Object.fromEntries(told.map((key) => [key, update[key]])), ...meta };
  for (const key of told) delete update[key];
}

const renamed = (row: unknown, names: Readonly<Record<string, string>>): void => {
  if (!isRecord(row)) return;
  for (const [said, name] of Object.entries(names)) {
    if (row[said] !== undefined && row[name] === undefined) row[name] = row[said];
  }
};

function nameParts({ combat, companions, newItems }: Loose): void {
  const fight = isRecord(combat) ? combat : {};
  for (const row of [...listOf(fight.damage), ...listOf(fight.heal)]) {
    renamed(row, { damage: "amount", hp: "amount", target: "name" });
  }
  for (const row of listOf(companions)) renamed(row, { race: "species" });
  for (const row of listOf(newItems)) {
    renamed(row, { item: "name", type: "category", description: "desc" });
  }
}

/** Gives the keys of an update the names that the app knows, in place. */
export function nameKeys(update: Loose, isHero = false): void {
  for (const [key, value] of Object.entries(update)) {
    const name = (UPDATE_ORDER as readonly string[]).includes(key) ? key : meant(key, value);
    if (!name || name === key || has(update, name)) continue;
    update[name] = value;
    delete update[key];
  }
  if (!isHero) moveIntoScene(update);
  nameParts(update);
  if (isHero || !isRecord(update.heroes)) return;
  for (const hero of Object.values(update.heroes).filter(isRecord)) nameKeys(hero, true);
}
