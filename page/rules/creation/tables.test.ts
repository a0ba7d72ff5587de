/*
 * Holds the rule tables against each other, since the types can't see whether a feature title, a
 * skill count or the order of rows fits. Tests that run once per row carry its name in their
 * title, so a failure points to the row. The quick heroes also go through blankState, to show that
 * their expertise reaches the sheet whole.
 */
import { expect, test } from "vitest";
import { has } from "../../basics/data";
import { ABILITY_NAMES, SKILLS } from "../../campaign/figures/skills";
import { blankState } from "./blank-state";
import { campaigns } from "./campaigns";

const { BACKGROUNDS, CLASS_CHOICES, CLASSES, LINEAGES, QUICK_HEROES, SPECIES, TRAITS } = campaigns;

test("the tables keep their order: the first row is a reader's fallback", () => {
  expect(Object.keys(campaigns.PRESETS)).toEqual([
    "standard",
    "forge",
    "guild",
    "town",
    "business",
    "blank",
  ]);
  expect(Object.keys(BACKGROUNDS)[0]).toBe("Acolyte");
  expect(campaigns.MODULES.map(({ id }) => id)).toEqual(
    expect.arrayContaining([...campaigns.PRESETS.forge.modules]),
  );
});

test.each(Object.entries(CLASSES))("%s can be picked and played", (name, row) => {
  const pool = row.skills === "any" ? Object.keys(SKILLS) : row.skills;
  // There must be more skills than picks, so that the player has a real choice; the Set keeps a
  // repeated skill from counting twice.
  expect(new Set(pool).size).toBeGreaterThan(row.n);
  const choice = Object.entries(CLASS_CHOICES).find(([key]) => key === name)?.[1];
  // A class without choices leaves both titles undefined and passes. A title that is given must
  // match one of the class's features letter for letter.
  for (const feature of [choice?.feature, choice?.feature2]) {
    if (feature) expect(row.features.map(([title]) => title)).toContain(feature);
  }
});

test.each(Object.entries(TRAITS.classes))("the advantages of a %s have one form", (name, row) => {
  const saves = Object.entries(CLASSES).find(([key]) => key === name)![1].saves;
  expect(row.pros).toHaveLength(4);
  // The two middle lines need the form "Name (level 3): text"; the last one has to repeat the
  // saves of the class table.
  for (const feature of row.pros.slice(1, 3)) expect(feature).toMatch(/^[^:]+ \(level \d+\): /);
  expect(row.pros[3]).toBe(
    `Saving throws: ${saves.map((ability) => ABILITY_NAMES[ability]).join(" and ")}`,
  );
});

test.each(Object.entries(TRAITS.species))("a %s's ability line comes first", (_, row) => {
  expect(row.pros.map((line) => /^\+\d/.test(line))).toEqual(row.pros.map((_, at) => at === 0));
});

test("seven species see in the dark", () => {
  const seeing = Object.entries(SPECIES).filter(([, row]) => /darkvision/i.test(row.traits));
  expect(seeing.map(([name]) => name)).toEqual([
    "Dwarf",
    "Elf",
    "Gnome",
    "Half-Elf",
    "Half-Orc",
    "Tiefling",
    "Orc",
  ]);
});

test.each(QUICK_HEROES)("$label is valid against the tables", ({ hero }) => {
  const { n, skills } = CLASSES[hero.cls];
  const trained = BACKGROUNDS[hero.background];
  expect(hero.skills).toHaveLength(n);
  // A skill that the background trains too would be a pick lost.
  expect(new Set([...hero.skills, ...trained, ...(hero.extraSkills ?? [])]).size).toBe(
    n + trained.length + (hero.extraSkills?.length ?? 0),
  );
  if (skills !== "any") expect(skills).toEqual(expect.arrayContaining([...hero.skills]));
  const options = CLASS_CHOICES[hero.cls]?.options ?? {};
  // Where the class has options, the hero must pick one of them; where it has none, a missing
  // choice is the right answer.
  expect(hero.choice ? has(options, hero.choice.main) : Object.keys(options).length === 0).toBe(
    true,
  );
  expect(blankState({ hero }).character.expertise).toEqual(hero.expertise ?? []);
});

test("level tables start at 0, rise, and have 20 levels", () => {
  for (const table of [campaigns.XP_TABLE, campaigns.TRACK_XP]) {
    expect(table).toHaveLength(20);
    expect(table[0]).toBe(0);
    // The Set drops repeats and the sort puts the rest in order, so equality means strictly rising
    // values: 0, 300, 300 would fail.
    expect([...table]).toEqual([...new Set(table)].sort((one, other) => one - other));
  }
});

// Levels on both sides of a step, such as 4 and 5, catch a bonus that rises too early or too late.
test.each([
  [0, 2],
  [4, 2],
  [5, 3],
  [8, 3],
  [9, 4],
  [13, 5],
  [16, 5],
  [17, 6],
  [20, 6],
])("the proficiency bonus of level %i is %i", (level, bonus) => {
  expect(campaigns.profFor(level)).toBe(bonus);
});

test("each lineage belongs to a species", () => {
  for (const name of Object.keys(LINEAGES)) expect(has(SPECIES, name)).toBe(true);
});
