/*
 * Checks what one level-up changes on the sheet, in the features, the XP log and the journal, and
 * that a refused one changes nothing. `hero` builds a level 2 fighter whose fields a test can
 * override. The later tests look at features with limited uses, whose counts are read from names
 * or effect texts and can grow with a level.
 */
import { expect, test } from "vitest";
import type { Attack, CampaignState, HeroSheet } from "../../campaign/record";
import { lastingFeature } from "../creation/features";
import { partyOf } from "../party/samples";
import { type LevelUp, levelUp } from "./level-up";

const hero = (sheet: Partial<HeroSheet> = {}): CampaignState => {
  const state = partyOf("Ash");
  Object.assign(state.character, {
    level: 2,
    classPath: "Fighter",
    hp: { cur: 10, max: 18 },
    hitDie: "d8",
    hitDice: { cur: 1, max: 2 },
    ...sheet,
  });
  return state;
};

const attack = (name: string, marks: Partial<Attack> = {}): Attack => ({
  name,
  bonus: 5,
  damage: "1d6",
  type: "piercing",
  ...marks,
});

// The first row also has a gain of 0, yet the level mismatch is reported, so that check comes
// first. A gain of 0.7 is refused although it would round to 1.
test.each<[LevelUp, Partial<HeroSheet>, string]>([
  [{ hpGain: 0, expectedLevel: 1 }, {}, "already been applied"],
  [{ hpGain: 7 }, { level: 20 }, "outside the supported level-up range"],
  [{ hpGain: 0.7 }, {}, "HP gain must be at least 1."],
  [{ hpGain: Number.NaN }, {}, "HP gain must be at least 1."],
  [{ hpGain: 7, proficiency: 7 }, {}, "Proficiency must be a whole bonus from 2 to 6."],
])("%o is refused", (step, sheet, refusal) => {
  const state = hero(sheet);
  const before = structuredClone(state);
  expect(() => levelUp(state, step)).toThrow(refusal);
  // Compared with a deep copy, so a change made before the throw would show here.
  expect(state).toEqual(before);
});

test("a level brings hit points, a Hit Die and features, and is written down", () => {
  const state = hero();
  const features = [
    { name: "Champion", effect: "Critical on 19" },
    { name: "Leap", usesMax: 1, usesLeft: 1, recovery: "Short rest" },
  ];
  // The gain of 7.4 is rounded to 7 once, so current and maximum hit points rise alike: 10 to 17
  // and 18 to 25.
  levelUp(state, { expectedLevel: 2, hpGain: 7.4, features, notes: "Trained in the hills." });
  expect(state.character).toMatchObject({
    level: 3,
    proficiency: 2,
    hp: { cur: 17, max: 25 },
    hitDice: { cur: 2, max: 3 },
  });
  expect(state.features).toEqual([
    {
      name: "Champion",
      type: "Class",
      effect: "Critical on 19",
      usesMax: null,
      usesLeft: null,
      recovery: "Permanent",
      status: "Unlocked",
      notes: "Gained at level 3",
    },
    expect.objectContaining({ name: "Leap", effect: "", usesMax: 1, recovery: "Short rest" }),
  ]);
  expect(state.xpLog).toEqual([
    {
      id: "LEVEL-003",
      day: 4,
      at: expect.any(Number),
      activity: "Character level 3 reached",
      relatedId: "Fighter",
      smithXP: 0,
      charXP: 0,
      notes: "+7 max HP (25); Hit Dice 3d8; proficiency +2. Trained in the hills.",
    },
  ]);
  expect(state.journal.at(-1)).toMatchObject({
    k: "Level 3!",
    v: "Ash reached character level 3: +7 HP (max 25), 3 Hit Dice, new: Champion, Leap. Trained in the hills.",
  });
});

test("what a feature's name counts is used up, comes back and grows", () => {
  const state = hero();
  const learn = (name: string) => levelUp(state, { hpGain: 1, features: [{ name }] });
  const uses = () =>
    state.features.map(({ name, usesLeft, usesMax, recovery }) => [
      `${name}: ${usesLeft}/${usesMax}`,
      recovery,
    ]);
  for (const name of ["Action Surge (1 use)", "Indomitable (1 use)", "Leap (10 ft)"]) learn(name);
  // With its one use spent, the feature gains one when the maximum goes from 1 to 2, which gives
  // 1/2 rather than 0/2 or 2/2.
  state.features[0]!.usesLeft = 0;
  // Both counted names are known already, so this raises the two features and adds no third.
  learn("Action Surge (2 uses), Indomitable (3 uses)");
  // One part has no count, so the whole text becomes a feature of its own, without uses.
  learn("Indomitable (3 uses), Iron Will");
  learn("Moon leap (1/day)");
  // Written without brackets it is still the same feature: the count rises and the old name stays.
  learn("Moon leap 2/day");
  learn("2 uses of a wand");
  expect(uses()).toEqual([
    ["Action Surge (2 uses): 1/2", "Short / long rest"],
    ["Indomitable (3 uses): 3/3", "Long rest"],
    ["Leap (10 ft): null/null", "Permanent"],
    ["Indomitable (3 uses), Iron Will: null/null", "Permanent"],
    ["Moon leap (1/day): 2/2", "Long rest"],
    ["2 uses of a wand: null/null", "Permanent"],
  ]);
});

test("a pool that grows by the level holds what the new level gives, but never less", () => {
  const effect = "Pool of 5 × paladin level HP to heal by touch.";
  const pool = (usesMax: number | null, usesLeft = usesMax) =>
    lastingFeature({ name: "Lay on Hands", type: "Class", effect, usesMax, usesLeft });
  // At level 3 the effect gives 5 × 3 = 15. The first pool grows by 5, so 2 left become 7; a
  // maximum of 40 is above 15 and stays, and a pool without a maximum gets none.
  const state = Object.assign(hero(), { features: [pool(10, 2), pool(40), pool(null)] });
  levelUp(state, { hpGain: 1 });
  expect(state.features).toEqual([pool(15, 7), pool(40), pool(null)]);
});

test("a better proficiency counts in the attacks that have it", () => {
  const attacks = [
    attack("Axe"),
    attack("Net", { proficient: false }),
    attack("Kick", { manual: true }),
  ];
  const state = hero({ attacks, hp: { cur: 0, max: 18 } });
  levelUp(state, { hpGain: 1, proficiency: 3 });
  // Proficiency goes from 2 to 3, which adds 1 to the axe; the net is marked as not proficient and
  // the kick as `manual`, so both keep their 5.
  expect(state.character.attacks.map(({ bonus }) => bonus)).toEqual([6, 5, 5]);
  expect(state.character.hp).toEqual({ cur: 0, max: 19 });
});
