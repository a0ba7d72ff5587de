/*
 * Closes fights, reviews them afterwards and compares the XP that reaches each hero. `close` turns
 * the running fight into a receipt kept in `encounters`; `settle` finds it by its id, applies a
 * correction and pays only what exceeds the credit already given. The receipt therefore carries
 * the state between the two calls, and a correction can be sent again without paying twice.
 */
import { expect, test } from "vitest";
import type { CampaignState } from "../../campaign/record";
import { hero, packOf } from "../heroes/model";
import { partyOf } from "../party/samples";
import { joinParty } from "./heroes";
import { removeCombatant } from "./order";
import { close, settle } from "./receipts";
import { fighter, fightOf } from "./samples";

/** Three heroes against a dead wolf of 100 XP and an orc that still stands. */
function fight(): CampaignState {
  // The fight is set up before `joinParty`, which notes participants only in an active one; those
  // participants are who the XP is shared among.
  const state = partyOf("Ash", "Birch", "Cole");
  fightOf(state, fighter("Wolf", { hp: 0, xp: 100 }), fighter("Orc", { cr: "1/4" }));
  joinParty(state);
  return state;
}

/**
 * The awards of each hero in the order they were made, so a later payment shows as a second
 * number.
 */
const awarded = (state: CampaignState): unknown =>
  ["H-001", "H-002", "H-003"].map((id) => packOf(state, id).xpLog.map(({ charXP }) => charXP));

test("XP is shared once; a review adds only what is new, and takes nothing back", () => {
  const state = fight();
  const receipt = close(state, {})!;
  // Only the dead Wolf counts so far: 100 among three is 33 each, rounded down. The Orc's fate is
  // still open, so the receipt stays pending.
  expect(receipt).toMatchObject({ id: "ENC-001", mode: "split", credited: 33, pending: true });

  const orc = { id: "Orc", status: "defeated" };
  const review = { id: "ENC-001", foes: [orc] };
  // With the Orc's 50 the total is 150, or 50 each; 33 were paid before, which leaves 17.
  expect(settle(state, review)).toEqual({ total: 150, share: 50, delta: 17, pending: false });
  expect(settle(state, review)).toMatchObject({ delta: 0 });
  expect(awarded(state)).toEqual([
    [33, 17],
    [33, 17],
    [33, 17],
  ]);
  expect(packOf(state, "H-002").xpLog.at(-1)).toMatchObject({
    id: "ENC-001-R2-H-002",
    activity: "Encounter ENC-001",
    relatedId: "ENC-001",
  });
  // A total of 100 would mean 33 each, below the 50 already paid. It is refused, and the check
  // after it shows that the override wasn't stored either.
  expect(() => settle(state, { ...review, totalXP: 100 })).toThrow("This would reverse XP");
  expect(receipt).toMatchObject({ credited: 50, overrideTotal: null });
});

test("the house rule gives the whole to everyone", () => {
  const state = fight();
  state.settings.combatXPMode = "full";
  close(state, { totalXP: 70 });
  expect(awarded(state)).toEqual([[70], [70], [70]]);
  // Leaving `totalXP` out keeps the override of 70, whereas null lifts it: the foes' own 100
  // counts again and 30 more are paid.
  expect(settle(state, { id: "ENC-001" })).toMatchObject({ total: 70 });
  expect(settle(state, { id: "ENC-001", totalXP: null })).toMatchObject({ total: 100, delta: 30 });
});

test("a beaten foe without XP waits for a review; the others' is awarded", () => {
  const state = fight();
  Object.assign(state.combat.list.at(1)!, { hp: 0, cr: "" });
  expect(close(state, {})).toMatchObject({ credited: 33, pending: true });
  const foes = [{ id: "Orc", status: "defeated", xp: 50 }];
  // The review brings the Orc's XP itself: 100 and 50 among three give 50 each, 17 above the 33
  // credited.
  expect(settle(state, { id: "ENC-001", foes })).toMatchObject({ delta: 17, pending: false });
});

test("who fought and left the table keeps the credit; who left the party holds it up", () => {
  const state = fight();
  // Removing the row doesn't touch the participants, so the 100 is still divided by three and the
  // absent hero gets 33 too.
  removeCombatant(state, "hero-H-002");
  close(state, { outcome: "retreat" });
  expect(awarded(state)).toEqual([[33], [33], [33]]);

  const other = fight();
  // This takes the hero out of the party itself, so one share has nobody to go to. Nothing is paid
  // to the others either, and a review is refused as well.
  other.party!.heroes = other.party!.heroes.filter((row) => row !== hero(other, "H-003"));
  expect(close(other, {})).toMatchObject({
    credited: 0,
    pending: true,
    reason: expect.stringContaining("has left the party"),
  });
  expect(other.xpLog).toEqual([]);
  expect(() => settle(other, { id: "ENC-001" })).toThrow("An original participant is missing");
});

test("a fight closed without XP never awards any", () => {
  const state = fight();
  expect(close(state, { xp: false })).toMatchObject({ xpDisabled: true, pending: false });
  // The review may still correct what became of a foe, but the receipt remembers that XP was
  // turned off and pays nothing.
  const foes = [{ id: "Orc", status: "escaped" }];
  expect(settle(state, { id: "ENC-001", foes })).toMatchObject({ delta: 0, pending: false });
  expect(awarded(state)).toEqual([[], [], []]);
  expect(state.encounters![0]!.foes[1]!.status).toBe("escaped");
});

// An empty text as the total is refused rather than read as 0, though `Number("")` would give
// that.
test.each([
  [{ id: "ENC-009" }, "Encounter receipt not found."],
  [{ foes: [{ id: "Yeti", status: "escaped" }] }, "Unknown foe on encounter receipt."],
  [{ foes: [{ id: "Orc", status: "asleep" }] }, "Choose a valid encounter outcome."],
  ...[155_001, -1, 2.5, "many"].map((xp) => [
    { foes: [{ id: "Orc", status: "defeated", xp }] },
    "Invalid foe XP.",
  ]),
  ...["", 2.5, -1].map((totalXP) => [{ totalXP }, "Invalid encounter XP override."]),
] as [object, string][])("%o: %s", (correction, message) => {
  const state = fight();
  close(state, {});
  // The whole state is compared as text, so a refused correction must leave no trace in the
  // receipt, the foes or the XP logs.
  const before = JSON.stringify(state);
  expect(() => settle(state, { id: "ENC-001", ...correction })).toThrow(message);
  expect(JSON.stringify(state)).toBe(before);
});

test("the newest hundred are kept, and their numbers go on", () => {
  const state = fight();
  for (let count = 0; count < 101; count++) {
    // Only an active fight gives a receipt, as the null at the end shows, so each pass switches
    // the fight on again.
    state.combat.active = true;
    close(state, { xp: false });
  }
  // The 101st receipt pushes out the first. Its number can't come from the length of the list,
  // which stays at 100 and would repeat an id.
  expect([
    state.encounters!.length,
    state.encounters![0]!.id,
    state.encounters!.at(-1)!.id,
  ]).toEqual([...[100, "ENC-002", "ENC-101"]]);
  state.combat.active = false;
  expect(close(state, {})).toBeNull();
});
