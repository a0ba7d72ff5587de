/*
 * Pins the armor class that a hero's gear and class give, and how it reaches the sheet. Most cases
 * build a hero, call gearAC and compare the total, some with the parts told to the player; the
 * last goes through equip and reads the sheet's own number. Each case builds its own heroes, so
 * features, slots and numbers set by hand don't carry over.
 */
import { expect, test } from "vitest";
import type { HeroSheet } from "../../campaign/record";
import { gearAC, saveBonusFromGear } from "./armor-class";
import { equip } from "./equip";
import { heroWith, type Piece } from "./samples";

type Worn = Parameters<typeof heroWith>[0];
type Scores = Partial<HeroSheet["abilities"]>;

const armor = (name: string, props: string): Piece => ({ name, category: "Armor", props });
const SHIELD = armor("Shield", "+2 AC");
const hero = (worn: Worn, scores: Scores, classPath = "") =>
  heroWith(worn, [], { classPath, abilities: scores as HeroSheet["abilities"] });

// Light armor adds all of DEX, medium at most 2, heavy none: scale mail with DEX 18 (+4) gives 14
// + 2 = 16. A breastplate is held to the medium limit though its text tells no weight; the unknown
// harness counts as heavy.
test.each<[Piece, number, number, string]>([
  [armor("Leather armor", "AC 11 + DEX · light armor"), 16, 14, "Leather armor 11 + DEX"],
  [armor("Scale mail", "AC 14 + DEX (max 2); loud"), 18, 16, "Scale mail 14 + DEX (max 2)"],
  [armor("Hide armor", "AC 12 + DEX (max 2) · medium armor"), 8, 11, "Hide armor 12 + DEX (max 2)"],
  [armor("Breastplate", "AC 14"), 18, 16, "Breastplate 14 + DEX (max 2)"],
  [armor("Chain mail", "AC 16 · heavy armor"), 8, 16, "Chain mail 16"],
  [armor("Old harness", "AC 16"), 18, 16, "Old harness 16"],
  [armor("Elven coat", "AC 16 + DEX"), 14, 18, "Elven coat 16 + DEX"],
  [armor("Strange coat", "Hums"), 14, 12, "Strange coat (no AC listed)"],
  // Filled in from the catalogue.
  [armor("Half plate armor", ""), 18, 17, "Half plate armor 15 + DEX (max 2)"],
  [armor("Studded leather armour", ""), 14, 14, "Studded leather armour 12 + DEX"],
  [armor("+1 Chain mail", ""), 14, 17, "+1 Chain mail 17"],
  [armor("Clothes", "AC 10 + DEX · no armor"), 14, 12, "no armor: 10 + DEX"],
])("%j with DEX %i gives %i", (body, DEX, ac, part) => {
  expect(gearAC(hero({ body }, { DEX }))).toEqual({ ac, parts: [part] });
});

// A shield adds 2 to a barbarian's 10 + 2 + 3, but costs a monk the WIS bonus: 10 + 3 + 2 = 15,
// below the 16 without it.
test.each<[string, Worn, Scores, number]>([
  ["Barbarian", {}, { DEX: 14, CON: 16 }, 15],
  ["Barbarian", { offHand: SHIELD }, { DEX: 14, CON: 16 }, 17],
  ["Monk", {}, { DEX: 16, WIS: 16 }, 16],
  ["Monk", { offHand: SHIELD }, { DEX: 16, WIS: 16 }, 15],
  ["Wizard", {}, { DEX: 16, CON: 16, WIS: 16 }, 13],
  ["Sorcerer (Draconic Bloodline)", {}, { DEX: 14 }, 15],
  ["Sorcerer (Wild Magic)", {}, { DEX: 14 }, 12],
])("a %s without armor, wearing %j", (classPath, worn, scores, ac) => {
  expect(gearAC(hero(worn, scores, classPath)).ac).toBe(ac);
});

test("a dragon's blood also shows in the features, until armor covers it", () => {
  const state = hero({}, { DEX: 14 }, "Sorcerer");
  const effect = "Draconic Bloodline: Draconic Resilience: AC 13 + DEX without armor.";
  state.features = [{ name: "Sorcerous Origin", effect } as never];
  expect(gearAC(state)).toEqual({ ac: 15, parts: ["Draconic Resilience: 13 + DEX"] });
});

test("magic gear adds its own bonus; a shield's stands for the usual one", () => {
  const ring = { name: "Ring of guarding", props: "+1 bonus to AC and saving throws" };
  const state = hero(
    {
      ring1: ring,
      offHand: armor("Shield", "AC +3 · shield"),
      ammo: { name: "Arrows", props: "+2 AC, +2 to all saves" },
      trinket: { name: "Scroll of Shield", props: "Casts Shield" },
    },
    {},
  );
  // Bonuses are summed slot by slot, so one ring in two slots counts twice: 10 + 3 + 1 + 1 = 15,
  // and 2 on saves. The arrows' bonuses are skipped with their slot.
  state.character.equipped.ring2 = state.character.equipped.ring1!;
  expect(gearAC(state).ac).toBe(15);
  expect(saveBonusFromGear(state)).toBe(2);
});

test("the Defense style counts in armor only", () => {
  const style = { name: "Fighting Style", effect: "Defense: +1 AC while wearing armor." } as never;
  // Clothes fill the body slot but are no armor, so the style adds nothing to the bare 10.
  const bare = hero({ body: { name: "Clothes", props: "no armor" } }, {});
  const clad = hero({ body: armor("Chain mail", "AC 16") }, {});
  bare.features = [style];
  clad.features = [style];
  expect([gearAC(bare).ac, gearAC(clad).ac]).toEqual([10, 17]);
});

test("the sheet follows the gear until the player sets a number of their own", () => {
  const state = heroWith({}, [SHIELD], { ac: 10 });
  equip(state, "offHand", "EQ-001");
  expect(state.character.ac).toBe(12);
  // The shield made the gear's figure 12; 14 differs from it, so syncAC takes the number for the
  // player's own and leaves it.
  state.character.ac = 14;
  equip(state, "offHand");
  expect(state.character.ac).toBe(14);
});
