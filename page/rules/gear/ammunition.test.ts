import { expect, test } from "vitest";
import type { Attack } from "../../campaign/record";
import { material } from "../actions/items";
import { ammoFor, attackResourceIssue, isAmmo, resolveAttack } from "./ammunition";
import { heroWith, type Piece, thing } from "./samples";
import { stack } from "./stacking";

const ammo = (name: string, props = " "): Piece => ({
  name,
  category: "Ammunition",
  props,
  qty: 20,
});
const shot = (name: string, parts: Partial<Attack> = {}): Attack => ({
  name,
  bonus: 0,
  damage: "1d6",
  type: "",
  ...parts,
});

/** A hero with the weapon in hand, and what it would shoot by name; "" when nothing is chosen. */
function chosen(weapon: string, pack: readonly Piece[], slot?: Piece): string {
  const state = heroWith(
    { ranged: { name: weapon, category: "Weapon" }, ...(slot && { ammo: slot }) },
    pack,
  );
  const { ammo: id } = resolveAttack(state, shot(weapon));
  return state.items.find((item) => item.id === id)?.name ?? "";
}

const ARROWS = ammo("Arrows");
const FOR_BOWS = ammo(
  "Arrows",
  "Ammunition for bows · half can usually be recovered after a fight",
);

test.each<[string, string, Piece[], string]>([
  [
    "Shortbow",
    "arrows made for it",
    [ammo("Arrows", "Matches Shortbow"), ammo("War arrows")],
    "Arrows",
  ],
  ["Longbow", "bought arrows", [FOR_BOWS, ammo("Bolts")], "Arrows"],
  ["+1 Longbow", "a longbow's arrows", [ammo("Arrows", "Matches Longbow")], "Arrows"],
  ["Longbow", "its own arrows", [ammo("Longbow arrows"), ARROWS], "Longbow arrows"],
  ["Hand crossbow", "another crossbow's bolts", [ammo("Bolts", "Matches Light crossbow")], ""],
  [
    "Heavy crossbow",
    "bolts for any",
    [ammo("Bolts", "Ammunition for crossbows and bows.")],
    "Bolts",
  ],
  ["Sling", "a note that names no weapon", [ammo("Stones", "For hunting birds")], "Stones"],
  ["Flintlock pistol", "arrows and shot", [ARROWS, ammo("Lead shot")], "Lead shot"],
  ["Flintlock pistol", "what bows shoot", [FOR_BOWS], ""],
  ["Flintlock pistol", "what all guns shoot", [ammo("Balls", "Ammunition for firearms")], "Balls"],
  ["Hand crossbow", "a plural mark", [ammo("Bolts", "For hand crossbows")], "Bolts"],
  ["Plasma launcher", "cells", [ammo("Power cells", "Matches Plasma launcher")], "Power cells"],
  ["Longbow", "two kinds of arrows", [ARROWS, ammo("Silver arrows")], ""],
])("a %s with %s", (weapon, _told, pack, name) => {
  expect(chosen(weapon, pack)).toBe(name);
});

test.each<[string, Piece, string]>([
  ["Longbow", ammo("Silver arrows"), "Silver arrows"],
  ["Longbow", ammo("Lead shot"), "Arrows"],
  ["Flintlock pistol", ARROWS, ""],
  ["Hand crossbow", ammo("Bolts", "Matches Light crossbow"), ""],
  ["Odd rifle", ammo("Starfire ammunition"), "Starfire ammunition"],
])("a %s doesn't shoot whatever lies ready: %j", (weapon, ready, name) => {
  expect(chosen(weapon, [ARROWS], ready)).toBe(name);
});

test("thrown and natural weapons need nothing, unless their row names it", () => {
  const knife = { name: "Dagger", category: "Weapon" };
  const state = heroWith({ mainHand: knife }, [ARROWS]);
  expect(resolveAttack(state, shot("Dagger")).ammoRequired).toBe(false);
  expect(resolveAttack(state, shot("Spit", { natural: true })).ammoRequired).toBe(false);
  const spit = shot("Spit", { natural: true, ammo: "EQ-002" });
  expect(resolveAttack(state, spit)).toMatchObject({ ammoRequired: true, ammo: "EQ-002" });
});

test("an attack says why it can't be made", () => {
  const state = heroWith({ ranged: { name: "Shortbow", category: "Weapon" } }, []);
  const issue = (attack = shot("Shortbow")): string => attackResourceIssue(state, attack);
  expect(issue()).toBe(
    "Choose the ammunition for Shortbow in Character → Edit attack, or record the ammunition actually carried.",
  );
  state.items.push({ ...thing("Arrows", "Ammunition"), id: "EQ-002", reserved: 5 });
  material(state, { itemId: "EQ-002", qty: 5 });
  expect(issue()).toBe("No available, carried Arrows remains for Shortbow.");
  state.items[1]!.reserved = 4;
  expect(issue()).toBe("");
  state.items[1]!.location = "Storage";
  expect(issue(shot("Shortbow", { ammo: "EQ-002" }))).toMatch(/^No available, carried Arrows/);
  expect(issue(shot("Shortbow", { ammo: "EQ-009" }))).toMatch(/carried ammunition remains/);
  state.items[0]!.location = "Storage";
  expect(issue()).toBe("That weapon is no longer with this hero.");
});

test("an attack finds its ammunition where it was stacked, and the next when it is spent", () => {
  const state = heroWith({ ranged: { name: "Shortbow", category: "Weapon" } }, [
    ammo("Arrows"),
    ammo("Arrows"),
  ]);
  const attack = shot("Shortbow", { ammo: "EQ-003" });
  expect(stack(state)).toEqual([["EQ-003", "EQ-002"]]);
  expect(resolveAttack(state, attack).ammo).toBe("EQ-002");
  material(state, { itemId: "EQ-002", qty: -40, reason: "Fired" });
  expect(resolveAttack(state, attack).ammo).toBe("EQ-002");
  state.items.push({ ...thing("War arrows", "Ammunition"), id: "EQ-004" });
  material(state, { itemId: "EQ-004", qty: 10 });
  expect(resolveAttack(state, attack).ammo).toBe("EQ-004");
  expect(attack.ammo).toBe("EQ-003");
});

test.each([
  ["Silvered arrows (10)", "", true],
  ["Quiver with arrows", "Equipment", true],
  ["Sling bullets", "Ammunition", true],
  ["Round shield", "Armor", false],
  ["Round table", "", false],
  ["Arrow", "Weapon", false],
  ["Turtle shell", "Monster material", false],
  ["Bolt of cloth", "", false],
  ["Necklace of shells", "", false],
])("%s (%s) is ammunition: %s", (name, category, is) => {
  expect(isAmmo(thing(name, category))).toBe(is);
});

test("the candidates come in the order of the items", () => {
  const state = heroWith({}, [ammo("Silver arrows"), ammo("Bolts"), ammo("Arrows")]);
  expect(ammoFor(state, null, "Longbow").map(({ name }) => name)).toEqual([
    "Silver arrows",
    "Arrows",
  ]);
});
