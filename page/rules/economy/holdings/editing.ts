/*
 * Turns what was typed into forms into changes of a settlement's record, or into new records in
 * the shapes that the rules for figures and construction read. Details, stats and damage are
 * written straight into the record handed in, while a new resource or building definition is only
 * returned, so the caller has to store it or start the work with it.
 */
import { safeKey } from "../../../basics/data";
import { clamp, num } from "../../../basics/numbers";
import { slugged } from "../../../basics/texts";
import type { Building, Holdings, HoldingsStats, Resource } from "../../../campaign/record";
import type { BuildingDefinition } from "./catalogue";
import { isAtWork, STAT_KEYS } from "./figures";

/* What the player's forms write. An empty number box counts as 0. */

export type HoldingsDetails = Partial<
  Record<"name" | "type", string> & Record<"population" | keyof HoldingsStats, number | null>
>;

export function changeHoldings(holdings: Holdings, changed: HoldingsDetails): void {
  holdings.name = changed.name ?? holdings.name;
  holdings.type = changed.type ?? holdings.type;
  // A field that is absent stays as it was, whereas null is an emptied box and writes 0.
  if (changed.population !== undefined) {
    holdings.population = Math.max(0, num(changed.population));
  }
  for (const key of STAT_KEYS) {
    const value = changed[key];
    if (value !== undefined) {
      // Spreading also works where the record has no stats yet.
      holdings.stats = { ...holdings.stats, [key]: clamp(num(value), 0, 100) };
    }
  }
}

export type ResourceForm = Record<"name" | "unit", string> & { qty: number | null };

/** Its key is made of its first name and stays, whatever it is called later. */
export const newResource = ({ name, unit, qty }: ResourceForm): Resource => ({
  key: slugged(name, "resource"),
  name,
  qty: num(qty),
  unit,
});

export function toggleDamage(building: Building): void {
  building.status = isAtWork(building) ? "Damaged" : "Operational";
}

export type CustomBuilding = Record<"name" | "produces" | "desc", string> &
  Record<"cost" | "wood" | "stone" | "days" | "upkeep" | "housing" | "amount", number | null>;

/** A building of the player's own, to start construction with. */
export function customBuilding(given: CustomBuilding): BuildingDefinition {
  const res = { wood: num(given.wood), stone: num(given.stone) };
  // A typed "constructor" comes out as "Constructor", which no longer meets the property every
  // plain object inherits.
  const key = safeKey(given.produces.trim().toLowerCase());
  const amount = num(given.amount);
  // Only the days are raised to a least value; a fraction or a negative price passes through and
  // is refused when construction starts.
  return {
    kind: given.name,
    cost: num(given.cost),
    res: Object.fromEntries(Object.entries(res).filter(([, needed]) => needed)),
    days: Math.max(1, num(given.days)),
    upkeep: num(given.upkeep),
    housing: num(given.housing),
    desc: given.desc,
    ...(key && amount && { produces: { [key]: amount } }),
  };
}
