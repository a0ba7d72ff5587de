/*
 * Checks the wording of the portrait prompt as plain text, and the names given to colours. A
 * complete look and a human fighter are the ground; told lays a case's few changes over both and
 * passes the result to prompt, so a row lists only what differs. The big table looks for a
 * fragment in the text, while the last test compares the order of its lines.
 */
import { expect, test } from "vitest";
import type { Look } from "../look/look";
import { prompt } from ".";
import { colorName } from "./colors";

/**
 * Expected texts further down rest on these values: hairColor gives the "dark brown" of the
 * mustache and hood rows, eyes the "blue eyes (almond)". A change here breaks rows that don't
 * mention the field.
 */
const BASE: Look = {
  sex: "male",
  face: "oval",
  age: "adult",
  skin: "#efc8a8",
  eyes: "#3b6fb6",
  eyeShape: "almond",
  brows: "natural",
  nose: "straight",
  mouth: "neutral",
  hair: "short",
  hairColor: "#2e1d12",
  beard: "none",
  outfit: "#2a4f7a",
  outfitStyle: "tunic",
  head: "none",
  mark: "none",
  horns: "none",
  ears: "auto",
  bg: "forge",
  pattern: "none",
  gear: [],
};

/**
 * Later spreads win, so a row can replace a default or add a field such as era. An empty classPath
 * replaces "Fighter" too.
 */
const told = (look: Partial<Look>, hero: object = {}): string =>
  prompt({ ancestry: "Human", classPath: "Fighter", ...hero }, { ...BASE, ...look });

// The last row is no hex colour at all and must still get a name.
test.each([
  ["#141010", "black"],
  ["#2e1d12", "dark brown"],
  ["#a8692e", "brown"],
  ["#c98f3e", "amber"],
  ["#b57d55", "copper"],
  ["#a8842e", "golden"],
  ["#e2c27a", "blond"],
  ["#efe2b8", "pale blond"],
  ["#f8dcc8", "pale amber"],
  ["#dcdcdc", "white"],
  ["#a8a29a", "silver-grey"],
  ["#1d1d22", "dark grey"],
  ["#9c2a1c", "red"],
  ["#39e6d2", "teal"],
  ["#3b6fb6", "blue"],
  ["#5d2a7a", "violet"],
  ["#7d9a5a", "green"],
  ["none", "grey"],
])("%s is %s", (color, name) => {
  expect(colorName(color)).toBe(name);
});

/**
 * With this ancestry the skin colour names the scales, and even a look with a long beard goes
 * straight from the hair line to Clothing.
 */
const dragon = { ancestry: "Dragonborn" };

// A row holds its title, the changes to the look, those to the hero, and the fragment to find. A
// line break in a fragment pins where a line ends: the subclass row would fail if Battle Master
// were told like the greatsword. Plain objects inherit a "constructor", so a bare table lookup
// would find something for that head; the row expects the ordinary hair line.
test.each<[string, Partial<Look>, object, string]>([
  [
    "a man",
    {},
    {},
    "Subject: an adult (about 30–40) male human. He is clearly a man. He is a fighter.",
  ],
  [
    "a woman",
    { sex: "female", age: "young" },
    {},
    "Subject: a young (about 20) female human. She is clearly a woman. She is a fighter.",
  ],
  ["no class", {}, { classPath: "" }, "He is a adventurer."],
  [
    "a weapon",
    {},
    { classPath: "Fighter — greatsword" },
    "He is a fighter and carries a greatsword, visible over his shoulder.",
  ],
  ["a subclass", {}, { classPath: "Fighter — Battle Master" }, "He is a fighter.\n"],
  ["a college", {}, { classPath: "Bard - College of Swords" }, "He is a bard.\n"],
  ["a half-elf", {}, { ancestry: "Half-Elf" }, "male half-elf with slightly pointed ears."],
  ["a species of one's own", {}, { ancestry: "Moon Folk" }, "male moon folk."],
  [
    "a free skin colour",
    { skin: "#123456" },
    {},
    "Face: oval face, medium skin, blue eyes (almond)",
  ],
  ["scales", { skin: "#b08a2c" }, dragon, "golden scales"],
  [
    "a scaled head",
    { beard: "long" },
    dragon,
    "Hair: no hair (a scaled head with small horn-like frills).\nClothing",
  ],
  ["clean-shaven", {}, {}, "Facial hair: clean-shaven, no beard."],
  [
    "a mustache",
    { beard: "mustache" },
    {},
    "Facial hair: a mustache and no beard, colour: dark brown (the beard is clearly visible and covers the jaw).",
  ],
  [
    "its reminder",
    { beard: "mustache" },
    {},
    "Reminder: a man with a mustache and no beard in dark brown.",
  ],
  ["stubble", { beard: "stubble" }, {}, "Reminder: a man."],
  [
    "a hood",
    { head: "hood", horns: "ram" },
    {},
    "Hair: a hood up over his head, dark brown hair showing.\nFacial hair: clean-shaven, no beard.\nHorns: ram dark horns growing from the forehead.",
  ],
  ["a bald hood", { head: "hood", hair: "bald" }, {}, "Hair: a hood up over his head.\n"],
  [
    "a helmet",
    { head: "combat", pattern: "woodland", horns: "ram" },
    {},
    "Hair: a combat helmet that covers the whole top of his head, with a little dark brown hair showing at the sides.\nFacial hair: clean-shaven, no beard.\nClothing: a simple tunic, in US woodland camouflage",
  ],
  [
    "its cover",
    { head: "combat", pattern: "woodland" },
    {},
    "a chin strap, with a helmet cover in the same camouflage as the uniform.\n",
  ],
  ["a cap", { head: "cap" }, {}, "Wearing: a baseball cap in blue."],
  [
    "gear in its order",
    { gear: ["amulet", "nvg"] },
    {},
    "Gear: night-vision goggles flipped up on a head mount; an amulet with a glowing gem on a chain.",
  ],
  [
    "a soldier",
    { outfitStyle: "fatigues" },
    { era: "modern" },
    "Style: realistic high-fidelity modern military video game",
  ],
  [
    "a soldier of old",
    { outfitStyle: "fatigues" },
    {},
    "Style: realistic high-fidelity fantasy video game",
  ],
  [
    "what no version knows",
    { mouth: "pout", head: "constructor", bg: "moon" },
    {},
    "a calm expression.\nHair: short hair",
  ],
])("%s is told", (_, look, hero, line) => {
  expect(told(look, hero)).toContain(line);
});

test("a woman without a beard has no line for one, and every line says something", () => {
  const lines = told({ sex: "female" }).split("\n");
  // The opening sentence has no colon, so it stays whole. Comparing the full list also shows that
  // no empty line and no label for facial hair, horns or gear slips in.
  expect(lines.map((line) => line.split(":")[0])).toEqual([
    "Create ONE realistic portrait image of a single fantasy character. Follow every detail below exactly — do not change the character's sex, hair, facial hair, colours or gear.",
    "Subject",
    "Face",
    "Hair",
    "Clothing",
    "Background",
    "Framing",
    "Style",
    "Reminder",
  ]);
});
