/*
 * Checks how a hero's items are registered, counted, linked, held, reserved and moved. Records sit
 * in `items`, quantities are rows in `materialLog`, and `itemNames` remembers used ids, so the
 * tests compare these with each other. Several tests switch heroes with `withHero` to show that
 * links and equipment belong to one hero. Without a switch, the first name given to `partyOf` is
 * the hero acted on.
 */
import { expect, test } from "vitest";
import type { HeroView } from "../../campaign/record";
import { gearAC } from "../gear/armor-class";
import { packOf, view, withHero } from "../heroes/model";
import { partyOf } from "../party/samples";
import { hold, releaseHold, releaseHolds, releasePlan } from "./holds";
import { itemOf, material, newItem, registerItem } from "./items";
import { moveItem } from "./moving";
import { addLink } from "./stacks";

/**
 * Sums the log per item id, so a change booked on the wrong row shows up as an extra key.
 */
const onHand = ({ materialLog }: HeroView): Record<string, number> => {
  const amounts: Record<string, number> = {};
  for (const { itemId, qty } of materialLog) amounts[itemId] = (amounts[itemId] ?? 0) + qty;
  return amounts;
};

test("a new item gets the next id of its kind, which is never given again", () => {
  const state = partyOf("Ash");
  // Both spellings count as used numbers: `mt9` is the highest, so the next id is `MT-010`,
  // although neither name has an item record.
  state.itemNames = { "MT-003": "Ore", mt9: "Coal" };
  const given = { name: "Silver", prefix: "MT", qty: 3, source: "The mine", location: null };
  expect(newItem(state, given)).toBe(given);
  expect(given).toMatchObject({ id: "MT-010" });
  expect(state.items).toMatchObject([
    {
      id: "MT-010",
      name: "Silver",
      category: "Other",
      location: "Forge",
      unit: "item",
      reserved: 0,
      props: "",
      source: "The mine",
      status: "Recorded",
    },
  ]);
  expect(state.materialLog).toMatchObject([
    { id: "D4-MAT-01", itemId: "MT-010", qty: 3, reason: "Acquired", evidence: "The mine" },
  ]);
  // A remembered name is enough to block an id; `MT-003` was never registered as an item here.
  const again = { id: "MT-003", name: "Gold" };
  expect(() => newItem(state, again)).toThrow('Item ID MT-003 already belongs to "Ore"');
});

test("a record takes what is given, as plain text, but no holds", () => {
  const state = partyOf("Ash");
  registerItem(state, { id: "EQ-001", name: "Knife", rarity: "Common" });
  const given = { id: "EQ-001", name: "Old knife", props: ["light", { range: "20/60" }] };
  // The second call updates the same record: `rarity` survives because it isn't given again, and
  // the text "2" becomes a number.
  registerItem(state, { ...given, holds: { "COM-001": 4 }, reserved: "2" });
  expect(state.items).toHaveLength(1);
  expect(itemOf(state, "EQ-001")).toMatchObject({
    name: "Old knife",
    rarity: "Common",
    props: "light · range 20/60",
    reserved: 2,
  });
  expect(itemOf(state, "EQ-001")).not.toHaveProperty("holds");
  expect(state.itemNames).toEqual({ "EQ-001": "Old knife" });
  // Under this key the campaign could never be loaded again.
  registerItem(state, { id: "constructor" });
  expect(Object.keys(state.itemNames)).toEqual(["EQ-001", "Constructor"]);
});

test("a change for an item without a record brings the item in, under its old name", () => {
  const state = partyOf("Ash");
  state.itemNames = { "EQ-002": "Lantern" };
  material(state, { id: "EQ-001", qty: 2, name: "Rope", unit: "coil" });
  // The remembered name `Lantern` wins over the given `Lamp`. The quantity is rounded to -1, and a
  // negative one without a reason is logged as `Consumed`, with the notes as evidence.
  material(state, { itemId: "EQ-002", qty: "-1.0004", name: "Lamp", notes: "Broken" });
  // With neither a remembered nor a given name, the id serves as the name.
  material(state, { itemId: "EQ-003", qty: 1 });
  expect(state.items).toMatchObject([
    { id: "EQ-001", name: "Rope", unit: "coil", category: "Equipment", location: "Forge" },
    { id: "EQ-002", name: "Lantern", unit: "item" },
    { id: "EQ-003", name: "EQ-003" },
  ]);
  expect(state.materialLog[1]).toMatchObject({ qty: -1, reason: "Consumed", evidence: "Broken" });
  expect(() => material(state, { qty: 1 })).toThrow("Material change is missing itemId");
});

test("a stacked item's changes land on the row it joined, for that hero alone", () => {
  const state = partyOf("Ash", "Birch");
  withHero(state, "H-002", (birch) => {
    newItem(birch, { id: "EQ-003", name: "Torch", qty: 1 });
    // From here on Birch's `EQ-008` leads to `EQ-003`, so 1 and 4 add up to 5 there. Ash has no
    // such link and keeps a separate `EQ-008` with 1 + 1 = 2.
    addLink(birch, "EQ-008", "EQ-003");
    material(birch, { itemId: "EQ-008", qty: 4 });
  });
  expect(onHand(view(state, "H-002"))).toEqual({ "EQ-003": 5 });
  newItem(state, { id: "EQ-008", name: "Crown", qty: 1 });
  material(state, { itemId: "EQ-008", qty: 1 });
  expect(onHand(state)).toEqual({ "EQ-008": 2 });
});

test("a link of an older save counts only for the hero whose records show it", () => {
  const state = partyOf("Ash", "Birch", "Cole");
  // The link is set directly rather than through `addLink`; the records made below decide for whom
  // it holds.
  state.itemStack = { "EQ-008": "EQ-003" };
  // Ash's torches were folded into one row; Birch's joined one when they were found.
  for (const [id, name] of [
    ["EQ-003", "Torch"],
    ["EQ-008", "Torch"],
  ])
    newItem(state, { id, name });
  material(state, { itemId: "EQ-003", qty: 2, reason: "Stacked from EQ-008" });
  // Pushed by hand, because `material` would pass `EQ-008` through `followLinks` and could book
  // the row on `EQ-003`.
  state.materialLog.push({
    id: "D4-MAT-09",
    day: 4,
    itemId: "EQ-008",
    qty: 0,
    project: "",
    evidence: "",
    reason: "Stacked with EQ-003",
  });
  // Birch remembers the name of `EQ-008` but has no record for it, only a row of the same name
  // under `EQ-003`.
  withHero(state, "H-002", (birch) => {
    newItem(birch, { id: "EQ-003", name: "Torch" });
    birch.itemNames["EQ-008"] = "Torch";
  });
  // Cole has records for both ids and no stacking row in the log, so the rings stay apart and
  // `EQ-008` keeps its own changes.
  withHero(state, "H-003", (cole) => {
    newItem(cole, { id: "EQ-003", name: "Ring" });
    newItem(cole, { id: "EQ-008", name: "Ring" });
  });
  const rows = ["H-001", "H-002", "H-003"].map((id) =>
    withHero(state, id, (hero) => material(hero, { itemId: "EQ-008", qty: 1 }).itemId),
  );
  expect(rows).toEqual(["EQ-003", "EQ-003", "EQ-008"]);
});

test("links that lead in a circle end after five steps", () => {
  const state = partyOf("Ash");
  addLink(state, "EQ-001", "EQ-002");
  addLink(state, "EQ-002", "EQ-001");
  // The steps go 002, 001, 002, 001, 002, so an odd limit starting from `EQ-001` ends on the other
  // id.
  expect(material(state, { itemId: "EQ-001", qty: 1 }).itemId).toBe("EQ-002");
});

test("goods are held for one contract each, and counted as reserved", () => {
  const state = partyOf("Ash");
  newItem(state, { id: "EQ-001", name: "Nails", qty: 9 });
  const nails = itemOf(state, "EQ-001")!;
  hold(state, "EQ-001", "COM-012", 2);
  hold(state, "EQ-001", "COM-013", 1);
  // Neither a quantity that isn't a number nor an unknown item changes anything, so `reserved`
  // stays at 2 + 1 = 3.
  hold(state, "EQ-001", "COM-013", Number.NaN);
  hold(state, "EQ-009", "COM-013", 1);
  expect(nails).toMatchObject({ reserved: 3, status: "Reserved: COM-012 ×2, COM-013 ×1" });
  // The first call frees 0.5 of the 2, the next one, without a quantity, the remaining 1.5, and
  // the last finds no hold and gives 0.
  expect(releaseHold(state, "EQ-001", "COM-012", 0.5)).toBe(0.5);
  expect(releaseHold(state, "EQ-001", "COM-012")).toBe(1.5);
  expect(releaseHold(state, "EQ-001", "COM-012")).toBe(0);
  expect(nails).toMatchObject({ reserved: 1, status: "Reserved: COM-013 ×1" });
  releaseHolds(state, "COM-013");
  expect(nails).toMatchObject({ reserved: 0, holds: {}, status: "Recorded" });
});

test("a crafting plan frees what it reserved, once", () => {
  const state = partyOf("Ash");
  for (const id of ["MT-001", "MT-002", "EQ-005"]) newItem(state, { id, reserved: 5 });
  // The plan names no iron or charcoal item, so those fall back to the resource settings, here
  // `MT-001` and `MT-002`.
  const plan = { iron: 2, charcoal: 9, handles: 1.5, handleItem: "EQ-005" };
  const job = { id: "CRAFT-001", name: "Axe", status: "Done", hoursReq: 1, hoursDone: 1, plan };
  expect([releasePlan(state, job), releasePlan(state, job)]).toEqual([true, false]);
  // 5 - 2 = 3 and 5 - 1.5 = 3.5, while 5 - 9 is held at 0. Had the second call freed anything, the
  // first and last would be 1 and 2.
  expect(state.items.map((item) => item.reserved)).toEqual([3, 0, 3.5]);
});

// Words for hand and pack are turned into a fixed place; a text that isn't recognised, such as `my
// pack`, is kept as it stands.
test.each([
  ["wield", "Equipped"],
  ["In hand, ready", "Equipped"],
  ["backpack", "Carried"],
  ["my pack", "my pack"],
])("an item moved to %s is %s", (to, place) => {
  const state = partyOf("Ash");
  newItem(state, { id: "EQ-001", name: "Axe", qty: 1, location: "Storage" });
  expect(moveItem(state, "EQ-001", to)?.location).toBe(place);
  expect(state.journal.at(-1)).toMatchObject({
    k: `Axe: Storage → ${place}`,
    v: `Axe is now: ${place}.`,
  });
  expect(moveItem(state, "EQ-002", to)).toBeNull();
});

test("an item in hand has a slot, and leaves it when it is put away", () => {
  const state = partyOf("Ash", "Birch");
  withHero(state, "H-002", (birch) => {
    newItem(birch, { id: "EQ-001", name: "Axe", qty: 1, location: "Carried" });
    newItem(birch, { id: "EQ-002", name: "Shield", qty: 1, location: "Carried" });
    birch.character.ac = gearAC(birch).ac;
    moveItem(birch, "EQ-001", "wield");
    // Wielding the axe twice leaves it in the main hand alone, so the off hand is free for the
    // shield.
    moveItem(birch, "EQ-001", "wield");
    moveItem(birch, "EQ-002", "wear");
  });
  const { character } = packOf(state, "H-002");
  expect(character).toMatchObject({ equipped: { mainHand: "EQ-001", offHand: "EQ-002" }, ac: 12 });
  withHero(state, "H-002", (birch) => moveItem(birch, "EQ-002", "Dropped", "Too heavy."));
  // Dropping the shield clears its slot and takes its 2 points off the armor class again.
  expect(character).toMatchObject({ ac: 10 });
  expect(character.equipped).toEqual({ mainHand: "EQ-001" });
  expect(state.journal.at(-1)?.v).toBe("Too heavy.");
});
