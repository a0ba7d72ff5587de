/*
 * Tests hunger and thirst through the public survival object: how names are sorted into kinds, how
 * the clock drains reserves, how servings are eaten from the pack or in the story, and how the
 * meters look. Each test starts with a new party of three and the module on, which sets every
 * reserve to 100. Expected figures follow from two rates: a full food reserve lasts 1440 minutes
 * and a full water reserve 720.
 */
import { beforeEach, expect, test, vi } from "vitest";
import type { Markup } from "../../basics/markup";
import { advance as moveClock } from "../../campaign/figures/clock";
import { derive } from "../../campaign/figures/derive";
import type { CampaignState } from "../../campaign/record";
import { newItem } from "../actions/items";
import { hero, packOf, withHero } from "../heroes/model";
import { partyOf } from "../party/samples";
import { survival } from ".";

const { advance, consume, fromStory, header, kind, meters, needs, setEnabled } = survival;

let state: CampaignState;
beforeEach(() => {
  state = partyOf("Ash", "Birch", "Cole");
  setEnabled(state, true);
});

// The rows that come out as "none" guard two rules. "Spoiled rations" and "Dirty drinking water"
// also match a supply, but the row of spoiling words is tried first. "Watermelon seed" and
// "Breadknife" only begin with a supply's name, and the patterns want whole words.
test.each([
  ["Waterskin", "none"],
  ["Salt water", "none"],
  ["Spoiled rations", "none"],
  ["Dirty drinking water", "none"],
  ["Water", "water"],
  ["Watermelon seed", "none"],
  ["Water servings (cask)", "water"],
  ["Rations (5 days)", "food"],
  ["Breadknife", "none"],
])("%s is of the kind %s", (name, expected) => {
  expect(kind({ name })).toBe(expected);
  expect(kind({ name, survivalKind: "food" })).toBe("food");
  // An unknown choice is passed over, and the name decides again.
  expect(kind({ name, survivalKind: "soup" })).toBe(expected);
});

test("the clock makes every living hero hungry, the ones away too", () => {
  hero(state, "H-002")!.away = true;
  packOf(state, "H-003").character.conditions = ["Dead"];
  moveClock(state, 720);
  // 720 minutes are half of what food lasts and all of what water lasts.
  expect(needs(state)).toEqual({ food: 50, water: 0 });
  expect(packOf(state, "H-002").character.survival).toEqual({ food: 50, water: 0 });
  expect(packOf(state, "H-003").character.survival).toEqual({ food: 100, water: 100 });
  // No time, time running backwards and a figure that is no number all leave the reserves alone.
  for (const minutes of [0, -60, Number.NaN]) advance(state, minutes);
  expect(needs(state).food).toBe(50);
  // Food would fall from 50 to -50, and stops at 0.
  advance(state, 1440);
  expect(needs(state)).toEqual({ food: 0, water: 0 });
});

test("turned off, the meters rest; damaged ones count as full or as the nearest bound", () => {
  advance(state, 720);
  setEnabled(state, false);
  // Were this half day counted, food would be at 0 instead of 50 once the module is on again.
  advance(state, 720);
  const log = { op: vi.fn(), warn: vi.fn() };
  fromStory(state, { drink: 1 }, log);
  expect(log.op).not.toHaveBeenCalled();
  expect(String(header(state))).toBe("");
  expect(() => consume(state, "H-001", "EQ-001", "food")).toThrow("Survival is off");
  setEnabled(state, true);
  expect(needs(state)).toEqual({ food: 50, water: 0 });
  // 130 is brought down to the bound of 100. A text is no figure at all, and counts as never
  // recorded, which is full.
  state.character.survival = { food: 130, water: "wet" as never };
  expect(needs(state)).toEqual({ food: 100, water: 100 });
});

test("a serving from the pack is used up, and refused when it can't be eaten", () => {
  withHero(state, "H-002", (birch) => {
    newItem(birch, { name: "Rations", qty: 2, location: "Carried" });
    newItem(birch, { name: "Bread", qty: 2, location: "Storage" });
  });
  const eat = (item: string, wanted = "food", id = "H-002") => consume(state, id, item, wanted);
  // Nothing has drained yet, so even a proper ration is refused.
  expect(() => eat("EQ-001")).toThrow("Already full. Nothing was consumed.");
  // 288 minutes cost 20 of food and 40 of water, leaving 80 and 60.
  advance(state, 288);
  // The bread lies in storage, so it is not with the hero.
  expect(() => eat("EQ-002")).toThrow("Choose one available, carried serving.");
  expect(() => eat("EQ-001", "water")).toThrow("Choose a clean-water serving.");
  // Every plain object inherits a "constructor", so this name shows that only the table's own keys
  // count as supplies.
  expect(() => eat("EQ-001", "constructor")).toThrow("the supply type is invalid");
  expect(() => eat("EQ-001", "food", "H-009")).toThrow("Hero not found.");
  eat("EQ-001");
  const { character, materialLog } = packOf(state, "H-002");
  // 80 + 50 is cut to 100, and water stays at 60.
  expect(character.survival).toEqual({ food: 100, water: 60 });
  expect(materialLog.at(-1)).toMatchObject({ qty: -1, reason: "Ate one food serving" });
  expect(state.journal.at(-1)).toMatchObject({
    k: "Survival supplies",
    v: "Birch consumed 1 Rations. Food reserves: 100%.",
  });
});

/** Food at 40, water at 40; two waters and a ration in the pack. */
test.each([
  [{ drink: "Until full" }, ["water 40% → 100%"], [40, 100], [2, 1]],
  [
    { drink: "full", itemId: "EQ-001" },
    ["water 40% → 90% (used 2 from the pack)"],
    [40, 90],
    [0, 1],
  ],
  [{ eat: 7 }, ["food 40% → 100%"], [100, 40], [2, 1]],
  [{ eat: 0.4, drink: "a sip" }, [], [40, 40], [2, 1]],
  [
    { eat: 1, drink: 1, itemId: "EQ-002" },
    [
      "! Survival: EQ-002 is not a carried clean-water serving; the meter still rose.",
      "water 40% → 65%",
      "food 40% → 90% (used 1 from the pack)",
    ],
    [90, 65],
    [2, 0],
  ],
  [
    { drink: 1, drinkItem: "<b>" },
    [
      "! Survival: &lt;b&gt; is not a carried clean-water serving; the meter still rose.",
      "water 40% → 65%",
    ],
    [40, 65],
    [2, 1],
  ],
  ["a feast", [], [40, 40], [2, 1]],
])("the story's %o", (value, lines, [food, water], left) => {
  // Set by hand, so that each row starts from the same figures. The new items become EQ-001, the
  // water, and EQ-002, the ration, which the rows refer to.
  state.character.survival = { food: 40, water: 40 };
  newItem(state, { name: "Water", qty: 2 });
  newItem(state, { name: "Rations", qty: 1 });
  const log: string[] = [];
  fromStory(state, value, {
    // The prefix with name and verb is cut from log lines. Warnings are kept in their escaped
    // form, hence the &lt;b&gt; in the table.
    op: (line: Markup) => log.push(line.text.replace(/^Ash (?:ate|drank): /, "")),
    warn: (line: Markup) => log.push(`! ${line}`),
  });
  expect(log).toEqual(lines);
  expect(needs(state)).toEqual({ food, water });
  // Without a named item the pack stays at 2 and 1, although the meter rises.
  expect(derive(state).items.map((item) => item.onHand)).toEqual(left);
});

test("a meal that the same update takes out of the pack is eaten once", () => {
  state.character.survival = { food: 40, water: 40 };
  newItem(state, { name: "Rations", qty: 3 });
  const log = { op: () => {}, warn: () => {} };
  const meal = { eat: 1, itemId: "EQ-001" };
  fromStory(state, meal, log, { items: [{ itemId: "EQ-001", qty: -1 }] });
  // The row may name the item instead of giving its id, and still counts as the same meal.
  fromStory(state, meal, log, { items: [{ name: "rations", qty: -1 }] });
  // The items rows are only passed along here, not applied, so all 3 rations remain after two
  // meals.
  expect(derive(state).items[0]?.onHand).toBe(3);
  // A positive quantity adds to the pack and pays for no meal, so this one takes a ration.
  fromStory(state, meal, log, { items: [{ itemId: "EQ-001", qty: 1 }] });
  expect(derive(state).items[0]?.onHand).toBe(2);
});

test("a low reserve shows in colour, and names are text", () => {
  state.character.name = '"><img>';
  state.character.survival = { food: 25.4, water: 10 };
  // The s flag lets the dots run across the line breaks in the markup.
  expect(String(meters(state))).toMatch(/#ffd479">25%.*#ff8c79">10%/s);
  expect(String(header(state))).not.toContain("<img>");
});
