/*
 * Gives the pounds of one unit of an item, from its own figure or else from a guess by words. The
 * table is searched from the top and the first fitting row ends the search, so narrow rows must
 * stand above broad ones: "Wolf pelt" gets 10 from the row for large beasts before the plain pelt
 * row could say 4, and "Rabbit pelt" gets 0.25.
 */
import { isNumeric } from "../../basics/numbers";
import type { Item } from "../../campaign/record";
import { remembering } from "./words";

/** Any of the words, whole. */
const any = (words: string): RegExp => new RegExp(`\\b(?:${words})\\b`, "i");
/** A word, and later in the name one that begins with another. */
const then = (words: string, later: string): RegExp =>
  new RegExp(`\\b(?:${words})\\b.*\\b(?:${later})`, "i");

/** Pounds of one unit of what the catalogue doesn't know; the first row that fits decides. */
const GUESS: readonly (readonly [pounds: number, name: RegExp])[] = [
  [100, then("deer|elk|boar|stag|bear", "carcass")],
  [100, then("carcass", "(?:deer|elk|boar|stag)\\b")],
  [40, then("goat|sheep|wolf", "carcass")],
  [2, any("grouse|bird|pheasant|duck|chicken|hen|pigeon|quail")],
  [3, /\b(?:rabbit|hare|squirrel)\b(?!.*(?:hide|pelt|tail|foot))/i],
  [10, any("carcass")],
  [0.25, then("rabbit|squirrel|rat", "hide|pelt|skin")],
  [0.25, any("tails?|whiskers?")],
  [10, then("deer|bear|boar|cow|ox|wolf", "(?:hide|pelt|skin)\\b")],
  [4, any("hide|pelt|skin|fur")],
  [
    0.1,
    any(
      "ammunition|coins?|key|ring|receipt|page|deed|writ|ticket|earring|seal|needle|button|gem|pearl|tooth|teeth|feather|scrap|note|letter|chit|strip|sheets?|paper|parchment|map|sketch|card|token|badge|whistle|bracelet|necklace|amulet|charm|pendant|chalk|charcoal|seeds?|hooks?|lures?|fly|flies|beads?",
    ),
  ],
  [
    0.5,
    any(
      "pouch|purse|vial|bottle|flask|potion|candle|herbs?|berries|onions|greens|mushrooms?|bait|worms?|tinder|thread|twine|cord|line|bandage|soap",
    ),
  ],
  [2, any("fish|trout|perch|bass|pike|salmon|carp|eel|catfish|minnow")],
  [1, any("bread|cheese|meat|steak|sausage|jerky|apple|ration|meal")],
  [1, any("stones?|rocks?|pebbles?")],
  [5, any("firewood|logs?|kindling")],
  [2, any("sapling|stick|staff|pole|rod")],
  [1, any("packet|bundle|parcel|package")],
  [3, any("book|tome|journal|ledger")],
  [3, any("cloak|coat|clothes|clothing|boots|hat|gloves|tunic|robe|dress")],
  [3, any("lute|flute|drum|fiddle|horn|instrument")],
  [3, any("club|hammer|axe|sword|mace|spear")],
  [1, any("knife|dagger")],
  [2, any("lantern|lamp|torch|tools?|kit")],
  [3, any("nets?")],
  [25, any("chest|crate|barrel|cask")],
  [2, any("sack|bag|backpack|pack")],
];

/**
 * Pounds for a text that fits no row, such as "Rope Other".
 */
const USUAL = 1;

/**
 * The text is name and category together, so "Arrows Ammunition" weighs 0.1 through its category.
 * Answers are remembered by that text, which works only while a guess depends on nothing else.
 */
const guessed = remembering((text) => GUESS.find(([, name]) => name.test(text))?.[0] ?? USUAL);

/** Pounds of one unit, by the name alone. */
export const guessWeight = ({ name, category }: Pick<Item, "name" | "category">): number =>
  guessed(`${name} ${category}`);

/** Pounds of one unit. */
export function weightOf(item: Item): number {
  // A numeric weight on the item wins, and Number also turns one written as text into a number.
  // The guess isn't stored on the item, so a renamed item without a weight is guessed anew.
  return isNumeric(item.weight) ? Number(item.weight) : guessWeight(item);
}
