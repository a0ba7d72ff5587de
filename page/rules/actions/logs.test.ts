/*
 * Checks the logs of gold and XP, and the skill tracks that XP can feed. The functions accept
 * loosely typed input, such as amounts with coin names, texts for numbers or nulls, and the tests
 * pin down what is made of it. `day12` sets the day, which shows up in the generated ids.
 */
import { expect, test } from "vitest";
import type { CampaignState } from "../../campaign/record";
import { partyOf } from "../party/samples";
import { xp } from "./experience";
import { gold, moveGold } from "./gold";
import { track } from "./tracks";

const day12 = (): CampaignState => {
  const state = partyOf("Ash");
  state.meta.day = 12;
  return state;
};

test("a ledger entry is a whole row with the day's next id", () => {
  const state = day12();
  // The id follows the campaign's day 12 even though the row itself is dated day 3.
  expect(gold(state, { change: 5, description: "Sold a pelt", day: 3 })).toEqual({
    id: "D12-GOLD-01",
    day: 3,
    category: "Income",
    desc: "Sold a pelt",
    change: 5,
    relatedId: "",
    notes: "",
    at: expect.any(Number),
  });
  expect(gold(state, { amount: -5 })).toMatchObject({ id: "D12-GOLD-02", category: "Expense" });
  expect(state.ledger).toHaveLength(2);
});

// An empty `change` gives way to `amount`, but a `change` of 0 stands. Silver is a tenth and
// copper a hundredth of a gold piece, so 2 sp 5 cp is 0.25.
test.each([
  [{ change: "-8 cp" }, -0.08],
  [{ change: "", amount: "2 sp 5 cp" }, 0.25],
  [{ gp: 1, sp: 5, desc: "Found" }, 1.5],
  [{ change: 0, amount: 7 }, 0],
  [{ change: "many" }, 0],
])("%o is a change of %d gp", (entry, change) => {
  expect(gold(day12(), entry).change).toBe(change);
});

test("only the carried purse moves the pocket, and never below nothing", () => {
  const state = day12();
  state.meta.goldCarried = 5;
  expect(gold(state, { change: -2, purse: "forge" }).purse).toBe("forge");
  // An unknown purse is left off the row and, like the forge's, doesn't touch the carried gold.
  expect(gold(state, { change: -2, purse: "sock" })).not.toHaveProperty("purse");
  expect(state.meta.goldCarried).toBe(5);
  gold(state, { change: -20, purse: "carried" });
  expect(state.meta.goldCarried).toBe(0);
  moveGold(state, 3.456);
  expect(state.meta.goldCarried).toBe(3.46);
});

test("XP for a skill without a track makes the track, and names of one track add up", () => {
  const state = day12();
  // `xp` is added to the award for `track`: 10 + 2.5 = 12.5 under one id, though the names differ
  // in case. The 0 for cooking makes no track.
  const award = xp(state, {
    desc: "A day at the lake",
    charXP: "25",
    smithXP: "none",
    trackXP: { Fishing: 10, cooking: 0, Constructor: 1 },
    track: "fishing",
    xp: 2.5,
  });
  expect(award).toEqual({
    id: "D12-XP-01",
    day: 12,
    activity: "A day at the lake",
    relatedId: "",
    notes: "",
    at: expect.any(Number),
    smithXP: 0,
    charXP: 25,
    trackXP: { fishing: 12.5, "constructor-skill": 1 },
  });
  expect(state.progression.tracks.map(({ name }) => name)).toEqual(["Fishing", "Constructor"]);
  expect(xp(state, { charXP: 5 })).not.toHaveProperty("trackXP");
});

test("a track is made, changed level by level, and removed", () => {
  const state = day12();
  const old = [
    { level: 2, unlock: "Bait" },
    { level: 5, unlock: "A boat" },
  ];
  const made = track(state, { name: "Fishing", max: 30, milestones: old });
  const milestones = [
    { level: "5", unlock: "A ship" },
    { level: 3, unlock: "Nets" },
  ];
  // Milestones merge by level: "5" replaces the old entry for 5, 3 goes in between and 2 stays. A
  // null keeps the old value, so `max` is still 30.
  const changed = track(state, { name: "FISHING", id: null, max: null, step: 10, milestones });
  expect(changed).toBe(made);
  expect(state.progression.tracks).toMatchObject([
    {
      id: "fishing",
      name: "FISHING",
      max: 30,
      step: 10,
      milestones: [{ unlock: "Bait" }, { unlock: "Nets" }, { level: 5, unlock: "A ship" }],
    },
  ]);
  expect(track(state, { id: "fishing", name: "" })).toMatchObject({ name: "FISHING" });
  expect(track(state, { id: "fishing", remove: "true" })).toEqual({
    removed: true,
    name: "FISHING",
  });
  // The track is gone by now, and removing one that isn't found gives null.
  expect(track(state, { id: "fishing", delete: true })).toBeNull();
});
