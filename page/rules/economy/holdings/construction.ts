import { clone } from "../../../basics/data";
import { num, round } from "../../../basics/numbers";
import { Refusal } from "../../../basics/refusal";
import { seqId } from "../../../campaign/figures/ids";
import { coins } from "../../../campaign/figures/money";
import { newUid } from "../../../campaign/library/uid";
import type { Building, ConstructionProject, HeroView, Holdings } from "../../../campaign/record";
import { book, funds, isAmount } from "./books";
import { type BuildingDefinition, catalogueOf, type Price } from "./catalogue";
import { levelOf, resourceOf } from "./figures";

const MOST_DAYS = 365;

/** Why the gold can't be paid; a venture without an owner says so itself. */
function goldIssue(state: HeroView, cost: number): string {
  try {
    const needs = `Needs ${coins(cost)} in the settlement treasury / owner’s stored purse`;
    return funds(state, "holdings") < cost ? needs : "";
  } catch (error) {
    if (error instanceof Refusal) return error.message;
    throw error;
  }
}

/** Why the settlement can't pay that now; empty when it can. */
export function canAfford(state: HeroView, { cost, res = {} }: Price): string {
  if (![cost, ...Object.values(res)].every(isAmount))
    return "Costs must be finite and nonnegative.";
  // What is free needs nothing of a treasury in debt.
  const issue = cost > 0 && goldIssue(state, cost);
  if (issue) return issue;
  const missing = Object.entries(res).find(
    ([key, amount]) => amount > 0 && num(resourceOf(state.holdings, key)?.qty) < amount,
  );
  return missing ? `Needs ${missing[1]} ${missing[0]}` : "";
}

/** Every level costs as much again. */
export function priceAt({ cost, res = {} }: Price, level: number): Required<Price> {
  // What is no amount stays as it is: it is refused, where a rounded one would be free.
  const times = (amount: number): number => (isAmount(amount) ? round(amount * level) : amount);
  const amounts = Object.entries(res).map(([key, amount]) => [key, times(amount)]);
  return { cost: times(cost), res: Object.fromEntries(amounts) };
}

export interface Upgrade {
  definition: BuildingDefinition;
  level: number;
  price: Required<Price>;
}

/** What the next level of a building takes. */
export function upgradeFor({ type }: Pick<Holdings, "type">, building: Building): Upgrade {
  const known = catalogueOf(type).find(({ kind }) => kind === building.kind);
  const definition = { ...(known ?? { cost: 50, days: 3 }), name: building.name };
  const level = levelOf(building) + 1;
  return { definition, level, price: priceAt(definition, level) };
}

/** The building that is to gain a level, unless it is gone or gains one already. */
function toUpgrade({ buildings, projects }: Holdings, id: string): Building {
  const building = buildings.find((one) => one.id === id);
  const isUnderWay = projects.some((one) => one.upgradeOf === id && one.status === "Building");
  if (!building || isUnderWay) {
    throw new Refusal("This building is missing or already being upgraded.");
  }
  return building;
}

function assertSound({ kind, name, days, upkeep, housing, produces }: BuildingDefinition): void {
  if (!(kind || name) || !Number.isInteger(days) || days < 1 || days > MOST_DAYS) {
    throw new Refusal("Name the building and use 1–365 whole construction days.");
  }
  const gains = [upkeep ?? 0, housing ?? 0, ...Object.values(produces ?? {})];
  if (!gains.every(isAmount)) {
    throw new Refusal("Building production, housing and upkeep must be nonnegative numbers.");
  }
}

/** A copy, so that no building ever changes the catalogue; what the definition lacks is absent. */
function templateOf(definition: BuildingDefinition): ConstructionProject["template"] {
  const { kind, upkeep, produces, housing, stats, desc, mission, train, heal, fast } = definition;
  return clone({
    kind,
    upkeep,
    produces,
    housing,
    stats,
    effect: desc,
    mission,
    train,
    heal,
    fast,
  });
}

/** Pays for a new building, or for the next level of one, and begins the work. */
export function startConstruction(
  state: HeroView,
  definition: BuildingDefinition | undefined,
  upgradeOf: string | null = null,
): ConstructionProject {
  const { holdings, meta } = state;
  if (!holdings || !definition) throw new Refusal("Choose an existing settlement and building.");
  const building = upgradeOf ? toUpgrade(holdings, upgradeOf) : undefined;
  const level = building ? levelOf(building) + 1 : 1;
  assertSound(definition);
  const price = priceAt(definition, level);
  const issue = canAfford(state, price);
  if (issue) throw new Refusal(issue);
  const { kind, name = kind } = definition;
  const title = building ? `${definition.name || building.name} → level ${level}` : kind || name;
  if (price.cost) {
    const desc = `${holdings.name}: ${title}`;
    book(state, "holdings", { category: "Construction", desc, change: -price.cost });
  }
  for (const [key, amount] of Object.entries(price.res)) {
    const resource = resourceOf(holdings, key);
    if (resource) resource.qty = round(num(resource.qty) - amount);
  }
  const project: ConstructionProject = {
    id: seqId(
      holdings.projects.map(({ id }) => id),
      "PRJ",
    ),
    uid: newUid(),
    name: title!,
    upgradeOf: building?.id ?? null,
    template: building ? null : templateOf(definition),
    daysReq: definition.days,
    daysDone: 0,
    status: "Building",
    started: meta.day,
  };
  holdings.projects.push(project);
  holdings.log.unshift({ day: meta.day, text: `Construction started: ${title}` });
  return project;
}
