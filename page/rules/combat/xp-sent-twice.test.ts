/*
 * Checks that the XP of a finished fight isn't awarded twice, while XP for other deeds still is.
 * Before each test a party gets one Game Master reply and a closed fight, so `awardedFor` has a
 * last receipt to compare with. Later calls of `reply` age that receipt, and the tables vary
 * wording and sum. The tests of `comesWithEnd` lay out a fight that is still open instead.
 */
import { beforeEach, expect, test } from "vitest";
import type { CampaignState } from "../../campaign/record";
import { core } from "../core";
import "../party";
import { partyOf } from "../party/samples";
import { close } from "./receipts";
import { fighter, fightOf } from "./samples";
import { awardedFor, comesWithEnd } from "./xp-sent-twice";

let state: CampaignState;

/**
 * The role matters: the age of a receipt is counted in turns of role "gm" alone.
 */
const reply = (id: string): void => {
  state.saga.turns.push({ id, role: "gm", text: "", at: 0, day: 1, time: "" });
};

/** Two heroes have beaten two wolves of 50 XP each; a goblin fled. */
beforeEach(() => {
  state = partyOf("Ash", "Birch");
  reply("T1");
  fightOf(
    state,
    fighter("Ash", { id: "pc", pc: true }),
    fighter("Birch", { id: "hero-H-002", hero: "H-002" }),
    fighter("Dire Wolf 1", { hp: 0, xp: 50 }),
    fighter("Dire Wolf 2", { hp: 0, xp: 50 }),
    fighter("Goblin", { xp: 50 }),
  );
  close(state, { outcome: "retreat" });
});

const isRepeated = (activity: string, charXP: number, more = {}): boolean =>
  !!awardedFor(state, { activity, charXP, ...more });

// Two wolves of 50 make 100, or 50 for each of two heroes, and either sum matches. "Wolves" is cut
// to "wol", with which "wolf" begins. One later reply still counts as right after the fight; with
// the second, the same words are a new award.
test.each([
  ["Defeated two dire wolves", 50],
  ["Combat: wolves", 100],
  ["Killing the wolf pack", 50],
])("sent once more: %s, %i", (activity, sum) => {
  expect(isRepeated(activity, sum)).toBe(true);
  reply("T2");
  expect(isRepeated(activity, sum)).toBe(true);
  reply("T3");
  expect(isRepeated(activity, sum)).toBe(false);
});

// Each row breaks a condition: 75 is neither the share nor the total, the goblin wasn't defeated,
// and the other rows name no beaten foe, tell of another deed or lack a word of victory.
test.each([
  ["Defeated two dire wolves", 75],
  ["Defeated the goblin", 50],
  ["Beat the miller at dice", 50],
  ["Found the wolves' den", 50],
  ["Rescued the child whom the wolves would have killed", 50],
  ["Calmed the last wolf without killing it", 50],
  ["Won the trust of the village", 50],
  ["A clever plan", 100],
  ["", 50],
])("earned by something else: %s, %i", (activity, sum) => {
  // Without this reply the fight would have ended with the latest turn, where foes needn't be
  // named, and "Won the trust of the village" would pass for its XP.
  reply("T2");
  expect(isRepeated(activity, sum)).toBe(false);
});

test("what belongs to a skill, or to who didn't fight, is awarded", () => {
  expect(isRepeated("Killed the wolves", 50, { track: "Hunting", xp: 5 })).toBe(false);
  state.encounters!.at(-1)!.participants = [{ id: "H-002", name: "Birch" }];
  expect(isRepeated("Killed the wolves", 50)).toBe(false);
});

// Three foes of 50 give 150, or 75 for each of two participants. With both wolves named as
// defeated, the fallen give 100, or 50 each. 80 is none of these. The last two rows have a fitting
// sum, but `xp: false` or a missing `end` rules them out.
test.each<[activity: string, charXP: number, ending: object, isRepeated: boolean]>([
  ["Won at the ford", 150, { end: true }, true],
  ["Defeated the wolves", 100, { end: true, defeated: ["Wolf 1", "Wolf 2"] }, true],
  ["Defeated the wolves", 50, { end: true, defeated: ["Wolf 1", "Wolf 2"] }, true],
  ["Told in the story", 150, { end: true }, true],
  ["Told in the story", 80, { end: true }, false],
  ["Won at the ford", 80, { end: true }, false],
  ["Found the ford", 150, { end: true }, false],
  ["Won at the ford", 150, { end: true, xp: false }, false],
  ["Won at the ford", 150, { next: 1 }, false],
])("sent with the end of the fight: %s, %i, %o", (activity, charXP, combat, isRepeated) => {
  fightOf(
    state,
    fighter("Ash", { id: "pc", pc: true }),
    fighter("Wolf 1", { xp: 50 }),
    fighter("Wolf 2", { xp: 50 }),
    fighter("Goblin", { xp: 50 }),
  );
  // The divisor is the number of participants, not of heroes in the list, where only Ash stands.
  state.combat.participants = [
    { id: "H-001", name: "Ash" },
    { id: "H-002", name: "Birch" },
  ];
  expect(comesWithEnd(state, { activity, charXP }, { combat })).toBe(isRepeated);
});

test("a fight teaches each hero once, though the same reply tells it under their names", () => {
  fightOf(state, fighter("Ash", { id: "pc", pc: true }), fighter("Wolf", { hp: 0, xp: 50 }));
  state.combat.participants = [{ id: "H-001", name: "Ash" }];
  const before = state.xpLog.length;
  core.applyUpdate(state, {
    combat: { end: true },
    heroes: { Ash: { xp: [{ activity: "Won the fight", charXP: 50 }] } },
  });
  // `toMatchObject` also compares the length of an array, so a second entry for the same fight
  // would fail here.
  expect(state.xpLog.slice(before)).toMatchObject([{ charXP: 50 }]);
});
