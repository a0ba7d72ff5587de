/*
 * Pins down how typed skills are read and how a feature's uses settle after an edit.
 */
import { expect, test } from "vitest";
import { blankState } from "../../rules/creation/blank-state";
import { lastingFeature } from "../../rules/creation/features";
import { ownSkills, writeFeature } from "./editing";

// Sailing names no ability and gets the usual one; entries with a number for an ability or without
// a name are dropped.
test.each([
  ["Fishing: WIS, Brewing=int; Sailing", { Fishing: "WIS", Brewing: "INT", Sailing: "DEX" }],
  ["cooking: wisdom", { Cooking: "WIS" }],
  ["Fishing: 5, :WIS, ,", {}],
  ["constructor", { Constructor: "WIS" }],
])("own skills written as %j", (text, skills) => {
  expect(ownSkills(blankState(), text)).toEqual(skills);
});

test.each([
  [{ usesMax: 3, usesLeft: null }, [3, 3]],
  [{ usesMax: 2 }, [2, 2]],
  [{ usesMax: 7, usesLeft: 1 }, [7, 1]],
  [{ usesMax: null }, [null, null]],
])("a feature with 4 of 5 uses left is given %j", (changed, uses) => {
  const feature = lastingFeature({
    name: "Leap",
    type: "Feat",
    effect: "",
    usesMax: 5,
    usesLeft: 4,
  });
  // Starting from 4 of 5, a lower maximum of 2 pulls the remainder down to 2.
  writeFeature(feature, changed);
  expect([feature.usesMax, feature.usesLeft]).toEqual(uses);
});
