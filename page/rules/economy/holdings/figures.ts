import { clamp, num, round } from "../../../basics/numbers";
import type {
  Building,
  HeroView,
  Holdings,
  HoldingsStats,
  Resource,
} from "../../../campaign/record";
import { HOLDING_TIERS } from "../../creation/holdings";
import { activeMembers } from "../guild/members";

export const STAT_KEYS = ["prosperity", "safety", "morale", "renown"] as const;

/** Everything that is computed from a settlement's record, and never stored. */
export interface HoldingsInfo {
  /** With what the buildings add, 0 to 100. */
  stats: HoldingsStats;
  /** How many people have room. */
  housing: number;
  /** Resource key to the amount a day, as the keys first occur among the buildings. */
  prod: Readonly<Record<string, number>>;
  /** Gold pieces a day. */
  upkeep: number;
  people: number;
  /** Food a day. */
  eat: number;
  tierName: string;
  /** What the base adds to the rolls of missions. */
  missionBonus: number;
  train: boolean;
  heal: boolean;
  fast: boolean;
}

export const isBase = ({ type }: Pick<Holdings, "type">): boolean => type === "base";

export const levelOf = ({ level }: Pick<Building, "level">): number => Math.max(1, num(level));

/** A damaged building does nothing and costs nothing. */
export const isAtWork = ({ status }: Pick<Building, "status">): boolean => status !== "Damaged";

/** Two of the same key are the player's doing: the first one counts. */
export const resourceOf = (holdings: Holdings | undefined, key: string): Resource | undefined =>
  holdings?.resources.find((resource) => resource.key === key);

/** From so many people on a town is a hamlet, a village, a town, a city. */
const TOWN_SIZES = [15, 40, 120, 400];
const BUILDINGS_A_TIER = 3;

function tierName(holdings: Holdings, atWork: number, people: number): string {
  const { town, base } = HOLDING_TIERS;
  if (!isBase(holdings)) return town[TOWN_SIZES.filter((least) => people >= least).length]!;
  return base[Math.min(base.length - 1, Math.floor(atWork / BUILDINGS_A_TIER))]!;
}

function production(buildings: readonly Building[]): Record<string, number> {
  // No prototype: a player may call a product by any name, "constructor" too.
  const sums: Record<string, number> = Object.create(null);
  for (const building of buildings) {
    for (const [key, amount] of Object.entries(building.produces ?? {})) {
      if (num(amount)) sums[key] = (sums[key] ?? 0) + num(amount) * levelOf(building);
    }
  }
  return sums;
}

/** The figures of a campaign that has holdings. */
export function holdingsInfo({ holdings, guild }: HeroView): HoldingsInfo {
  if (!holdings) throw new Error("This campaign has no holdings.");
  const working = holdings.buildings.filter(isAtWork);
  const sum = (gain: (building: Building) => unknown): number =>
    working.reduce((total, building) => total + num(gain(building)) * levelOf(building), 0);
  const stat = (key: keyof HoldingsStats): number =>
    clamp(num(holdings.stats?.[key]) + sum(({ stats }) => stats?.[key]), 0, 100);
  const people = isBase(holdings) ? activeMembers(guild).length : num(holdings.population);
  return {
    stats: {
      prosperity: stat("prosperity"),
      safety: stat("safety"),
      morale: stat("morale"),
      renown: stat("renown"),
    },
    housing: (isBase(holdings) ? 4 : 15) + sum(({ housing }) => housing),
    prod: production(working),
    upkeep: round(sum(({ upkeep }) => upkeep)),
    people,
    eat: isBase(holdings) ? people : Math.ceil(people / 6),
    tierName: tierName(holdings, working.length, people),
    missionBonus: working.reduce((total, { mission }) => total + num(mission), 0),
    train: working.some(({ train }) => train),
    heal: working.some(({ heal }) => heal),
    fast: working.some(({ fast }) => fast),
  };
}

/** How much more or less there is of a resource after a day. */
export const changePerDay = (
  { prod, eat }: Pick<HoldingsInfo, "prod" | "eat">,
  key: string,
): number => round((prod[key] ?? 0) - (key === "food" ? eat : 0));
