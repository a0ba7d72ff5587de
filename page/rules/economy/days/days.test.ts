/*
 * Checks what a day does to a town or a guild's base: food, growth, building, training and money.
 * Some tests call dayTick directly and see a single day without the clock moving; others go
 * through endDay, advance or a reply, where the clock runs the days. The month tests rebuild gold,
 * goods and settlers from the lines a day reports and compare them with the state, so an amount
 * that is booked but not told, or told but not booked, makes them fail.
 */
import { afterEach, beforeEach, expect, test } from "vitest";
import { seededRandom } from "../../../../tests/fixtures/random";
import { plain } from "../../../basics/markup";
import { round } from "../../../basics/numbers";
import { advance } from "../../../campaign/figures/clock";
import { derive } from "../../../campaign/figures/derive";
import { setState } from "../../../campaign/live/open";
import { migrate } from "../../../campaign/migrate";
import { TW } from "../../../tw";
import { core } from "../../core";
import { post } from "../ventures/books";
import { dailyChange } from "../ventures/daily";
import { add, blank } from "../ventures/records";
import "../../party";
import { sendGuildMission } from "../guild/missions";
import { newMember, recruit } from "../guild/roster";
import { catalogueOf } from "../holdings/catalogue";
import { canAfford, startConstruction, upgradeFor } from "../holdings/construction";
import { toggleDamage } from "../holdings/editing";
import { resourceOf } from "../holdings/figures";
import { built, member, type Ruled, ruled } from "../holdings/samples";
import "./index";
import { endDay } from "./end-day";
import { dayTick } from "./tick";

// The month tests put a seeded tick in this place, so the plain one is restored before each test.
beforeEach(() => {
  TW.dayTick = dayTick;
});

afterEach(() => {});

const food = (state: Ruled): number => resourceOf(state.holdings, "food")!.qty;

// Each row changes a fresh town with 100 gold, and the lines of one tick must match in full and in
// order.
test.each<[what: string, change: (state: Ruled) => void, lines: string[]]>([
  ["12 people eat 2", () => {}, ["−2 food eaten", "+1 settlers arrive"]],
  [
    "the last free bed",
    ({ holdings }) => {
      // Growth would be 44 × 0.04 = 1.76, rounded up to 2, but there is one bed left, so one
      // settler comes.
      holdings.buildings = [built("town", "Cottages", { level: 3 })];
      holdings.population = 44;
    },
    ["−8 food eaten", "+1 settlers arrive"],
  ],
  [
    "an empty town draws people",
    ({ holdings }) => {
      // Four percent of nobody is zero; the minimum of one settler lets the town start again.
      holdings.population = 0;
    },
    ["+1 settlers arrive"],
  ],
  [
    "without a store of food nobody eats or comes",
    ({ holdings }) => {
      // With no food entry at all, eating is skipped without a loss of morale, and growth needs
      // food on hand.
      holdings.resources = [];
    },
    [],
  ],
  [
    "a guild's base doesn't grow",
    ({ holdings, guild }) => {
      // Members eat here, but only the type "town" grows.
      holdings.type = "base";
      guild.members = [member("1")];
    },
    ["−1 food eaten"],
  ],
  [
    "a product without a store gets one",
    ({ holdings }) => {
      // Amounts rise with the level: 0.1 × 3 ale, 3 × 3 gold and 1 × 3 upkeep. The ale entry is
      // created by the tick itself.
      holdings.resources = [];
      const alehouse = { id: "BLD-001", name: "Alehouse", status: "Operational" };
      holdings.buildings = [{ ...alehouse, produces: { ale: 0.1, gold: 3 }, level: 3, upkeep: 1 }];
    },
    ["+0.3 ale", "+9 gp income", "−3 gp upkeep"],
  ],
])("a day: %s", (_, change, lines) => {
  const state = ruled("town", 100);
  change(state);
  expect(dayTick(state)).toEqual(lines);
});

test("hunger costs morale, never more food than there is", () => {
  const state = ruled("base", 0);
  state.guild.members = Array.from({ length: 8 }, (_, at) => member(`${at}`));
  resourceOf(state.holdings, "food")!.qty = 5;
  // The first hungry day takes 5 from morale, 8 to 3; the second would lead to −2 and stops at 0.
  // The other stats stay as they are.
  state.holdings.stats.morale = 8;
  expect(dayTick(state)).toEqual(["Not enough food — morale falls"]);
  expect([food(state), state.holdings.stats.morale]).toEqual([0, 3]);
  dayTick(state);
  expect([food(state), state.holdings.stats]).toEqual([
    0,
    { prosperity: 20, safety: 30, morale: 0, renown: 5 },
  ]);
});

test("a farm of four days feeds from the day after it stands, and is listed one day longer", () => {
  const state = ruled("town", 100);
  const { holdings, meta } = state;
  const farm = catalogueOf("town").find(({ kind }) => kind === "Farm")!;
  startConstruction(state, farm);
  const days: unknown[] = [];
  // A direct tick doesn't move the clock, so the loop advances the day itself. The day matters
  // because finished projects are dropped by comparing it with their doneDay.
  for (; meta.day < 15; meta.day++) {
    const lines = dayTick(state);
    const [project] = holdings.projects;
    days.push([lines.includes("+6 food"), project && `${project.daysDone} ${project.status}`]);
  }
  // The fourth tick completes the farm after that day's goods were already made. The fifth brings
  // the first 6 food and drops the project from the list.
  expect(days).toEqual([
    [false, "1 Building"],
    [false, "2 Building"],
    [false, "3 Building"],
    [false, "4 Complete"],
    [true, undefined],
  ]);
  expect(holdings.buildings).toMatchObject([
    built("town", "Farm", { id: "BLD-001", notes: "", effect: "Feeds the town." }),
  ]);
  // The building must be an object of its own: emptying its goods may not empty those of the
  // catalogue entry it came from.
  holdings.buildings[0]!.produces = {};
  expect(farm.produces).toEqual({ food: 6 });
});

test("a guild's new yard trains nobody on the day it is finished", () => {
  const state = ruled("base", 100);
  state.guild.members = [member("1")];
  // One day of work, so the first tick finishes the yard. Its training counts from the second
  // tick, because the figures are taken before construction.
  startConstruction(state, { kind: "Yard", cost: 0, days: 1, train: true });
  dayTick(state);
  expect(state.guild.members[0]!.xp).toBeUndefined();
  dayTick(state);
  expect(state.guild.members[0]!.xp).toBe(10);
});

test("money that a venture can't take or pay yet is told as such", () => {
  const state = ruled("town", 0, "Market");
  state.guild.members = [member("1", { wage: 2 })];
  const owned = { books: "shared", owner: "H-009" } as const;
  // Both the settlement and the guild get shared books under an owner, so their money goes through
  // a venture instead of straight to the ledger.
  for (const link of ["holdings", "guild"] as const) {
    add(state, blank(state, { name: link, link, ...owned }));
  }
  expect(dayTick(state)).toEqual([
    "+4 gp income pending owner assignment",
    "1 gp upkeep unpaid",
    "−2 food eaten",
    "+1 settlers arrive",
    "2 gp wages unpaid",
  ]);
  // What can't be booked waits as accruals: 4 income and −1 upkeep with the settlement, −2 wages
  // with the guild. The ledger stays empty.
  expect(
    state.ventures!.map(({ moduleAccruals }) => moduleAccruals.map(({ change }) => change)),
  ).toEqual([[4, -1], [-2]]);
  expect(state.ledger).toEqual([]);
});

// The three times lie at different distances from the next morning: 1440, 481 and 1920 minutes.
// Each way crosses exactly one midnight, so one day is ticked.
test.each([
  ["8:00 a.m.", 1],
  ["11:59 p.m.", 1],
  ["0:00", 1],
])("a day that ends at %s ends once, in the next morning", (time, ticks) => {
  const state = ruled("town", 10);
  state.meta.time = time;
  const heron = add(state, blank(state, { name: "The Heron" }));
  // The savings give the venture something to pay its rent of 3 from.
  post(state, heron, { desc: "Savings", change: 50 });
  dailyChange(state, heron, { name: "Rent", change: -3 });
  const lines = endDay(state);
  expect(lines).toEqual(["−2 food eaten", "+1 settlers arrive", "The Heron: -3 gp rent"]);
  expect(state.meta).toMatchObject({ day: 11, time: "8:00 a.m." });
  expect(state.holdings.log).toEqual([{ day: 10, text: "−2 food eaten · +1 settlers arrive" }]);
  // The day's end is noted under day 10, but the books are settled after the clock has moved and
  // so fall on day 11.
  expect(state.journal.map(({ k, day }) => [k, day])).toEqual([
    ["Day 10 ends", 10],
    ["Daily books settled", 11],
  ]);
  expect(state.holdings.log).toHaveLength(ticks);
});

test("a clock that can't be read ends no day", () => {
  const state = ruled("town", 10);
  state.meta.time = "25:00";
  expect(() => endDay(state)).toThrow("Correct the campaign clock first.");
});

/** What the lines of a day say about gold and goods: "+6 food", "−4.5 gp upkeep". */
function tally(lines: readonly string[], sums: Record<string, number>): void {
  for (const line of lines) {
    // Takes a signed amount at the start of a line or after a bracket. The minus is the
    // typographic one the lines use, not a hyphen. A line such as "1 gp upkeep unpaid" has no sign
    // and is passed over, as no money moved.
    const [, sign, amount, what] =
      /(?:^|\()([+−])([\d.]+) (gp|food|wood|stone|ore|settlers)\b/.exec(line) ?? [];
    if (what) sums[what] = round((sums[what] ?? 0) + Number(amount) * (sign === "+" ? 1 : -1));
  }
}

/** A month of days as a player reads them: what the lines tell is what the books hold. */
function playMonth(
  state: Ruled,
  seed: number,
  morning: (random: ReturnType<typeof seededRandom>) => void,
): void {
  // One seeded source drives both the morning's choices and the chances of the day, so a seed
  // fixes the whole month.
  const random = seededRandom(seed);
  TW.dayTick = (one) => dayTick(one, random);
  const { holdings } = state;
  // The count starts from the real state and from then on changes only by what the mornings take
  // and the lines tell.
  const sums: Record<string, number> = { gp: derive(state).gold };
  for (const { key, qty } of holdings.resources) sums[key] = qty;
  sums.settlers = holdings.population;
  for (let day = 0; day < 30; day++) {
    const [gold, before] = [derive(state).gold, holdings.resources.map(({ qty }) => qty)];
    morning(random);
    // What the morning's construction took.
    sums.gp = round(sums.gp! + derive(state).gold - gold);
    // Stores are matched by position with the amounts noted before the morning, so a morning may
    // not reorder the list or add to it.
    for (const [at, { key, qty }] of holdings.resources.entries()) {
      sums[key] = round(sums[key]! + qty - before[at]!);
    }
    const lines = endDay(state);
    tally(lines, sums);
    // The hunger line gives no amount; it means that the store was eaten empty.
    if (lines.includes("Not enough food — morale falls")) sums.food = 0;
    const held = Object.fromEntries(holdings.resources.map(({ key, qty }) => [key, qty]));
    // The seed is given as the message, so a failure names the month to replay.
    expect(
      { ...held, gp: derive(state).gold, settlers: holdings.population },
      `seed ${seed}`,
    ).toEqual(sums);
    expect(Math.min(...Object.values(held))).toBeGreaterThanOrEqual(0);
  }
  // Thirty days after day 10, with each day ending at eight.
  expect(state.meta).toMatchObject({ day: 40, time: "8:00 a.m." });
}

// Every work begun must end up as a building level or still be under way. That would catch a
// project that is lost or finished twice.
test.each([1, 2, 3, 4, 5])("a lord's month adds up (seed %d)", (seed) => {
  const state = ruled("town", 600);
  const { holdings } = state;
  let works = 0;
  playMonth(state, seed, (random) => {
    const row = random.pick(catalogueOf("town"));
    const building = holdings.buildings.length ? random.pick(holdings.buildings) : undefined;
    const upgrade = building && upgradeFor(holdings, building);
    // A building whose upgrade is still running isn't given a second one.
    const isFree = !holdings.projects.some(
      ({ upgradeOf, status }) => upgradeOf === building?.id && status === "Building",
    );
    if (random.below(4) === 0 && building) toggleDamage(building);
    // Work starts only where canAfford comes back empty, first for an upgrade, otherwise for a new
    // building from the catalogue.
    if (random.below(2) && building && upgrade && isFree && !canAfford(state, upgrade.price)) {
      startConstruction(state, upgrade.definition, building.id);
      works++;
    } else if (!canAfford(state, row)) {
      startConstruction(state, row);
      works++;
    }
  });
  // A new building counts as level 1 and each upgrade adds one. A building at level 3 with one
  // project open makes 3 + 1 = 4 works.
  const levels = holdings.buildings.reduce((sum, { level }) => sum + level!, 0);
  const underWay = holdings.projects.filter(({ status }) => status === "Building").length;
  expect(levels + underWay).toBe(works);
  // Guards against a month in which hardly anything was built and the sum above would prove
  // little.
  expect(works).toBeGreaterThan(4);
});

test.each([1, 2, 3, 4, 5])("a guildmaster's month adds up (seed %d)", (seed) => {
  const state = ruled("base", 400, "Great hall", "Farm", "Infirmary", "Armory", "Stables");
  const { guild, ledger } = state;
  const words = { difficulty: ["Easy", "Moderate", "Hard", "Deadly"] } as const;
  playMonth(state, seed, (random) => {
    // The guild grows by one recruit each morning up to nine members, with wages of 0, 0.5, 1 or
    // 1.5.
    if (guild.members.length < 9) {
      const wage = random.below(4) / 2;
      recruit(state, { ...newMember(guild), name: `Recruit ${guild.members.length}`, wage });
    }
    const ready = guild.members.filter(({ status }) => status === "Ready").slice(0, 3);
    // Up to three ready members leave on about half of the mornings; the rest of the time they
    // stay.
    if (!ready.length || random.below(2)) return;
    const terms = { days: 1 + random.below(5), reward: random.below(40), xp: 10 };
    const difficulty = random.pick(words.difficulty);
    const members = ready.map(({ id }) => id);
    sendGuildMission(state, { title: "Patrol", members, difficulty, ...terms });
  });
  const won = guild.missions.filter(({ status }) => status === "Succeeded");
  const rewards = ledger.filter(({ category }) => category === "Mission reward");
  const sum = (amounts: readonly number[]): number => amounts.reduce((all, one) => all + one, 0);
  // Only missions that succeeded may have paid, and each its agreed reward once.
  expect(sum(rewards.map(({ change }) => change))).toBe(sum(won.map(({ reward }) => reward)));
  // Each member of a successful mission earns its 10 xp: two wins with three members each make 60.
  expect(sum(guild.members.map(({ xp }) => xp!))).toBe(
    10 * sum(won.map(({ members }) => members.length)),
  );
  // Nobody is lost on the way: who is away is on a mission that is under way.
  const away = guild.members.filter(({ status }) => status === "On mission").map(({ id }) => id);
  const active = guild.missions.filter(({ status }) => status === "Active");
  // Comparing the sorted ids also catches a member who is on two missions at once, which a mere
  // count could miss.
  expect(away.sort()).toEqual(active.flatMap(({ members }) => members).sort());
});

test("a reply's night passes for the town too, and who joins from the guild is its member", () => {
  const state = ruled("town", 100, "Market");
  state.guild.members = [member("1", { name: "Corvin Ashe", wage: 1 })];
  setState(migrate(state));
  // A snapshot as text, which later changes to the live state can't touch; it is compared again
  // after the undo.
  const record = (): string => {
    const { holdings, guild, ledger, journal, party, meta } = core.get();
    return JSON.stringify([holdings, guild, ledger, journal, party, meta.day, meta.time]);
  };
  const before = record();
  // 1440 minutes are one full day, so exactly one midnight passes.
  const reply = { time: { advanceMinutes: 1440 }, companions: [{ name: "Corvin Ashe" }] };
  core.commitUpdate(core.previewUpdate(reply).next, "GM: They left in the morning.");
  const { holdings, guild, party, ledger } = core.get();
  expect(holdings!.log).toMatchObject([{ day: 10, text: expect.stringMatching(/^\+4 gp income/) }]);
  // The market's income and upkeep, then the member's wage: all of one night.
  expect(ledger.map(({ change }) => change)).toEqual([4, -1, -1]);
  expect(party!.heroes[1]).toMatchObject({ id: guild!.members[0]!.inParty, memberId: "1" });
  // One undo has to take back the whole reply: the clock, the town, the money and the new
  // companion.
  core.undo();
  expect(record()).toBe(before);
});

test("a jump of a year lives through every day of it", () => {
  const state = ruled("town", 100, "Farm", "Market");
  // 525,600 minutes are 365 days, so day 10 becomes day 375. Two ledger entries a day make 730,
  // with 2.5 gold left over daily, while the settlement's log holds just 60 entries.
  advance(state, 525_600);
  expect(state.meta.day).toBe(375);
  expect(state.ledger).toHaveLength(730);
  expect(derive(state).gold).toBe(100 + 365 * 2.5);
  expect(state.holdings.log).toHaveLength(60);
});

test("a reply that lets days pass tells what was built and what became of the money", () => {
  const state = ruled("town", 100, "Market");
  // The building is paid for before the reply, so its price isn't part of the sum told: five days
  // at 4 − 1 gold make 15.
  startConstruction(state, catalogueOf("town").find(({ kind }) => kind === "Cottages")!);
  const told = core.applyUpdate(state, { time: { advanceMinutes: 5 * 1440 } });
  expect(told.map(({ text }) => plain(text))).toEqual([
    "Clock advanced to Day 15, 8:00 a.m.",
    "Cottages completed!",
    "+15 gp — Wages, upkeep and income since Day 10",
  ]);
});
