/*
 * Checks reading amounts into gold pieces, writing them out as coins, and naming the place of
 * stored gold.
 */
import { expect, test } from "vitest";
import { migrate } from "../migrate";
import { smallSave } from "../migrate/samples";
import { coins, stash, toGp } from "./money";

// Only a leading minus turns the total negative, so "3 gp -2 sp" adds up to 3.2. Text with letters
// but no whole coin word gives 0, as "5 golden" does.
test.each([
  ["-8 cp", -0.08],
  ["2 sp 5 cp", 0.25],
  ["+1 gold 3 silver", 1.3],
  ["10gp", 10],
  ["3 gp -2 sp", 3.2],
  [".5 gp", 0.5],
  ["5 golden", 0],
  ["1,200", 1200],
  ["−1,250", -1250],
  ["– 1,250 gp", -1250],
  ["soon", 0],
  [undefined, 0],
  [12.345, 12.345],
  [Number.POSITIVE_INFINITY, 0],
  [{ gp: 1, sp: 5, iron: 3 }, 1.5],
  [{ cp: -8 }, -0.08],
  [{ gp: "1,200" }, 1200],
  [`${"9".repeat(100_000)} lives`, 0],
])("%o reads as gold pieces", (amount, gp) => {
  expect(toGp(amount)).toBe(gp);
});

// Signs come after rounding to copper: 0.004 is no copper at all and stays "0 gp" without a plus.
test.each([
  [18.24, {}, "18 gp 2 sp 4 cp"],
  [0.08, {}, "8 cp"],
  [0, {}, "0 gp"],
  [0.004, { sign: true }, "0 gp"],
  [-3.5, { sign: true }, "−3 gp 5 sp"],
  [2, { sign: true }, "+2 gp"],
  [1234.5, {}, "1,234 gp 5 sp"],
])("%d gp %o is written in coins", (gp, options, text) => {
  expect(coins(gp, options)).toBe(text);
});

test("stored gold lies in the business, or at home", () => {
  const state = migrate(smallSave());
  expect(stash(state)).toEqual({
    name: "Forge strongbox",
    short: "forge",
    where: "Safe at The Iron Wumple",
  });
  state.campaign.id = "north";
  expect(stash(state).where).toBe("Safe at your forge");
  // Without the business module the labels and the campaign's id no longer matter.
  state.campaign.modules = ["gold"];
  expect(stash(state)).toMatchObject({ name: "Stored gold", short: "stored" });
});
