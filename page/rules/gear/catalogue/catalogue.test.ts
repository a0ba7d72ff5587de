/*
 * Follows a name through the catalogue: which row it finds, what enrich then writes into the item,
 * what an item weighs when nobody has said, and which items are still asked about. The name tests
 * go through known, which packs the row and its certainty into one string. enrich changes the item
 * that it is given and returns whether it filled anything, so those tests look at the same object
 * after the call.
 */
import { expect, test } from "vitest";
import { enrich, missing } from "../enrich";
import { heroWith, thing } from "../samples";
import { guessWeight, weightOf } from "../weights";
import { CATALOG, lookup } from "./lookup";

/**
 * Gives the row's name, with "?" after it when the match is a guess, and an empty text when
 * nothing is found.
 */
const known = (name: string): string => {
  const found = lookup(name);
  return found ? `${found.base.name}${found.guessed ? "?" : ""}` : "";
};

test("every row is found by its own name, and its line says what the tables say", () => {
  // Comparing the misses with an empty list makes a failure show the rows themselves. A row found
  // only as a guess fails too, because of its "?".
  expect(CATALOG.filter(({ name }) => known(name) !== name)).toEqual([]);
  // The mace has neither traits nor range, so it shows that an empty part leaves no doubled
  // separator.
  const lines = ["Padded armor", "Chain mail", "Dagger", "Light crossbow", "Mace", "Spear", "Net"];
  expect(lines.map((name) => lookup(name)!.base.props)).toEqual([
    "AC 11 + DEX · light armor · stealth disadvantage",
    "AC 16 · heavy armor · needs STR 13 · stealth disadvantage",
    "1d4 piercing · finesse, light, thrown (20/60) · simple melee",
    "1d8 piercing · ammunition (80/320), loading, two-handed · simple ranged",
    "1d6 bludgeoning · simple melee",
    "1d6 piercing · thrown (20/60), versatile (1d8) · simple melee",
    "Restrains a Large or smaller creature (escape DC 10, or 5 slashing damage to the net) · thrown (5/15) · martial ranged",
  ]);
});

// "Mace of Terror" is cut at "of" and matches exactly, so it has no "?". "Plate" is exact because
// rows ending in " armor" are also stored without that word, but "Dinner plate" finds nothing, as
// a lone "plate" is no pattern for longer names. "constructor" would hit an inherited member if
// the rows were kept in a plain object instead of a Map.
test.each([
  ["Mace of Terror", "Mace"],
  ["+2 potion of healing", "Potion of healing"],
  ["Explorer’s pack", "Explorer's pack"],
  ["Studded leather armour", "Studded leather armor"],
  ["Plate", "Plate armor"],
  ["Half-plate armour", "Half plate?"],
  ["Full plate", "Plate armor?"],
  ["Knight's plate mail", "Plate armor?"],
  ["Splint mail", "Splint armor?"],
  ["Chainmail of the bear", "Chain mail?"],
  ["Dinner plate", ""],
  ["Arm splint", ""],
  ["Dragon scale", ""],
  ["Battered leather armor", "Leather armor?"],
  ["War hammer", "Warhammer?"],
  ["Great axe", "Greataxe?"],
  ["Hunting knife", "Dagger?"],
  ["Guard's chain mail", "Chain mail?"],
  ["Sentry's coat", "Chain shirt?"],
  ["Knight’s armour", "Plate armor?"],
  ["Longbow arrows", "Arrows?"],
  ["Light crossbow bolts", "Crossbow bolts?"],
  ["Lantern oil", "Oil?"],
  ["Scroll of Shield", ""],
  ["Sword belt", ""],
  ["Axe handles", ""],
  ["Bowl of soup", ""],
  ["constructor", ""],
  [" ", ""],
])("%s is read as: %s", (name, row) => {
  expect(known(name)).toBe(row);
});

// The bonus raises the price by a fixed sum: the shield's 10 becomes 5010 at +2, the chain mail's
// 75 becomes 20075 at +3. The name pattern takes 1 to 3 only, so "+4 Dagger" is filled in as a
// common dagger.
test.each([
  [
    "+1 Battleaxe",
    "1d8 slashing · versatile (1d10) · martial melee · +1 to attack and damage rolls (magic)",
    "uncommon",
    510,
  ],
  ["+2 Shield", "+4 AC · magic +2", "rare", 5010],
  [
    "Chain mail +3",
    "AC 19 · heavy armor · needs STR 13 · stealth disadvantage · magic +3",
    "very rare",
    20075,
  ],
  ["+4 Dagger", "1d4 piercing · finesse, light, thrown (20/60) · simple melee", "common", 2],
])("a new %s is filled in", (name, props, rarity, value) => {
  const item = thing(name);
  // The second call has to find nothing to fill, or the bonus would be added to the figures again.
  expect([enrich(item), enrich(item)]).toEqual([true, false]);
  expect(item).toMatchObject({ props, rarity, value, statsFrom: "rules" });
});

test("only blanks are filled, and a guess is told", () => {
  // A value or weight of 0 is an answer, not a blank, and has to survive.
  const worn = { ...thing("Worn dagger"), value: 0, weight: 0, rarity: "rare" };
  enrich(worn);
  expect(worn).toMatchObject({ category: "Weapon", value: 0, weight: 0, rarity: "rare" });
  expect(worn).toMatchObject({
    statsFrom: "guess",
    desc: expect.stringMatching(/ \(Standard dagger stats — it looks like one\. Edit them/),
  });
  // Filed as a Consumable, it must get no weapon figures from the word "pike": a weight is filled
  // in, and marked as a guess.
  const fish = thing("Smoked pike", "Consumable");
  enrich(fish);
  expect(fish).toMatchObject({ props: "", weight: 2, weightGuess: true });
  expect(enrich(thing(""))).toBe(false);
});

// The word that says what the thing is has to win: a rabbit pelt weighs 0.25 and not the rabbit's
// 3.
test.each([
  ["Deer carcass", 100],
  ["Rabbit", 3],
  ["Rabbit pelt", 0.25],
  ["Wolf pelt", 10],
  ["Letter from the mayor", 0.1],
  ["Rifle ammunition", 0.1],
  ["Old idol", 1],
  ["Keyboard", 1],
])("a %s weighs about %f lb", (name, pounds) => {
  expect(guessWeight(thing(name))).toBe(pounds);
  // A stored weight that is no number falls back on the same guess; the cast gets the text past
  // the type.
  expect(weightOf({ ...thing(name), weight: "" as never })).toBe(pounds);
});

test("what lacks its figures or a description is asked for, ten at a time", () => {
  const told = { category: "Weapon", desc: "Old." };
  const state = heroWith({}, [
    { ...told, name: "Zorb", props: "Heavy and sharp" },
    { ...told, name: "Zarb", props: "2d4 slashing" },
    { ...told, name: "Zirb", qty: 0 },
    ...Array.from({ length: 11 }, (_, index) => ({ name: `Thing ${index}` })),
  ]);
  // Zarb has dice and a description, and Zirb has a quantity of 0, so both are passed over. Zorb
  // and the eleven things make twelve, cut to ten.
  const names = missing(state).map(({ name }) => name);
  expect([names.length, names[0], names[1]]).toEqual([10, "Zorb", "Thing 0"]);
});
