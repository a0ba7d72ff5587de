/*
 * Checks how a thing's name, category and properties decide its slot: suggest picks the best one,
 * compatible says which are allowed, sure tells whether the player need not be asked, and invalid
 * lists what stands wrongly. Many cases share the same tables with drawingOf, so slot and picture
 * are held to agree.
 */
import { expect, test } from "vitest";
import { drawingOf } from "./drawing";
import { compatible, invalid, suggest, sure } from "./placing";
import { heroWith, thing } from "./samples";
import { SLOTS } from "./slots";

// Every slot is tried, so a second one that accepts the item fails the test. Several names hold a
// word for another slot: the Arrow-Catching Shield is no ammunition, because suggest asks for
// shields first.
test.each([
  ["Hooded cape", "", "cloak", "cloak"],
  ["Leather boots", "Equipment", "feet", "boots"],
  ["Leather gloves", "Armor", "hands", "gloves"],
  ["Chain mail", "", "body", "heavyArmor"],
  ["Ring mail", "", "body", "heavyArmor"],
  ["Round shield", "Armor", "offHand", "shield"],
  ["Arrow-Catching Shield", "Armor", "offHand", "shield"],
  ["Cloak of arrows", "", "cloak", "cloak"],
  ["Sword belt", "", "waist", "belt"],
])("%s (%s) fits the %s alone", (name, category, slot, drawing) => {
  const item = thing(name, category);
  expect(suggest(item)).toBe(slot);
  expect(SLOTS.filter(({ k }) => compatible(k, item)).map(({ k }) => k)).toEqual([slot]);
  expect(drawingOf(item)).toBe(drawing);
});

// These may fit other slots as well, a ring either finger for instance, so only the suggested slot
// is tested for fit.
test.each([
  ["Longsword", "Weapon", "mainHand", "sword"],
  ["Boot knife", "Weapon", "mainHand", "dagger"],
  ["Hunting bow", "Weapon", "ranged", "bow"],
  ["Quiver of arrows", "", "ammo", "arrows"],
  ["Power cells", "Ammunition", "ammo", "arrows"],
  ["Signet ring", "", "ring1", "ring"],
  ["Lantern", "Equipment", "offHand", "light"],
  ["Holy symbol", "", "trinket", "amulet"],
])("%s (%s) goes to the slot %s", (name, category, slot, drawing) => {
  const item = thing(name, category);
  expect([suggest(item), sure(item)]).toEqual([slot, true]);
  expect(compatible(slot, item)).toBe(true);
  expect(drawingOf(item)).toBe(drawing);
});

// Slot words hide inside other words here, as "bow" in Bowl, "ring" in String and "sword" in
// Password, or name only a part or a picture of the real thing.
test.each(
  "Bowl of soup|Spring water|String|Wardrobe key|Password|Narrow plank|Overwhelming perfume|Childhood doll|Rainbow ribbon|Template|Dinner plate|Deer hide|Glance|Scroll of Shield|Map of the Mace hills|Orbit toy|Bolt of silk|Axe handle|Arrow heads|Key ring|Turtle shell|Round table|Brooch".split(
    "|",
  ),
)("nobody wears or wields a thing called %s", (name) => {
  expect([suggest(thing(name)), sure(thing(name))]).toEqual([undefined, false]);
});

test("an escape rope is a rope, and no cape", () => {
  expect([suggest(thing("Escape rope")), drawingOf(thing("Escape rope"))]).toEqual([
    undefined,
    "rope",
  ]);
});

test("only dice that do damage make a weapon", () => {
  // Dice for a roll leave the Pin an ordinary thing, which may go in any slot its name doesn't
  // rule out; with "1d4 piercing" it becomes a weapon and fits only where weapons are held.
  expect(compatible("body", thing("Pin", "Other", "add 1d4 to the roll"))).toBe(true);
  expect(compatible("body", thing("Pin", "Other", "1d4 piercing"))).toBe(false);
  expect(compatible("mainHand", thing("Pin", "Other", "1d4 piercing"))).toBe(true);
});

test("a weapon for two hands is held in no off hand", () => {
  const maul = thing("Maul", "Weapon", "2d6 bludgeoning · heavy, two-handed");
  expect(["mainHand", "offHand"].map((key) => compatible(key, maul))).toEqual([true, false]);
});

test("the player's own answer wins over every name", () => {
  const boots = { ...thing("Boots"), slot: "trinket" };
  expect([suggest(boots), compatible("trinket", boots), compatible("feet", boots)]).toEqual([
    "trinket",
    true,
    false,
  ]);
  // An answer of one ring slot counts for both fingers.
  expect(compatible("ring2", { ...thing("Pebble"), slot: "ring1" })).toBe(true);
});

test("what stands in a slot without being able to is listed with the first reason", () => {
  const state = heroWith({
    head: { name: "Hat", qty: 0 },
    cloak: { name: "Cloak", location: "Storage" },
    body: { name: "Longsword" },
    feet: { name: "Boots" },
  });
  // EQ-099 is no item, and EQ-004 is the Boots, which stand rightly in feet as well; only their
  // entry under the unknown slot "tail" is listed.
  Object.assign(state.character.equipped, { neck: "EQ-099", tail: "EQ-004" });
  expect(invalid(state).map(({ slot, reason }) => `${slot}: ${reason}`)).toEqual([
    "head: none remaining",
    "cloak: not carried",
    "body: wrong slot",
    "neck: missing item",
    "tail: wrong slot",
  ]);
});
