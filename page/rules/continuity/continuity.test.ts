/*
 * Tests how an update moves the clock and which campaign states `validate` refuses. The first
 * table pairs a saved moment and an update with minutes or with the sentence of the refusal. The
 * second spoils a copy of a sound campaign in one way per row and expects the matching sentence.
 * The last test covers a combat row that is tied to a hero by its `pc` mark alone.
 */
import { expect, test } from "vitest";
import { clone, type Loose } from "../../basics/data";
import type { CampaignState } from "../../campaign/record";
import { gold } from "../actions/gold";
import { newItem } from "../actions/items";
import { activeId, hero, withHero } from "../heroes/model";
import { partyOf } from "../party/samples";
import { clock } from "./clock";
import { validate } from "./validate";

const BACKWARDS = "The GM clock cannot move backwards or jump more than a year.";
const DISAGREES = "Elapsed time disagrees with the stated day or clock.";

// A bare string under `time` isn't a record and is ignored, so the second row moves nothing.
// Numbers may come as text, fractions are rounded (30.6 gives 31), and 525,601 is one minute more
// than a year.
test.each<[day: unknown, time: string, update: Loose, result: number | string]>([
  [3, "9:00 p.m.", {}, 0],
  [3, "9:00 p.m.", { time: "10:00 p.m." }, 0],
  [3, "9:00 p.m.", { time: { time: "6:00 a.m." } }, BACKWARDS],
  [3, "9:00 p.m.", { time: { time: "6:00 a.m.", day: 4 } }, 540],
  [2, "11:30 p.m.", { time: { advanceMinutes: "45" } }, 45],
  [2, "8:00 a.m.", { time: { advance: 30.6 } }, 31],
  [2, "8:00 a.m.", { advanceMinutes: 60, meta: { time: "9:00 a.m." } }, 60],
  [2, "8:00 a.m.", { advanceMinutes: 60, meta: { time: "9:30 a.m." } }, DISAGREES],
  [2, "8:00 a.m.", { advanceMinutes: 60, meta: { day: 3 } }, DISAGREES],
  [2, "8:00 a.m.", { meta: { day: 4 } }, 2880],
  [2, "8:00 a.m.", { time: { day: 5 }, meta: { day: 6 } }, "Conflicting day values."],
  [2, "8:00 a.m.", { time: { time: "8:00 p.m." }, meta: { time: "20:00" } }, 720],
  [
    2,
    "8:00 a.m.",
    { time: { time: "8:00 p.m." }, meta: { time: "9 pm" } },
    "Conflicting clock values.",
  ],
  [2, "8:00 a.m.", { advanceMinutes: 525_601 }, "Invalid elapsed game time."],
  [2, "8:00 a.m.", { advanceMinutes: -5 }, "Invalid elapsed game time."],
  [2, "8:00 a.m.", { meta: { time: "noon" } }, "Invalid campaign day or clock."],
  [0, "8:00 a.m.", {}, "Invalid campaign day or clock."],
  [2, "noon", {}, "Correct the saved campaign clock before applying a GM update."],
])("on day %s at %s, %j moves the clock by %s", (day, time, update, result) => {
  const state = partyOf("Ash");
  // Assigned directly, so that a saved clock can also be one that `clock` must refuse, such as day
  // 0 or "noon".
  Object.assign(state.meta, { day, time });
  // `toThrow` with a string looks for it within the message, while a number is compared as the
  // whole result.
  if (typeof result === "string") expect(() => clock(state, update)).toThrow(result);
  else expect(clock(state, update)).toEqual({ minutes: result });
});

/**
 * The starting point is set up for the rows below: two torches, so that three can't be reserved;
 * 20 gold spent, so that one more is too much; and Birch away at the Mill, so that joining the
 * fight is refused. Birch and birch are both there from the start, and an untouched copy must
 * still pass.
 */
function campaign(): CampaignState {
  const state = partyOf("Ash", "Birch", "birch");
  state.meta.location = "Old bridge";
  newItem(state, { id: "EQ-001", name: "Torch", qty: 2 });
  gold(state, { change: -20 });
  const away = hero(state, "H-002")!;
  Object.assign(away, { present: false, location: "Mill" });
  return state;
}

/**
 * Lets a row put a value of the wrong type where the type checker would reject it.
 */
const wrong = <Value>(value: unknown): Value => value as Value;

// Each function changes the copy in place, and what it returns is ignored. The limits are passed
// narrowly where they can be: 101 for a reserve that ends at 100, half a spell slot, three torches
// reserved out of two.
test.each<[string, (state: CampaignState) => unknown]>([
  ["Every hero needs a name.", (s) => (s.character.name = " ")],
  [
    "Party hero names must be distinct so updates reach the right person.",
    (s) => (s.character.name = "BIRCH "),
  ],
  ["Duplicate hero ID.", (s) => s.party!.heroes.push(s.party!.heroes[2]!)],
  ["Ash: invalid HP max", (s) => (s.character.hp.max = wrong("12"))],
  ["Ash: HP outside valid range.", (s) => (s.character.hp.cur = 99)],
  ["Ash: invalid armor class", (s) => (s.character.ac = Number.NaN)],
  ["Ash: invalid exhaustion", (s) => (s.character.exhaustion = wrong("tired"))],
  ["Ash: spending exceeds available money.", (s) => gold(s, { change: -1 })],
  ["Ash: duplicate item ID.", (s) => s.items.push(s.items[0]!)],
  ["Ash: insufficient unreserved Torch", (s) => (s.items[0]!.reserved = 3)],
  ["Ash: invalid conditions.", (s) => (s.character.conditions = wrong("Prone"))],
  [
    "Birch: survival reserve outside 0–100.",
    (s) => withHero(s, "H-002", (b) => (b.character.survival = { food: 50, water: 101 })),
  ],
  [
    "Ash: invalid used spell slots.",
    (s) => (s.character.spellcasting = { ability: "", type: "", used: { 1: 0.5 }, spells: [] }),
  ],
  [
    "Birch is at Mill and cannot join combat in this scene.",
    (s) => s.combat.list.push({ ...COMBATANT, hero: "H-002" }),
  ],
  ["Invalid saved clock.", (s) => (s.meta.day = 0)],
  ["A current location is required.", (s) => (s.meta.location = " ")],
])("%s", (sentence, spoil) => {
  const before = campaign();
  // `validate` compares two states, so the spoiling must not reach `before`.
  const next = clone(before);
  // The untouched copy has to pass first; otherwise the refusal below could have a cause other
  // than the row's own change.
  expect(validate(before, next)).toBe(true);
  spoil(next);
  expect(() => validate(before, next)).toThrow(sentence);
});

/**
 * Rows of the table above use this constant before its line. That works because their functions
 * run only with the tests, after the whole module has been evaluated.
 */
const COMBATANT = { id: "x", name: "x", init: 1, initBonus: 0, ac: 10, conditions: [] };

test("a hero at the keyboard stands for the row marked as theirs", () => {
  const before = campaign();
  const next = clone(before);
  // No `hero` id is given here: `pc` alone must lead to the active hero, whose absence then
  // decides.
  next.combat.list.push({ ...COMBATANT, pc: true });
  expect(validate(before, next)).toBe(true);
  hero(next, activeId(next))!.present = false;
  expect(() => validate(before, next)).toThrow("cannot join combat");
});
