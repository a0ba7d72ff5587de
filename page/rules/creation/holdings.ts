/*
 * Builds the settlement or base that a campaign begins with. A seed chosen by type gives the
 * default name, population and stock, and the rest is the same for both: tier 0, fixed stats and
 * empty lists.
 */
import type { Holdings, Resource } from "../../campaign/record";

/** The names of the tiers, tier 0 first. */
export const HOLDING_TIERS = {
  town: ["Camp", "Hamlet", "Village", "Town", "City"],
  base: ["Outpost", "Guild hall", "Stronghold", "Keep", "Fortress"],
} as const satisfies Record<string, readonly string[]>;

export type HoldingsType = keyof typeof HOLDING_TIERS;

/**
 * Both stocks need the same four keys, since the resource list below reads each of them from
 * whichever seed was taken.
 */
const SEEDS = {
  town: {
    name: "New settlement",
    population: 12,
    stock: { food: 40, wood: 30, stone: 15, ore: 0 },
  },
  base: { name: "Guild base", population: 0, stock: { food: 40, wood: 40, stone: 30, ore: 5 } },
};

/** A settlement or base with enough in store for a first building or two. */
export function newHoldings(type: string, name = ""): Holdings {
  // Any type other than "base" takes the town's seed.
  const seed = type === "base" ? SEEDS.base : SEEDS.town;
  const resource = (key: keyof typeof seed.stock, label: string, unit = "loads"): Resource => ({
    key,
    name: label,
    qty: seed.stock[key],
    unit,
  });
  return {
    type,
    name: name || seed.name,
    tier: 0,
    population: seed.population,
    stats: { prosperity: 20, safety: 30, morale: 50, renown: 5 },
    resources: [
      resource("food", "Food", "rations"),
      resource("wood", "Wood"),
      resource("stone", "Stone"),
      resource("ore", "Ore"),
    ],
    buildings: [],
    projects: [],
    log: [],
  };
}
