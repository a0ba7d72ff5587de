/*
 * Checks how normalizeHero mends a hero's sheet and features: lists stored as text, figures stored
 * as words, values out of range and fields that are missing. Each case is a stored piece beside
 * what must come of it.
 */
import { expect, test } from "vitest";
import { normalizeHero } from "./hero";

/**
 * normalizeHero returns nothing and works on the hero it is given, so the sheet is read back from
 * there.
 */
const sheetOf = (character: object): Record<string, unknown> => {
  const hero = { character };
  normalizeHero(hero);
  return hero.character as Record<string, unknown>;
};

test.each([
  ["a list in one text", { conditions: "Poisoned; Prone" }, { conditions: ["Poisoned", "Prone"] }],
  ["the word for none", { conditions: " None " }, { conditions: [] }],
  ["a list with a hole", { conditions: ["Prone", null] }, { conditions: ["Prone"] }],
  [
    "conditions in other letters",
    {
      conditions: ["frightened", "Frightened", "none"],
      conditionNotes: { frightened: "of wolves" },
    },
    { conditions: ["Frightened"], conditionNotes: { Frightened: "of wolves" } },
  ],
  ["hit points as words", { hp: { cur: "18", max: "12" } }, { hp: { cur: 12, max: 12 } }],
  ["no hit point maximum", { hp: { cur: 5, max: 0 } }, { hp: { cur: 1, max: 1 } }],
  ["a maximum below nothing", { hp: { cur: 5, max: -3 } }, { hp: { cur: 1, max: 1 } }],
  ["no level", { level: "x", proficiency: 0 }, { level: 1, proficiency: 2 }],
  ["hit dice of the level", { level: "5" }, { level: 5, hitDice: { cur: 5, max: 5 } }],
  ["exhaustion beyond death", { exhaustion: 9 }, { exhaustion: 6 }],
  [
    "no training chosen",
    { skillProfs: [], saveProfs: [], attacks: [] },
    { skillProfs: [], attacks: [] },
  ],
  [
    "a skill list in one text",
    { skillProfs: "Stealth, Nature" },
    { skillProfs: ["Stealth", "Nature"] },
  ],
  [
    "an attack that is a number",
    { attacks: [3, { name: "Axe", bonus: "4" }] },
    { attacks: [{ name: "Axe", bonus: 4 }] },
  ],
])("a sheet with %s", (_, stored, mended) => {
  // Only the fields named in the case are compared, though a list must match in length, which
  // shows that bad entries are gone.
  expect(sheetOf(stored)).toMatchObject(mended);
});

// Missing lists get the first hero's, while the empty ones in the table above stay empty. A score
// of 0 counts as missing and becomes 10.
test("a sheet that never had attacks, skills or scores is the first hero's", () => {
  const sheet = sheetOf({ abilities: { STR: "17", DEX: 0 } });
  expect(sheet.attacks).toMatchObject([
    { name: "Maul", damage: "2d6+3", heavyHammer: true },
    { name: "Goblin small crossbow" },
    { name: "Hunting knife" },
  ]);
  expect(sheet.skillProfs).toContain("Survival");
  expect(sheet.abilities).toEqual({ STR: 17, DEX: 10, CON: 10, INT: 10, WIS: 10, CHA: 10 });
});

// Five entries give four rows, because the bare text is dropped. With a limit of 3, the 7 left
// become 3; a limit without a count starts full.
test("uses are kept between none and all, and stay unlimited where no limit is set", () => {
  const features = [
    { usesMax: "3", usesLeft: 7 },
    { usesMax: "", usesLeft: 2 },
    "Darkvision",
    {},
    { usesMax: 2 },
  ];
  const hero = { character: {}, features };
  normalizeHero(hero);
  expect(hero.features).toMatchObject([
    { usesMax: 3, usesLeft: 3 },
    { usesMax: null, usesLeft: null },
    { usesMax: null, usesLeft: null },
    { usesMax: 2, usesLeft: 2 },
  ]);
});
