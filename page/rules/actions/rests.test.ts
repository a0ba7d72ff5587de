/*
 * Tests that short and long rests refill a hero, move the clock, and refuse without touching the
 * sheet. A worn-out hero is built for each case, a rest is run on it, and the sheet, the powers
 * and the time of day are compared with worked-out numbers. Each case builds its own state,
 * because the rests write straight into it.
 */
import { expect, test } from "vitest";
import type { Feature, HeroSheet } from "../../campaign/record";
import { packOf, withHero } from "../heroes/model";
import { partyOf } from "../party/samples";
import { ensure } from "../spells/record";
import { longRest, type ShortRest, shortRest } from "./rests";

/**
 * Spent from the start: usesLeft is 0 where there is a maximum, and null stays null for a power
 * without counted uses.
 */
const power = (recovery: string, usesMax: number | null = 2): Feature => ({
  name: recovery,
  type: "Class",
  effect: "",
  status: "Unlocked",
  notes: "",
  recovery,
  usesMax,
  usesLeft: usesMax && 0,
});

const tired = (changes: Partial<HeroSheet> = {}) => {
  const state = partyOf("Ash", "Birch");
  Object.assign(state.character, {
    hp: { cur: 3, max: 40 },
    hitDie: "d8",
    hitDice: { cur: 2, max: 5 },
    ...changes,
  });
  // The order matters: later checks read usesLeft as a list in this same order.
  state.features = ["Short rest", "Long rest", "Permanent"].map((one) => power(one));
  return state;
};

const abilities = (CON: number) => ({ STR: 10, DEX: 10, CON, INT: 10, WIS: 10, CHA: 10 });

// With CON 12 a d8 heals at most 8 + 1, so two dice allow 18 and 19 is refused. A die of no size
// allows 0, even though CON 16 would add 3.
test.each<[string, Partial<HeroSheet>, ShortRest, string]>([
  ["half a die", {}, { diceSpent: 1.5 }, "whole, available"],
  ["true", {}, { diceSpent: true as never }, "whole, available"],
  ["more dice than are left", {}, { diceSpent: 3 }, "whole, available"],
  [
    "more than two d8 with CON 12 can heal",
    { abilities: abilities(12) },
    { diceSpent: 2, healed: 19 },
    "exceeds the spent Hit Dice",
  ],
  ["healing without dice", {}, { healed: 1 }, "exceeds the spent Hit Dice"],
  [
    "dice of no size",
    { hitDie: "", abilities: abilities(16) },
    { diceSpent: 1, healed: 1 },
    "exceeds",
  ],
  ["the dead", { conditions: ["Dead"] }, {}, "A dead hero cannot take a short rest."],
])("a short rest refuses %s", (_, sheet, rest, refusal) => {
  expect(() => shortRest(tired(sheet), rest)).toThrow(refusal);
});

// The clock starts at 9:15 a.m., so the default 60 minutes end at 10:15.
test.each(["d8", "1d8", "d8/d6"])(
  "a short rest with %s heals with the dice spent and takes an hour",
  (hitDie) => {
    const state = tired({ hitDie, abilities: abilities(12), hp: { cur: 0, max: 40 } });
    // Healing from 0 ends Unconscious and Stable, but a short rest leaves Prone; a long rest ends
    // that too.
    state.character.conditions = ["Unconscious", "Stable", "Prone"];
    // A warlock's slots come back with an hour's rest.
    const pact = ensure(state, "Warlock")!;
    pact.used = { 1: 1 };
    shortRest(state, { diceSpent: 2, healed: 18 });
    expect(state.character).toMatchObject({
      hp: { cur: 18 },
      hitDice: { cur: 0, max: 5 },
      conditions: ["Prone"],
    });
    expect(state.features.map(({ usesLeft }) => usesLeft)).toEqual([2, 0, 0]);
    expect(pact.used).toEqual({});
    expect(state.meta.time).toBe("10:15 a.m.");
  },
);

test("a long rest restores the hero and notes when it ended", () => {
  const state = tired({
    tempHp: 4,
    exhaustion: 3,
    deathSaves: { ok: 1, fail: 2 },
    conditions: ["Stable", "knocked prone", "Cursed"],
    conditionNotes: { Prone: "Tripped", Cursed: "By the witch" },
  });
  // Half of 5 dice, rounded down, is 2, which brings 2 up to 4. The end is 9:15 a.m. plus eight
  // hours.
  longRest(state);
  expect(state.character).toMatchObject({
    hp: { cur: 40 },
    tempHp: 0,
    exhaustion: 2,
    deathSaves: { ok: 0, fail: 0 },
    hitDice: { cur: 4 },
    conditions: ["Cursed"],
    lastLongRestEnd: 4 * 1440 + 17 * 60 + 15,
  });
  // The note under Prone goes although the condition was written as "knocked prone".
  expect(state.character.conditionNotes).toEqual({ Cursed: "By the witch" });
  expect(state.features.map(({ usesLeft }) => usesLeft)).toEqual([2, 2, 0]);
  expect(state.meta.time).toBe("5:15 p.m.");
  // Half of one die rounds down to 0, so this checks the minimum of one die regained. Without food
  // the exhaustion stays at 3.
  const hungry = tired({ exhaustion: 3, hitDice: { cur: 0, max: 1 } });
  longRest(hungry, { ate: false });
  expect(hungry.character).toMatchObject({ exhaustion: 3, hitDice: { cur: 1 } });
});

test("a rest that may not be taken changes nothing", () => {
  const state = tired({ lastLongRestEnd: 4 * 1440 });
  state.campaign.format = "standard";
  expect(() => longRest(state)).toThrow("Ash cannot benefit from another long rest yet.");
  expect(state.character.hp.cur).toBe(3);
});

test("heroes who rest together leave the clock to be moved once; one alone moves it", () => {
  const state = tired();
  // Minutes of 0 keep the clock still, so the shared end has to be handed in through completedAt.
  const end = 4 * 1440 + 1080;
  for (const id of ["H-001", "H-002"]) {
    withHero(state, id, (hero) => longRest(hero, { minutes: 0, completedAt: end }));
  }
  expect(state.meta.time).toBe("9:15 a.m.");
  expect(packOf(state, "H-002").character.lastLongRestEnd).toBe(end);
  withHero(state, "H-002", (hero) => shortRest(hero));
  expect(state.meta.time).toBe("10:15 a.m.");
});
