/*
 * Checks when a short rest told in a reply lets the hero heal with Hit Dice. `after` builds a
 * wounded hero and a reply with the given changes; the tests then spend the dice, or spoil one
 * condition at a time.
 */
import { expect, test } from "vitest";
import type { CampaignState } from "../../campaign/record";
import { partyOf } from "../party/samples";
import { canHealByRest, shortRestTold, spendHitDice } from "./rests";

/** Ash, hurt, after a reply that told these changes. */
function after(...changes: string[]): CampaignState {
  const state = partyOf("Ash");
  Object.assign(state.character, {
    hp: { cur: 3, max: 20 },
    hitDie: "d8",
    hitDice: { cur: 1, max: 2 },
  });
  const turn = { id: "T1", role: "gm", text: "", at: 1, day: 1, time: "8:00 a.m.", changes };
  state.saga.turns.push(turn as never);
  return state;
}

test("a rest that the tale has told offers its Hit Dice, until they are spent", () => {
  const state = after(shortRestTold(0));
  const { time } = state.meta;
  state.features = [
    { name: "Second Wind", recovery: "Short rest", usesMax: 1, usesLeft: 0 },
  ] as never;
  expect(canHealByRest(state)).toBe(true);
  // HP go from 3 to 8, while the clock and the used-up Second Wind stay put: spending dice must
  // not run the rest a second time.
  spendHitDice(state, { diceSpent: 1, healed: 5 });
  // The hour has passed, and its features came back with it.
  expect([state.character.hp.cur, state.meta.time, state.features[0]!.usesLeft]).toEqual([
    8,
    time,
    0,
  ]);
  expect(canHealByRest(state)).toBe(false);
});

// Each change spoils a state that does offer the dice in the test above, so it alone must withdraw
// the offer.
test.each<[string, (state: CampaignState) => unknown]>([
  ["no rest", ({ saga }) => saga.turns.pop()],
  [
    "another reply since",
    ({ saga }) => saga.turns.push({ ...saga.turns[0]!, changes: [] } as never),
  ],
  ["no wounds", ({ character }) => (character.hp.cur = 20)],
  ["death", ({ character }) => character.conditions.push("Dead")],
])("with %s nothing is offered", (_what, change) => {
  const state = after(shortRestTold(0));
  change(state);
  expect(canHealByRest(state)).toBe(false);
});
