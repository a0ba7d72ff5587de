/*
 * Checks that a slot spent by casting in the app isn't taken again by the next reply. The told
 * turn really casts the spell, so the slot is gone before the reply is recorded, and the counts
 * include both.
 */
import { beforeEach, expect, test } from "vitest";
import { play, replyWith } from "../../../tests/fixtures/game-master";
import type { Turn } from "../../campaign/record";
import { core } from "../../rules/core";
import { cast } from "../../rules/spells/casting";
import { ensure } from "../../rules/spells/record";
import { record } from "../recording/record";

const moment = { at: 0, day: 1, time: "8:00 a.m." };

beforeEach(() => {
  const state = play("Ysolde");
  Object.assign(state.character, { classPath: "Wizard", level: 5, spellcasting: undefined });
  ensure(state, "Wizard");
});

/** The slots of the first and second level that are spent after a reply. */
function spent(slots: object, ...turns: Partial<Turn>[]): number[] {
  const state = core.get();
  state.saga.turns = turns.map((turn, at) => ({ ...moment, id: `T${at}`, ...turn }) as Turn);
  record(replyWith({ spells: { slots } }), { heroId: "H-001", usage: { in: 0, out: 0 } });
  const { used } = core.get().character.spellcasting!;
  return [used[1] ?? 0, used[2] ?? 0];
}

const told = (): Partial<Turn> => ({
  role: "roll",
  text: `[ROLLS MADE IN THE APP] ${cast(core.get(), "Magic Missile")} · Damage: 9`,
});

test("the slot of the Cast button is spent once", () => {
  expect(spent({ 1: -1 }, told())).toEqual([1, 0]);
});

test("what else a reply spends or gives back counts", () => {
  expect(spent({ 1: -1, 2: -1 }, told())).toEqual([1, 1]);
  // The counts go on from the line above: the second cast makes two, and of the reply's two one is
  // covered by it, which gives three. The third cast makes four, and the slot given back leaves
  // three again.
  expect(spent({ 1: -2 }, told())).toEqual([3, 1]);
  expect(spent({ 1: 1 }, told())).toEqual([3, 1]);
});

test("a slot's level may be written out", () => {
  expect(spent({ "1st": -1, "level 2": -1 })).toEqual([1, 1]);
});

// Only roll turns after the last reply of the Game Master cover a slot. Here that reply comes
// after the cast, and in the second case a player's own words are no proof of one.
test("an earlier cast pays for no later one", () => {
  expect(spent({ 1: -1 }, told(), { role: "gm", text: "Hit!" })).toEqual([2, 0]);
  expect(spent({ 1: -1 }, { role: "player", text: "I cast it with a 1st-level slot" })).toEqual([
    3, 0,
  ]);
});
