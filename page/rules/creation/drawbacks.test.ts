/*
 * Checks the drawbacks house rule on finished heroes. Nearly every test hands a few answers to
 * blankState with the rule switched on, then reads the scores, attacks, armor class or "Drawback"
 * features that come out. Species bonuses are off throughout, so a changed score shows the penalty
 * alone. The last test looks at the tag helpers by themselves.
 */
import { afterEach, expect, test } from "vitest";
import type { CampaignState } from "../../campaign/record";
import { TW } from "../../tw";
import { registerItem } from "../actions/items";
import type { HeroAnswers } from "./answers";
import { blankState } from "./blank-state";
import { classTag, speciesTag } from "./traits";

// TW is shared by all the tests here, so gear that one of them installs would otherwise dress the
// heroes of the next.
afterEach(() => {
  for (const name of ["equipment", "startingGear"] as const) delete TW[name];
});

/**
 * The answers are spread last, so a case may override either switch.
 */
const drawn = (hero: HeroAnswers) =>
  blankState({ hero: { applySpecies: false, drawbacks: true, ...hero } });
const drawbacksOf = ({ features }: CampaignState) =>
  features.filter(({ type }) => type === "Drawback").map(({ name, effect }) => [name, effect]);

// No class is given, so the hero falls back to Fighter. CHA starts at 8 and loses 1; CON stays at
// its default 13 because the Dwarf's bonus is not applied.
test("a Dwarf Fighter pays with charm and shows every weakness", () => {
  const state = drawn({ species: "Dwarf" });
  expect(state.character.abilities).toMatchObject({ CON: 13, CHA: 7 });
  expect(drawbacksOf(state)).toEqual([
    [
      "Dwarf drawbacks",
      "Speed 25 ft (slower) · −1 Charisma — blunt and stubborn · Disadvantage on Insight to read non-dwarves",
    ],
    ["Fighter drawbacks", "No spellcasting · Few tricks outside of combat"],
  ]);
  expect(state.rules.at(-1)?.k).toBe("Drawbacks");
});

test("a die keeps its small letter", () => {
  // Index 1 is the class entry, since species weaknesses are pushed before those of the class.
  expect(drawbacksOf(drawn({ cls: "Cleric" }))[1]?.[1]).toBe(
    "d8 hit die · Bound to your deity’s tenets — defy them and your god may withhold power",
  );
});

// Each row holds a title, the answers and the part of the sheet that must match; other fields are
// not compared. In the Dueling row the lowered STR gives a modifier of 2: the bonus is 2 + 2
// proficiency = 4, and the damage is 2 + 2 from Dueling = 4.
test.each<[string, HeroAnswers, Record<string, unknown>]>([
  [
    "a score never falls under 3",
    { species: "Elf", scores: { CON: 3 } },
    { abilities: { CON: 3 } },
  ],
  [
    "Dueling stays in the damage",
    { species: "Halfling", scores: { STR: 16 }, choice: { main: "Dueling" } },
    { attacks: [{ bonus: 4, damage: "1d8+4" }] },
  ],
  [
    "a modifier that comes to 0 is dropped",
    { species: "Halfling", scores: { STR: 12 } },
    { attacks: [{ bonus: 2, damage: "1d8" }] },
  ],
  [
    "armor, initiative and attack follow",
    { species: "Goliath", cls: "Rogue", scores: { DEX: 14 } },
    { ac: 12, initiative: 1, attacks: [{ bonus: 3, damage: "1d8+1" }] },
  ],
  ["Defense still counts", { species: "Goliath", choice: { main: "Defense" } }, { ac: 17 }],
  [
    "a dragon's blood still protects",
    { species: "Goliath", cls: "Sorcerer", choice: { main: "Draconic Bloodline" } },
    { ac: 14 },
  ],
  [
    "a class of the player's own keeps its armor",
    { species: "Goliath", cls: "__other", customClass: { name: "Fighter", armor: "scale-shield" } },
    { ac: 17 },
  ],
  ["no gear, no armor", { species: "Goliath", noStartingGear: true }, { ac: 11 }],
])("%s", (_, hero, sheet) => {
  expect(drawn(hero).character).toMatchObject(sheet);
});

// "Elf" and "Fighter" are names that the built-in tables have, so this fails if weaknesses are
// looked up by a name the player typed. Initiative 2 and CON 13 are the untouched defaults.
test("species and classes of the player's own have no drawbacks, whatever their names", () => {
  const state = drawn({
    species: "__other",
    customSpecies: { name: "Elf" },
    cls: "__other",
    customClass: { name: "Fighter" },
  });
  expect(drawbacksOf(state)).toEqual([]);
  expect(state.character).toMatchObject({ initiative: 2, abilities: { CON: 13 } });
});

// The kit replaces the equipped slots with a real "body" slot and no "weapon" key, which sends
// applyDrawbacks to wornArmorClass instead of the class's starting armor.
test("gear from an era's kit gives the armor class that it gives", () => {
  const apply = (state: CampaignState) => {
    registerItem(state, { id: "EQ-002", name: "Chain mail" });
    state.character.equipped = { body: "EQ-002" };
  };
  Object.assign(TW, { startingGear: { apply } });
  expect(drawn({ cls: "Wizard", loadout: { kit: "warrior" } }).character.ac).toBe(16);
});

test("tags are empty for names that the tables lack", () => {
  // "constructor" is inherited by every plain object, so a lookup that did not insist on own keys
  // would find something there.
  expect(speciesTag("Elf")).toMatch(/^Graceful/);
  expect([speciesTag("__mixed"), speciesTag("constructor"), classTag("__other")]).toEqual([
    "",
    "",
    "",
  ]);
});
