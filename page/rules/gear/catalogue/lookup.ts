import { folded, literally } from "../../../basics/texts";
import { everyStart, itself, remembering } from "../words";
import { ALIASES, OUTFITS } from "./aliases";
import { ARMOR } from "./armor";
import type { CatalogueRow } from "./row";
import { SUPPLIES } from "./supplies";
import { WEAPONS } from "./weapons";

/** What the rules know of armor, weapons, ammunition and common gear. */
export const CATALOG: readonly CatalogueRow[] = [...ARMOR, ...WEAPONS, ...SUPPLIES];

export interface Known {
  base: CatalogueRow;
  /** The magic bonus in the name, 0 to 3. */
  plus: number;
  /** The name only looks like that of the row. */
  guessed: boolean;
}

/** A name as it is compared: the British spelling and hyphens make no difference. */
const compared = (name: string): string =>
  folded(name)
    .replaceAll("’", "'")
    .replace(/\barmour/g, "armor")
    .replace(/[\s-]+/g, " ");

const spaced = (text: string): string => text.replace(/\s+/g, " ").trim();

const byName = new Map<string, CatalogueRow>();
for (const row of CATALOG) {
  const name = compared(row.name);
  byName.set(name, row);
  // "Studded leather" and "plate" say enough.
  if (name.endsWith(" armor")) byName.set(name.slice(0, -" armor".length), row);
}

/** Rows by the pattern of each name that may stand inside a longer one. */
const patterns = new Map<string, CatalogueRow>();
for (const row of CATALOG)
  patterns.set(`${literally(compared(row.name)).replace(/s$/, "")}s?`, row);
for (const [name, words] of ALIASES) {
  for (const word of words) patterns.set(word, byName.get(compared(name))!);
}
const CONTAINED = everyStart([...patterns.keys()]);
const rowOf = remembering((words: string): CatalogueRow => {
  const found = [...patterns].find(([pattern]) => new RegExp(`^(?:${pattern})$`).test(words));
  return found![1];
});

/** The longest name of the catalogue's, or everyday word for one, within the name. */
function containedIn(text: string): CatalogueRow | undefined {
  let longest = "";
  for (const [, words = ""] of itself(text).matchAll(CONTAINED)) {
    // What a name ends with is what the thing is.
    if (words.length >= longest.length) longest = words;
  }
  return longest ? rowOf(longest) : undefined;
}

const BONUS = /\+ ?([1-3])\b/;

function find(name: string): Known | undefined {
  const text = compared(name);
  if (!text) return undefined;
  const plus = Number(BONUS.exec(text)?.[1] ?? 0);
  const plain = spaced(text.replace(BONUS, " "));
  const bare = spaced(plain.replace(/\b(?:of|the)\b.*/, "").replace(/[^a-z' ]/g, " "));
  const exact = byName.get(plain) ?? byName.get(bare);
  if (exact) return { base: exact, plus, guessed: false };
  const base =
    containedIn(plain) ?? byName.get(compared(OUTFITS.find(([, re]) => re.test(plain))?.[0] ?? ""));
  return base && { base, plus, guessed: compared(base.name) !== bare };
}

/** The catalogue's row for a name; nothing for a thing that it doesn't know. */
export const lookup = remembering(find);
