/*
 * Checks that a bow shot costs no arrow through the reply, since the app spends it when the attack
 * is rolled. Each test starts with 20 arrows and a bow that uses them, records a reply that
 * changes their number, and looks at how many are gone.
 */
import { beforeEach, expect, test } from "vitest";
import { play, replyWith } from "../../../tests/fixtures/game-master";
import { core } from "../../rules/core";
import { record } from "../recording/record";

const moment = { at: 0, day: 1, time: "8:00 a.m." };
const arrows = (): number => core.derive(core.get()).items[0]!.onHand;

beforeEach(() => {
  const state = play("Posy");
  core.actions.newItem(state, { name: "Arrows", qty: 20, location: "Carried" });
  const bow = { name: "Bow", bonus: 4, damage: "1d8", type: "piercing", ammo: "EQ-001" };
  state.character.attacks = [bow];
});

const taken = (qty: number, reason?: string, rolls?: object[]): number => {
  const items = [{ itemId: "EQ-001", qty, reason }];
  record(replyWith({ items, ...(rolls && { rolls }) }), { usage: { in: 0, out: 0 } });
  return 20 - arrows();
};
const SHOT = [{ attack: "Bow" }];

// One shot is asked for, so a loss of one passes as its arrow even without a reason. Larger losses
// need a word of shooting: "Loosed" explains two, "Soaked" doesn't explain five.
test.each<[qty: number, reason: string | undefined, taken: number]>([
  [-1, undefined, 0],
  [-2, "Loosed", 0],
  [-3, "Arrows fired at the wolf", 0],
  [-2, "Sold to the fletcher", 2],
  [-5, "Soaked by the river", 5],
])("a reply that asks for a shot takes %i arrows: %s", (qty, reason, lost) => {
  expect(taken(qty, reason, SHOT)).toBe(lost);
});

test("the reply after the shot doesn't take its arrow once more", () => {
  const rolls = [{ attack: "Bow", done: true, total: 14, nat: 10, rollerId: "H-001" }];
  // The new reply asks for damage only, so the shot has to be found in the rolls of the earlier
  // turn.
  core.get().saga.turns = [
    { ...moment, id: "T1", role: "gm", text: "Roll!", heroId: "H-001", rolls, rollsSent: true },
    { ...moment, id: "T2", role: "roll", text: "[ROLL RESULTS]" },
  ];
  expect(taken(-1, "Loosed", [{ attack: "Bow", damage: true }])).toBe(0);
});
