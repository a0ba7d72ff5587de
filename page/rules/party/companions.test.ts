/*
 * Checks how the story's loose words become a companion: first the readings of species and class
 * alone, then whole sheets made by addCompanion on a blank campaign. The companion's name seeds
 * the draws, so another name in a test may bring other scores and skills. Several tests compare
 * exact sentences and break when the wording on the sheet or in the journal changes.
 */
import { expect, test } from "vitest";
import { clone } from "../../basics/data";
import type { CampaignState, HeroView } from "../../campaign/record";
import { blankState } from "../creation/blank-state";
import { hero, view } from "../heroes/model";
import { type Described, readClass, readSpecies } from "./companion-reading";
import { addCompanion } from "./companions";

/**
 * A new state for each call, since adding a companion changes the state it is given.
 */
const campaign = (): CampaignState => blankState({ preset: "standard", hero: { name: "Ash" } });

/**
 * For tests that need only the finished sheet; the campaign around it is dropped.
 */
function joining(told: Described): HeroView {
  const state = campaign();
  return view(state, addCompanion(state, told));
}

// The label keeps the story's words where they say more than the table's key. Lizardfolk and Dire
// Wolf share the key for species outside the tables, but only the wolf is a beast. Empty text
// reads as Human.
test.each([
  ["", "Human", "Human", false, false],
  ["half orc", "Half-Orc", "half orc", false, false],
  ["elf", "Elf", "Elf", false, false],
  ["High Elf", "Elf", "High Elf", true, false],
  ["Wood Elf", "Elf", "Wood Elf", false, false],
  ["Lizardfolk", "__other", "Lizardfolk", false, false],
  ["Dire Wolf", "__other", "Dire Wolf", false, true],
])("the species “%s” reads as %s", (text, key, label, lineage, beast) => {
  expect(readSpecies(text)).toEqual({ key, label, lineage, beast });
});

// A subclass given on its own beats the one inside the class text, and is trimmed: " Moon " wins
// over "Circle of the Land". Words that hold no class name give an empty key here.
test.each([
  ["Tempest Domain Cleric", "", "Cleric", "Tempest Domain"],
  ["the Ranger", "", "Ranger", ""],
  ["Fighter (Champion)", "", "Fighter", "Champion"],
  ["Warlock of the Fiend", "", "Warlock", "the Fiend"],
  ["Druid, Circle of the Land", " Moon ", "Druid", "Moon"],
  ["field medic", "", "", ""],
])("the class “%s” with “%s” reads as %s", (text, subclass, key, sub) => {
  expect(readClass(text, subclass)).toEqual({ key, sub });
});

// These words name no class, yet each companion gets one. The class text outweighs the notes, so a
// healer who was once a soldier is a Cleric, and with nothing to go by the result is a Fighter.
test.each<[Described, string]>([
  [{ cls: "field medic" }, "Cleric"],
  [{ cls: "Quartermaster" }, "Fighter"],
  [{ role: "supply runner" }, "Ranger"],
  [{ cls: "Healer", notes: "Once a soldier" }, "Cleric"],
  [{ notes: "Keeps to herself" }, "Fighter"],
])("%o is a %s", (told, classPath) => {
  expect(joining({ name: "Wren", ...told }).character.classPath).toBe(classPath);
});

test("a companion comes out the same on every copy, and different from the next", () => {
  const state = campaign();
  // The list is built before the map runs, so the clone is taken while neither state has the
  // companion yet.
  const sheets = [state, clone(state)].map((copy) => {
    const id = addCompanion(copy, { name: "Wren", cls: "Bard", skills: ["stealth", "Juggling"] });
    return view(copy, id).character;
  });
  expect(sheets[0]).toEqual(sheets[1]);
  // The skill told in small letters must be found under the table's spelling and survive the cut
  // to the class's number.
  expect(sheets[0]!.skillProfs).toContain("Stealth");
  const scores = ({ abilities }: { abilities: object }): string => JSON.stringify(abilities);
  const others = ["Rook", "Finch", "Crane", "Heron"].map(
    (name) => joining({ name, cls: "Bard" }).character,
  );
  // Two names may happen to draw the same order, so the test asks only that the five sheets aren't
  // all alike.
  expect(new Set([...others, sheets[0]!].map(scores)).size).toBeGreaterThan(1);
  // The two best scores stay where the class needs them; a Human has one more of each.
  for (const { abilities } of others) expect(abilities).toMatchObject({ CHA: 16, CON: 15 });
});

test("six scores that a creature can have are taken as they are, else none", () => {
  // Covers a key in small letters, a number as text and a fraction, with 3 and 20 as the two ends
  // that still count. The Human bonus must not be added, so STR stays 8.
  const abilities = { STR: 8, dex: "17", CON: 12, INT: 3, WIS: 20, CHA: 10.4 };
  expect(joining({ name: "Wren", abilities }).character.abilities).toEqual({
    STR: 8,
    DEX: 17,
    CON: 12,
    INT: 3,
    WIS: 20,
    CHA: 10,
  });
  // One score of 21 throws out the other five as well, and the Fighter's own scores come in their
  // place.
  const sheet = joining({ name: "Wren", abilities: { ...abilities, WIS: 21 } }).character;
  expect(sheet.abilities).toMatchObject({ STR: 16, CON: 15 });
});

test("an animal has the weapons it was born with, and no class", () => {
  // No name is told, so the sheet falls back to "Companion". The speed of 40 is the default for
  // beasts.
  const { character, features, items } = joining({ species: "Dire Wolf", level: 2 });
  expect(character).toMatchObject({
    name: "Companion",
    ancestry: "Dire Wolf",
    classPath: "Beast companion",
    background: "",
    speed: 40,
    ac: 13,
    saveProfs: ["STR", "CON"],
    equipped: {},
    level: 2,
    attacks: [{ name: "Bite", bonus: 4, damage: "1d6+2", type: "piercing" }],
  });
  // The whole list is compared, so a leftover feature of the class behind the sheet would fail
  // here.
  expect(features.filter(({ type }) => type === "Class").map(({ name }) => name)).toEqual([
    "Beast companion",
  ]);
  expect(items).toEqual([]);
  // A told speed beats the default: "60 ft" is read as 60.
  const hawk = joining({ species: "hawk", kind: "Beast", speed: "60 ft" }).character;
  expect(hawk).toMatchObject({ speed: 60, attacks: [{ name: "Talons", damage: "1d4+2" }] });
});

test("words that the tables don't hold stay on the sheet, for the Game Master", () => {
  const state = campaign();
  const id = addCompanion(state, {
    name: "Wren",
    species: "Wood Elf",
    cls: "Tempest Domain Cleric",
  });
  const { character, features } = view(state, id);
  expect(character.ancestry).toBe("Wood Elf");
  // The pattern opens with a space and has no anchor at the start, because the sentence follows
  // the tables' own Elf traits.
  expect(features.find(({ type }) => type === "Ancestry")!.effect).toMatch(
    / Wood Elf: from the player's books or the story — the Game Master applies its extra traits\.$/,
  );
  // Compared whole, since here the sentence replaces the feature's text.
  expect(features.find(({ name }) => name === "Divine Domain")!.effect).toBe(
    "Tempest Domain: from the player's books or the story — the Game Master applies its features and spells.",
  );
  expect(state.journal.at(-1)!.v).toBe(
    "Wren, Wood Elf Tempest Domain Cleric, joins the adventure.",
  );
  // The hill dwarf keeps the story's spelling but gets no sentence about extra traits. The Monk
  // has no feature for the subclass to fill, so one is added at the end.
  const monk = joining({ name: "Rook", species: "hill dwarf", cls: "Monk", subclass: "Shadow" });
  expect(monk.character.ancestry).toBe("hill dwarf");
  expect(JSON.stringify(monk.features)).not.toContain("extra traits");
  expect(monk.features.at(-1)).toMatchObject({ name: "Shadow", type: "Class" });
  // The tables know this patron, so their own text stands and nothing is left to the Game Master.
  const warlock = joining({ name: "Finch", cls: "Warlock of the Fiend" }).features;
  expect(warlock.find(({ name }) => name === "Otherworldly Patron")!.effect).toMatch(
    /^The Fiend: Dark One/,
  );
});

test("a companion of level 5 has its experience and hit points, but no class features", () => {
  const state = campaign();
  // The level comes as text, and the notes are longer than a row keeps.
  const told = { name: "Wren", cls: "Rogue", level: "5", notes: "x".repeat(400), memberId: "M-1" };
  const id = addCompanion(state, told);
  const { character, features, xpLog } = view(state, id);
  expect(character).toMatchObject({ level: 5, proficiency: 3, hitDice: { max: 5 } });
  // The first entry carries all the experience; the other four add none.
  expect(xpLog.map(({ charXP }) => charXP)).toEqual([6500, 0, 0, 0, 0]);
  expect(features.filter(({ status }) => status === "Unlocked")).toEqual([]);
  const row = hero(state, id)!;
  expect(row).toMatchObject({ gearConfirmed: true, control: "gm", memberId: "M-1" });
  // 400 characters are cut to 300.
  expect(row.notes).toHaveLength(300);
});
