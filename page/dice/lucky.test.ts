/*
 * Checks that `hasLucky` goes by ancestry alone, or by a feature that has both the whole word
 * "lucky" and talk of a reroll.
 */
import { expect, test } from "vitest";
import { blankState } from "../rules/creation/blank-state";
import { hasLucky } from "./lucky";

// The fourth row lacks the reroll, and the fifth has "lucky" only inside a longer word.
test.each([
  ["Lightfoot Halfling", "", "", true],
  ["Human", "Lucky", "Reroll a natural 1 on a d20.", true],
  ["Human", "Second chance", "You are lucky: re-roll an attack.", true],
  ["Human", "Lucky", "You find one more coin.", false],
  ["Human", "Unluckyness", "Reroll your best die.", false],
])("%s, %s: %s", (ancestry, name, effect, lucky) => {
  const state = blankState({ name: "Luck" });
  state.character.ancestry = ancestry;
  state.features = [
    { name, effect, type: "", usesMax: null, usesLeft: null, recovery: "", status: "", notes: "" },
  ];
  expect(hasLucky(state)).toBe(lucky);
});
