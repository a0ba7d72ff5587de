/*
 * Checks what a single foe is worth by foeXP, and how combatXP sums up the fallen foes of a fight.
 */
import { expect, test } from "vitest";
import { migrate } from "../migrate";
import { smallSave } from "../migrate/samples";
import { CR_XP, combatXP, foeXP } from "./foes";

test("a harder foe is worth more, from a rat's 10 XP to a dragon's 155,000", () => {
  const ratings = ["0", "1/8", "1/4", "1/2", ...Array.from({ length: 30 }, (_, cr) => `${cr + 1}`)];
  const worth = ratings.map((cr) => foeXP({ cr }));
  expect(Object.keys(CR_XP)).toHaveLength(ratings.length);
  // Equal to its own distinct values in rising order, so no two ratings share a worth and none is
  // below the one before.
  expect(worth).toEqual([...new Set(worth)].sort((one, other) => Number(one) - Number(other)));
  expect([worth[0], worth.at(-1)]).toEqual([10, 155_000]);
});

// A given XP of 0 or more wins, even "0"; a blank or negative one falls through to the rating,
// then to the known kinds, with a trailing number such as " 2" cut off.
test.each([
  [{ xp: "0", cr: "5" }, 0],
  [{ xp: 12.5 }, 13],
  [{ xp: "", cr: "0.25" }, 50],
  [{ xp: -5, cr: "1/2" }, 100],
  [{ name: "Zombie 2" }, 50],
  [{ name: "Old Tom", statBlock: "zombie" }, 50],
  [{ name: "Ogre" }, null],
  [{ name: "constructor", cr: "constructor" }, null],
])("%o is worth %o XP", (foe, xp) => {
  expect(foeXP(foe)).toBe(xp);
});

test("the fight's XP counts the fallen foes alone, also those already taken off", () => {
  const state = migrate(smallSave());
  const one = { initBonus: 0, ac: 10, init: 1, conditions: [] };
  state.combat.list = [
    { ...one, id: "pc", pc: true, name: "Wumple", hp: 0 },
    { ...one, id: "hero-2", hero: "H-002", name: "Ash", hp: 0 },
    { ...one, id: "a", name: "Wolf", hp: 0, xp: 50 },
    { ...one, id: "b", name: "Ogre", hp: -3 },
    { ...one, id: "c", name: "Bandit", hp: 4, xp: 25 },
  ];
  state.combat.gone = [{ name: "Rat", xp: 25 }];
  // The sum is 50 for the wolf, 0 for the ogre without a worth and 25 for the rat; heroes at 0 HP
  // and the bandit with 4 left don't count.
  expect(combatXP(state)).toEqual({
    total: 75,
    names: ["Wolf", "Ogre", "Rat"],
    down: [
      { name: "Wolf", xp: 50 },
      { name: "Ogre", xp: null },
      { name: "Rat", xp: 25 },
    ],
  });
});
