/*
 * Pins down which words lead to which sound, from single weapons and spells up to whole rolls and
 * actions. The first two tables test the sorting by words alone; the last two test the finished
 * sound names, made of a kind and an outcome. Many rows expect silence or a fallback, so that a
 * wider pattern which catches too much shows up here.
 */
import { expect, test } from "vitest";
import { soundForAction } from "./action-sound";
import { soundFor } from "./roll-sound";
import { spellElement } from "./spell-element";
import { weaponKind } from "./weapon-kind";

// Several rows hold a weapon's word inside another, such as "bow" in "Rainbow" or "horn" in
// "Hornet's nest", and guard the word edges in the patterns. "Elbow grease" does count as unarmed,
// as "elbow" is matched anywhere.
test.each([
  ["Blowgun", "bow"],
  ["Warhammer", "blunt"],
  ["Claws", "blade"],
  ["something piercing", "blade"],
  [{ name: "Chair" }, "blunt"],
  [{ name: "Chair", improvised: true, notes: "thrown 20/60" }, "rock"],
  [{ name: "Longsword", type: "bludgeoning" }, "blade"],
  [{ name: "Old Faithful", props: "1d8 piercing · ammunition" }, "gun"],
  // Most words are no weapon's.
  ["", ""],
  [undefined, ""],
  [{ name: "Perception" }, ""],
  ["Begun", ""],
  ["Catalogue", ""],
  ["Elbow grease", "unarmed"],
  ["Rainbow", ""],
  ["Hornet's nest", ""],
])("%o is a weapon of the kind %j", (weapon, kind) => {
  expect(weaponKind(weapon)).toBe(kind);
});

// "constructor" is a name that every plain object inherits: looking it up must not bring back
// something that is no spell.
test.each([
  ["Eldritch Blast", "force", "arcane"],
  ["Thunderwave", "thunder", "lightning"],
  ["Frost Nova", undefined, "cold"],
  ["Chill Touch", "necrotic", "necrotic"],
  ["Cure Wounds", undefined, "heal"],
  ["Protection", undefined, "arcane"],
  ["constructor", undefined, "arcane"],
])("%s (%s) sounds like %s", (name, type, element) => {
  expect(spellElement(name, type)).toBe(element);
});

const LONGBOW = { name: "Longbow" };
/**
 * Quiet alone silences a roll, as the quiet longsword below shows; together with a story and its
 * spell it is heard.
 */
const STORY = { quiet: true, story: true };

// Meeting the difficulty is a hit: 15 against 15 hits, 14 misses. Without a difficulty an attack
// is only a swing or a cast, unless the die shows 1 or 20.
test.each([
  ["Longsword — attack", {}, 12, "blade:swing"],
  ["Longsword — attack", {}, 20, "blade:crit"],
  ["Longsword — attack", {}, 1, "fumble"],
  ["Ash: → Goblin (vs AC 15)", { weapon: LONGBOW, dc: 15 }, 15, "bow:hit"],
  ["Ash: → Goblin (vs AC 15)", { weapon: LONGBOW, dc: 15 }, 14, "bow:miss"],
  ["Longbow — damage", { weapon: LONGBOW }, null, "bow:damage"],
  ["Sneak damage", {}, null, "hit"],
  ["Fire Bolt — spell attack", {}, 12, "fire:cast"],
  ["Fire Bolt — spell attack", {}, 20, "fire:crit"],
  ["Fire Bolt — spell attack", {}, 1, "fumble"],
  ["Ranged", { ...STORY, spell: "Fire Bolt", dc: 12 }, 12, "fire:hit"],
  ["Fire Bolt — damage", {}, null, "fire:hit"],
  ["Cure Wounds — healing", {}, null, "heal"],
  ["Cast a healing charm", {}, 12, "heal"],
  ["Perception", {}, 20, "crit"],
  // Most rolls are silent.
  ["Perception", {}, 7, ""],
  ["Perception", { dc: 5 }, 7, ""],
  ["Death saving throw", {}, 20, ""],
  ["Longsword — attack", { quiet: true }, 20, ""],
  ["Hit Dice", { quiet: true }, 8, ""],
  ["White noise", {}, 12, ""],
  ["Undamaged cargo", {}, 12, ""],
  ["d20", {}, 19, ""],
  ["Initiative", {}, 2, ""],
])("the roll %s %o on %s sounds like %j", (label, options, natural, name) => {
  // The total equals the die, as if nothing were added; a roll without a d20 gets a total of 7.
  expect(soundFor({ label, ...options }, { natural, total: natural ?? 7 })).toBe(name);
});

test.each([
  [{ what: "Longbow", hit: false }, "bow:miss"],
  [{ what: "casts Fire Bolt", damage: 7 }, "fire:hit"],
  [{ what: "heals the fighter" }, "heal"],
  [{ what: "mends the wound with fire", damage: 3 }, "hit"],
  [{ what: "Shield" }, "arcane:cast"],
  [{ what: "dodges" }, "swing"],
  [{ what: "dodges", hit: false }, "miss"],
  [undefined, ""],
])("the action %o sounds like %j", (action, name) => {
  expect(soundForAction(action)).toBe(name);
});
