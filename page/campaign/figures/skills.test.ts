/*
 * Checks the figures taken from a hero's sheet: modifiers, the ability behind a skill, bonuses,
 * and armor that hinders sneaking. Each test builds its state through hero, which lays a few sheet
 * fields over a migrated small save. Gear comes in through the shared TW object instead.
 */
import { afterEach, expect, test } from "vitest";
import { TW } from "../../tw";
import { migrate } from "../migrate";
import { smallSave } from "../migrate/samples";
import type { CampaignState } from "../record";
import {
  customSkills,
  mod,
  saveBonus,
  signed,
  skillAbility,
  skillBonus,
  stealthDis,
} from "./skills";
import { normTrack } from "./tracks";

// TW outlives a single test, so a stub left there would add its 1 to later saves.
afterEach(() => {
  delete TW.equipment;
});

/**
 * The sheet's fields replace whole values, so a test that changes one ability must spread the
 * others in.
 */
function hero(sheet: object): CampaignState {
  const state = migrate(smallSave());
  Object.assign(state.character, sheet);
  return state;
}

test("scores give modifiers, and numbers their sign", () => {
  // Halves round down, also below zero: 9 gives -0.5 and so -1.
  expect([10, 9, 15, 1].map(mod)).toEqual([0, -1, 2, -5]);
  expect([0, -2, "3"].map(signed)).toEqual(["+0", "-2", "+3"]);
});

// "constructor" must not find what plain objects inherit, and "Luck" is no ability, so the guess
// from the name decides.
test.each([
  ["Stealth", {}, "DEX"],
  ["Fishing", {}, "WIS"],
  ["Brewing", {}, "INT"],
  ["Sailing", {}, "DEX"],
  ["Haggling", {}, "CHA"],
  ["Juggling", {}, "DEX"],
  ["Knitting", {}, "WIS"],
  ["constructor", {}, "WIS"],
  ["fishing ", { Fishing: "INT" }, "INT"],
  ["Fishing", { Fishing: "Luck" }, "WIS"],
])("%s with the player's own skills %o uses %s", (skill, own, ability) => {
  expect(skillAbility(hero({ customSkills: own }), skill)).toBe(ability);
});

test("custom skills are named once, without the classic ones", () => {
  const state = hero({
    skillProfs: ["Athletics", "fishing", "stealth"],
    customSkills: { Fishing: "WIS", brewing: "INT" },
  });
  state.progression.tracks = [normTrack({ name: "Smithing" })];
  expect(customSkills(state)).toEqual(["Fishing", "Brewing", "Smithing"]);
});

test("training counts in checks and saves, expertise twice, gear in every save", () => {
  const state = hero({
    proficiency: 3,
    abilities: { ...hero({}).character.abilities, DEX: 16 },
    skillProfs: ["stealth", "Acrobatics"],
    expertise: ["Stealth"],
    saveProfs: ["DEX"],
  });
  const skills = ["Stealth", "Acrobatics", "Sleight of Hand"];
  // DEX 16 gives 3; expertise adds 3 twice for 9, training once for 6.
  expect(skills.map((skill) => skillBonus(state, skill))).toEqual([9, 6, 3]);
  expect([saveBonus(state, "DEX"), saveBonus(state, "WIS")]).toEqual([6, 0]);
  TW.equipment = { saveBonusFromGear: () => 1 } as unknown as typeof TW.equipment;
  expect(saveBonus(state, "WIS")).toBe(1);
});

test("loud armor hinders sneaking while it is worn", () => {
  const state = hero({ equipped: { armor: "EQ-002" } });
  state.items = [{ id: "EQ-002", props: "AC 16; Stealth Disadvantage" }] as typeof state.items;
  expect(stealthDis(state)).toBe(true);
  // The body slot goes before the armor slot, and EQ-003 matches no item, so no props are left to
  // hinder.
  state.character.equipped = { body: "EQ-003", armor: "EQ-002" };
  expect(stealthDis(state)).toBe(false);
});
