/*
 * Checks which rows of the item list may become one, what the remaining row inherits, and where
 * later changes land. A folded row stays in the list with nothing on hand and a link to the one it
 * joined, so old ids keep working. The cases build their rows with heroWith and read the outcome
 * from the log, the links and the items.
 */
import { expect, test } from "vitest";
import { derive } from "../../campaign/figures/derive";
import { material } from "../actions/items";
import { heroWith, type Piece } from "./samples";
import { migrate, stack, stackFor } from "./stacking";

const torch = (parts: Partial<Piece> = {}): Piece => ({ name: "Torch", qty: 2, ...parts });

test("matching rows become one, and later changes find it", () => {
  // Case, outer spaces and an empty unit make no difference: three rows of 2 become one of 6.
  const state = heroWith({}, [torch(), torch({ name: "torch ", unit: "" }), torch()]);
  state.settings.resources.food = "EQ-003";
  migrate(state);
  expect(derive(state).onHand).toEqual({ "EQ-001": 6, "EQ-002": 0, "EQ-003": 0 });
  // The first three entries are the arrivals of the torches themselves.
  expect(
    state.materialLog.slice(3).map(({ itemId, qty, reason }) => [itemId, qty, reason]),
  ).toEqual([
    ["EQ-002", -2, "Stacked with EQ-001"],
    ["EQ-001", 2, "Stacked from EQ-002"],
    ["EQ-003", -2, "Stacked with EQ-001"],
    ["EQ-001", 2, "Stacked from EQ-003"],
  ]);
  expect(material(state, { itemId: "EQ-003", qty: 1 }).itemId).toBe("EQ-001");
  expect(state.settings.resources.food).toBe("EQ-001");
  expect(stack(state)).toEqual([]);
});

test("the row that stays takes what only the other one knew", () => {
  const state = heroWith({}, [
    { name: "Zorb", value: 0 },
    { name: "Zorb", props: "Hums", value: 9 },
  ]);
  expect(stack(state)).toEqual([["EQ-002", "EQ-001"]]);
  // A value of 0 counts as known, so the 9 doesn't replace it, while the empty props are filled.
  expect(state.items[0]).toMatchObject({ props: "Hums", value: 0 });
});

// Each row differs from the plain torch in one point. Empty props would agree with "Burns blue",
// so that case needs the props that newItem gives a torch.
test.each<[string, Partial<Piece>]>([
  ["elsewhere", { location: "Storage" }],
  ["counted otherwise", { unit: "lb" }],
  ["with other figures", { props: "Burns blue" }],
  ["of another rarity", { rarity: "rare" }],
  ["set aside", { reserved: 1 }],
  ["used up", { qty: 0 }],
  ["of another name", { name: "Torches" }],
])("a row that is %s stays apart", (_told, parts) => {
  expect(stack(heroWith({}, [torch(), torch(parts)]))).toEqual([]);
});

test("what is worn or promised stays apart", () => {
  // Carried like the others, so only its slot keeps the worn torch apart.
  const state = heroWith({ offHand: torch({ location: "Carried" }) }, [torch(), torch()]);
  state.items[2]!.holds = { "COM-001": 1 };
  expect(stack(state)).toEqual([]);
});

test("a new item joins a row where it would land, if there is any of it left", () => {
  const state = heroWith({}, [torch({ qty: 0 }), torch({ location: "Forge" }), torch()]);
  // Without a location the probe takes the default one, here the Forge.
  expect(stackFor(state, { name: "TORCH", qty: 1 })?.id).toBe("EQ-002");
  // EQ-001 matches too, but none of it is left.
  expect(stackFor(state, { name: "Torch", location: "Carried" })?.id).toBe("EQ-003");
  expect(stackFor(state, { name: "Torch", location: "Camp" })).toBeNull();
  expect(stackFor(state, {})).toBeNull();
});
