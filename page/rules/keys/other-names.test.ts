/*
 * Runs updates written in other shapes through `nameKeys` and a preview, then compares the lines
 * of the log. The first table holds what is understood, the second what is answered with an
 * example or the known keys, and the last what passes in silence because it only describes. Every
 * test starts from a newly opened party.
 */
import { beforeEach, expect, test } from "vitest";
import type { Loose } from "../../basics/data";
import { core } from "../core";
import { openParty, told } from "../update/samples";
import "../world";
import { nameKeys } from "./other-names";

beforeEach(() => {
  openParty();
});

/**
 * `nameKeys` rewrites the object in place, so it must come before the preview, and a second call
 * with the same update finds its names already set.
 */
const land = (update: Loose): string[] => {
  nameKeys(update);
  return told(core.previewUpdate(update).log);
};

const RATS = ["Combat begins — see the Combat tab", "2 × Rat in the fight (HP 7, AC 10)"];

// The clock starts at Day 4, 9:00 a.m.: "two" hours and "about 15" minutes make 135, hence 11:15.
// Where `day` or `time` is told, `minutes` is left out, hence 9:20. The sickle is logged before
// its price because `UPDATE_ORDER` decides, not the block.
test.each<[Loose, ...string[]]>([
  [{ time: { minutes: 15 } }, "Clock advanced to Day 4, 9:15 a.m."],
  [{ time: { hours: 1, minutes: 30 } }, "Clock advanced to Day 4, 10:30 a.m."],
  [{ time: { hours: "two", minutes: "about 15" } }, "Clock advanced to Day 4, 11:15 a.m."],
  [{ time: { weeks: 2 } }, "Clock advanced to Day 18, 9:00 a.m."],
  [{ time: { day: 4, time: "9:20 a.m.", minutes: 15 } }, "Clock advanced to Day 4, 9:20 a.m."],
  [{ combat: { enemies: [{ name: "Rat", quantity: 2 }] } }, ...RATS],
  [{ enemies: [{ name: "Rat", count: 2 }] }, ...RATS],
  [{ character: { hitPoints: { current: 4 } } }, "Character: hp"],
  [{ hp: 4, conditions: ["Prone"] }, "Character: hp, conditions"],
  [{ heroes: { Birch: { tempHp: 4 } } }, "Birch: Character: tempHp"],
  [{ remember: [{ npc: "Bex" }] }, "Remembered Bex (new person)"],
  [{ remember: [{ name: "Odo", type: "person" }] }, "Remembered Odo (new person)"],
  [{ items: [{ name: "torch", qty: -1 }] }, "-1 Torch (Consumed)"],
  [
    { gold: [{ desc: "A sickle", change: -3 }], inventory: [{ name: "Sickle", quantity: 1 }] },
    "New item EQ-003 Sickle ×1",
    "−3 gp — A sickle",
  ],
  [{ inventory: [{ name: "Torch", quantity: -2 }] }, "-2 Torch (Consumed)"],
  [
    { heroes: { Birch: { inventory: [{ name: "Sickle", quantity: 1 }] } } },
    "Birch: New item EQ-001 Sickle ×1",
  ],
])("%j is understood", (update, ...lines) => {
  // The whole list is compared, so an extra warning fails the row too.
  expect(land(update)).toEqual(lines);
});

test.each<[string, Loose]>([
  ['{"advanceMinutes": 15}', { time: { passed: "a while" } }],
  ['"foes": [{"name"', { combat: { combatants: [{ name: "Rat" }] } }],
  ['"character": {"hp"', { character: { mood: "grim" } }],
  ['"newItems": [{"name"', { loot: [{ name: "Gem", quantity: 2 }] }],
  ['"items": [{"itemId": "EQ-001"', { inventory: [{ name: "Torch", quantity: 9 }, "Rope"] }],
  ['The app knows "time", ', { weather: { sky: "grey" } }],
])("what isn't understood is told with its shape, %s, and changes nothing", (shape, update) => {
  const before = JSON.stringify(core.get());
  expect(land(update)).toEqual([expect.stringMatching(/^! Nothing was recorded of "/)]);
  expect(land(update)[0]).toContain(shape);
  expect(JSON.stringify(core.get())).toBe(before);
});

test("what a hero's part can't hold is told with its shape too", () => {
  const heroes = { Birch: { loot: [{ name: "Gem", quantity: 2 }] } };
  expect(land({ heroes })).toEqual([expect.stringMatching(/"loot" for Birch; .* "newItems": \[/)]);
});

// "Sleep" is no record, and its key only resembles `spells`; "badly hurt" has neither a digit nor
// a condition in it; an empty list or record holds nothing to tell of.
test.each<Loose>([
  { spell: "Sleep", companion: "Cole", round: 2, isNight: true, notes: "" },
  { hp: "badly hurt", conditions: "grim", health: 3 },
  { combat: { active: true, round: 2 }, loot: [], weather: {} },
])("words beside the changes are no changes: %j", (update) => {
  expect(land(update)).toEqual([]);
});
