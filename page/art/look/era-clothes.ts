/*
 * Turns a free class text into clothes in two ways. `classIn` finds a class name that leads to
 * that class's own outfit, while `eraClothes` sorts the text into one of three groups and looks up
 * the era's set. An era without a set yields an empty object, which leaves the class's outfit
 * standing.
 */
import type { Era } from "./eras";
import type { Look } from "./look";

/** What each class wears; the first one named in a class text counts. */
export const CLASS_CLOTHES: Readonly<Record<string, string>> = {
  barbarian: "fur",
  bard: "tunic",
  cleric: "chain",
  druid: "cloak",
  fighter: "plate",
  monk: "tunic",
  paladin: "plate",
  ranger: "leather",
  rogue: "leather",
  sorcerer: "robe",
  warlock: "cloak",
  wizard: "robe",
};

const CLASSES = Object.keys(CLASS_CLOTHES);

/**
 * Tries the names in the table's order, not the text's: "Wizard / Bard" gives "bard". A text that
 * names no class gives undefined.
 */
export function classIn(className: string): string | undefined {
  const text = className.toLowerCase();
  return CLASSES.find((name) => text.includes(name));
}

type Group = "warrior" | "scout" | "other";

/**
 * A warrior's class wins wherever it stands, so "Rogue / Fighter" is a warrior. Empty and unknown
 * texts are "other".
 */
function groupOf(className: string): Group {
  if (/barbarian|fighter|paladin/i.test(className)) return "warrior";
  return /ranger|rogue|monk/i.test(className) ? "scout" : "other";
}

type Clothes = Partial<Pick<Look, "outfitStyle" | "head" | "gear" | "bg">>;

/** Heroes of other eras without a look of their own; in the Middle Ages the class decides. */
const CLOTHES: Partial<Record<Era, Record<Group, Clothes>>> = {
  prehistoric: {
    warrior: { outfitStyle: "fur", gear: ["teeth"], bg: "cave" },
    scout: { outfitStyle: "hide", head: "headband", bg: "cave" },
    other: { outfitStyle: "hide", gear: ["teeth"], bg: "cave" },
  },
  ancient: {
    warrior: { outfitStyle: "cuirass", bg: "temple" },
    scout: { outfitStyle: "tunic", bg: "temple" },
    other: { outfitStyle: "toga", bg: "temple" },
  },
  sail: {
    warrior: { outfitStyle: "sailor", head: "bandana", bg: "ship" },
    scout: { outfitStyle: "waistcoat", gear: ["neckerchief"], bg: "ship" },
    other: { outfitStyle: "captain", bg: "ship" },
  },
  industrial: {
    warrior: { outfitStyle: "greatcoat", bg: "frontier" },
    scout: { outfitStyle: "duster", head: "cowboy", bg: "frontier" },
    other: { outfitStyle: "waistcoat", bg: "frontier" },
  },
  modern: {
    warrior: { outfitStyle: "fatigues", gear: ["carrier"], bg: "battlefield" },
    scout: { outfitStyle: "jacket", bg: "city" },
    other: { outfitStyle: "hoodie", bg: "city" },
  },
};

/**
 * Copies the gear, so that changing a look's list can't change the shared table. Without gear the
 * key is left out, as an undefined one would overwrite the default's empty list when spread.
 */
export function eraClothes(era: Era, className: string): Clothes {
  const clothes = CLOTHES[era]?.[groupOf(className)];
  return { ...clothes, ...(clothes?.gear && { gear: [...clothes.gear] }) };
}
