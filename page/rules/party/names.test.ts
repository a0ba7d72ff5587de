/*
 * Checks who a typed name points to, and how a name is shortened past its titles.
 */
import { expect, test } from "vitest";
import { hero } from "../heroes/model";
import { byName, calledFor } from "./names";
import { partyOf } from "./samples";

// A full name beats a player's name: "Mira" is H-003, though Bran Lee's player is called Mira too.
// "bran" and "sam" each fit two heroes and so mean nobody.
test.each([
  ["bran", undefined],
  ["bran lee", "H-002"],
  ["BRAN STOUT ", "H-001"],
  ["Mira", "H-003"],
  ["Tom", "H-004"],
  ["sam", undefined],
  ["cole", "H-004"],
  ["Cole Marsh", undefined],
  ["  ", undefined],
])("“%s” means %s", (name, id) => {
  const state = partyOf("Bran Stout", "Bran Lee", "Mira", "Cole Reed", "Dara");
  // Bran Lee's player has another hero's name.
  for (const [index, player] of ["Sam", "Mira", "", "Tom", "Sam"].entries()) {
    hero(state, `H-00${index + 1}`)!.player = player;
  }
  expect(byName(state, name)?.id).toBe(id);
});

test.each([
  ["Mira Holt", "Mira"],
  ["Captain Rourke", "Rourke"],
  ["Old Dr. Tom Marsh", "Tom"],
  ["The Captain", ""],
  ["Your hero", ""],
])("%s is called “%s” for short", (name, short) => {
  expect(calledFor(name)).toBe(short);
});
