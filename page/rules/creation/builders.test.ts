/*
 * Checks the builders of hero creation by calling them directly with small inputs, without
 * building a campaign state. Much of the weight lies on fallbacks: missing answers, padded text,
 * duplicate picks and unknown names must still give a usable result. The name "constructor" recurs
 * as an unknown key because a plain object inherits a property of that name, so a careless lookup
 * would find something instead of nothing.
 */
import { expect, test } from "vitest";
import { armorClass } from "./armor";
import { newGuild } from "./guild";
import { newHoldings } from "./holdings";
import { mixedSpecies, parentGifts } from "./mixed-heritage";
import { customClass, customSpecies } from "./own-rulebook";
import { suggestOrder } from "./scores";

test("a species from the player's own book starts from nothing", () => {
  expect(customSpecies()).toEqual({
    name: "Custom species",
    speed: 30,
    bonus: {},
    traits: "Traits from your own rulebook — the Game Master applies them.",
  });
  // Form values arrive as text: "35" must come out as the number 35, and padding is trimmed.
  // Darkvision is put in front of the player's own traits as a sentence.
  expect(
    customSpecies({ name: " Moonkin ", speed: "35", darkvision: true, traits: " Glows. " }),
  ).toMatchObject({ name: "Moonkin", speed: 35, traits: "Darkvision 60 ft. Glows." });
  // The same ability picked twice keeps only the +2; the +1 is dropped, not added up to 3.
  expect(customSpecies({ plus2: "DEX", plus1: "DEX" }).bonus).toEqual({ DEX: 2 });
  expect(customSpecies({ plus2: "DEX", plus1: "INT" }).bonus).toEqual({ DEX: 2, INT: 1 });
});

// Rows give a label, the input and only the fields that matter for that case. Two Elves turn the
// second parent into a Human, and unknown parents fall back to Human and Elf. With Elf and
// Halfling the +1 lands on CON, so that DEX is not raised twice.
test.each([
  ["nothing", {}, { name: "Human-Elf", bonus: { STR: 2, DEX: 1 }, speed: 30 }],
  ["the same parent twice", { a: "Elf", b: "Elf" }, { a: "Elf", b: "Human" }],
  ["no species", { a: "constructor", b: "half-elf" }, { a: "Human", b: "Elf" }],
  ["the second best", { a: "Elf", b: "Halfling" }, { bonus: { DEX: 2, CON: 1 } }],
  [
    "the other's speed",
    { a: "Dwarf", b: "Gnome", speedFrom: "b", name: " Gwarf " },
    { name: "Gwarf", bonus: { CON: 2, INT: 1 }, speed: 25 },
  ],
])("a mixed heritage of %s", (_, mix, expected) => {
  expect(mixedSpecies(mix)).toMatchObject(expected);
});

test("gifts are kept in their order, two a side, and only a parent's own", () => {
  // The first Elf gift is skipped; the other three are taken in the order of the parent's own
  // list, which the expectations below rely on.
  const [, keen, fey, trance] = parentGifts("Elf");
  expect(mixedSpecies().traits).toBe("Mixed heritage: Human and Elf. Darkvision 60 ft.");
  // The Human side has no such gift, so the pick in giftsA vanishes. The Elf side is handed three
  // in reverse order, yet the list order is restored and cut to two: keen and fey stay, trance
  // falls out.
  expect(mixedSpecies({ giftsA: [keen!], giftsB: [trance!, fey!, keen!] }).traits).toBe(
    `Mixed heritage: Human and Elf. Darkvision 60 ft. From the Elf side: ${keen}; ${fey}.`,
  );
  // Darkvision picked as an Elf gift is told on that side only, and the general sentence about it
  // disappears, so it is not stated twice.
  expect(mixedSpecies({ giftsB: ["Darkvision 60 ft"] }).traits).toBe(
    "Mixed heritage: Human and Elf. From the Elf side: Darkvision 60 ft.",
  );
  expect(parentGifts("__mixed")).toEqual([]);
});

test("a class from the player's own book", () => {
  expect(customClass()).toMatchObject({
    name: "Custom class",
    die: 8,
    saves: ["STR", "CON"],
    n: 2,
    skills: "any",
    ac: "leather",
    weapon: ["Longsword", "1d8", "STR", "slashing"],
    main: "STR",
    features: [
      ["Class features", "Level 1 features from your own rulebook — the Game Master applies them."],
    ],
  });
  // Nearly every answer here needs correcting: a die given as text, the same save twice, too many
  // skills, an armor kind not accepted for a custom class and a weapon that does not exist.
  const witch = customClass({
    name: " Witch ",
    die: "6",
    save1: "CON",
    save2: "CON",
    skills: 9,
    armor: "unarmored-con",
    weapon: "constructor",
    caster: "WIS",
    notes: " Hexes. ",
  });
  // The repeated CON save becomes CON and DEX, 9 skills are cut to 5, and "unarmored-con" falls
  // back to leather although armorClass itself knows that kind.
  expect(witch).toMatchObject({ die: 6, saves: ["CON", "DEX"], n: 5, ac: "leather" });
  expect(witch.weapon[0]).toBe("Longsword");
  // The first feature takes its title from the trimmed class name and its text from the notes; the
  // second appears because a caster ability was given.
  expect(witch.features).toEqual([
    ["Witch features", "Hexes."],
    [
      "Spellcasting",
      "WIS spellcaster (from your rulebook). Spell save DC 8 + proficiency + WIS; spell attack proficiency + WIS.",
    ],
  ]);
});

// Orders run from the ability that gets the best score to the one that gets the worst, and name
// all six once. An unknown class gets a general order instead of an error.
test.each([
  ["Wizard", "INT CON DEX WIS CHA STR"],
  ["Cleric", "WIS CON STR DEX INT CHA"],
  ["Ranger", "DEX WIS CON STR INT CHA"],
  ["Rogue", "DEX CON INT WIS CHA STR"],
  ["constructor", "STR CON DEX WIS INT CHA"],
])("a %s places the best scores as %s", (name, order) => {
  expect(suggestOrder(name).join(" ")).toBe(order);
});

/**
 * These are ability modifiers, not scores: leather with DEX 3 gives 11 + 3 = 14.
 */
const nimble = { STR: 0, DEX: 3, CON: 2, INT: 0, WIS: 1, CHA: 0 };

// The two numbers are the armor class with DEX +3 and with DEX -1. Scale counts at most +2 of DEX,
// so 14 + 2 = 16, but takes the full penalty, 14 - 1 = 13. Chain ignores DEX both ways and stays
// at 16. A shield adds 2, and an unknown kind counts as no armor, 10 + 3 = 13.
test.each([
  ["unarmored-con", 15, 11, undefined],
  ["unarmored-wis", 14, 10, undefined],
  ["leather", 14, 10, "Leather armor"],
  ["leather-shield", 16, 12, "Leather armor"],
  ["scale", 16, 13, "Scale mail"],
  ["scale-shield", 18, 15, "Scale mail"],
  ["chain", 16, 16, "Chain mail"],
  ["chain-shield", 18, 18, "Chain mail"],
  ["none", 13, 9, undefined],
  ["constructor", 13, 9, undefined],
])("%s armor gives %i to the nimble and %i to the clumsy", (kind, ac, clumsy, item) => {
  const worn = armorClass(kind, nimble);
  expect(worn.ac).toBe(ac);
  expect(worn.armor?.[0]).toBe(item);
  // The shield field may be left out, so a missing one is read as false before it is compared with
  // the ending of the kind.
  expect(worn.shield ?? false).toBe(kind.endsWith("-shield"));
  expect(armorClass(kind, { ...nimble, DEX: -1 }).ac).toBe(clumsy);
});

test("holdings and guild are seeded with names of their own", () => {
  expect(newHoldings("base")).toMatchObject({ type: "base", name: "Guild base", population: 0 });
  expect(newHoldings("base").resources.at(-1)).toEqual({
    key: "ore",
    name: "Ore",
    qty: 5,
    unit: "loads",
  });
  // An empty name counts as no name and gets the default of its type, just as the guild does
  // below.
  expect(newHoldings("camp", "")).toMatchObject({
    type: "camp",
    name: "New settlement",
    population: 12,
  });
  expect(newGuild("").name).toBe("The Guild");
});
