/*
 * Runs the level rules on small hand-made sheets and compares whole lists of lines or names, so
 * order counts as much as content. The first half covers what a level gives: proficiency, hit
 * points, and the lines for rules classes and custom ones. The second half covers what a level
 * offers to choose from, with and without features the hero has already. The sheets pass through
 * the real class texts, so a change of those texts can fail tests here too.
 */
import { expect, test } from "vitest";
import type { Ability } from "../../campaign/record";
import { choices } from "./choices";
import type { Sheet } from "./class-table";
import { hpBonus, prof, rewards } from "./rewards";

/**
 * Written out again instead of imported, so that a change of the wording in the rewards shows up
 * as a failure.
 */
const ASI = "Ability Score Improvement — +2 to one ability or +1 to two";
const CANTRIP = "A new cantrip, and cantrips grow stronger at 5, 11 and 17";

/**
 * Every score starts at 10, a modifier of 0, so a case names only the scores that matter to it.
 * Fields in the last argument replace the defaults, such as the d8.
 */
const hero = (
  classPath: string,
  scores: Partial<Record<Ability, number>> = {},
  more: Sheet = {},
): Sheet => ({
  classPath,
  abilities: { STR: 10, DEX: 10, CON: 10, INT: 10, WIS: 10, CHA: 10, ...scores },
  hitDie: "d8",
  ...more,
});

test("the proficiency bonus grows every four levels", () => {
  // A level below 1 counts as 1, and nothing caps the top: level 21 gives 2 + floor(20 / 4) = 7.
  expect([0, 1, 4, 5, 17, 20, 21].map(prof)).toEqual([2, 2, 2, 3, 6, 6, 7]);
});

// The hit points are half the die plus one, then the CON modifier: a d10 with CON 14 gives 6 + 2 =
// 8. A d6 with CON 3 gives 4 − 4 = 0, which is raised to 1. The sheets with no abilities at all
// count CON as 10.
test.each<[string, Sheet, number, string[]]>([
  [
    "a Fighter's proficiency",
    hero("Fighter", { CON: 14 }, { hitDie: "d10" }),
    5,
    [
      "+8 max HP (d10 average + CON) and +1 Hit Die",
      "Proficiency bonus +3 (attacks, skills, saves, spell DC)",
      "Extra Attack",
    ],
  ],
  [
    "a Wizard's spells",
    hero("Wizard", { CON: 12 }, { hitDie: "d6" }),
    4,
    [
      "+5 max HP (d6 average + CON) and +1 Hit Die",
      ASI,
      "More spell slots and a new spell",
      CANTRIP,
    ],
  ],
  [
    "a Warlock's cantrip",
    hero("Warlock"),
    4,
    ["+5 max HP (d8 average + CON) and +1 Hit Die", ASI, CANTRIP],
  ],
  [
    "at least one hit point",
    hero("Barbarian", { CON: 3 }, { hitDie: "d6" }),
    7,
    ["+1 max HP (d6 average + CON) and +1 Hit Die", "Feral Instinct"],
  ],
  [
    "a d8 where no die is known",
    { classPath: "Barbarian" },
    7,
    ["+5 max HP (d8 average + CON) and +1 Hit Die", "Feral Instinct"],
  ],
  [
    "the average of a die written with its count",
    { classPath: "Barbarian", hitDie: "1d12" },
    7,
    ["+7 max HP (d12 average + CON) and +1 Hit Die", "Feral Instinct"],
  ],
  [
    "a Paladin's second level without slots",
    hero("Paladin"),
    2,
    ["+5 max HP (d8 average + CON) and +1 Hit Die", "Fighting Style, Spellcasting, Divine Smite"],
  ],
  [
    "a first level without gains",
    hero("Rogue"),
    1,
    ["Expertise, Sneak Attack (1d6), Thieves' Cant"],
  ],
  ["a custom class's beginning", hero("Pirate"), 1, ["Your starting class features"]],
  [
    "a custom class's improvement",
    hero("Pirate"),
    4,
    [
      "+5 max HP (d8 average + CON) and +1 Hit Die",
      ASI,
      "A class feature — your Game Master picks one that fits your path",
    ],
  ],
  [
    "a custom class's power step",
    hero("Pirate"),
    5,
    [
      "+5 max HP (d8 average + CON) and +1 Hit Die",
      "Proficiency bonus +3 (attacks, skills, saves, spell DC)",
      "Usually a big power step (Extra Attack or 3rd-level spells)",
      "A class feature — your Game Master picks one that fits your path",
    ],
  ],
])("a level gives %s", (_, sheet, level, lines) => {
  // The lines are expected in the order shown to the player: hit points, proficiency, then what
  // the class or the custom path gives.
  expect(rewards(sheet, level)).toEqual(lines);
});

test("half casters get slots from level 3 on", () => {
  // The slot line is added after the class's own lines, which is why the last one is checked.
  expect(rewards(hero("Ranger"), 3).at(-1)).toBe("More spell slots");
});

// The draconic text holds the same "+1 maximum HP per level" as the dwarven one, yet it counts for
// a Sorcerer only. The "+2" of Tough matches neither rule and adds nothing here.
test.each([
  ["Fighter", "Dwarven Toughness: +1 maximum HP per level.", 1],
  ["Sorcerer", "Draconic Resilience: +1 maximum HP per level and AC 13 + DEX.", 1],
  ["Fighter", "Draconic Resilience: +1 maximum HP per level and AC 13 + DEX.", 0],
  ["Fighter", "Tough: +2 maximum HP per level.", 0],
])("a %s with “%s” has %i more at each level", (classPath, effect, bonus) => {
  expect(hpBonus({ classPath }, [{ name: "Trait", effect }])).toBe(bonus);
});

// The two features are recognised by their names alone, as neither effect mentions a number. The
// d8 gives 5, CON 10 adds 0, and each feature adds 1, which makes 7.
test("a Hill dwarf Sorcerer is tough twice, and is told why", () => {
  const features = [
    { name: "Hill dwarf traits", effect: "Dwarven Toughness" },
    { name: "Sorcerous Origin", effect: "Draconic Resilience" },
  ];
  expect(rewards(hero("Sorcerer"), 2, features)[0]).toBe(
    "+7 max HP (d8 average + CON + HP features) and +1 Hit Die",
  );
});

/**
 * What a Fighter is offered at an improvement: Strength is the main ability, and Constitution
 * comes second.
 */
const STRENGTH = [
  "+2 Strength",
  "+1 Strength, +1 Constitution",
  "+2 Constitution",
  "Feat: Tough",
  "Feat: Alert",
];
/**
 * Stealth is mastered already, so a Rogue with this sheet is offered only the other two skills, in
 * the order of the sheet.
 */
const skilled: Sheet = {
  skillProfs: ["Stealth", "Perception", "Athletics"],
  expertise: ["Stealth"],
};

// Each case holds a title, the sheet, the level, the names of features the hero has, and the names
// expected in order. Known names in lower case prove that case doesn't matter. The level 5 Warlock
// and the level 2 Barbarian have no marker word in their text, so they get an empty list, not the
// custom traits.
test.each<[string, Sheet, number, string[], string[]]>([
  ["an improvement", hero("Fighter"), 6, [], STRENGTH],
  ["no improvement twice", hero("Fighter"), 6, ["+2 strength"], STRENGTH.slice(1)],
  [
    "five fighting styles",
    hero("Fighter"),
    10,
    [],
    [
      "Fighting Style: Defense",
      "Fighting Style: Dueling",
      "Fighting Style: Great Weapon Fighting",
      "Fighting Style: Archery",
      "Fighting Style: Protection",
    ],
  ],
  [
    "the pact boons",
    hero("Warlock"),
    3,
    [],
    ["Pact of the Blade", "Pact of the Chain", "Pact of the Tome"],
  ],
  [
    "a druid's land",
    hero("Druid"),
    2,
    ["Circle of the Land: Forest", "Circle of the Land: Coast"],
    ["Mountain", "Grassland", "Swamp"].map((land) => `Circle of the Land: ${land}`),
  ],
  [
    "the invocations that are left",
    hero("Warlock"),
    2,
    ["agonizing blast"],
    ["Armor of Shadows", "Devil's Sight", "Mask of Many Faces", "Repelling Blast"],
  ],
  ["nothing", hero("Warlock"), 5, [], []],
  ["nothing", hero("Barbarian"), 2, [], []],
  [
    "skills not mastered yet",
    hero("Rogue", {}, skilled),
    6,
    [],
    ["Expertise: Perception", "Expertise: Athletics"],
  ],
  [
    "the better ability, the earlier of two",
    hero("Pirate", { DEX: 16, CHA: 16 }),
    4,
    [],
    [
      "+2 Dexterity",
      "+1 Dexterity, +1 Constitution",
      "+2 Constitution",
      "Feat: Tough",
      "Feat: Alert",
    ],
  ],
  [
    "another ability beside CON",
    hero("Pirate", { CON: 16 }),
    4,
    ["Feat: Tough", "Feat: Alert"],
    ["+2 Constitution", "+1 Constitution, +1 Dexterity", "+2 Dexterity"],
  ],
  [
    "an animal's traits",
    hero("Beast companion"),
    3,
    [],
    ["Thick hide", "Keen senses", "Pounce", "Guardian bond", "Swift runner"],
  ],
  [
    "a custom class's traits",
    hero("Pirate"),
    3,
    [],
    ["Tough", "Combat training", "Skilled", "Signature move", "Quick reflexes"],
  ],
])("a level offers %s", (_, sheet, level, known, names) => {
  // An empty effect is enough, because known options are recognised by name alone.
  const features = known.map((name) => ({ name, effect: "" }));
  expect(choices(sheet, level, features).map(({ name }) => name)).toEqual(names);
});

test("metamagic is offered three times", () => {
  // No features are passed, so nothing drops out and each of the three levels offers the full list
  // of five.
  expect([3, 10, 17].map((level) => choices(hero("Sorcerer"), level).length)).toEqual([5, 5, 5]);
});
