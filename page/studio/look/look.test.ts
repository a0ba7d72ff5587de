/*
 * Checks the rules of studio looks against the catalogue itself: what `normalize` refuses or
 * mends, what `withItem` changes along with a choice, the order of what is offered, the tint of
 * hair and beard, and the body a hero begins on. Most cases are rows of a table with a
 * description, an input and the expected result. As the ids and counts come from the catalogue, a
 * change there can call for a change here.
 */
import { expect, test } from "vitest";
import { color } from "./colors";
import { normalize, type StudioLook, withItem } from "./look";
import { available, offers } from "./offers";
import { defaultBody } from "./start";

/**
 * `more` is spread last, so a case may replace the body. The `!` holds only for bodies that the
 * catalogue has.
 */
const look = (more: object = {}): StudioLook =>
  normalize({ version: 1, body: "human_m_medium", ...more })!;

// "constructor" is a name that plain objects inherit, so this row fails if the body is looked up
// without regard to own properties.
test.each([
  ["another version", { version: 2, body: "human_f" }],
  ["a body that isn't there", { version: 1, body: "constructor" }],
  ["no record", "human_f"],
])("%s is no studio look", (_, stored) => {
  expect(normalize(stored)).toBeUndefined();
});

// In the first row the skin colour lacks its "#", so the expected "#bd8a65" is the fallback and
// not the input read leniently. Among the armour, "combat" alone makes the outfit modern: "plate"
// turns into "fatigues" and the amulet goes.
test.each<[string, object, object]>([
  [
    "ids and colours that nobody offers",
    { skin: "toString", hair: 7, hairColor: "__proto__", skinColor: "bd8a65" },
    { skin: "default", hair: "none", hairColor: "brown", skinColor: "#bd8a65" },
  ],
  ["a colour in capitals", { hairCustomColor: "#ABCDEF" }, { hairCustomColor: "#abcdef" }],
  ["the backdrop's older name", { bg: "tavern" }, { background: "tavern" }],
  [
    "one modern piece among armour",
    { clothing: "plate", head: "combat", accessories: ["amulet"] },
    { clothing: "fatigues", head: "combat", accessories: [] },
  ],
  [
    "extras worn twice or by nobody",
    { accessories: ["amulet", "amulet", "wings", 3] },
    { accessories: ["amulet"] },
  ],
  [
    "an optic without its helmet",
    { clothing: "fatigues", accessories: ["nvg", "carrier"] },
    { head: "none", accessories: ["carrier"] },
  ],
  [
    "hair and beard of a Dragonborn",
    { body: "dragonborn_m_medium", hair: "long", beard: "short" },
    { hair: "none", beard: "none" },
  ],
  [
    "a crown on a Goliath",
    { body: "goliath_m_medium", head: "crown", hair: "long" },
    { head: "none", hair: "long" },
  ],
  ["furs on a slender Human", { body: "human_f_skinny", clothing: "fur" }, { clothing: "none" }],
  [
    "a body that is never offered",
    { body: "human_m", head: "helm" },
    { body: "human_m", head: "helm" },
  ],
])("a stored look is mended: %s", (_, stored, mended) => {
  // Only the fields named in a row are compared, but a list such as `accessories` must match in
  // full.
  expect(look(stored)).toMatchObject(mended);
});

// The pair in the middle is the key and id given to `withItem`. The bare head in the second row
// stays because "fatigues" had already made the outfit modern; in the first row the outfit only
// now turns modern, so the helmet comes along.
test.each<[string, object, [string, string], object]>([
  [
    "a uniform brings its helmet",
    { clothing: "plate", accessories: ["amulet"] },
    ["clothing", "fatigues"],
    { clothing: "fatigues", head: "combat", accessories: [] },
  ],
  [
    "a bare head stays bare among modern things",
    { clothing: "fatigues" },
    ["accessories", "carrier"],
    { head: "none", accessories: ["carrier"] },
  ],
  [
    "plate ends a modern look",
    { clothing: "fatigues", head: "combat", accessories: ["nvg"] },
    ["clothing", "plate"],
    { clothing: "plate", head: "helm", accessories: [] },
  ],
  ["so does the undershirt", { clothing: "fatigues" }, ["clothing", "none"], { clothing: "none" }],
  [
    "a crown, too",
    { clothing: "fatigues", head: "combat", accessories: ["carrier"] },
    ["head", "crown"],
    { clothing: "plate", head: "crown", accessories: [] },
  ],
  [
    "an optic puts the helmet on",
    {},
    ["accessories", "nvg"],
    { head: "combat", accessories: ["nvg"] },
  ],
  [
    "a worn extra is taken off",
    { accessories: ["amulet"] },
    ["accessories", "amulet"],
    { accessories: [] },
  ],
  [
    "a tavern doesn't change clothes",
    { clothing: "fatigues" },
    ["background", "tavern"],
    { clothing: "fatigues", background: "tavern" },
  ],
  ["a body is no item", {}, ["body", "human_f"], { body: "human_m_medium" }],
])("one piece more: %s", (_, before, [key, id], after) => {
  expect(withItem(look(before), key, id)).toMatchObject(after);
});

test("what a body offers is in the order of the tables", () => {
  expect(available("background", "elf_f_medium")).toHaveLength(15);
  const skins = [...offers("skin", "orc_f_medium").keys()];
  expect(skins.slice(0, 5)).toEqual(["default", "fair", "deep", "porcelain", "light"]);
  expect([skins.length, skins.at(-1)]).toEqual([18, "custom"]);
  // A set keeps the order of first appearance, so the joined text checks the order of the kins,
  // however many bodies each has.
  const kins = new Set(available("body").map(([, { ancestry }]) => ancestry));
  expect([...kins].join(" ")).toBe(
    "Human Elf Dwarf Halfling Gnome Half-Elf Orc Half-Orc Tiefling Goliath Dragonborn",
  );
});

test("the tint of hair and beard", () => {
  const custom = { hairColor: "custom", hairCustomColor: "#000000" };
  expect(color(look(custom), "hair")).toEqual({
    label: "Custom #000000",
    rgb: [0.08, 0.08, 0.08],
    lift: 0,
  });
  // The colour here is the default brown. This body's short beard has no natural tint, so the
  // preset comes back without slopes; the gnome's beard below has one, which takes the place of
  // the preset's `rgb` while the label stays.
  expect(color(look({ beard: "short" }), "beard").rgb).toBeUndefined();
  const gnome = look({ body: "gnome_f_medium", beard: "short" });
  expect(color(gnome, "beard")).toEqual({ label: "Dark brown", rgb: [0.9, 0.65, 0.45], lift: 0 });
});

// Spelling is loose, as "half orc" finds the body of the Half-Orc. An unknown kin gets
// "human_m_medium" even when the sex is female.
test.each([
  ["Half-Elf", "female", "halfelf_f_medium"],
  ["half orc", "male", "halforc_m_medium"],
  ["Human", "female", "human_f"],
  ["", undefined, "human_m_medium"],
  ["Clockwork", "female", "human_m_medium"],
])("a hero of the kin %j begins on a body of theirs", (ancestry, sex, body) => {
  expect(defaultBody({ ancestry, portrait: { sex } })).toBe(body);
});
