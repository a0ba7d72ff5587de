/*
 * Tests the spell rules through the exported object and through whole heroes, which are made by
 * migrating a small save, so the record is created or checked on the way as for a stored campaign.
 * Tables cover slots, names, classes and dice; longer tests follow a hero through casting, resting
 * and saving. The import of "../update" is there for its effects alone.
 */
import { expect, test } from "vitest";
import { migrate as migrateSave } from "../../campaign/migrate";
import { smallSave } from "../../campaign/migrate/samples";
import type { HeroSheet, Spellcasting } from "../../campaign/record";
import { applyUpdate } from "../update/apply";
import "../update";
import { spells } from ".";

/**
 * The given sheet overrides the defaults. A class path that names a caster is enough to get a
 * record with starter spells.
 */
const hero = (sheet: Partial<HeroSheet>) =>
  migrateSave(smallSave({ character: { name: "Ash", abilities: {}, ...sheet } }));

/**
 * Writes slots as text, such as "1:4 2:3", so that one string compares both levels and counts.
 */
const slots = (type: string, level: number): string => {
  // The custom counts are read only for the type "custom"; the zero at level 3 is there to be
  // dropped.
  const spellcasting = { type, custom: { 1: 4, 3: 0 } } as unknown as Spellcasting;
  return Object.entries(spells.maxSlots({ level, spellcasting }))
    .map(([slot, count]) => `${slot}:${count}`)
    .join(" ");
};

/**
 * The place of a digit is the slot level: "43" becomes "1:4 2:3". This works because no count in
 * the table has two digits.
 */
const row = (counts: string): string =>
  [...counts].map((count, index) => `${index + 1}:${count}`).join(" ");

test("every sentence fits its line, and every class knows its own first spells", () => {
  // Names must be unique, since the lookup map would keep only the last of two.
  expect(new Set(spells.LIST.map(({ name }) => name)).size).toBe(spells.LIST.length);
  const lengths = spells.LIST.filter(({ text }) => text.length < 24 || text.length > 100);
  expect(lengths.map(({ text }) => text)).toEqual([]);
  // Catches a comma before a full stop or colon and doubled spaces, the marks of a badly joined
  // sentence.
  expect(spells.LIST.filter(({ text }) => /,[.:]| {2}/.test(text))).toEqual([]);
  expect(spells.find("Fireball")?.text).toBe(
    "Engulf everything within 20 ft of a point: fire damage, half on a DEX save.",
  );
  for (const [name, caster] of Object.entries(spells.CASTERS)) {
    // A Fighter has no record yet, so ensure makes one for the class named here.
    const known = spells.ensure(hero({ classPath: "Fighter" }), name)?.spells;
    // Equality also shows that no starter spell was dropped for a missing entry, a wrong class
    // letter or another spelling.
    expect(known?.map((spell) => spell.name)).toEqual(caster.spells);
  }
});

// The columns are the character level, then full and half slots as digits, then the pact's one
// slot level with its count. A half caster of level 5 reads the full row of level 3, "42".
test.each([
  [1, "2", "", "1:1"],
  [2, "3", "2", "1:2"],
  [3, "42", "3", "2:2"],
  [4, "43", "3", "2:2"],
  [5, "432", "42", "3:2"],
  [6, "433", "42", "3:2"],
  [7, "4331", "43", "4:2"],
  [8, "4332", "43", "4:2"],
  [9, "43331", "432", "5:2"],
  [10, "43332", "432", "5:2"],
  [11, "433321", "433", "5:3"],
  [12, "433321", "433", "5:3"],
  [13, "4333211", "4331", "5:3"],
  [14, "4333211", "4331", "5:3"],
  [15, "43332111", "4332", "5:3"],
  [16, "43332111", "4332", "5:3"],
  [17, "433321111", "43331", "5:4"],
  [18, "433331111", "43331", "5:4"],
  [19, "433332111", "43332", "5:4"],
  [20, "433332211", "43332", "5:4"],
])("the slots of level %i", (level, full, half, pact) => {
  expect(slots("full", level)).toBe(row(full));
  expect(slots("half", level)).toBe(row(half));
  expect(slots("pact", level)).toBe(pact);
});

test("a record of the player's own has its own slots, and a level out of range the nearest", () => {
  expect(slots("custom", 20)).toBe("1:4");
  // A type named like an inherited object property must not be found among the kinds; it falls
  // back to a full caster.
  expect(slots("constructor", 3)).toBe(row("42"));
  // Level 0 counts as 1 and level 25 as 20.
  expect([slots("full", 0), slots("full", 25)]).toEqual([row("2"), row("433332211")]);
  expect(spells.maxSlots({ level: 5 })).toEqual({});
});

test.each([
  ["hunter's mark", "Hunter’s Mark"],
  ["HUNTER’S MARK", "Hunter’s Mark"],
  [" Fire Bolt", undefined],
  ["constructor", undefined],
])("%j finds %s", (name, found) => {
  // Capitals and the kind of apostrophe don't matter here, but a leading space does.
  expect(spells.find(name)?.name).toBe(found);
});

test.each([
  ["Warlock / Paladin", "Paladin"],
  ["wizard", "Wizard"],
  ["Bardic College", undefined],
  ["Fighter", undefined],
])("a %s casts like a %s", (classPath, className) => {
  expect(spells.classOf({ classPath })).toBe(className);
});

test.each([
  ["Fire Bolt", 4, 0, "1d10"],
  ["Fire Bolt", 5, 0, "2d10"],
  ["Fire Bolt", 11, 0, "3d10"],
  ["Fire Bolt", 17, 0, "4d10"],
  ["Eldritch Blast", 20, 0, "1d10"],
  ["Fireball", 5, 5, "10d6"],
  ["Magic Missile", 5, 3, "3d4+3+1d4+1+1d4+1"],
  ["Scorching Ray", 5, 4, "2d6"],
  ["Aid", 5, 4, "5+5+5"],
  ["Spiritual Weapon", 5, 3, "1d8+3"],
  ["Spiritual Weapon", 5, 4, "2d8+3"],
  ["Spiritual Weapon", 5, 6, "3d8+3"],
  ["Light", 5, 0, ""],
])("%s of a hero of level %i, cast with slot %i: %s", (name, level, slot, dice) => {
  // Wisdom 16 gives the +3 seen in the rows of Spiritual Weapon. That spell gains a die for every
  // two slot levels above its own: slot 3 adds none, slot 6 adds two.
  const state = hero({ classPath: "Cleric", level, abilities: { WIS: 16 } as never });
  expect(spells.diceFor(state, spells.find(name), slot)).toBe(dice);
});

test("a cast spends its slot, and later rolls remember it until a rest", () => {
  // A level 7 cleric has 4, 3, 3 and 1 slots, so a single cast empties the 4th level.
  const state = hero({ classPath: "Cleric", level: 7 });
  state.character.spellcasting?.spells.push(spells.newSpell("Spiritual Weapon", 2));
  // The slot may come as text, and the name in other capitals; the answer uses the list's
  // spelling.
  expect(spells.cast(state, "spiritual weapon", "4")).toBe(
    "Ash cast Spiritual Weapon with a 4th-level slot (0 left at that level)",
  );
  expect(spells.cast(state, "light")).toBe("Ash cast Light (cantrip)");
  // Slot 0 means none named, so the spell's own level is spent.
  expect(spells.cast(state, "Bless", 0)).toMatch(/1st-level slot \(3 left/);
  // Two other spells were cast since, yet the slot is kept for each spell by name.
  expect(spells.slotFor(state, "Spiritual Weapon", 2)).toBe(4);
  expect(spells.openSlots(state, 2)).toEqual([2, 3]);
  expect(() => spells.cast(state, "Bless", 4)).toThrow("No 4th-level slots left");
  expect(() => spells.cast(state, "Bless", 5)).toThrow("No 5th-level slots");
  expect(() => spells.cast(state, "Bless", 2.5)).toThrow("Spell slot must be a whole number");
  expect(() => spells.cast(state, "Fireball")).toThrow("Add Fireball to this hero’s spell list");
  spells.rest(state, "short");
  // A short rest forgets the casts, so the slot falls back to the level at which the spell was
  // learned; the spent slot itself stays spent until the long rest.
  expect(spells.slotFor(state, "Spiritual Weapon", 2)).toBe(2);
  expect(spells.free(state, 4)).toBe(0);
  spells.rest(state, "long");
  expect(spells.free(state, 4)).toBe(1);
});

test("a spell learned at a higher level than its own is cast and rolled at that level", () => {
  const state = hero({ classPath: "Wizard", level: 5 });
  // Burning Hands is a 1st-level spell; the learned level 3 becomes the least slot for casting and
  // rolling.
  applyUpdate(state, { spells: { learn: { name: "burning hands", level: 3 } } });
  expect(spells.slotFor(state, "Burning Hands", 1)).toBe(3);
  expect(spells.cast(state, "Burning Hands")).toMatch(/3rd-level slot \(1 left/);
  // Two slot levels above its own turn 3d6 into 5d6.
  expect(spells.diceFor(state, spells.find("Burning Hands"), 3)).toBe("5d6");
});

test("a short rest gives pact slots back", () => {
  const state = hero({ classPath: "Warlock", level: 5 });
  // The slot is named because a level 5 pact has only 3rd-level slots, while the spell itself is
  // 1st level.
  spells.cast(state, "Hellish Rebuke", 3);
  expect(spells.brief(state)).toBe(
    "Spellcasting (CHA): save DC 10, spell attack +2 · Slots: 3rd 1/2 (pact magic: back on a short rest) · Spells: Eldritch Blast (cantrip), Minor Illusion (cantrip), Hellish Rebuke (1st), Charm Person (1st)",
  );
  spells.rest(state, "short");
  expect(spells.free(state, 3)).toBe(2);
});

test("a spell called like a part of every object doesn't spoil the save", () => {
  const state = hero({ classPath: "Wizard" });
  state.character.spellcasting?.spells.push(spells.newSpell("constructor", 1));
  spells.cast(state, "constructor");
  // The trip through JSON stands for saving and loading; the recorded cast under such a name must
  // still pass the checks.
  expect(() => migrateSave(JSON.parse(JSON.stringify(state)))).not.toThrow();
});

test("a stored record is made whole", () => {
  // Covers a level given as text, a missing level, and missing used and prepared fields; the
  // missing ability is not filled in.
  const spellcasting = { type: "full", spells: [{ name: "Wish", level: "2" }, { name: "Hum" }] };
  const { character } = hero({ spellcasting } as never);
  expect(character.spellcasting).toEqual({
    type: "full",
    used: {},
    spells: [
      { name: "Wish", level: 2, prepared: true },
      { name: "Hum", level: 0, prepared: true },
    ],
  });
});

// Each message belongs to a different fault in shape or range; the expected text may be just the
// start of it.
test.each([
  [[], "Spellcasting must be an object."],
  [{ spells: {} }, "Spell list must be a list."],
  [{ spells: [{ name: "Wish", level: 2.5 }] }, "Each saved spell needs a name and a level"],
  [{ spells: [{ name: " " }] }, "Each saved spell needs a name and a level"],
  [{ used: [] }, "Spell slots must be an object."],
  [{ used: { 10: 1 } }, "Saved spell slots need whole levels and counts."],
  [{ custom: { 1: true } }, "Saved spell slots need whole levels and counts."],
  [{ castSlots: { Wish: 10 } }, "Recorded spell casts need levels from 0 to 9."],
  [{ lastCast: { slot: 1 } }, "Last spell cast needs a name and level from 0 to 9."],
])("the record %j is refused", (spellcasting, message) => {
  expect(() => hero({ spellcasting } as never)).toThrow(message);
  // What isn't a record at all costs an update only itself.
  if (Array.isArray(spellcasting)) return;
  // The same faults must be refused when an update brings them, not only when a save is loaded.
  expect(() => applyUpdate(hero({}), { character: { spellcasting } })).toThrow();
});
