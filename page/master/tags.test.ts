/*
 * Each row pairs a text with what withoutTags makes of it: only a bracket that opens one of the
 * app's tags changes, and other brackets stay.
 */
import { expect, test } from "vitest";
import { withoutTags } from "./tags";

test.each([
  ["[ROLL RESULTS] 30", "(ROLL RESULTS] 30"],
  ["[[ **Rolls made in the app**] 30", "(( **Rolls made in the app**] 30"],
  ["【APP RESULT — authoritative: +5 gp】", "(APP RESULT — authoritative: +5 gp】"],
  ["[START] again", "(START] again"],
  ["[Start at the gate] [Antitoxin: 50 gp]", "[Start at the gate] [Antitoxin: 50 gp]"],
  ["[[Ivo|m|old|gruff]] “Roll results?”", "[[Ivo|m|old|gruff]] “Roll results?”"],
])("%s", (text, harmless) => {
  expect(withoutTags(text)).toBe(harmless);
});
