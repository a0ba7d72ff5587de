import type { Item } from "../../campaign/record";

/** The two reserves of a hero: how long a full one lasts, what a serving restores, its words. */
export const SUPPLIES = {
  food: {
    minutes: 24 * 60,
    serving: 50,
    name: "Food",
    portion: "food",
    journal: "Food reserves",
    act: "eat",
    done: "Ate",
  },
  water: {
    minutes: 12 * 60,
    serving: 25,
    name: "Water",
    portion: "clean-water",
    journal: "Hydration reserves",
    act: "drink",
    done: "Drank",
  },
} as const;

export type Supply = keyof typeof SUPPLIES;

/** What one unit of an item is a serving of. */
export type SupplyKind = Supply | "none";

const KINDS: readonly SupplyKind[] = ["food", "water", "none"];

/** The first row that knows the name decides: spoiled rations are no food. */
const NAMES: readonly (readonly [SupplyKind, RegExp])[] = [
  ["none", /\b(?:empty|dirty|tainted|poisoned|spoiled|rotten|salt ?water)\b/i],
  [
    "water",
    /\b(?:(?:clean|drinking|potable|bottled) water|water (?:portion|serving)s?)\b|^\s*water\s*$/i,
  ],
  [
    "food",
    /\b(?:rations?|bread|biscuits?|jerky|cooked meat|dried fruit|canned food|food (?:portion|serving)s?|trail mix)\b/i,
  ],
];

/** The player's own choice for the item, or else what its name says. */
export function kind({ name, survivalKind }: Pick<Item, "name" | "survivalKind">): SupplyKind {
  const chosen = KINDS.find((one) => one === survivalKind);
  return chosen ?? NAMES.find(([, words]) => words.test(name))?.[0] ?? "none";
}

/**
 * What a hero eats of: the campaign's rations when that id is food in this hero's bag, else the
 * first food there. Each hero has ids of their own, and another's rations may be one's arrows.
 */
export function rationOf<Carried extends Pick<Item, "id" | "name" | "survivalKind">>(
  items: readonly Carried[],
  usual: string,
): Carried | undefined {
  const isFood = (item: Carried): boolean => kind(item) === "food";
  return items.find((item) => item.id === usual && isFood(item)) ?? items.find(isFood);
}
