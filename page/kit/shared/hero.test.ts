/*
 * Checks the words and the danger mark that a hero is shown with. The cases for the line under the
 * name and for the chip spread a small change over one shared hero, so each states just the fields
 * that matter to it.
 */
import { expect, test } from "vitest";
import { inDanger } from "../../campaign/figures/danger";
import { type HeroGlance, heroChip, shortName, underName } from "./hero";

const HERO: HeroGlance = {
  id: "H-001",
  name: "Ilse Marrow",
  player: "Mara",
  color: "#ff9c4a",
  isGuided: false,
  kin: "",
  hp: 27,
  maxHp: 34,
  ac: 16,
  conditions: [],
  inspiration: false,
  state: "waiting",
  place: "Osier Lock",
};

// The rows pin the order of the checks: "away" beats a condition, a condition beats the base
// hero's player, and "dead" skips the conditions.
test.each<[Partial<HeroGlance>, string]>([
  [{}, "Mara"],
  [{ conditions: ["Poisoned"] }, "Poisoned"],
  [{ conditions: ["Poisoned", "Prone", "Stunned"] }, "Poisoned +2"],
  [{ state: "away", conditions: ["Poisoned"] }, "away"],
  [{ state: "elsewhere" }, "At Osier Lock"],
  [{ state: "dead", isGuided: true, player: "", conditions: ["Dead"] }, "GM controls"],
])("under the name of a hero with %o stands “%s”", (change, words) => {
  expect(underName({ ...HERO, ...change })).toBe(words);
});

// A title needs a word after it to count as one, so "Old" by itself is kept whole.
test("a title alone names nobody", () => {
  const names = ["Ilse Marrow", "The Ringer", "Captain Dreel of Wend", "Old", ""];
  expect(names.map(shortName)).toEqual(["Ilse", "The Ringer", "Captain Dreel", "Old", ""]);
});

// The pairs close in on the threshold from both sides: 11/34 is about 0.32, 12/34 about 0.35.
test.each([
  [11, 34, true],
  [12, 34, false],
  [3, 10, true],
  [4, 10, false],
  [0, 0, true],
])("%i of %i hit points: danger is %s", (left, most, danger) => {
  expect(inDanger(left, most)).toBe(danger);
});

// Indexing the string would cut the fox, two UTF-16 units, in half.
test("the chip's letter is a whole sign, whatever the name begins with", () => {
  const letter = (name: string) =>
    /<i[^>]*>(.*?)<\/i>/u.exec(String(heroChip({ ...HERO, name })))?.[1];
  expect(["Ilse", "🦊 Fox", ""].map(letter)).toEqual(["I", "🦊", "?"]);
});
