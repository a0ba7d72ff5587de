/*
 * Runs one day of a settlement and its guild, and returns the lines that tell the player about it.
 * The figures are worked out once at the start and passed to every step, so no step sees what
 * another changed in them. Steps change the holdings directly, while gold goes through book, which
 * reports whether the money has to wait. Moving the clock is left to the caller.
 */
import { num, round } from "../../../basics/numbers";
import { seqId } from "../../../campaign/figures/ids";
import type { ConstructionProject, HeroView, Holdings } from "../../../campaign/record";
import { guildDay } from "../guild/day";
import type { Chance } from "../guild/returning";
import { book } from "../holdings/books";
import { type HoldingsInfo, holdingsInfo, levelOf, resourceOf } from "../holdings/figures";

/** A settlement grows while it has food for more than so many days. */
const FOOD_DAYS = 3;
/**
 * Share of the population that arrives on a day of growth: 12 people give 0.48, rounded up to one.
 */
const GROWTH = 0.04;
/**
 * Morale lost on a day when the food runs short.
 */
const HUNGER = 5;

const capital = (word: string): string => word.charAt(0).toUpperCase() + word.slice(1);

function produce(state: HeroView, holdings: Holdings, { prod }: HoldingsInfo): string[] {
  return Object.entries(prod).map(([key, sum]) => {
    const amount = round(sum);
    if (key === "gold") {
      const desc = `${holdings.name}: daily income`;
      const entry = { category: "Holdings income", desc, change: amount };
      // Money that book reports as pending is told differently, so the line doesn't claim that it
      // was received.
      const isPending = book(state, "holdings", entry);
      return `+${amount} gp income${isPending ? " pending owner assignment" : ""}`;
    }
    let resource = resourceOf(holdings, key);
    // A product without a store gets one on its first day, at the end of the list.
    if (!resource) {
      resource = { key, name: capital(key), qty: 0, unit: "loads" };
      holdings.resources.push(resource);
    }
    resource.qty = round(num(resource.qty) + sum);
    return `+${amount} ${resource.name.toLowerCase()}`;
  });
}

function payUpkeep(state: HeroView, { name }: Holdings, { upkeep }: HoldingsInfo): string[] {
  // A settlement without upkeep gets neither an entry nor a line.
  if (!upkeep) return [];
  const entry = { category: "Upkeep", desc: `${name}: daily upkeep`, change: -upkeep };
  const isPending = book(state, "holdings", entry);
  return [isPending ? `${upkeep} gp upkeep unpaid` : `−${upkeep} gp upkeep`];
}

function eatFood(holdings: Holdings, { eat }: HoldingsInfo): string[] {
  const food = resourceOf(holdings, "food");
  if (!food || !eat) return [];
  // May fall below zero, which marks a hungry day; the store itself stops at zero. With 5 in store
  // and 8 to eat, left is −3, the store 0 and morale drops.
  const left = round(num(food.qty) - eat);
  food.qty = Math.max(0, left);
  if (left >= 0) return [`−${eat} food eaten`];
  const morale = Math.max(0, num(holdings.stats?.morale) - HUNGER);
  holdings.stats = { ...holdings.stats, morale };
  return ["Not enough food — morale falls"];
}

function grow(holdings: Holdings, { eat, housing }: HoldingsInfo): string[] {
  const food = resourceOf(holdings, "food");
  const population = num(holdings.population);
  // Judged after the day's meal, and exactly three days' food isn't enough: where 2 are eaten a
  // day, more than 6 must remain.
  const hasFood = !!food && food.qty > FOOD_DAYS * eat;
  if (holdings.type !== "town" || !hasFood || population >= housing) return [];
  const more = Math.max(1, Math.ceil(population * GROWTH));
  // Housing caps the arrivals, so the line may tell fewer than the growth rate gives.
  holdings.population = Math.min(housing, population + more);
  return [`+${round(holdings.population - population)} settlers arrive`];
}

/** The work is done: a building stands, or has gained a level. */
function finish(
  { buildings }: Holdings,
  { uid, name, upgradeOf, template }: ConstructionProject,
): string[] {
  if (upgradeOf) {
    const building = buildings.find(({ id }) => id === upgradeOf);
    // The building to be upgraded may be gone by now; the project still ends, without a level or a
    // line.
    if (!building) return [];
    building.level = levelOf(building) + 1;
    return [`${building.name} upgraded to level ${building.level}`];
  }
  const ids = buildings.map(({ id }) => id);
  const made = { id: seqId(ids, "BLD"), name, level: 1, status: "Operational", notes: "" };
  // The template comes last, so its values win over the defaults above; a uid is added only when
  // the project has one.
  buildings.push({ ...made, ...(uid && { uid }), ...template });
  return [`${name} completed!`];
}

function construct(holdings: Holdings, today: number): string[] {
  const lines: string[] = [];
  for (const project of holdings.projects) {
    // Completed projects stay listed for a while and must not be counted up or finished again.
    if (project.status !== "Building") continue;
    project.daysDone = num(project.daysDone) + 1;
    if (project.daysDone < num(project.daysReq)) continue;
    project.status = "Complete";
    project.doneDay = today;
    lines.push(...finish(holdings, project));
  }
  // What was finished today is shown until the next day ends.
  holdings.projects = holdings.projects.filter(
    ({ status, doneDay }) => status !== "Complete" || doneDay === undefined || doneDay >= today,
  );
  return lines;
}

/**
 * The order of the steps counts. The day's harvest comes in before the meal, growth looks at what
 * the meal left, and construction runs last.
 */
function holdingsDay(state: HeroView, holdings: Holdings, figures: HoldingsInfo): string[] {
  return [
    ...produce(state, holdings, figures),
    ...payUpkeep(state, holdings, figures),
    ...eatFood(holdings, figures),
    ...grow(holdings, figures),
    ...construct(holdings, num(state.meta.day)),
  ];
}

/** One day of the settlement and of the guild. The clock runs it for each midnight it passes. */
export function dayTick(state: HeroView, chance: Chance = Math.random): string[] {
  const { holdings } = state;
  // The figures of the morning serve the whole day: what is finished today works tomorrow.
  const figures = holdings && holdingsInfo(state);
  const lines = figures ? holdingsDay(state, holdings, figures) : [];
  // The guild's day also runs without a settlement, then with no figures. It gets the same list
  // and adds its lines after those of the settlement.
  guildDay(state, lines, figures, chance);
  return lines;
}
