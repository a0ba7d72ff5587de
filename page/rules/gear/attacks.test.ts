/*
 * Checks how items and attack rows find each other: the figures an item makes, the row that
 * belongs to it, the weapon behind a row, and the lists built from both. Heroes come from
 * heroWith, whose items are numbered from EQ-001, worn ones before the rest, and the cases rely on
 * those ids. Rows are mostly set on the sheet by hand, so that a test decides which are bound to
 * an item and which only share its name. The last cases cover fists, which need no item.
 */
import { expect, test } from "vitest";
import type { Attack, HeroSheet } from "../../campaign/record";
import { material } from "../actions/items";
import { attackList, brief, briefAttacks, wielded } from "./attack-list";
import { attackFor, attackFromItem, attackHere, attackItem, ensureAttack } from "./attack-rows";
import { lookup } from "./catalogue/lookup";
import { heroWith, type Piece, thing } from "./samples";
import { unarmed } from "./unarmed";

const scores = (STR: number, DEX: number) => ({ STR, DEX }) as HeroSheet["abilities"];
const weapon = (name: string, props = ""): Piece => ({ name, category: "Weapon", props });
/**
 * The plain +0 and 1d4 differ from what the weapons here would make, so a result shows whether it
 * came from the row or from the item.
 */
const row = (name: string, parts: Partial<Attack> = {}): Attack => ({
  name,
  bonus: 0,
  damage: "1d4",
  type: "",
  ...parts,
});

// Each hero adds a proficiency of 2: STR 16 gives 3 + 2 = +5 to hit. "Longsword +1" with "1d8+1"
// tells one bonus twice, so damage gains 3 + 1, not 3 + 2. The odd blade has no magic in its name,
// so its own + 1 joins the damage alone: 2 + 1 = 3. The last row ends in a space because it has no
// damage type.
test.each([
  ["Longsword", "1d8 slashing · versatile (1d10) · martial melee", 16, 10, "+5 1d8+3 slashing"],
  ["+1 Longsword", "1d8 slashing", 16, 10, "+6 1d8+4 slashing"],
  ["Longsword +1", "1d8+1 slashing", 16, 10, "+6 1d8+4 slashing"],
  ["Shortbow", "1d6 piercing · ammunition (80/320), two-handed", 10, 16, "+5 1d6+3 piercing"],
  ["Longbow", "1d8 piercing", 10, 16, "+5 1d8+3 piercing"],
  ["Dagger", "1d4 piercing · finesse, light, thrown (20/60)", 8, 14, "+4 1d4+2 piercing"],
  ["Club", "1d4 bludgeoning", 8, 14, "+1 1d4-1 bludgeoning"],
  ["Odd blade", "2d4 + 1 cold", 14, 10, "+4 2d4+3 cold"],
  ["Dull blade", "1d6", 10, 10, "+2 1d6 "],
])("%s (%s) strikes with STR %i and DEX %i", (name, props, STR, DEX, attack) => {
  const state = heroWith({}, [], { abilities: scores(STR, DEX) });
  const made = attackFromItem(state, thing(name, "Weapon", props))!;
  expect(`+${made.bonus} ${made.damage} ${made.type}`).toBe(attack);
});

// STR 14 gives 2, and Dueling 2 more. A shield in the other hand does no damage and keeps the
// bonus; a dagger there loses it, as do two-handed and ranged weapons.
test.each([
  ["Longsword", "Shield", "1d8+4"],
  ["Longsword", "Dagger", "1d8+2"],
  ["Greatsword", "", "2d6+2"],
  ["Longbow", "", "1d8"],
])("a duelist with %s and %s in hand strikes for %s", (name, other, damage) => {
  // The copy keeps the hero's item apart from the catalogue's own entry.
  const gear = (piece: string): Piece => ({ ...lookup(piece)!.base });
  const worn = { mainHand: gear(name), ...(other && { offHand: gear(other) }) };
  const state = heroWith(worn, [], { abilities: scores(14, 10) });
  const effect = "Dueling: +2 damage with a melee weapon in one hand and no other weapon.";
  state.features = [{ name: "Fighting Style", effect } as never];
  expect(attackFromItem(state, state.items[0]!)?.damage).toBe(damage);
});

// Dice alone make no weapon, and a weapon whose damage has no dice makes no attack either.
test.each([
  ["Blowgun", "Weapon", "1 piercing"],
  ["Potion of healing", "Consumable", "regain 2d4 + 2 hit points"],
  ["Lucky pin", "Other", "add 1d4 to the roll"],
])("%s makes no attack", (...item) => {
  expect(attackFromItem(heroWith({}), thing(...item))).toBeNull();
});

test("an item has the row that is bound to it, or the only free one of its name", () => {
  const state = heroWith({}, [weapon("Longsword", "1d8 slashing"), weapon("Mace", "1d6")]);
  const [sword, mace] = state.items as [never, never];
  // Two free rows fit the sword equally well, so neither is picked.
  state.character.attacks = [row("longsword "), row("Longsword")];
  expect(attackFor(state, sword)).toBeNull();
  state.character.attacks = [row("longsword "), row("Odd name", { itemId: "EQ-002" })];
  // The only free row is tied to the sword and keeps its 1d4; no second row with the item's 1d8 is
  // added. The mace finds its row by id, whatever the row is called.
  expect(ensureAttack(state, sword)).toMatchObject({ itemId: "EQ-001", damage: "1d4" });
  expect(attackFor(state, mace)?.name).toBe("Odd name");
  expect(state.character.attacks).toHaveLength(2);
});

test("an attack follows its weapon to the row that holds it now", () => {
  const state = heroWith({}, [
    weapon("Javelin", "1d6 piercing"),
    weapon("Javelin", "1d6 piercing"),
  ]);
  const attack = row("Javelin", { itemId: "EQ-001" });
  state.character.attacks = [attack];
  // With EQ-001 spent, the row's id leads by name to the other javelin, and that javelin finds the
  // same row in turn. Hence the brief tells one attack, not a second one as carried. Once both are
  // gone, nothing is left to throw.
  material(state, { itemId: "EQ-001", qty: -1, reason: "Thrown" });
  expect(attackItem(state, attack)?.id).toBe("EQ-002");
  expect(attackFor(state, state.items[1]!)).toBe(attack);
  expect(briefAttacks(state)).toBe("Javelin +0 (1d4)");
  material(state, { itemId: "EQ-002", qty: -1, reason: "Thrown" });
  expect(attackHere(state, attack)).toBe(false);
});

test.each<[Attack, boolean]>([
  [row("Bite"), true],
  [row("Longsword"), false],
  [row("Longsword", { requiresItem: false }), true],
  [row("Odd gun", { auto: true }), false],
  [row("Claws", { natural: true, itemId: "EQ-009" }), true],
])("%j without any item can be made: %s", (attack, here) => {
  // "Bite" is no part of its name.
  const state = heroWith({}, [weapon("Frostbite dagger", "1d4 cold")]);
  // Out of reach on purpose: were "Bite" matched to this dagger, the attack would count as one
  // that can't be made.
  state.items[0]!.location = "Storage";
  expect(attackHere(state, attack)).toBe(here);
});

test("attacks are listed as they can be made, and told to the Game Master", () => {
  const state = heroWith(
    {
      ranged: weapon("Shortbow", "1d6 piercing · ammunition (80/320)"),
      mainHand: weapon("Longsword", "1d8 slashing"),
    },
    [
      weapon("Handaxe", "1d6 slashing"),
      { ...weapon("Maul", "2d6 bludgeoning"), qty: 0 },
      { ...weapon("Pike", "1d10 piercing"), location: "Storage" },
    ],
    { abilities: scores(16, 10) },
  );
  // Out of order on purpose. The longsword ranks first, in hand; the shortbow and the bite can be
  // made and keep their order; the other three can't. The handaxe has no row, so its figures come
  // from the item: STR 16 gives 3 + 2 = +5.
  const names = ["Maul", "Pike", "Rapier", "Shortbow", "Longsword", "Bite"];
  state.character.attacks = names.map((name) => row(name, { type: "slashing" }));
  expect(attackList(state).map(({ a, i, where }) => `${i} ${a.name} ${where}`.trim())).toEqual([
    "4 Longsword Equipped",
    "3 Shortbow Equipped",
    "5 Bite",
    "0 Maul none remaining",
    "1 Pike Storage",
    "2 Rapier not in inventory",
  ]);
  expect(wielded(state)?.name).toBe("Longsword");
  expect(briefAttacks(state)).toBe(
    "Longsword +0 (1d4 slashing) — in hand; Shortbow +0 (1d4 slashing); Bite +0 (1d4 slashing); Handaxe +5 (1d6+3 slashing) — carried, not in hand · NO LONGER HAS (never use): Maul (none remaining), Pike (Storage), Rapier (not in inventory)",
  );
  expect(brief(state)).toBe("Equipped: Main hand Longsword (EQ-002); Ranged Shortbow (EQ-001)");
});

test("who has nothing is told to have nothing", () => {
  expect([briefAttacks(heroWith({})), brief(heroWith({}))]).toEqual([
    "none (unarmed strike only)",
    "",
  ]);
});

// STR stays at 10, so a monk's bonus can only come from DEX. A quarterstaff leaves the monk's die
// alone; a greatsword, armor or a shield brings the damage down to the plain 1 that a fighter has.
test.each<[string, number, number, Parameters<typeof heroWith>[0], string]>([
  ["Monk", 5, 16, { mainHand: weapon("Quarterstaff", "1d6 bludgeoning") }, "1d6+3"],
  ["Monk", 1, 10, {}, "1d4+0"],
  ["Monk", 5, 16, { mainHand: weapon("Greatsword") }, "1"],
  ["Monk", 5, 16, { body: { name: "Leather armor" } }, "1"],
  ["Monk", 5, 16, { offHand: { name: "Shield" } }, "1"],
  ["Fighter", 5, 16, {}, "1"],
])("the fists of a %s of level %i, DEX %i, with %j", (classPath, level, DEX, worn, damage) => {
  const state = heroWith(worn, [], { classPath, level, abilities: scores(10, DEX) });
  expect(unarmed(state)).toMatchObject({ damage, natural: true });
});

// STR 6 takes 2 from the plain 1, and the result stops at 0 instead of going below.
test("weak fists do no harm", () => {
  expect(unarmed(heroWith({}, [], { abilities: scores(6, 10) })).damage).toBe("0");
});
