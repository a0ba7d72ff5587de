/*
 * Checks how names and stats decide what shoots, what it shoots and what it does. Heroes come from
 * heroWith, whose ids count the worn things first and then the pack, so a bow in a slot is EQ-001
 * and the first pack row EQ-002. Some cases alter an item or feature after the state is built, to
 * reach the rule without what newItem fills in.
 */
import { expect, test } from "vitest";
import type { Attack } from "../../campaign/record";
import { resolveAttack } from "./ammunition";
import { gearAC } from "./armor-class";
import { attackFromItem } from "./attack-rows";
import { classify } from "./classify";
import { drawingOf } from "./drawing";
import { suggest } from "./placing";
import type { Piece } from "./samples";
import { heroWith, thing } from "./samples";
import { stack } from "./stacking";

/**
 * With STR 10 adding nothing, the +4 in the damage can come only from DEX 18; the bonus of 6 is
 * that 4 and a proficiency of 2.
 */
const WITH_DEXTERITY = { abilities: { DEX: 18, STR: 10 } } as never;

test.each([
  ["Hunting bow", "ranged", "bow"],
  ["Repeating crossbow", "ranged", "crossbow"],
  ["Sling", "ranged", "bow"],
  ["Blowgun", "mainHand", "bow"],
  ["Pistol", "mainHand", "firearm"],
  ["Revolver", "mainHand", "firearm"],
  ["Shotgun", "mainHand", "firearm"],
  ["Plasma launcher", "mainHand", "firearm"],
])("a %s hits with Dexterity, goes to %s and is drawn as a %s", (name, slot, drawing) => {
  const state = heroWith({}, [{ name, category: "Weapon", props: "1d8 piercing" }], WITH_DEXTERITY);
  const [weapon] = state.items;
  expect(attackFromItem(state, weapon!)).toMatchObject({ bonus: 6, damage: "1d8+4" });
  expect([suggest(weapon!), drawingOf(weapon!)]).toEqual([slot, drawing]);
});

// Category and props are those of a weapon, so the name has to decide. Oil, case and grip are
// belongings of a gun, and "Rainbow" and "Bowl" hold "bow" only as part of a word.
test.each(["Gun oil", "Rifle case", "Rainbow cloak", "Pistol grip", "Bowl", "Longsword"])(
  "nobody shoots with a thing called %s",
  (name) => {
    expect(classify(thing(name, "Weapon", "1d4 slashing")).isRanged).toBe(false);
  },
);

// STR 16 gives +3, which joins a flat number of the blade: 1 + 3 is 4, and 12 + 3 is 15. The
// second dice of another damage type stay out of this figure.
test.each([
  ["1d8 + 1d6 fire", "1d8+3"],
  ["1d8 slashing + 2d6 fire", "1d8+3"],
  ["1d8+1 slashing", "1d8+4"],
  ["1d8 + 12 slashing", "1d8+15"],
])("a blade of %s with STR 16 does %s", (props, damage) => {
  const state = heroWith({ mainHand: { name: "Blade", category: "Weapon", props } }, [], {
    abilities: { STR: 16 },
  } as never);
  expect(attackFromItem(state, state.items[0]!)?.damage).toBe(damage);
});

test("bought arrows beside those of one bow are shot by another bow too", () => {
  const arrows = (props: string): Piece => ({ name: "Arrows", category: "Ammunition", props });
  const state = heroWith({ ranged: { name: "Shortbow" } }, [arrows("Matches Longbow"), arrows("")]);
  // Emptied again after newItem, so that this row names no bow whatever was filled in.
  state.items[2]!.props = "";
  const attack: Attack = { name: "Shortbow", bonus: 0, damage: "1d6", type: "" };
  // The joined heap drops "Matches Longbow" for the catalogue's stats, which is why the Shortbow
  // may shoot EQ-002.
  expect(stack(state)).toEqual([["EQ-003", "EQ-002"]]);
  expect(resolveAttack(state, attack).ammo).toBe("EQ-002");
  expect(resolveAttack(state, null)).toBeNull();
});

// Shot is known as a sling's, so a Longbow refuses it; a thing that no kind of shooter claims is
// taken at the player's word.
test.each([
  ["Lead shot", "Longbow", ""],
  ["Odd thing", "Longbow", "Odd thing"],
])("%s that lies ready for a %s is shot: %j", (name, weapon, shot) => {
  const ready = { name, category: "Ammunition", props: " ", location: "Carried" };
  const state = heroWith({ ranged: { name: weapon }, ammo: ready });
  const attack: Attack = { name: weapon, bonus: 0, damage: "1d8", type: "" };
  const { ammo } = resolveAttack(state, attack);
  expect(state.items.find(({ id }) => id === ammo)?.name ?? "").toBe(shot);
});

test("a stack of other things keeps its own words", () => {
  const state = heroWith({}, [{ name: "Ribbon", props: "Matches the bow" }, { name: "Ribbon" }]);
  stack(state);
  expect(state.items[0]!.props).toBe("Matches the bow");
});

test("a fighting style that a later level brought counts as well", () => {
  const state = heroWith({ body: { name: "Chain mail" } });
  const style = { name: "Fighting Style: Defense", effect: "+1 AC while wearing armor." };
  state.features.push(style as never);
  expect(gearAC(state).ac).toBe(17);
  // Changes the very object that lies in the features: its effect still promises +1 AC, but the
  // name no longer fits, so 17 falls back to 16.
  Object.assign(style, { name: "Fighting Style: Archery" });
  expect(gearAC(state).ac).toBe(16);
});

test("less than nothing is no weight and no value", () => {
  const state = heroWith({}, [{ name: "Rope", weight: -5, value: -3 }]);
  // Negative figures are replaced by the rope's usual ones, not raised to zero.
  expect(state.items[0]).toMatchObject({ weight: 10, value: 1 });
});
