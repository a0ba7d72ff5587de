/*
 * Tests hero looks through the assembled `portrait` object: defaults from name, species and era,
 * the cleaning of saved records, the order of options, and the choice of a painting. Paintings are
 * given as stubbed globals, which are removed after each test.
 */
import { afterEach, expect, test, vi } from "vitest";
import { portrait } from "..";

const { of, defaults, order, matches } = portrait;
const mira = { name: "Mira", ancestry: "Human", classPath: "Fighter" };

afterEach(() => vi.unstubAllGlobals());

test("a hero without a look has the same one on every device", () => {
  // Compares the whole look, so an unexpected picture fails too. The hashed values pin the seed,
  // the offsets and the list orders; "plate" comes from the class instead.
  expect(of(mira)).toEqual({
    sex: "female",
    face: "square",
    age: "adult",
    skin: "#cf9a70",
    eyes: "#3b6fb6",
    eyeShape: "round",
    brows: "arched",
    nose: "button",
    mouth: "neutral",
    hair: "braids",
    hairColor: "#c98f3e",
    beard: "none",
    outfit: "#7a2a1e",
    outfitStyle: "plate",
    head: "none",
    mark: "none",
    horns: "none",
    ears: "auto",
    bg: "forge",
    pattern: "none",
    gear: [],
  });
});

test("species and era show in a look that nobody made", () => {
  expect(defaults({ name: "Borin", ancestry: "Dwarf" })).toMatchObject({
    sex: "male",
    beard: "braided",
  });
  expect(defaults({ name: "Zariel", ancestry: "Tiefling" })).toMatchObject({
    horns: "curved",
    eyes: "#d9a441",
  });
  // The pattern depends on the seed, so it is only checked to be one that has a camouflage entry.
  const soldier = of({ ...mira, era: "modern" });
  expect(soldier).toMatchObject({ outfitStyle: "fatigues", gear: ["carrier"], bg: "battlefield" });
  expect(Object.keys(portrait.CAMO)).toContain(soldier.pattern);
});

test("clothes that were chosen are worn in every era", () => {
  const portrait = { outfitStyle: "robe" };
  // A saved outfit makes `of` start from the medieval defaults, which keeps out the modern carrier
  // and battlefield. A saved skin alone, as below, doesn't.
  expect(of({ ...mira, era: "modern", portrait })).toMatchObject({
    outfitStyle: "robe",
    gear: [],
    bg: "forge",
  });
  expect(of({ ...mira, era: "modern", portrait: { skin: "#9a3b2a" } })).toMatchObject({
    skin: "#9a3b2a",
    outfitStyle: "fatigues",
  });
});

const OWN = "data:image/jpeg;base64,AAAA";
/**
 * Each row holds a saved record and the part of the look it must lead to. "constructor" and
 * "toString" are names that plain objects inherit, so they must not pass as options. The capital
 * colour differs from Mira's default in its last digit, so falling back would show.
 */
const FROM_OUTSIDE: Record<string, [saved: Record<string, unknown>, look: object]> = {
  "a picture of their own": [{ image: OWN }, { image: OWN }],
  "no colours": [{ skin: "red", eyes: 'url("x")', hairColor: 7 }, { skin: "#cf9a70" }],
  "a colour in capitals": [{ skin: "#CF9A7F" }, { skin: "#CF9A7F" }],
  "gear nobody knows": [{ gear: ["none", "carrier", "constructor"] }, { gear: ["carrier"] }],
  "gear as a text": [{ gear: "carrier" }, { gear: [] }],
  "an unknown pattern": [{ pattern: "toString" }, { pattern: "none" }],
  "a record for a hair style": [{ hair: { long: true } }, { hair: "braids" }],
  "a beard alone": [{ beard: "goatee" }, { beard: "goatee", sex: "male" }],
  "a bearded woman": [{ beard: "goatee", sex: "female" }, { sex: "female" }],
  "a helm of an old save": [{ extra: "helm" }, { head: "helm" }],
  "an old scar under a tattoo": [{ extra: "scar", mark: "tattoo" }, { mark: "tattoo" }],
};

test.each(Object.entries(FROM_OUTSIDE))("a saved look may hold %s", (_, [saved, look]) => {
  expect(of({ ...mira, portrait: saved })).toMatchObject(look);
});

// The last case is an array whose text form would fit the allowed pattern; the check for a string
// turns it down.
test.each([
  "https://example.com/me.png",
  "//example.com/me.png",
  "art/portraits/../../api.jpg",
  "javascript:alert(1)",
  ["data:image/png,"],
])("a friend's hero can't bring the picture %s", (image) => {
  expect(of({ ...mira, portrait: { image } })).not.toHaveProperty("image");
});

test("what fits the era is offered first", () => {
  // Four of the 21 outfits belong to this era, in table order, which leaves 17. Hair styles name
  // no era, so they all fit.
  const { mine, other } = order("outfitStyle", "sail");
  expect(mine).toEqual(["sailor", "captain", "waistcoat", "greatcoat"]);
  expect(other).toHaveLength(17);
  expect(order("hair", "sail").other).toEqual([]);
});

const PAINTINGS = ["fighter", "paladin", "barbarian", "bard", "warrior"].map((c) => `human-m-${c}`);
const knight = { ...mira, portrait: { sex: "male", outfitStyle: "plate", hair: "short" } };

test("the closest painting stands for a hero whom one could show", () => {
  vi.stubGlobal("TW_ART", { portraits: [...PAINTINGS, "halforc-f-warrior", "odd"] });
  vi.stubGlobal("TW_ART_TAGS", { "human-m-fighter": { hair: "short", head: "none" } });
  const scores = matches(knight, of(knight)).map(({ name, score }) => [name, score]);
  // The fighter gets 6 for class, 4 for plate, 2 for hair and 2 for the bare head. The paladin has
  // no tags of its own: 3 for the kind and 4 for plate.
  expect(scores.slice(0, 2)).toEqual([
    ["human-m-fighter", 14],
    ["human-m-paladin", 7],
  ]);
  expect(of(knight)).toMatchObject({
    image: "art/portraits/human-m-fighter.jpg",
    paintedDefault: true,
  });
  // Kra's only painting of the same species and sex wins, although it shows another role.
  const kra = { name: "Kra", ancestry: "Half-Orc", classPath: "Barbarian" };
  const sex = "female";
  expect(of({ ...kra, portrait: { sex } }).image).toBe("art/portraits/halforc-f-warrior.jpg");
  // Each change alone rules a painting out: the wish for a drawing, modern gear, or a modern hat.
  for (const change of [{ drawn: true }, { gear: ["dogtags"] }, { head: "cap" }]) {
    const { image } = of({ ...knight, portrait: { ...knight.portrait, ...change } });
    expect(image).toBeUndefined();
  }
  expect(of({ ...mira, era: "modern" }).image).toBeUndefined();
});
