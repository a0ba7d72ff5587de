/*
 * Pins down how heroes and companions are made: ability scores placed or rolled, repeatable luck
 * from a name, and the word matching that picks a class or a natural weapon. The rows hold exact
 * results, so a change to a table, a pattern or the mixing of the seed shows up here.
 */
import { expect, test } from "vitest";
import { natural, seeded, wordIn } from "./making";
import { BEAST, ROLE_WORDS } from "./making-tables";
import { arrayFor, orderFor, placed, rolled, validOrder } from "./scores";

// "constructor" is no class but a property that every plain object inherits; it must get the same
// scores as a Fighter.
test.each([
  ["Fighter", { STR: 15, DEX: 13, CON: 14, INT: 10, WIS: 12, CHA: 8 }],
  ["Monk", { STR: 8, DEX: 15, CON: 14, INT: 12, WIS: 13, CHA: 10 }],
  ["Druid", { STR: 8, DEX: 13, CON: 14, INT: 12, WIS: 15, CHA: 10 }],
  ["Bard", { STR: 8, DEX: 13, CON: 14, INT: 10, WIS: 12, CHA: 15 }],
  ["Wizard", { STR: 8, DEX: 13, CON: 14, INT: 15, WIS: 12, CHA: 10 }],
  ["constructor", { STR: 15, DEX: 13, CON: 14, INT: 10, WIS: 12, CHA: 8 }],
])("the standard array of a %s", (className, scores) => {
  expect(arrayFor(className)).toEqual(scores);
});

test("scores go by the player's order, when it is one", () => {
  const order = ["CHA", "DEX", "CON", "WIS", "INT", "STR"] as const;
  // The highest score goes to the first ability in the order: 17 to CHA, 15 to DEX, down to 8 for
  // STR.
  expect(placed(order, [9, 17, 12, 14, 8, 15])).toEqual({
    CHA: 17,
    DEX: 15,
    CON: 14,
    WIS: 12,
    INT: 9,
    STR: 8,
  });
  expect(orderFor("Monk")).toEqual(["DEX", "CON", "WIS", "INT", "CHA", "STR"]);
  expect(validOrder([...order])).toEqual(order);
  // An order must name all six abilities once: one too few, a double DEX and an unknown LUCK all
  // fail.
  expect(validOrder(order.slice(1))).toBeUndefined();
  expect(validOrder([...order.slice(1), "DEX"])).toBeUndefined();
  expect(validOrder([...order.slice(1), "LUCK"])).toBeUndefined();
  expect(validOrder(null)).toBeUndefined();
});

test("a rolled score is the three best of four dice", () => {
  const dice = [1, 6, 3, 4];
  let next = 0;
  // Aims just inside the sixth of the range that stands for each face: a 4 becomes 0.51. The best
  // three are 6, 4 and 3, making 13.
  const scores = rolled(() => (dice[next++ % 4]! - 1) / 6 + 0.01);
  expect(Object.entries(scores)).toEqual(
    ["STR", "DEX", "CON", "INT", "WIS", "CHA"].map((ability) => [ability, 13]),
  );
});

test("the same name always gives the same luck", () => {
  const next = seeded("abc");
  expect([next(), next(), next()]).toEqual([
    0.9447503034025431, 0.11884179315529764, 0.4937812688294798,
  ]);
});

test.each([
  ["Half-Elf", "a half elf", true],
  ["Half-Elf", "Halfelf", true],
  ["Elf", "Wood Elf", true],
  ["Elf", "highelf", false],
  ["Elf", "Elfsong", false],
])("%s in %s: %s", (key, text, found) => {
  expect(wordIn(key, text)).toBe(found);
});

// Table order decides between several matches: "guide and guard" fits both Ranger and Fighter, and
// Ranger stands first.
test.each([
  ["first-aid provider", "Cleric"],
  ["supply runner", "Ranger"],
  ["workshop worker", "Rogue"],
  ["guide and guard", "Ranger"],
  ["poet", undefined],
])("a %s is a %s", (role, className) => {
  expect(ROLE_WORDS.find(([, words]) => words.test(role))?.[0]).toBe(className);
});

test("animals and their weapons", () => {
  // Whole words only, so neither "Werewolf" nor "lioness" counts as an animal.
  expect(
    ["Dire Wolf", "Werewolf", "a lioness", "Cave bear"].filter((kind) => BEAST.test(kind)),
  ).toEqual(["Dire Wolf", "Cave bear"]);
  expect(natural("Giant Owl")).toEqual(["Talons", "1d4", "slashing"]);
  expect(natural("Cave Bear")).toEqual(["Claws", "1d6", "slashing"]);
  expect(natural("Dire Wolf")).toEqual(["Bite", "1d6", "piercing"]);
});
