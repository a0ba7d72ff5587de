/*
 * Follows foes from the filled-in form to their rows in the fight, and reads attack lines. What
 * `askedFoes` gives is handed to `addEnemies`, while `parseAtk` is tried on its own.
 */
import { expect, test } from "vitest";
import { DEFAULT_PRESETS } from "../../campaign/figures/foes";
import { partyOf } from "../party/samples";
import { addEnemies, askedFoes, type FoeForm, parseAtk } from "./foes";

const form = (parts: Partial<FoeForm> = {}): FoeForm => ({
  name: "",
  attack: "",
  count: null,
  hp: null,
  ac: null,
  init: null,
  ...parts,
});

test("several foes are lettered, and no two have one name", () => {
  const state = partyOf("Ash");
  const [guard] = DEFAULT_PRESETS;
  // A typed armor class of 0 is an answer and beats the preset's; the HP left null falls back to
  // the preset's 7.
  const { foe, count } = askedFoes(state, form({ count: 2, ac: 0 }), guard);
  addEnemies(state, foe, count);
  // The same letters are asked for again, so `freeName` appends the first free number, 2, to each.
  addEnemies(state, foe, count);
  expect(state.combat.list.map(({ name }) => name)).toEqual([
    "Goblin guard A",
    "Goblin guard B",
    "Goblin guard A 2",
    "Goblin guard B 2",
  ]);
  // `init` stays null until somebody rolls; the preset's own figure lands in `initBonus`.
  expect(state.combat.list[0]).toMatchObject({
    hp: 7,
    maxHp: 7,
    ac: 0,
    init: null,
    initBonus: 2,
    attack: "+4 · 1d6+2",
    conditions: [],
  });
});

test.each([
  [{}, { count: 1, foe: { name: "Enemy", hp: 10, ac: 12, init: 0, attack: "", notes: "" } }],
  [{ count: 13 }, "Choose a whole number of foes from 1 to 12."],
  [{ count: 0 }, "Choose a whole number of foes from 1 to 12."],
  [{ count: 2.5 }, "Choose a whole number of foes from 1 to 12."],
  [{ hp: 0 }, "Foes need positive HP and nonnegative armor class."],
  [{ name: " ASH" }, "A party member cannot also be added as a foe."],
])("the form %o gives %o", (parts, result) => {
  const ask = (): unknown => askedFoes(partyOf("Ash"), form(parts));
  if (typeof result === "string") expect(ask).toThrow(result);
  else expect(ask()).toEqual(result);
});

test("an attack of a hundred thousand digits doesn't hold up the page", () => {
  // The bonus takes at most three digits and no further one may follow, so the only sign in the
  // line fails at once.
  expect(parseAtk(`+${"9".repeat(100_000)}`)).toBeUndefined();
});

// Up to 60 characters without a sign may stand between bonus and dice, which lets the range in the
// bow's line pass. The "d2" in "second2" is no die, because a letter stands before it.
test.each([
  ["+4 · 1d6+2", { bonus: 4, damage: "1d6+2" }],
  ["Bite +5, 2d6 + 3 piercing", { bonus: 5, damage: "2d6+3" }],
  ["-1 d4", { bonus: -1, damage: "d4" }],
  ["Hooked knife +4 (1d6+2)", { bonus: 4, damage: "1d6+2" }],
  ["Bow +4 to hit, range 80/320 ft., 5 (1d6 + 2) piercing", { bonus: 4, damage: "1d6+2" }],
  ["+2 while the second2 bell rings", undefined],
  ["Claws", undefined],
  ["1d6+2", undefined],
])("the attack line %s", (line, attack) => {
  expect(parseAtk(line)).toEqual(attack);
});
