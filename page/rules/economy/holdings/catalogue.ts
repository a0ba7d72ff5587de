/*
 * Lists what a town and a guild's base can build, with the price, the days of work, the upkeep and
 * what each building gives. Entries are written in short form through row, grouped by type in
 * CATALOG and picked by catalogueOf. Nothing here is changed at run time or depends on a campaign;
 * the gains take effect where other rules read them.
 */
import type { BuildingGains } from "../../../campaign/record";

/** Resource key to an amount. */
type Stores = Readonly<Record<string, number>>;

/** What a settlement pays at once, in gold pieces and from its stores. */
export interface Price {
  cost: number;
  res?: Stores;
}

/** What construction starts from. An upgrade names its building, a new one its kind. */
export interface BuildingDefinition extends Price, BuildingGains {
  name?: string;
  days: number;
  /** What it does, in words. */
  desc?: string;
}

/**
 * A row must have a kind and a description, both of which a plain definition may lack.
 */
export type CatalogueRow = BuildingDefinition & Required<Pick<BuildingDefinition, "kind" | "desc">>;

/** Gold pieces and days to build it, then gold pieces a day. */
type Terms = readonly [cost: number, days: number, upkeep: number];

/**
 * Farm, for example, becomes cost 30, days 4, upkeep 0.5, wood 8 from the stores and food 6 under
 * produces. The gains are spread last, so an upkeep given there would replace the one from the
 * terms.
 */
const row = (
  kind: string,
  [cost, days, upkeep]: Terms,
  res: Stores,
  desc: string,
  gains: BuildingGains,
): CatalogueRow => ({ kind, cost, res, days, upkeep, desc, ...gains });

/**
 * Lumber camp takes nothing from the stores, so a town without wood can still start one, and the
 * wood for the other works can follow. Gold is not netted against upkeep here: Market has 4 under
 * produces and 1 as upkeep.
 */
const TOWN: readonly CatalogueRow[] = [
  row("Cottages", [40, 3, 0], { wood: 10 }, "Homes for ten more settlers.", {
    housing: 10,
    stats: { morale: 2 },
  }),
  row("Farm", [30, 4, 0.5], { wood: 8 }, "Feeds the town.", { produces: { food: 6 } }),
  row("Lumber camp", [25, 3, 0.5], {}, "Steady timber.", { produces: { wood: 3 } }),
  row("Quarry", [40, 5, 1], { wood: 5 }, "Cut stone for bigger works.", { produces: { stone: 2 } }),
  row("Mine", [80, 7, 2], { wood: 10, stone: 5 }, "Ore for smiths and armories.", {
    produces: { ore: 2 },
  }),
  row("Market", [100, 6, 1], { wood: 10, stone: 10 }, "Trade brings coin.", {
    produces: { gold: 4 },
    stats: { prosperity: 10 },
  }),
  row("Tavern", [60, 4, 1], { wood: 12 }, "Rumors, ale and good cheer.", {
    produces: { gold: 2 },
    stats: { morale: 10 },
  }),
  row("Smithy", [70, 5, 1], { wood: 6, stone: 6 }, "Tools and weapons for the town.", {
    stats: { prosperity: 5, safety: 3 },
  }),
  row("Granary", [50, 4, 0.5], { wood: 10 }, "Less spoilage, safer winters.", {
    produces: { food: 1 },
    stats: { morale: 2 },
  }),
  row("Watchtower", [45, 4, 1], { wood: 8, stone: 6 }, "See trouble coming.", {
    stats: { safety: 10 },
  }),
  row("Palisade", [90, 8, 0.5], { wood: 30 }, "A wooden wall around the town.", {
    stats: { safety: 20 },
  }),
  row("Shrine", [70, 6, 1], { stone: 10 }, "Faith and comfort.", { stats: { morale: 10 } }),
  row("Well", [15, 2, 0], { stone: 4 }, "Clean water.", { stats: { morale: 3 } }),
];

/**
 * Only these rows carry mission, train, heal and fast, which the guild's days and missions use.
 * Mission bonuses add up: Armory and War room give 3. Some descriptions repeat numbers kept
 * elsewhere, such as the 10 XP of TRAINING_XP, so both must change together. Watchtower, Palisade,
 * Lumber camp and Farm have the same terms as in the town's list but are separate entries. No row
 * produces stone or ore, though several ask for them.
 */
const BASE: readonly CatalogueRow[] = [
  row(
    "Great hall",
    [120, 8, 2],
    { wood: 20, stone: 15 },
    "The heart of the guild: meetings, feasts, a place to sleep.",
    { housing: 6, stats: { renown: 10, morale: 5 } },
  ),
  row("Barracks", [60, 5, 1], { wood: 15 }, "Bunks for ten members.", { housing: 10 }),
  row(
    "Armory",
    [80, 5, 1],
    { wood: 8, stone: 10, ore: 2 },
    "Store and issue gear. +1 to mission rolls.",
    { stats: { safety: 5 }, mission: 1 },
  ),
  row("Training yard", [50, 4, 1], { wood: 10 }, "Members at the base gain 10 XP a day.", {
    stats: { morale: 5 },
    train: true,
  }),
  row("Forge", [70, 5, 1], { stone: 8, ore: 2 }, "Repair and craft the guild's gear.", {
    stats: { prosperity: 5 },
  }),
  row("Infirmary", [60, 4, 1], { wood: 8 }, "Injured members recover twice as fast.", {
    heal: true,
  }),
  row("Vault", [90, 6, 0.5], { stone: 15, ore: 3 }, "Keeps the treasury safe.", {
    stats: { safety: 10 },
  }),
  row("War room", [75, 4, 1], { wood: 10 }, "Plan properly. +2 to mission rolls.", { mission: 2 }),
  row("Mess hall", [40, 3, 1], { wood: 8 }, "Hot meals keep spirits up.", { stats: { morale: 8 } }),
  row("Stables", [55, 4, 1], { wood: 12 }, "Missions take one day less.", { fast: true }),
  row("Watchtower", [45, 4, 1], { wood: 8, stone: 6 }, "See trouble coming.", {
    stats: { safety: 10 },
  }),
  row("Palisade", [90, 8, 0.5], { wood: 30 }, "Walls around the base.", { stats: { safety: 20 } }),
  row("Lumber camp", [25, 3, 0.5], {}, "Steady timber.", { produces: { wood: 3 } }),
  row("Farm", [30, 4, 0.5], { wood: 8 }, "Feeds the guild.", { produces: { food: 6 } }),
];

/** What each type of holdings can build, in the order in which it is offered. */
export const CATALOG = { town: TOWN, base: BASE } as const;

/** Whatever isn't a guild's base builds as a town does. */
export const catalogueOf = (type: string): readonly CatalogueRow[] =>
  type === "base" ? CATALOG.base : CATALOG.town;
