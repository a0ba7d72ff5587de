/*
 * Checks what happens to contracts, quests, contacts, items and crafting jobs as updates add,
 * change, end or remove them. Some tests call upsert, remove and quest directly; others go through
 * applyUpdate, with registerKeys supplying the keys they need. They share a sample party whose
 * heroes own items separately while contracts belong to all of them. Much of it is about identity:
 * when a record is known again, when it is a new one, and which ids are spent.
 */
import { expect, test } from "vitest";
import type { Loose } from "../../basics/data";
import { nextIds } from "../../campaign/figures/ids";
import type { CampaignState, Contact, Item } from "../../campaign/record";
import { hold } from "../actions/holds";
import { itemOf, newItem } from "../actions/items";
import { view, withHero } from "../heroes/model";
import { registerKeys } from "../keys/table";
import { partyOf } from "../party/samples";
import { applyUpdate } from "./apply";
import { moneyKeys } from "./money-keys";
import { quest } from "./quests";
import { recordKeys } from "./record-keys";
import { remove, upsert } from "./records";
import { sceneKeys } from "./scene-keys";

/** Both heroes hold a nail for the contract. */
function withContract(id: string, status: string): CampaignState {
  // The contract is told with a "title" and a pay of "1,200", so it also shows the record being
  // coerced. Each hero then sets aside one nail of three.
  const state = partyOf("Ash", "Birch");
  upsert(state, "contracts", { id, status, title: "Clear the mine", pay: "1,200" });
  for (const hero of ["H-001", "H-002"]) {
    withHero(state, hero, (s) => {
      newItem(s, { id: "EQ-001", name: "Nail", qty: 3 });
      hold(s, "EQ-001", id, 1);
    });
  }
  return state;
}

/**
 * The items are the hero's own, so the count is read through the view of one hero after the other.
 */
const reserved = (state: CampaignState): number[] =>
  ["H-001", "H-002"].map((id) => itemOf(view(state, id), "EQ-001")!.reserved);

test("a record is added, then changed; what only the app writes is left out", () => {
  const state = withContract("COM-001", "Accepted");
  expect(state.contracts[0]).toMatchObject({ objective: "Clear the mine", pay: 1200 });
  // deliveryReceipt is among the fields that put() strikes from what it is given; client is an
  // ordinary one.
  const change = { id: "COM-001", client: "Bo", deliveryReceipt: { day: 1 } };
  expect(upsert(state, "contracts", change)).toBe("updated");
  expect(state.contracts).toHaveLength(1);
  expect(state.contracts[0]).toMatchObject({ client: "Bo", status: "Accepted" });
  expect(state.contracts[0]).not.toHaveProperty("deliveryReceipt");
  // Changing the client leaves the status at Accepted, so the nails stay set aside.
  expect(reserved(state)).toEqual([1, 1]);
  // A null name means that it isn't known; it is dropped before the row is written, and "Nail"
  // survives.
  upsert(state, "items", { id: "EQ-001", name: null, weight: 2 });
  expect(itemOf(state, "EQ-001")).toMatchObject({ name: "Nail", weight: 2 });
});

// Three roads lead to the same release: the first two pass through freeStock, by the new status or
// by the removal, while a failed quest calls releaseFromAll itself.
test.each<[string, (state: CampaignState) => unknown]>([
  ["is cancelled", (state) => upsert(state, "contracts", { id: "QUEST-001", status: "Cancelled" })],
  ["is deleted", (state) => remove(state, "contracts", "QUEST-001")],
  ["has failed", (state) => quest(state, { id: "QUEST-001", status: "Failed" })],
])("a contract that %s frees what every hero holds for it", (_how, end) => {
  const state = withContract("QUEST-001", "Accepted");
  end(state);
  expect(reserved(state)).toEqual([0, 0]);
});

test("an id that was given out is never given again, and the next one offered is accepted", () => {
  const state = partyOf("Ash");
  state.story.contacts = [];
  const ids = ["NPC-001", "NPC-002"];
  for (const id of ids) upsert(state, "contacts", { id, name: id });
  // NPC-007 has no record here. It counts as gone merely because a living contact lists it as
  // merged.
  state.story.contacts[1]!.mergedIds = ["NPC-007"];
  expect(() => upsert(state, "contacts", { id: "NPC-007", name: "Bo" })).toThrow("was retired");
  // Removing the second contact retires its merged ids along with its own, so NPC-007 stays
  // refused after the contact that listed it is gone.
  expect(ids.map((id) => remove(state, "contacts", id))).toEqual([true, true]);
  // "npc-002" is refused as well, because retired ids are compared without regard to case.
  for (const id of [...ids, "npc-002", "NPC-007"]) {
    expect(() => upsert(state, "contacts", { id, name: "Bo" })).toThrow(
      "That contacts ID was retired. Use the next free ID.",
    );
  }
  // The next id follows the highest one that was ever used, 7, and does not fill the gap at 3.
  expect(nextIds(state).NPC).toBe("NPC-008");
  expect(upsert(state, "contacts", { id: "NPC-008", name: "Bo" })).toBe("added");
});

test("an item's id stays its own, and a weight that is known ends the guess", () => {
  const state = partyOf("Ash");
  newItem(state, { id: "EQ-004", name: "Lantern", weight: 2, weightGuess: true });
  // The numeric weight removes weightGuess, and "holds" is struck out because the app keeps that
  // field itself.
  upsert(state, "items", { id: "EQ-004", name: "Old lantern", weight: 3, holds: { X: 9 } });
  expect(itemOf(state, "EQ-004")).toEqual<Partial<Item>>(
    expect.objectContaining({ name: "Old lantern", weight: 3 }),
  );
  expect(itemOf(state, "EQ-004")).not.toHaveProperty("weightGuess");
  expect(itemOf(state, "EQ-004")).not.toHaveProperty("holds");
  remove(state, "items", "EQ-004");
  // itemNames outlives the record and holds its latest name, so the id can't pass to a rope.
  expect(() => upsert(state, "items", { id: "EQ-004", name: "Rope" })).toThrow(
    'Item ID EQ-004 already belongs to "Old lantern"',
  );
  // Without a name, the item takes the one remembered for its id and so comes back as itself.
  upsert(state, "items", { id: "EQ-004", location: "Storage" });
  expect(itemOf(state, "EQ-004")).toMatchObject({ name: "Old lantern", location: "Storage" });
});

// "constructor" is inherited by plain objects and must not pass for a collection. A null record is
// treated as an empty one, so the message names the missing key, which for features is "name".
test.each<[string, unknown, string]>([
  ["weapons", { id: "W-1" }, 'Unknown collection "weapons"'],
  ["constructor", {}, 'Unknown collection "constructor"'],
  ["contacts", { name: "Bo" }, 'contacts entry needs "id"'],
  ["features", null, 'features entry needs "name"'],
  ["features", { name: ["Rage"] }, 'features "name" must be text'],
])("a record for %s that can't be kept is refused", (name, record, sentence) => {
  expect(() => upsert(partyOf("Ash"), name, record)).toThrow(sentence);
});

test("a quest is found again by its title, keeps each find once, and ends", () => {
  const state = partyOf("Ash");
  state.contracts = [];
  const tell = (entry: Loose): unknown => quest(state, entry)?.how;
  const title = "The Lost Mine!";
  expect(tell({ title, giver: "Bo", rewardGp: "1,200", note: "Found the map in the cellar" })).toBe(
    "started",
  );
  // Without article and signs both titles are "lost mine". Both notes come down to "cellar found",
  // their words of more than three letters in sorted order, so the second is not kept.
  expect(tell({ name: "lost mine", found: "In the cellar, found the map" })).toBe("updated");
  expect(tell({ id: "QUEST-001", note: "Met Bo" })).toBe("updated");
  // "Met Bo" and "Hit Al" have no long words, so all their words are compared; otherwise both
  // would be empty and the second would be lost. The status "active" leaves an accepted quest at
  // Accepted.
  expect(tell({ id: "QUEST-001", note: "Hit Al", status: "active" })).toBe("updated");
  expect(state.contracts).toHaveLength(1);
  expect(state.contracts[0]).toMatchObject({ status: "Accepted", client: "Bo", pay: 1200 });
  expect(state.contracts[0]!.log?.map(({ t }) => t)).toEqual([
    "Found the map in the cellar",
    "Met Bo",
    "Hit Al",
  ]);
  expect(tell({ title, status: "Done", summary: "Cleared." })).toBe("completed");
  expect(state.contracts[0]).toMatchObject({ status: "Complete", doneDay: 4, summary: "Cleared." });
  // Words for work under way reopen a quest that was complete.
  expect(tell({ title, status: "in progress" })).toBe("updated");
  expect(state.contracts[0]!.status).toBe("In progress");
  // Titles in other scripts must stay distinct. "?" and "!" have no words left once their signs
  // are gone, so each stands for itself.
  const others = ["竜の巣", "古い橋", "Дом 1", "Лес 1", "?", "!"];
  expect(others.map((other) => tell({ title: other }))).toEqual(others.map(() => "started"));
  expect(() => quest(state, { note: "Nothing" })).toThrow('A new quest needs a "title"');
  expect(quest(state, null)).toBeNull();
});

// The whole reward has to be an amount in gold. "50 gp each" says more than that, so it stays in
// words and sets no pay.
test.each([
  ["50 gp", 50],
  ["1,200 gold pieces.", 1200],
  ["50 gp each", null],
  ["50 gp and a boat", null],
  ["5 sp", null],
  ["Her thanks", null],
])("a reward of %j is %j in gold, and promised once", (reward, pay) => {
  const { x } = quest(partyOf("Ash"), { title: "The lost mine", reward })!;
  // Where pay is set, the reward in words is gone; otherwise it is kept as it was told.
  expect([x.pay, x.reward]).toEqual([pay, pay ? undefined : reward]);
});

// A shortened title is matched only when it ends a quest, and only if a single active quest has
// all its words. "Find Wick" done fits one, but the same title as "active" starts a new quest.
// "The lamplighter" fits both quests, so neither is taken.
test.each([
  ["Find Wick", "done", 0],
  ["Find Wick", "active", 1],
  ["Find the lamplighter", "failed", 0],
  ["Find Wick's brother", "done", 1],
  ["The lamplighter", "done", 1],
])("%j, %s: %i more", (title, status, more) => {
  const state = partyOf("Ash");
  state.contracts = [];
  quest(state, { title: "Find Wick the lamplighter" });
  quest(state, { title: "Pay the lamplighter" });
  quest(state, { title, status });
  expect(state.contracts).toHaveLength(2 + more);
});

test("work that comes without an id goes on under its name, and gets the next id when it is new", () => {
  registerKeys(...recordKeys);
  const state = partyOf("Ash");
  Object.assign(state, { contracts: [], crafting: [] });
  // The contract is passed without a list around it, which counts as a list of one.
  const tell = (contract: Loose): unknown =>
    applyUpdate(state, { upsert: { contracts: contract } });
  tell({ title: "Twelve horseshoes", client: "Bo", pay: 6, due: "Day 12" });
  // Matched regardless of capitals, this accepts COM-001. The two tellings of Paid stay with it
  // too, and Offered after Paid begins COM-002.
  tell({ title: "twelve horseshoes", status: "Accepted" });
  tell({ title: "Twelve horseshoes", status: "Paid" });
  tell({ title: "Twelve horseshoes", status: "Paid" });
  // "soon" can't be read as a day, so dueDay is null, whereas "Day 12" above became 12.
  tell({ title: "Twelve horseshoes", status: "Offered", deadline: "soon" });
  expect(state.contracts).toMatchObject([
    {
      id: "COM-001",
      objective: "Twelve horseshoes",
      client: "Bo",
      pay: 6,
      dueDay: 12,
      status: "Paid",
    },
    { id: "COM-002", status: "Offered", dueDay: null },
  ]);
  applyUpdate(state, { upsert: { crafting: [{ name: "Longsword", status: "In progress" }] } });
  expect(state.crafting).toMatchObject([{ id: "CRAFT-001", name: "Longsword" }]);
});

// The loft is a place within the mill, so the storm still applies there; the ford is elsewhere,
// and the situation is cleared.
test.each([
  ["The mill, the loft", "A storm shakes the roof."],
  ["The ford", ""],
])("on the way to %s the situation is %j", (location, situation) => {
  registerKeys(...sceneKeys);
  const state = partyOf("Ash");
  Object.assign(state.meta, { location: "The mill", situation: "A storm shakes the roof." });
  applyUpdate(state, { meta: { location } });
  expect(state.meta.situation).toBe(situation);
});

// Starting from day 4, ten hours or one day leave the situation standing, and five days clear it.
test.each<[time: object, situation: string]>([
  [{ advanceMinutes: 600 }, "A storm shakes the roof."],
  [{ day: 5 }, "A storm shakes the roof."],
  [{ day: 9 }, ""],
])("after %j the situation is %j", (time, situation) => {
  const state = partyOf("Ash");
  Object.assign(state.meta, { day: 4, situation: "A storm shakes the roof." });
  applyUpdate(state, { time });
  expect(state.meta.situation).toBe(situation);
});

test("coin that comes with the end of a contract counts as earned by it", () => {
  registerKeys(...recordKeys, ...moneyKeys);
  const state = withContract("COM-001", "Accepted");
  const ended = { upsert: { contracts: [{ id: "COM-001", status: "Paid" }] } };
  const coin = (change: number) => [{ desc: "From the miller", change }];
  applyUpdate(state, { gold: coin(1200) });
  // The earlier 1200 came without an end, and 3 is not the contract's pay. Just the 1200 that
  // arrives together with the status Paid is tied to COM-001.
  applyUpdate(state, { gold: [...coin(3), ...coin(1200)], ...ended });
  expect(state.ledger.map(({ relatedId }) => relatedId)).toEqual(["", "", "COM-001"]);
});

test("what the Game Master tells of a contact joins what is on record", () => {
  registerKeys(...recordKeys);
  const state = partyOf("Ash");
  // Looked up afresh at each call, so the checks see the contact as it is stored at that moment.
  const bo = (): Contact => state.story.contacts.find(({ id }) => id === "NPC-020")!;
  const tell = (facts: unknown): unknown =>
    applyUpdate(state, {
      upsert: { contacts: [{ id: "NPC-020", name: "Bo", facts, mergedIds: [] }] },
    });
  tell(["Bo keeps the mill"]);
  Object.assign(bo(), { mergedIds: ["NPC-019"] });
  bo().facts.push({ t: "Owes me three silver", src: "player", day: 1 });
  // The known fact is not added twice, null adds nothing, and the player's own fact keeps its
  // place between the others.
  tell([{ t: "Bo fears the river" }, "Bo keeps the mill", null]);
  expect(bo().facts.map(({ t }) => t)).toEqual([
    "Bo keeps the mill",
    "Owes me three silver",
    "Bo fears the river",
  ]);
  // Each telling carried an empty mergedIds, which upsertContact leaves out, so the merged id is
  // still there.
  expect(bo().mergedIds).toEqual(["NPC-019"]);
});
