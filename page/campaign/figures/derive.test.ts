/*
 * Feeds small campaigns with known logs and tables to derive and compares the figures with sums
 * done by hand. Their state comes from campaign(), which puts in a fixed level table after
 * migrating, so the XP thresholds are known. The last test opens a campaign as well, since it is
 * about when figures are kept.
 */
import { expect, test } from "vitest";
import type { Loose } from "../../basics/data";
import { get, open, setState, touched } from "../live/open";
import { migrate } from "../migrate";
import { smallSave } from "../migrate/samples";
import type { CampaignState, LedgerEntry } from "../record";
import { derive } from "./derive";
import { normTrack } from "./tracks";

const LEVELS = [0, 300, 900, 2700, 6500].map((xp, index) => ({ level: index + 1, xp }));

function campaign(parts: Loose = {}): CampaignState {
  const state = migrate(smallSave(parts));
  state.progression.charLevels = LEVELS;
  return state;
}

const spent = (...changes: number[]): Partial<LedgerEntry>[] =>
  changes.map((change) => ({ change }));

test("each row of the ledger knows the gold after it", () => {
  const state = campaign({ ledger: spent(-2.5, 10.25) });
  const { ledger, gold } = derive(state);
  expect([ledger.map((row) => row.balance), gold]).toEqual([[12.5, 22.75], 22.75]);
  // The balance belongs to the copied row alone; a derived figure must not end up in the stored
  // entry.
  expect(state.ledger[0]).not.toHaveProperty("balance");
  expect(derive(campaign()).gold).toBe(15);
});

// Gold is 15 + 7.75 = 22.75: a pocket of 30 is cut down to that, and one of 5 leaves 17.75 at the
// forge. After −19 the gold is −4, and the debt falls on the forge, not on the pocket.
test.each([
  [30, [7.75], { carried: 22.75, forge: 0 }],
  [5, [7.75], { carried: 5, forge: 17.75 }],
  [30, [-19], { carried: 0, forge: -4 }],
])("%d gp in the pocket after a change of %o", (goldCarried, changes, purse) => {
  const state = campaign({ ledger: spent(...changes) });
  state.meta.goldCarried = goldCarried;
  const cache = { id: "", site: "", day: 1, time: "", items: [], notes: "" };
  state.caches = [
    { ...cache, gold: 2.5, open: true },
    { ...cache, gold: 9, open: false },
  ];
  expect(derive(state).purse).toEqual({ ...purse, cache: 2.5 });
});

test("what is on hand is the sum of an item's events", () => {
  const state = campaign({
    items: [
      { id: "EQ-001", name: "Rope", reserved: 1 },
      { id: "MT-001", name: "Iron" },
    ],
    itemNames: { "EQ-001": "Old rope", "EQ-009": "Bread" },
    materialLog: [
      { itemId: "EQ-001", qty: 5 },
      { itemId: "EQ-001", qty: -2 },
      { itemId: "", qty: 9 },
      { itemId: "EQ-001", qty: -3.5 },
      { itemId: "MT-001", qty: 0.1 },
      { itemId: "MT-001", qty: 0.2 },
      { itemId: "constructor", qty: 1 },
    ],
  });
  const figures = derive(state);
  // Rope is 5 − 2 − 3.5 = −0.5, and −1.5 less the one reserved. The row without an item id is left
  // out, and 0.1 + 0.2 is rounded to three places.
  expect(figures.onHand).toEqual({ "EQ-001": -0.5, "MT-001": 0.3, constructor: 1 });
  expect(figures.negatives).toMatchObject([{ id: "EQ-001", onHand: -0.5, available: -1.5 }]);
  expect(figures.res).toEqual({ iron: 0.3, charcoal: 0, food: 0 });
  expect(["EQ-001", "EQ-009", "EQ-077"].map(figures.itemName)).toEqual([
    "Old rope",
    "Bread",
    "EQ-077",
  ]);
  expect(["EQ-001", "EQ-077"].map(figures.reserved)).toEqual([1, 0]);
});

// The bar starts at the sheet's level: 1800 XP at level 3 is (1800 − 900) / (2700 − 900) = 0.5,
// and 100 XP, below that start, stays at 0. Level 0 counts as unset, so the XP picks the level.
test.each([
  [3, 100, { level: 3, next: { level: 4, xp: 2700 }, toNext: 2600, pct: 0, levelUpReady: false }],
  [3, 3000, { level: 3, pct: 1, levelUpReady: true }],
  [3, 1800, { level: 3, pct: 0.5, levelUpReady: false }],
  [0, 1000, { level: 3, xp: 1000 }],
  [5, 9000, { level: 5, next: null, toNext: 0, pct: 1, levelUpReady: false }],
])("a sheet of level %d with %d XP", (level, charXP, char) => {
  const state = campaign({ xpLog: [{ charXP }] });
  state.character.level = level;
  expect(derive(state).char).toMatchObject(char);
});

test("every score of the sheet has its modifier, a seventh one too", () => {
  const character = { name: "Ash", hp: {}, abilities: { STR: 15, LUCK: 7 } };
  expect(derive(campaign({ character })).mods).toMatchObject({ STR: 2, INT: 0, LUCK: -2 });
});

test("the built-in track has its level table, or the least there is", () => {
  const state = campaign({ xpLog: [{ smithXP: 40 }, { smithXP: 35 }] });
  state.character.abilities.INT = 14;
  state.progression.tracks = [normTrack({ name: "Smithing" })];
  expect(derive(state).smith).toEqual({
    level: 1,
    bonus: 2,
    unlock: "",
    next: null,
    toNext: 0,
    pct: 1,
  });
  const rows = [0, 50, 100].map((xp, index) => ({
    level: index + 1,
    xp,
    bonus: index + 2,
    unlock: `Work ${index}`,
  }));
  // The 75 XP lie halfway between 50 and 100, and the check adds the +2 of INT 14 to the row's
  // bonus of 3.
  state.progression.smithLevels = rows;
  expect(derive(state)).toMatchObject({
    smith: { level: 2, bonus: 3, unlock: "Work 1", next: rows[2], toNext: 25, pct: 0.5 },
    smithCheck: 5,
    tracks: [{ xp: 75, level: 1 }],
  });
});

test("the open campaign's figures are kept until it changes, and never while it does", () => {
  setState(campaign());
  const first = derive();
  expect(derive(get())).toBe(first);
  open.changing = true;
  expect(derive()).not.toBe(first);
  // Off again before touched(), or the last line would get new figures because of the flag and
  // prove nothing about touched().
  open.changing = false;
  touched();
  expect(derive()).not.toBe(first);
});
