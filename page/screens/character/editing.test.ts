import { expect, test } from "vitest";
import { blankState } from "../../rules/creation/blank-state";
import { ownSkills } from "./editing";

test.each([
  ["Fishing: WIS, Brewing=int; Sailing", { Fishing: "WIS", Brewing: "INT", Sailing: "DEX" }],
  ["cooking: wisdom", { Cooking: "WIS" }],
  ["Fishing: 5, :WIS, ,", {}],
  ["constructor", { Constructor: "WIS" }],
])("own skills written as %j", (text, skills) => {
  expect(ownSkills(blankState(), text)).toEqual(skills);
});
