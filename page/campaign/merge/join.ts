import { isRecord, type Loose, own } from "../../basics/data";
import { joinedOrder, namedRows, nameIn } from "./rows";
import { isSame, type Versions } from "./versions";

/** Fields that mean something only as a whole. */
const WHOLE = new Set(["combat", "deathSaves", "clock", "told", "sessionMark"]);
/** What the program keeps for itself: nobody misses the other side's. */
const SILENT = new Set(["savedAt", "sessionMark", "told", "tokens", "active", "format", "created"]);

/** The fields that a player knows by another name than the record does. */
const WORDS: Readonly<Record<string, string>> = {
  guide: "campaign guide",
  hp: "hit points",
  ac: "armor class",
  combat: "the fight",
  clock: "day and time",
  goldCarried: "carried gold",
  nextAction: "next step",
  v: "text",
};

/** A used amount and its limit: each is known by what holds them. */
const POOL = new Set(["cur", "max"]);

const wordsFor = (key: string): string =>
  own(WORDS, key) ?? key.replace(/(?<=[a-z])(?=[A-Z])/g, " ").toLowerCase();

/** How a player calls the record that something belongs to. */
export function labelOf(row: Loose): string {
  const { bundle } = row;
  const hero = isRecord(bundle) && isRecord(bundle.character) ? bundle.character : row;
  const name = [hero.name, row.k, row.objective].find((one) => typeof one === "string" && one);
  return name ? String(name) : "";
}

/**
 * Makes one value of two: what either side changed holds, field by field and row by row. What had
 * to give way, because both had changed the same, is told to `lose` in words for the player.
 */
export function joining(lose: (what: string) => void) {
  function join({ before, first, second }: Versions, key: string, whose: string): unknown {
    if (isSame(first, second) || isSame(second, before)) return first;
    if (isSame(first, before)) return second;
    // Changed by one and taken out by the other: what was written stays.
    if (first === undefined || second === undefined) return first ?? second;
    if (!WHOLE.has(key)) {
      if (isRecord(first) && isRecord(second)) {
        return joinRecords({ before: isRecord(before) ? before : {}, first, second }, whose, key);
      }
      if (isList(first) && isList(second)) {
        return joinLists({ before: isList(before) ? before : [], first, second }, key, whose);
      }
    }
    if (!SILENT.has(key)) lose(whose ? `${wordsFor(key)} (${whose})` : wordsFor(key));
    return first;
  }

  function joinRecords({ before, first, second }: Versions<Loose>, whose = "", name = ""): Loose {
    const joined: Loose = {};
    for (const key of new Set([...Object.keys(first), ...Object.keys(second)])) {
      const versions = { before: before[key], first: first[key], second: second[key] };
      const value = join(versions, POOL.has(key) ? name : key, whose);
      if (value !== undefined) joined[key] = value;
    }
    const { cur, max } = joined;
    if (typeof cur === "number" && typeof max === "number") joined.cur = Math.min(cur, max);
    return joined;
  }

  function joinLists(lists: Versions<unknown[]>, key: string, whose: string): unknown[] {
    const name = nameIn(lists);
    const before = namedRows(lists.before, name);
    const first = namedRows(lists.first, name);
    const second = namedRows(lists.second, name);
    return joinedOrder({ before, first, second }).flatMap((id) => {
      const versions = { before: before.get(id), first: first.get(id), second: second.get(id) };
      const row = versions.first ?? versions.second;
      const value = join(versions, key, (isRecord(row) && labelOf(row)) || whose);
      return value === undefined ? [] : [value];
    });
  }

  return { join, joinRecords };
}

/** Numbers in a row are one value, such as a place on the map. */
const isList = (value: unknown): value is unknown[] =>
  Array.isArray(value) && value.every((row) => isRecord(row) || typeof row === "string");
