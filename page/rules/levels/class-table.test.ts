/*
 * Checks the level texts of the classes against a compact table of rules, and the reading of a
 * class name out of free text. The texts are plain strings that other code searches for marker
 * words, so the tests pin at which levels each marker occurs and how a line may begin. The table
 * lists, for each class, the improvement levels, the levels of each choice word, and the character
 * level at which each spell level opens.
 */
import { expect, test } from "vitest";
import { CLASS_LEVELS, classOf, IMPROVEMENT } from "./class-table";

/** The levels, counted from 1, whose text holds the word. */
const levelsWith = (texts: readonly string[], word: string): number[] =>
  texts.flatMap((text, index) => (text.includes(word) ? [index + 1] : []));

const CHOICE_WORDS = [
  "Expertise",
  "Fighting Style",
  "Metamagic",
  "Pact Boon",
  "Eldritch Invocations",
];

const USUAL = [4, 8, 12, 16, 19];
/**
 * Keys are spell levels and values are character levels: 2nd-level spells come at level 3,
 * 9th-level ones at 17.
 */
const EVERY_SECOND = { 2: 3, 3: 5, 4: 7, 5: 9, 6: 11, 7: 13, 8: 15, 9: 17 };
/**
 * Half casters get there later: 2nd-level spells at level 5, 5th-level ones at 17.
 */
const HALF = { 2: 5, 3: 9, 4: 13, 5: 17 };

/** Improvements, choices, and at which level each spell level comes. */
const RULES: Record<string, [number[], Record<string, number[]>, Record<string, number>]> = {
  Barbarian: [USUAL, {}, {}],
  Bard: [USUAL, { Expertise: [3, 10] }, { 4: 7, 5: 9, 6: 11, 7: 13, 8: 15, 9: 17 }],
  Cleric: [USUAL, {}, EVERY_SECOND],
  Druid: [USUAL, {}, EVERY_SECOND],
  Fighter: [[4, 6, 8, 12, 14, 16, 19], { "Fighting Style": [1, 10] }, {}],
  Monk: [USUAL, {}, {}],
  Paladin: [USUAL, { "Fighting Style": [2] }, HALF],
  Ranger: [USUAL, { "Fighting Style": [2] }, HALF],
  Rogue: [[4, 8, 10, 12, 16, 19], { Expertise: [1, 6] }, {}],
  Sorcerer: [USUAL, { Metamagic: [3, 10, 17] }, EVERY_SECOND],
  Warlock: [USUAL, { "Eldritch Invocations": [2], "Pact Boon": [3] }, { 2: 3, 3: 5, 4: 7, 5: 9 }],
  Wizard: [USUAL, {}, EVERY_SECOND],
};

test("every class has its twenty levels", () => {
  // The order of the keys is compared too, because classOf() takes the first name found:
  // "Wizard/Fighter" is a Fighter.
  expect(Object.keys(CLASS_LEVELS)).toEqual(Object.keys(RULES));
  for (const texts of Object.values(CLASS_LEVELS)) expect(texts).toHaveLength(20);
});

test.each(Object.entries(CLASS_LEVELS))("the levels of a %s offer what is due", (name, texts) => {
  const [improvements, choices, spells] = RULES[name]!;
  expect(levelsWith(texts, IMPROVEMENT)).toEqual(improvements);
  // A word without an entry in RULES must occur at no level of the class.
  for (const word of CHOICE_WORDS) expect(levelsWith(texts, word)).toEqual(choices[word] ?? []);
  const named = texts.flatMap((text, index) =>
    [...text.matchAll(/(\d)\w\w-level (?:spells|pact slots)/g)].map(([, spell]) => [
      spell,
      index + 1,
    ]),
  );
  expect(Object.fromEntries(named)).toEqual(spells);
  // Object.fromEntries() keeps one entry for each spell level, so only the count shows a spell
  // level that is announced twice.
  expect(named).toHaveLength(Object.keys(spells).length);
});

test("an improvement opens its text, and no line reads like a gain that every hero has", () => {
  const common =
    /^(?:\+\d+ max HP|Proficiency bonus|More spell slots|A new cantrip|Ability Score Improvement)/;
  for (const text of Object.values(CLASS_LEVELS).flat()) {
    // The last position is −1 without the sign and 0 with it at the very start, so a second sign
    // further on fails as well.
    expect(text.lastIndexOf(IMPROVEMENT)).toBeLessThanOrEqual(0);
    for (const line of text.split("; ")) {
      expect(line).toMatch(/\S/);
      expect(line).not.toMatch(common);
    }
  }
});

// A class name has to stand as a word of its own, so "Bardic" is no Bard, and "constructor" must
// not find a property that every object inherits.
test.each([
  ["fighter", "Fighter"],
  ["Wizard/Fighter", "Fighter"],
  ["Paladin / Warlock", "Paladin"],
  ["Fighter (Champion)", "Fighter"],
  ["Bardic warrior", null],
  ["Eldritch Knight", null],
  ["Beast companion", null],
  ["constructor", null],
])("the class of a %s is %s", (classPath, name) => {
  expect(classOf({ classPath })).toBe(name);
});

test("an old sheet has its class under another name", () => {
  expect(classOf({ classPath: "", class: "Rogue" })).toBe("Rogue");
  expect(classOf(undefined)).toBeNull();
});
