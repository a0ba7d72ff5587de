/*
 * Checks when a `foes` entry alters a foe already in the fight and when it adds another. Each case
 * starts with the same two rats, one of them struck down, and compares name, hit points and
 * conditions of all the foes afterwards.
 */
import { expect, test } from "vitest";
import type { Loose } from "../../basics/data";
import { partyOf } from "../party/samples";
import { told } from "./samples";

/** What stands in the fight after an update, when it began with two rats. */
function after(...foes: Loose[]): string[] {
  const state = partyOf("Ash");
  told(state, { foes: [{ name: "Giant rat", count: 2 }] });
  // Seven is all a rat has, so the second lies at 0 and an entry with its name has to add a new
  // one.
  told(state, { damage: [{ name: "Giant rat 2", amount: 7 }] });
  told(state, { foes });
  return state.combat.list
    .filter(({ pc }) => !pc)
    .map(({ name, hp, conditions }) => [name, hp, ...conditions].join(" "));
}

test.each<[how: string, foes: Loose[], left: string[]]>([
  [
    "an exact name means the foe who is there",
    [{ name: "giant rat 1", conditions: ["restrained"] }],
    ["Giant rat 1 7 Restrained", "Giant rat 2 0"],
  ],
  [
    "its hit points are those told",
    [{ name: "Giant rat 1", hp: 3 }],
    ["Giant rat 1 3", "Giant rat 2 0"],
  ],
  [
    "a count asks for another one",
    [{ name: "Giant rat 1", count: 1 }],
    ["Giant rat 1 7", "Giant rat 2 0", "Giant rat 1 2 7"],
  ],
  [
    "who has fallen doesn't come back",
    [{ name: "Giant rat 2" }],
    ["Giant rat 1 7", "Giant rat 2 0", "Giant rat 2 2 7"],
  ],
  [
    "a name that only begins alike is somebody new",
    [{ name: "Giant rat", conditions: "Prone" }],
    ["Giant rat 1 7", "Giant rat 2 0", "Giant rat 7 Prone"],
  ],
])("%s", (_how, foes, left) => {
  expect(after(...foes)).toEqual(left);
});
