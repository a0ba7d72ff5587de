/*
 * Tells one gift, find or loss in two places of the same update and checks that the heroes' stock
 * moves only once. Each test records a single reply through `after` and compares what Aster and
 * Birch then hold, in that order.
 */
import { beforeEach, expect, test } from "vitest";
import { play, replyWith } from "../../../tests/fixtures/game-master";
import { newItem } from "../../rules/actions/items";
import { core } from "../../rules/core";
import { view } from "../../rules/heroes/model";
import { record } from "./record";

beforeEach(() => {
  play("Aster Moss", "Birch Lee");
  core.commit(
    "Rope",
    (state) => void newItem(state, { name: "Rope", qty: 5, location: "Carried" }),
  );
});

/** How many of a thing each hero has after the reply; Aster begins with five ropes. */
function after(update: object, thing = "Rope"): number[] {
  record(replyWith(update), { heroId: "H-001", ms: 5, usage: { in: 0, out: 0 } });
  return ["H-001", "H-002"].map((id) => {
    const items = core.derive(view(core.get(), id)).items.filter(({ name }) => name === thing);
    // Summed, because a hero may hold the thing in more than one row; no row gives 0.
    return items.reduce((sum, { onHand }) => sum + onHand, 0);
  });
}

const give = { from: "Aster", to: "Birch", item: "Rope" };
const lost = [{ name: "Rope", qty: -1 }];

test.each([
  [{ give }],
  [{ give, items: lost }],
  [{ give, heroes: { Aster: { items: lost } } }],
  [{ give, heroes: { Birch: { newItems: ["Rope"] } } }],
])("a gift changes hands once: %j", (update) => {
  expect(after(update)).toEqual([4, 1]);
});

// A loss of 2 is not the gift of 1 told again, so both count: 5 − 1 − 2 leaves 2.
test("what is used besides is used", () => {
  expect(after({ give, items: [{ name: "Rope", qty: -2 }] })).toEqual([2, 1]);
});

test.each([
  [{ newItems: ["Key"], inventory: { add: ["Key"] } }],
  [{ newItems: ["Key"], items: [{ name: "Key", qty: 1 }] }],
])("a thing is found once: %j", (update) => {
  expect(after(update, "Key")).toEqual([1, 0]);
});

// Both places take one rope from the five; 3 would mean that it was used up twice.
test("a thing is used up once", () => {
  expect(after({ inventory: { remove: ["Rope"] }, items: lost })).toEqual([4, 0]);
});
