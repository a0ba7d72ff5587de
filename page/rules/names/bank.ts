/*
 * Merges the tables of all cultures into one record and says which of them each era draws on. The
 * keys of the merged record become CultureName, so a misspelt culture in ERA fails the type check.
 * The lists stay raw strings here; whoever needs single names passes them through namesIn.
 */
import { ANCIENT } from "./ancient";
import type { Culture } from "./culture";
import { FAR_REALMS } from "./far-realms";
import { INDUSTRIAL } from "./industrial";
import { MEDIEVAL } from "./medieval";
import { MODERN } from "./modern";
import { PEOPLES } from "./peoples";
import { SAIL } from "./sail";

/**
 * Keys have to be unique across the seven tables: with the same key in two of them, the later
 * spread would silently replace the earlier culture.
 */
const cultures = {
  ...MEDIEVAL,
  ...FAR_REALMS,
  ...PEOPLES,
  ...ANCIENT,
  ...SAIL,
  ...INDUSTRIAL,
  ...MODERN,
} satisfies Record<string, Culture>;

export type CultureName = keyof typeof cultures;

/**
 * The same object under a wider type: every entry counts as a full Culture, so callers may read
 * `sur`, `by` or `pat` even where a culture leaves them out.
 */
export const CULTURES: Readonly<Record<CultureName, Culture>> = cultures;

/** The peoples that only the medieval era knows. */
export const SPECIES = Object.keys(PEOPLES) as CultureName[];

/** Where the names of an era come from; a culture that stands there twice is asked more often. */
export const ERA: Readonly<Record<string, readonly CultureName[]>> = {
  prehistoric: ["stone"],
  ancient: ["hellas", "rome", "kemet", "akkad"],
  medieval: [
    "vale",
    "north",
    "isles",
    "marches",
    "sunward",
    "river",
    "sands",
    "steppe",
    "jade",
    "eastisles",
    "savanna",
  ],
  sail: ["colonial", "lusitania", "lowland", "creole", "sunward", "isles", "river"],
  industrial: ["victorian", "victorian", "isles", "marches", "sunward"],
  modern: ["modern"],
};

/**
 * Splitting comes before "_" turns into a blank, or `of_the_Khar_Us` would fall into four names.
 * The filter drops the empty pieces that the line breaks at both ends of a list leave. A missing
 * list counts as empty, so an optional `sur` or `by` can be passed straight in.
 */
export const namesIn = (list = ""): string[] =>
  list
    .split(/\s+/)
    .filter(Boolean)
    .map((name) => name.replaceAll("_", " "));
