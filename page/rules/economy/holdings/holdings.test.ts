/*
 * Checks a settlement from its computed figures through the price of a building to the start of
 * the work, and then what the forms write. Each test takes a fresh campaign from the samples, sets
 * the few values it is about and calls the rules directly. Refusals matter as much as results: a
 * construction that is turned down must leave the ledger as it was. The expected numbers rest on
 * the catalogue and on the starting values of a new settlement, so a change to either shows up
 * here.
 */
import { afterEach, expect, test } from "vitest";
import { derive } from "../../../campaign/figures/derive";
import type { Building, Holdings } from "../../../campaign/record";
import { post } from "../ventures/books";
import { add, blank } from "../ventures/records";
import { type BuildingDefinition, catalogueOf } from "./catalogue";
import { canAfford, startConstruction, upgradeFor } from "./construction";
import { changeHoldings, customBuilding, newResource } from "./editing";
import { changePerDay, type HoldingsInfo, holdingsInfo } from "./figures";
import { built, member, ruled } from "./samples";

afterEach(() => {});

/**
 * The figures are partial because they are compared with toMatchObject: a row names only what it
 * is about.
 */
type Case = [what: string, type: string, buildings: Building[], figures: Partial<HoldingsInfo>];

const damaged = { status: "Damaged" };

// A farm gives 6 food for 0.5 gp, hence 12 and 1 at level 2. In the second row two buildings work,
// and floor(2 / 3) = 0 is the first tier; counting the damaged hall would make it 3 / 3 = 1. The
// armory's bonus stays 1 at level 3, since missions ignore levels.
test.each<Case>([
  [
    "levels multiply",
    "town",
    [built("town", "Farm", { level: 2 })],
    { prod: { food: 12 }, upkeep: 1 },
  ],
  [
    "a damaged hall is worth nothing, and counts for no tier",
    "base",
    [built("base", "Great hall", damaged), built("base", "Vault"), built("base", "Forge")],
    { housing: 4, upkeep: 1.5, tierName: "Outpost" },
  ],
  [
    "beds of the base itself, of a hall of level 2 and of a barracks",
    "base",
    [built("base", "Great hall", { level: 2 }), built("base", "Barracks")],
    { housing: 26 },
  ],
  [
    "no level adds to what serves the guild",
    "base",
    [built("base", "Armory", { level: 3 }), built("base", "Stables")],
    { missionBonus: 1, fast: true, heal: false, train: false },
  ],
])("figures: %s", (_, type, buildings, figures) => {
  const state = ruled(type, 0);
  // The rows bring whole buildings with level and status, so they replace the list instead of
  // being named to the sample by kind.
  state.holdings.buildings = buildings;
  expect(holdingsInfo(state)).toMatchObject(figures);
});

// The palisade gives 20 safety a level, so 80 at level 4, which the base value lifts to the cap of
// 100. With the base values deleted the 80 stands alone, and morale, which no building here adds
// to, falls to 0.
test("no figure passes 100, and a record without its base values still has figures", () => {
  const state = ruled("town", 0);
  state.holdings.buildings = [built("town", "Palisade", { level: 4 })];
  expect(holdingsInfo(state).stats).toMatchObject({ safety: 100, morale: 50 });
  delete (state.holdings as Partial<Holdings>).stats;
  expect(holdingsInfo(state).stats).toMatchObject({ safety: 80, morale: 0 });
});

// The sizes sit exactly on the thresholds, which are inclusive, and 14 is one below the first. A
// town eats a sixth of its people rounded up: 40 / 6 gives 7, and 400 / 6 gives 67.
test.each([
  [14, "Camp", 3],
  [15, "Hamlet", 3],
  [40, "Village", 7],
  [120, "Town", 20],
  [400, "City", 67],
])("a town of %d people is a %s and eats %d", (population, tierName, eat) => {
  const state = ruled("town", 0);
  state.holdings.population = population;
  expect(holdingsInfo(state)).toMatchObject({ people: population, tierName, eat });
});

// The population of 99 is ignored, because a base counts the guild's members instead. Two of the
// three remain and eat 2 of the farm's 6 food, leaving 4 a day; wood is neither made nor eaten.
test("a base feeds and houses whoever has not left the guild", () => {
  const state = ruled("base", 0, "Farm");
  state.holdings.population = 99;
  state.guild.members = [member("1"), member("2", { status: "Departed" }), member("3")];
  const figures = holdingsInfo(state);
  expect(figures).toMatchObject({ people: 2, eat: 2 });
  expect([changePerDay(figures, "food"), changePerDay(figures, "wood")]).toEqual([4, 0]);
});

// The rows follow the order of the checks: unusable amounts come first, then gold, then the first
// resource that falls short. A resource the settlement has never held counts as 0, and the last
// row may spend everything to the last stone.
test.each([
  [{ cost: 120 }, "Needs 120 gp in the settlement treasury / owner’s stored purse"],
  [{ cost: 20, res: { wood: 30, stone: 16 } }, "Needs 16 stone"],
  [{ cost: 20, res: { mithril: 1 } }, "Needs 1 mithril"],
  [{ cost: Number.NaN }, "Costs must be finite and nonnegative."],
  [{ cost: 1, res: { wood: -5 } }, "Costs must be finite and nonnegative."],
  [{ cost: 100, res: { wood: 30, stone: 15 } }, ""],
])("with 100 gp, 30 wood and 15 stone, %o can't be paid: %j", (price, reason) => {
  expect(canAfford(ruled("town", 100), price)).toBe(reason);
});

// The venture linked to the holdings holds −5 gp, yet a cost of 0 never asks for its balance. The
// same goes for shared books whose owner, H-009, is not in the campaign: only a cost of 1 reaches
// the refusal, which comes back as text instead of being thrown.
test("what is free needs nothing of a treasury in debt, nor of one without an owner", () => {
  const state = ruled("town", 0);
  const books = add(state, blank(state, { name: "Osier Lock", link: "holdings" }));
  post(state, books, { desc: "Old debts", change: -5 });
  expect(canAfford(state, { cost: 0, res: { wood: 30 } })).toBe("");
  Object.assign(books, { books: "shared", owner: "H-009" });
  expect(canAfford(state, { cost: 0 })).toBe("");
  expect(canAfford(state, { cost: 1 })).toBe("Choose a current owner for Osier Lock.");
});

const farm = catalogueOf("town").find(({ kind }) => kind === "Farm")!;

// No venture is linked here, so the 30 gp leave the hero's stored gold, 100 to 70, and 8 of the 30
// wood go too. toEqual passes over undefined keys, so the gains that a farm lacks need no mention.
test("construction is paid at once: in gold, from the stores, and told", () => {
  const state = ruled("town", 100);
  const project = startConstruction(state, farm);
  expect(project).toMatchObject({ id: "PRJ-001", name: "Farm", daysReq: 4, started: 10 });
  expect(project.template).toEqual({
    kind: "Farm",
    upkeep: 0.5,
    produces: { food: 6 },
    effect: "Feeds the town.",
  });
  expect(derive(state).purse).toMatchObject({ carried: 0, forge: 70 });
  expect(state.ledger).toMatchObject([
    { category: "Construction", desc: "Osier Lock: Farm", change: -30, purse: "forge" },
  ]);
  expect(state.holdings.resources[1]).toMatchObject({ key: "wood", qty: 22 });
  expect(state.holdings.log).toEqual([{ day: 10, text: "Construction started: Farm" }]);
});

// Level 2 doubles the farm's 30 gp and 8 wood but not its 4 days. The library is not found in the
// catalogue and falls back to 50 gp and 3 days, so level 3 costs 150 gp.
test("an upgrade costs as much for every level; a building of the player's own has its price", () => {
  const state = ruled("town", 1000, "Farm");
  const [first] = state.holdings.buildings as [Building];
  const { definition, price } = upgradeFor(state.holdings, first);
  expect(price).toEqual({ cost: 60, res: { wood: 16 } });
  expect(startConstruction(state, definition, first.id)).toMatchObject({
    name: "Farm → level 2",
    upgradeOf: "Farm",
    template: null,
    daysReq: 4,
  });
  expect(() => startConstruction(state, definition, first.id)).toThrow("already being upgraded");
  const library = { id: "BLD-009", name: "Library", kind: "Library", level: 2, status: "" };
  expect(upgradeFor(state.holdings, library)).toMatchObject({
    level: 3,
    price: { cost: 150, res: {} },
    definition: { days: 3, name: "Library" },
  });
});

test.each<[Partial<BuildingDefinition>, string]>([
  [{ kind: "" }, "Name the building and use 1–365 whole construction days."],
  [{ days: 2.5 }, "Name the building and use 1–365 whole construction days."],
  [{ days: 400 }, "Name the building and use 1–365 whole construction days."],
  [{ upkeep: -1 }, "Building production, housing and upkeep must be nonnegative numbers."],
  [
    { produces: { ale: -1 } },
    "Building production, housing and upkeep must be nonnegative numbers.",
  ],
  [{ res: { wood: Number.NaN } }, "Costs must be finite and nonnegative."],
])("%o can't be built", (fault, refusal) => {
  // With 1000 gp at hand, the refusal can only come from the altered definition.
  const state = ruled("town", 1000);
  expect(() => startConstruction(state, { ...farm, ...fault })).toThrow(refusal);
  // Every check runs before the first booking, so a refused building has cost nothing.
  expect(state.ledger).toEqual([]);
  expect(() => startConstruction(state, undefined)).toThrow("Choose an existing settlement");
});

test("what a player types becomes a building and a store that load again", () => {
  const typed = { name: "Alehouse", produces: " Constructor ", desc: "Ale." };
  // Null stands for an empty box: the cost becomes 0 but the days become 1, the least that
  // construction accepts. Wood at 0 is left out of the price altogether.
  const numbers = {
    cost: null,
    wood: 0,
    stone: 4,
    days: null,
    upkeep: 1,
    housing: null,
    amount: 2,
  };
  expect(customBuilding({ ...typed, ...numbers })).toEqual({
    kind: "Alehouse",
    cost: 0,
    res: { stone: 4 },
    days: 1,
    upkeep: 1,
    housing: 0,
    desc: "Ale.",
    produces: { Constructor: 2 },
  });
  expect(newResource({ name: "Iron Ore", qty: null, unit: "loads" })).toEqual({
    key: "iron-ore",
    name: "Iron Ore",
    qty: 0,
    unit: "loads",
  });
});

test("of the details only what was changed is written, and within its limits", () => {
  const { holdings } = ruled("town", 0);
  // Null empties safety to 0, while prosperity and renown are not given and keep their values.
  changeHoldings(holdings, { morale: 130, safety: null, population: -4 });
  expect(holdings).toMatchObject({ name: "Osier Lock", type: "town", population: 0 });
  expect(holdings.stats).toEqual({ prosperity: 20, safety: 0, morale: 100, renown: 5 });
});
