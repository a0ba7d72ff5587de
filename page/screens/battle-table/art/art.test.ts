/*
 * Checks which picture names are tried for a combatant and in what order, how hit points colour
 * the rim, and how long names are cut.
 */
import { expect, test } from "vitest";
import { fighter } from "../../../rules/combat/samples";
import { partyOf } from "../../../rules/party/samples";
import { rimOf } from "../fight";
import { kindOf } from "./keys";
import { fitting } from "./standee";

test.each([
  ["Goblin 3", "goblin beast"],
  ["Young Red Dragon", "young-dragon young-dragon beast"],
  ["Pirate", "giant-rat giant-rat bandit beast"],
  ["Sorcerer", "orc beast"],
  ["Giant Spider", "giant-spider giant-spider beast"],
  ["Quay bruiser", "beast"],
])("the paintings that may stand for a foe: %s", (name, kinds) => {
  // Names match by parts of words, so Pirate finds the rat and Sorcerer the orc.
  const keys = kindOf(fighter(name), partyOf("Ash"));
  expect(keys).toEqual(kinds.split(" ").map((kind) => `mini-${kind}`));
});

test("a hero's painting goes by kin and trade, or is a human's", () => {
  const state = partyOf("Ash");
  // Elf is found inside Half-Elf, and a caster's trade wins over Fighter.
  Object.assign(state.character, { ancestry: "Half-Elf", classPath: "Fighter, Wizard" });
  const keys = ["mini-elf-m-caster", "mini-human-m-caster"];
  expect(kindOf(fighter("Ash", { pc: true }), state)).toEqual(keys);
});

// Exactly half is already amber; a maximum of 0 is coloured like 6 of 10.
test.each([
  [5, 10, "#e0a32a"],
  [3, 10, "#e0a32a"],
  [2, 10, "#ff3b2a"],
  [6, 10, "#c8402a"],
  [4, 0, "#c8402a"],
])("%i of %i hit points have their colour", (cur, max, color) => {
  expect(rimOf({ cur, max }, true)).toBe(color);
});

test("a name is cut until it fits, a short one never", () => {
  // At 30 a letter SERAFINE measures 240, over the limit of 232; SERAFI… measures 210.
  const width = (text: string): number => 30 * text.length;
  expect(fitting("SERAFINE", width)).toBe("SERAFI…");
  expect(fitting("MMM", () => 999)).toBe("MMM");
});
