/*
 * Checks what one death save does to a hero at 0 HP. The first table rolls once from given counts
 * and compares counts, conditions and HP; the second shows that a hero who is no longer dying is
 * left as is.
 */
import { expect, test } from "vitest";
import type { DeathRule } from "../../campaign/record";
import { partyOf } from "../party/samples";
import { deathSave } from "./death-save";

/**
 * No modifiers here: one number serves as the total and as the natural die.
 */
const plain = (total: number) => ({ total, natural: total });

type Saves = readonly [ok: number, fail: number];

// The row for the respawn rule also shows the cap: two failures and a natural 1 would make 4, but
// 3 is kept.
test.each<[string, Saves, number, Saves, string[], DeathRule?]>([
  ["10 is a success", [0, 0], 10, [1, 0], ["Unconscious"]],
  ["9 is a failure", [0, 0], 9, [0, 1], ["Unconscious"]],
  ["a natural 1 counts twice", [1, 0], 1, [1, 2], ["Unconscious"]],
  ["three successes make stable", [2, 2], 15, [0, 0], ["Unconscious", "Stable"]],
  ["three failures kill", [0, 2], 5, [0, 3], ["Dead"]],
  ["under the respawn rule they wait", [0, 2], 1, [0, 3], ["Unconscious"], "respawn"],
  ["a natural 20 wakes", [1, 2], 20, [0, 0], []],
])("%s", (_, [ok, fail], rolled, [saved, failed], conditions, deathRule = "standard") => {
  const state = partyOf("Ash");
  const { character } = state;
  state.settings.deathRule = deathRule;
  Object.assign(character, { deathSaves: { ok, fail }, conditions: ["Unconscious"] });
  character.hp = { cur: 0, max: 20 };
  deathSave(state, plain(rolled));
  expect(character.deathSaves).toEqual({ ok: saved, fail: failed });
  expect(character.conditions).toEqual(conditions);
  expect(character.hp.cur).toBe(rolled === 20 ? 1 : 0);
});

test.each(["Stable", "Dead"])("a save of a hero who is %s changes nothing", (condition) => {
  const state = partyOf("Ash");
  Object.assign(state.character, { hp: { cur: 0, max: 20 }, conditions: [condition] });
  const before = JSON.stringify(state);
  // A 20 would wake a dying hero, so an unchanged state proves that the condition is checked
  // first.
  deathSave(state, plain(20));
  expect(JSON.stringify(state)).toBe(before);
});
