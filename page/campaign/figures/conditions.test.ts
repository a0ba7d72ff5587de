/*
 * Covers two readings of a hero's conditions: the names brought to one spelling, and the speed
 * that is left under them.
 */
import { expect, test } from "vitest";
import { partyOf } from "../../rules/party/samples";
import type { HeroSheet } from "../record";
import { speedOf, spelledConditions } from "./conditions";

// Only a known condition loses its bracket; Hexed is not one, so its note stays part of the name.
test.each([
  [
    ["unconscious", "DEAD", " prone "],
    ["Unconscious", "Dead", "Prone"],
  ],
  [
    ["Prone", "prone", "Hexed", "hexed"],
    ["Prone", "Hexed"],
  ],
  [["none"], []],
  [["", "None", "Stable"], ["Stable"]],
  [
    ["dead.", "Poisoned (until dawn)", "Hexed (by Mora)"],
    ["Dead", "Poisoned", "Hexed (by Mora)"],
  ],
  [["N/A", "healthy", "no conditions"], []],
])("%j are spelled %j", (names, spelled) => {
  expect(spelledConditions(names)).toEqual(spelled);
});

// The strongest limit alone counts, they are not multiplied: 25 * 0.5 = 12.5 is cut to 12, and
// Grappled's 0 beats the half.
test.each<[Partial<HeroSheet>, number]>([
  [{}, 30],
  [{ conditions: ["Poisoned"], exhaustion: 1 }, 30],
  [{ exhaustion: 2 }, 15],
  [{ exhaustion: 3, speed: 25 }, 12],
  [{ exhaustion: 5 }, 0],
  [{ conditions: ["Grappled"], exhaustion: 2 }, 0],
])("with %o a hero gets %d feet far", (changes, feet) => {
  const { character } = partyOf("Ash");
  expect(speedOf({ ...character, speed: 30, ...changes })).toBe(feet);
});
