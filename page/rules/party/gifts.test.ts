/*
 * Checks both ways of handing things over: transfer, which answers a refusal with undefined, and
 * give, which throws. Ash is H-001 and the active hero, so the state's own items, purse and
 * character are Ash's, while Birch is reached through view and withHero. Refusals are tested by
 * comparing the whole state as text before and after, so even a partial change would fail.
 */
import { expect, test } from "vitest";
import { derive } from "../../campaign/figures/derive";
import type { CampaignState, Item } from "../../campaign/record";
import { newItem } from "../actions/items";
import { hero, view, withHero } from "../heroes/model";
import { give, transfer } from "./gifts";
import { partyOf } from "./samples";

/** Ash carries arrows, of which some are held, a sword in hand and a stored shield. */
function party(): CampaignState {
  const state = partyOf("Ash", "Birch");
  // The order gives the ids: the arrows are EQ-001, the sword EQ-002, the shield EQ-003 and the
  // letter EQ-004. Of the five arrows three are held, which leaves two to give.
  const items: Partial<Item>[] = [
    { name: "Arrows", qty: 5, reserved: 3, location: "Carried" },
    { name: "Sword", qty: 2, location: "Equipped", desc: "It hums.", value: 90, props: "1d8" },
    { name: "Shield", qty: 1, location: "Storage" },
    { name: "Letter", qty: 1, location: "with birch" },
  ];
  for (const item of items) newItem(state, item);
  state.character.equipped = { mainHand: "EQ-002", offHand: "EQ-001" };
  return state;
}

/**
 * Counts what is on hand, held pieces included, and not what is free to give.
 */
const stock = (state: CampaignState, id: string): [string, string, number][] =>
  derive(view(state, id)).items.map((item) => [item.id, item.name, item.onHand]);

// Three arrows are one more than is free. A quantity that isn't a number counts as 0 and is
// refused like "nothing".
test.each([
  ["more than is free", "EQ-001", 3],
  ["an item that is stored", "EQ-003", 1],
  ["an item that isn't there", "EQ-009", 1],
  ["nothing", "EQ-001", 0],
  ["no number", "EQ-001", "some"],
  ["no quantity", "EQ-001", undefined],
])("%s can't be handed over", (_, itemId, qty) => {
  const state = party();
  const before = JSON.stringify(state);
  expect(transfer(state, "H-001", "H-002", { itemId, qty })).toBeUndefined();
  expect(JSON.stringify(state)).toBe(before);
});

test("goods join what the receiver carries of the same kind, else they are a new item", () => {
  const state = party();
  // Two stacks differ from Ash's arrows only in letter case and place. The one in the cellar must
  // stay at 7, and the carried one grows from 1 to 3.
  withHero(state, "H-002", (birch) => {
    newItem(birch, { name: "arrows", qty: 7, location: "Cellar" });
    newItem(birch, { name: "ARROWS", qty: 1, location: "Carried" });
  });
  // The quantity may arrive as text.
  expect(transfer(state, "H-001", "H-002", { itemId: "EQ-001", qty: "2" })).toBe(
    "2 × Arrows: Ash → Birch",
  );
  transfer(state, "H-001", "H-002", { itemId: "EQ-002", qty: 1 });
  expect(stock(state, "H-001").slice(0, 2)).toEqual([
    ["EQ-001", "Arrows", 3],
    ["EQ-002", "Sword", 1],
  ]);
  expect(stock(state, "H-002")).toEqual([
    ["EQ-001", "arrows", 7],
    ["EQ-002", "ARROWS", 3],
    ["EQ-003", "Sword", 1],
  ]);
  // The sword was in Ash's hand but arrives as carried, with a new source and status and its
  // description intact.
  const sword = view(state, "H-002").items[2];
  expect(sword).toMatchObject({
    location: "Carried",
    source: "From Ash",
    status: "Recorded",
    desc: "It hums.",
    value: 90,
    props: "1d8",
  });
  // One of the two swords is left, so the hand still holds it.
  expect(state.character.equipped).toHaveProperty("mainHand");
});

test("the last of an item leaves the hand, and the armor class follows", () => {
  const state = party();
  // A stored shield can't be given, so it is first put on.
  Object.assign(state.items[2]!, { location: "Equipped" });
  state.character.equipped = { mainHand: "EQ-002", offHand: "EQ-003" };
  state.character.ac = 12;
  transfer(state, "H-001", "H-002", { itemId: "EQ-003", qty: 1 });
  // Without the shield the armor class falls from 12 to 10, and the sword stays where it was.
  expect(state.character).toMatchObject({ ac: 10, equipped: { mainHand: "EQ-002" } });
});

test("what already lies with the receiver changes hands from afar", () => {
  const state = party();
  // With Birch away the arrows are out of reach, but the letter's place, "with birch", says it is
  // already there. Letter case makes no difference.
  hero(state, "H-002")!.present = false;
  expect(transfer(state, "H-001", "H-002", { itemId: "EQ-001", qty: 1 })).toBeUndefined();
  expect(transfer(state, "H-001", "H-002", { itemId: "EQ-004", qty: 1 })).toBe(
    "1 × Letter: Ash → Birch",
  );
});

test("a gift moves gold and goods in one, and is told in the journal", () => {
  const state = party();
  // Both purses start at 15, so 2.5 gp leaves 12.5 with Ash and brings Birch to 17.5.
  give(state, "H-002", { gold: 2.5, itemId: "EQ-001", qty: 1 });
  expect(state.meta.goldCarried).toBe(12.5);
  expect(state.ledger.at(-1)).toMatchObject({ change: -2.5, desc: "Gave 2.5 gp to Birch" });
  const birch = view(state, "H-002");
  expect(birch.meta.goldCarried).toBe(17.5);
  // Matching against a list also checks its length: Birch's ledger must hold this one entry and no
  // other.
  expect(birch.ledger).toMatchObject([{ change: 2.5, desc: "Received 2.5 gp from Ash" }]);
  expect(state.journal.at(-1)).toMatchObject({ k: "Ash → Birch", v: "2.5 gp and 1 × Arrows" });
  // Without an item the journal names the gold alone.
  give(state, "H-002", { gold: 1 });
  expect(state.journal.at(-1)!.v).toBe("1 gp");
});

// The rows follow the order of the checks. 16 gp is one more than the purse holds. In the last row
// the gold alone would pass, which shows that the item is checked before any gold moves.
test.each([
  ["H-001", { gold: 1 }, "Choose a different hero."],
  ["H-009", { gold: 1 }, "Choose a different hero."],
  ["H-003", { gold: 1 }, "Both heroes must be in the scene to hand over supplies."],
  ["H-002", { gold: 16 }, "Not enough carried gold."],
  ["H-002", { gold: -1 }, "Not enough carried gold."],
  ["H-002", { gold: Number.NaN }, "Not enough carried gold."],
  [
    "H-002",
    { gold: 1, itemId: "EQ-001", qty: 3 },
    "That carried item or quantity is not available to give.",
  ],
])("a gift to %s of %o is refused, and nothing has moved", (id, gift, message) => {
  const state = partyOf("Ash", "Birch", "Wolf");
  hero(state, "H-003")!.present = false;
  newItem(state, { name: "Arrows", qty: 2, location: "Carried" });
  const before = JSON.stringify(state);
  // The thrown message needs only to contain the given text.
  expect(() => give(state, id, gift)).toThrow(message);
  expect(JSON.stringify(state)).toBe(before);
});
