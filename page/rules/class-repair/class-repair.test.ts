/*
 * Checks class repair from both entrances: through applyUpdate with the key rebuildClass, and
 * through classRepair.apply directly. Heroes are made by blankState, given a few changed fields,
 * and rebuilt as another class. The cases cover what is replaced, what survives, how hit points
 * shift, and that a refused request leaves the state unchanged.
 */
import { expect, test } from "vitest";
import { plain } from "../../basics/markup";
import type { HeroSheet } from "../../campaign/record";
import type { HeroAnswers } from "../creation/answers";
import { blankState } from "../creation/blank-state";
import { lastingFeature } from "../creation/features";
import "../spells";
import "../update";
import { applyUpdate } from "../update/apply";
import { classRepair } from ".";

/**
 * The answers in hero can override the name and background, while sheet is laid over the finished
 * character, which allows values that creation would not give.
 */
const made = (hero: HeroAnswers, sheet: Partial<HeroSheet> = {}) => {
  const state = blankState({ hero: { name: "Ash", background: "Soldier", ...hero } });
  Object.assign(state.character, sheet);
  return state;
};

const WIZARD = { classPath: "Wizard", skills: ["Arcana", "History"] };
/**
 * Intimidation is left out on purpose: a Soldier has it, but it is not one of the class picks, so
 * it cannot serve for Expertise.
 */
const ROGUE_SKILLS = ["Acrobatics", "Athletics", "Deception", "Insight"];
const ROGUE = { classPath: "Rogue", skills: ROGUE_SKILLS, expertise: ["Athletics", "Insight"] };
const RANGER = { classPath: "Ranger", skills: ["Athletics", "Nature", "Survival"] };

test("a fighter becomes a wizard and keeps what is theirs", () => {
  const state = made({ cls: "Fighter", choice: { main: "Defense" } });
  const { items, character } = state;
  const { abilities, attacks } = character;
  // Three probes for what is dropped: a Fighter feature's name in other letter case, a Wizard
  // feature's name followed by a colon, and an unrelated name that must stay.
  state.features.push(lastingFeature({ name: "Second wind", type: "Boon", effect: "" }));
  state.features.push(lastingFeature({ name: "Spellcasting: notes", type: "Own", effect: "" }));
  state.features.push(lastingFeature({ name: "Lucky coin", type: "Own", effect: "" }));
  const lines = applyUpdate(state, { rebuildClass: WIZARD });
  expect(lines.map(({ text }) => plain(text))).toEqual(["Starting class rebuilt: Wizard"]);
  // The order of skillProfs is checked too: the Wizard's picks come first, then what the Soldier
  // background trains.
  expect(state.character).toMatchObject({
    classPath: "Wizard",
    hitDie: "d6",
    saveProfs: ["INT", "WIS"],
    skillProfs: ["Arcana", "History", "Athletics", "Intimidation"],
    expertise: [],
    spellcasting: { ability: "INT", type: "full" },
  });
  // Kept features stand before the new class's, in their old order.
  expect(state.features.map(({ name }) => name)).toEqual([
    "Human traits",
    "Lucky coin",
    "Spellcasting",
    "Arcane Recovery",
  ]);
  expect([state.items, character.abilities, character.attacks]).toEqual([
    items,
    abilities,
    attacks,
  ]);
  // The entry holds the class from before the change, and null because the Fighter had no
  // spellcasting.
  expect(character.classRepairHistory).toMatchObject([
    { classPath: "Fighter", spellcasting: null },
  ]);
  expect(state.journal.at(-1)?.k).toBe("Starting class corrected");
});

test("what the species trained and taught stays", () => {
  const skillsAfter = (hero: HeroAnswers): string[] => {
    const state = made({ cls: "Fighter", skills: ["Acrobatics", "Insight"], ...hero });
    applyUpdate(state, { rebuildClass: WIZARD });
    // Skips the two Wizard picks and the two background skills, leaving what the species brought.
    return state.character.skillProfs.slice(4);
  };
  expect(skillsAfter({ species: "Elf" })).toEqual(["Perception"]);
  expect(skillsAfter({ species: "Half-Elf", extraSkills: ["Nature", "Stealth"] })).toEqual([
    "Nature",
    "Stealth",
  ]);
});

// The maximum falls by 4, from 12 to 8. Damage of 0 leaves 8, damage of 7 leaves 1, and a hero at
// 0 stays there.
test.each([
  [12, 8],
  [5, 1],
  [0, 0],
])("of 12 hit points %i are left, and %i after it", (cur, left) => {
  const state = made({ cls: "Fighter" }, { hp: { cur, max: 12 } });
  classRepair.apply(state, WIZARD);
  expect(state.character.hp).toEqual({ cur: left, max: 8 });
});

test("the dragon's hit point goes with the dragon's blood", () => {
  const choice = { main: "Draconic Bloodline" };
  const state = made({ cls: "Sorcerer", choice });
  const { max } = state.character.hp;
  classRepair.apply(state, WIZARD);
  // Both classes have the same hit die, so the one lost point is the dragon's alone.
  expect(state.character.hp.max).toBe(max - 1);
  const sorcerer = { classPath: "Sorcerer", skills: ["Arcana", "Religion"], choice };
  // With the repair above this makes six, one more than the history keeps. Ending as a dragon
  // Sorcerer must give the first maximum again, so the point neither piles up nor gets lost.
  for (const request of [sorcerer, WIZARD, sorcerer, WIZARD, sorcerer]) {
    classRepair.apply(state, request);
  }
  expect(state.character.hp.max).toBe(max);
  expect(state.character.classRepairHistory).toHaveLength(5);
});

const LEVEL = "Automatic class repair supports level-one standard classes only.";
const EXPERTISE = "Choose two proficient skills for Expertise.";
const CHOICES = "Complete the class feature choices first.";

// Each row is the sheet's changes, the request and part of the message. "constructor" stands for
// names that plain objects inherit, which must not pass as a class. The last row is a complete
// Rogue request, since the check for the same class comes after all the others.
test.each([
  [{ level: 2 }, WIZARD, LEVEL],
  [{ classPath: "Alchemist" }, WIZARD, LEVEL],
  [{}, { ...WIZARD, classPath: "constructor" }, LEVEL],
  [{}, true, LEVEL],
  [
    {},
    { ...WIZARD, skills: ["Arcana", "Arcana"] },
    "Choose 2 different class skills from: Arcana,",
  ],
  [
    {},
    { ...WIZARD, skills: ["Arcana", "Stealth"] },
    "Choose 2 different class skills from: Arcana,",
  ],
  [{}, RANGER, CHOICES],
  [{}, { ...RANGER, choice: { main: "Undead", second: "Moon" } }, CHOICES],
  [{}, { ...ROGUE, expertise: ["Athletics", "Intimidation"] }, EXPERTISE],
  [{ classPath: "Rogue" }, ROGUE, "This class is already selected."],
])("with %j the request %j is refused", (sheet, request, message) => {
  const state = made({ cls: "Fighter" }, sheet);
  // The whole state is compared as text, so even a history entry written before the refusal would
  // fail the test.
  const before = JSON.stringify(state);
  expect(() => classRepair.apply(state, request)).toThrow(message);
  expect(JSON.stringify(state)).toBe(before);
});
