/*
 * Checks how damage, healing and temporary hit points change a hero, through a table of single
 * calls to `applyHp`. Each row sets up its own party, makes one change and compares four figures
 * of the sheet, so no row depends on another.
 */
import { expect, test } from "vitest";
import { partyOf } from "../party/samples";
import { applyHp } from "./hit-points";

interface Hero {
  hp: number;
  tempHp?: number;
  fail?: number;
  conditions?: string[];
}
type Change = Parameters<typeof applyHp> extends [unknown, ...infer Rest] ? Rest : never;

/**
 * The maximum is 20 in all rows, which decides the massive blow: 30 damage at 8 HP leaves 22 over,
 * at least the maximum, so the hero dies at once from full consciousness.
 */
const CASES: [how: string, before: Hero, change: Change, after: Hero][] = [
  ["temporary hit points go first", { hp: 10, tempHp: 5 }, ["damage", 12], { hp: 3 }],
  ["at 0 the hero falls", { hp: 4 }, ["damage", 4], { hp: 0, conditions: ["Unconscious"] }],
  ["massive damage kills", { hp: 8 }, ["damage", 30], { hp: 0, fail: 3, conditions: ["Dead"] }],
  [
    "a blow to who is down is a failed save",
    { hp: 0, fail: 1, conditions: ["Unconscious"] },
    ["damage", 5],
    { hp: 0, fail: 2, conditions: ["Unconscious"] },
  ],
  [
    "a critical one is two, and the third kills",
    { hp: 0, fail: 1, conditions: ["Unconscious"] },
    ["damage", 5, "", { critical: true }],
    { hp: 0, fail: 3, conditions: ["Dead"] },
  ],
  [
    "who was stable is dying again",
    { hp: 0, fail: 2, conditions: ["Unconscious", "Stable"] },
    ["damage", 5],
    { hp: 0, fail: 1, conditions: ["Unconscious"] },
  ],
  ["healing wakes", { hp: 0, fail: 2, conditions: ["Unconscious"] }, ["heal", 3], { hp: 3 }],
  [
    "the dead are not healed",
    { hp: 0, conditions: ["Dead"] },
    ["heal", 3],
    { hp: 0, conditions: ["Dead"] },
  ],
  ["temporary hit points never add up", { hp: 9, tempHp: 8 }, ["temp", 5], { hp: 9, tempHp: 8 }],
];

test.each(CASES)("%s", (_how, before, change, after) => {
  const state = partyOf("Aster");
  const { character } = state;
  character.hp = { cur: before.hp, max: 20 };
  character.tempHp = before.tempHp ?? 0;
  character.conditions = before.conditions ?? [];
  character.deathSaves = { ok: 0, fail: before.fail ?? 0 };
  applyHp(state, ...change);
  // Figures that a row's `after` leaves out must be 0 or empty, so the row for healing also proves
  // that the failed saves and the condition are gone.
  expect({
    hp: character.hp.cur,
    tempHp: character.tempHp,
    fail: character.deathSaves.fail,
    conditions: character.conditions,
  }).toEqual({ tempHp: 0, fail: 0, conditions: [], ...after });
});
