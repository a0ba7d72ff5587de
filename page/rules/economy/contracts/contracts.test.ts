/*
 * Checks how a delivery moves goods, gold and reservations, and how the board sums up what its
 * contracts brought. Each test starts from a fresh campaign made by board and changes it in place
 * through the same actions that the rules use. The expected counts rest on the five swords there,
 * of which four are reserved.
 */
import { expect, test } from "vitest";
import { derive } from "../../../campaign/figures/derive";
import { receiptsFor } from "../../../campaign/figures/ledger";
import type { CampaignState, Contract } from "../../../campaign/record";
import { gold } from "../../actions/gold";
import { hold } from "../../actions/holds";
import { newItem } from "../../actions/items";
import { view, withHero } from "../../heroes/model";
import { partyOf } from "../../party/samples";
import { earned } from "./board";
import { completeContract, type Delivery, goodsFor } from "./deliver";

const order = (id: string, more: Partial<Contract> = {}): Contract => ({
  id,
  client: "Bo",
  objective: "Two swords",
  status: "Accepted",
  pay: 30,
  ...more,
});

/** Five swords, two of them held for each of two orders; 20 gp in the pocket. */
function board(): CampaignState {
  const state = partyOf("Ash", "Birch");
  Object.assign(state.meta, { openingGold: 20, goldCarried: 20, day: 5 });
  state.contracts = [order("COM-001"), order("COM-002")];
  newItem(state, { name: "Sword", qty: 5, location: "Forge" });
  hold(state, "EQ-001", "COM-001", 2);
  hold(state, "EQ-001", "COM-002", 2);
  return state;
}

test("a delivery takes its own and free goods, never another order's", () => {
  const state = board();
  // Five swords less the two for COM-002 leave three for COM-001, so four are too many and one is
  // fine.
  const give = (itemQty: number) =>
    completeContract(state, "COM-001", { itemId: "EQ-001", itemQty, pay: 30, charXP: 50 });
  expect(() => give(4)).toThrow("Not enough unreserved goods for this order.");
  give(1);
  const [sword] = derive(state).items;
  // One of the two held was delivered and the other is free again, so only the two for COM-002
  // stay reserved.
  expect(sword).toMatchObject({ onHand: 4, reserved: 2, status: "Reserved: COM-002 ×2" });
  expect(derive(state).purse.carried).toBe(50);
  expect(state.contracts[0]).toMatchObject({
    status: "Paid",
    notes: "Day 5: Delivered and paid.",
    deliveryReceipt: { heroId: "H-001" },
  });
  expect(() => give(1)).toThrow("This contract is no longer awaiting delivery.");
});

test("what another hero holds for the order can be handed over, and is free afterwards", () => {
  const state = board();
  // Item ids count for each hero alone: Birch's shield is EQ-001 too, like the sword in the first
  // hero's bag.
  withHero(state, "H-002", (birch) => {
    newItem(birch, { name: "Shield", qty: 3, location: "Carried" });
    newItem(birch, { name: "Rope", qty: 1, location: "Carried" });
    hold(birch, "EQ-001", "COM-002", 2);
  });
  const offered = goodsFor(state, "COM-002").map(({ hero, item, held }) => [hero, item.name, held]);
  expect(offered).toEqual([
    ["", "Sword", 2],
    ["Birch", "Shield", 2],
  ]);
  completeContract(state, "COM-002", { itemId: "EQ-001", itemHero: "H-002", itemQty: 1 });
  expect(view(state, "H-002").items[0]).toMatchObject({ reserved: 0, status: "Recorded" });
  expect(derive(view(state, "H-002")).onHand["EQ-001"]).toBe(2);
  // The hold on the first hero's swords for COM-002 is gone as well, which leaves the two for
  // COM-001.
  expect(state.items[0]!.reserved).toBe(2);
});

test.each<[Delivery, string]>([
  [{ pay: -30 }, "Not enough carried gold for this payment."],
  [{ charXP: 1.5 }, "Use a valid payment, nonnegative quantity and whole XP amounts."],
  [{ itemId: "EQ-009", itemQty: 1 }, "The selected delivery item is no longer held."],
])("%o is refused", (given, refusal) => {
  expect(() => completeContract(board(), "COM-001", given)).toThrow(refusal);
});

test("one walk through the ledger finds what each contract brought", () => {
  const state = board();
  // COM-0041 must not count as COM-004, and an id without the usual form is summed up through
  // receiptsFor.
  state.contracts.push(order("COM-004"), order("COM-0041"), order("Job of Bo"));
  const rows = [
    ["com004 paid", 5],
    ["For COM-0041", 7],
    ["COM-001 and COM-002", 11],
    ["xCOM-001, COM-1", 100],
    ["A job of Bo", 13],
    ["Back to COM-001", -3],
  ] as const;
  for (const [desc, change] of rows) gold(state, { desc, change });
  const one = state.contracts.map(({ id }) => receiptsFor(state, id));
  expect(earned(state)).toBe(one.reduce((sum, found) => sum + found, 0));
  // 5 + 7 + 2 × 11 + 13: an entry that names two contracts counts for both, while xCOM-001, COM-1
  // and the loss of 3 add nothing.
  expect(earned(state)).toBe(47);
});
