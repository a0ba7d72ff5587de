/*
 * Exercises evenShares on its own, then splitLoot on a party of three heroes from partyOf. One
 * test follows a split that works through purses, packs and returned lines; the table after it
 * feeds in bad splits and expects each to throw with the campaign unchanged. The split helper
 * starts from an empty request, so a row states only what matters to it.
 */
import { expect, test } from "vitest";
import { onHandOf } from "../../campaign/figures/derive";
import { purseOf } from "../../campaign/figures/ledger";
import type { CampaignState } from "../../campaign/record";
import { newItem } from "../actions/items";
import { hero, view, withHero } from "../heroes/model";
import { evenShares, type LootSplit, splitLoot } from "./loot";
import { partyOf } from "./samples";

// 37 gp is 3700 copper: 1233 each with 1 left over, which goes to the first share.
test.each([
  [37, 3, [12.34, 12.33, 12.33]],
  [0.01, 3, [0.01, 0, 0]],
  [10, 1, [10]],
  [0, 2, [0, 0]],
])("%s gp among %i", (amount, count, shares) => {
  expect(evenShares(amount, count)).toEqual(shares);
});

/** Ash and Birch each have an EQ-001 of their own, and each carries 15 gp. */
function party(): CampaignState {
  const state = partyOf("Ash", "Birch", "Cedar");
  for (const [id, name] of [
    ["H-001", "Rope"],
    ["H-002", "Lantern"],
  ] as const) {
    withHero(state, id, (own) => newItem(own, { id: "EQ-001", name, location: "Carried", qty: 2 }));
  }
  return state;
}

const split = (given: Partial<LootSplit>): LootSplit => ({
  from: "",
  gold: 0,
  shares: [],
  items: [],
  ...given,
});

const goods = (state: CampaignState, id: string) => {
  const own = view(state, id);
  // Quantities are looked up by item id, so two things under one id in the same pack would show
  // the same number.
  return own.items.map(({ id: item, name }) => `${onHandOf(own)[item]} ${name}`);
};

test("the carrier keeps a share, and equal ids stay each hero's own thing", () => {
  const state = party();
  const shares = [
    { id: "H-001", amt: 6 },
    { id: "H-002", amt: 4 },
  ];
  const items = [{ from: "H-002", itemId: "EQ-001", qty: 1, to: "H-001" }];
  const lines = splitLoot(state, { from: "H-001", gold: 10, shares, items });
  expect(lines).toEqual(["Ash keeps 6 gp", "Birch +4 gp", "1 × Lantern: Birch → Ash"]);
  // Both start with 15 gp. Ash parts with only the 4 that go to Birch, hence 11 and 19.
  expect(["H-001", "H-002"].map((id) => purseOf(view(state, id)).carried)).toEqual([11, 19]);
  expect(goods(state, "H-001")).toEqual(["2 Rope", "1 Lantern"]);
  expect(goods(state, "H-002")).toEqual(["1 Lantern"]);
  expect(state.saga.queued ?? []).toEqual([]);
});

const birch = (amt: number) => [{ id: "H-002", amt }];
const rope = { from: "H-001", itemId: "EQ-001", qty: 1, to: "H-002" };

// Shares of 5.01 against 5 miss by a whole copper, which is over the tolerance. In the last row
// the first handover leaves 1 Rope of 2, so the second, which asks for 2, fails after gold and an
// item have already moved in the trial run.
test.each<[string, Partial<LootSplit>]>([
  ["Enter gold or an item to share.", {}],
  ["Gold shares must add up to the loot total.", { gold: 5 }],
  ["Gold shares must add up to the loot total.", { gold: 5, shares: birch(5.01) }],
  ["Not enough carried gold for this split.", { from: "H-001", gold: 16, shares: birch(16) }],
  ["Each hero can have only one gold share.", { gold: 2, shares: [...birch(1), ...birch(1)] }],
  ["no longer in the party", { gold: 1, shares: [{ id: "H-009", amt: 1 }] }],
  ["Cedar is elsewhere.", { gold: 1, shares: [{ id: "H-003", amt: 1 }] }],
  ["Choose a different recipient", { items: [{ ...rope, to: "H-001" }] }],
  ["Nothing was shared.", { gold: 1, shares: birch(1), items: [rope, { ...rope, qty: 2 }] }],
])("refused, with nothing changed: %s", (refusal, given) => {
  const state = party();
  hero(state, "H-003")!.present = false;
  const before = JSON.stringify(state);
  expect(() => splitLoot(state, split(given))).toThrow(refusal);
  expect(JSON.stringify(state)).toBe(before);
});
