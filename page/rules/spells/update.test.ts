/*
 * Runs updates for the key "spells" against freshly migrated heroes and compares the log lines,
 * the stored record and the refusals. The change helper sends a value through the general
 * applyUpdate and strips the markup from what comes back. Tests build a hero of their own, so
 * slots spent in one don't count in another.
 */
import { expect, test } from "vitest";
import { plain } from "../../basics/markup";
import { migrate } from "../../campaign/migrate";
import { smallSave } from "../../campaign/migrate/samples";
import { applyUpdate } from "../update/apply";
import "../update";
import { spells } from ".";

const hero = (classPath: string, level = 3) =>
  migrate(smallSave({ character: { name: "Ash", classPath, level } }));

/**
 * One slot of each level is already spent, so that a test can give slots back as well as spend
 * them.
 */
function wizard() {
  const state = hero("Wizard");
  state.character.spellcasting!.used = { 1: 1, 2: 1 };
  return state;
}

const change = (state: ReturnType<typeof hero>, value: unknown): string[] =>
  applyUpdate(state, { spells: value }).map(({ text }) => plain(text));

test("slots are spent and given back, then spells learned and forgotten", () => {
  const state = wizard();
  // The second thunderwave differs only in case and is dropped. A null level counts as not given,
  // so Wish falls to 1. The change of 0 at 4th level passes although this hero has no such slots.
  const value = {
    forget: "sleep",
    learn: ["Thunderwave", { name: "thunderwave" }, { name: "Wish", level: null, notes: "Once" }],
    slots: { 2: 1, 1: "-2", 4: 0 },
  };
  expect(change(state, value)).toEqual([
    "Spent 2 1st-level spell slots",
    "Regained 1 2nd-level spell slot",
    "Learned the spell Thunderwave",
    "Learned the spell Wish",
    "Forgot sleep",
  ]);
  const { used, spells: known } = state.character.spellcasting!;
  // First level goes from 1 spent to 1 + 2 = 3, second level from 1 to 0.
  expect(used).toEqual({ 1: 3, 2: 0 });
  expect(known.at(-1)).toEqual({ name: "Wish", level: 1, prepared: true, notes: "Once" });
});

test("a fighter learns a spell and has no slot for it", () => {
  const state = hero("Fighter");
  change(state, { learn: "Hunter's Mark" });
  expect(spells.brief(state)).toBe(
    "Spellcasting (INT): save DC 10, spell attack +2 · Slots: none yet · Spells: Hunter’s Mark (1st)",
  );
  // The list's curly apostrophe and capitals don't make this another spell.
  expect(change(state, { learn: "hunter's mark" })).toEqual([]);
  expect(() => change(state, { slots: { 1: -1 } })).toThrow("has no 1st-level spell slots.");
  expect(spells.brief(hero("Fighter"))).toBe("");
});

const WHOLE = "Spell-slot updates need a level from 1 to 9 and a whole-number change.";

// The wizard has one slot spent at 1st and 2nd level: four more would pass the 1st-level total,
// and two back would leave -1 spent at 2nd.
test.each([
  [{ slots: [1] }, "Spell slots must be a level-to-change object."],
  [{ slots: { 0: -1 } }, WHOLE],
  [{ slots: { 10: -1 } }, WHOLE],
  [{ slots: { 1: -1.5 } }, WHOLE],
  [{ slots: { 4: -1 } }, "This hero has no 4th-level spell slots."],
  [{ slots: { 1: -4 } }, "exceeds the slots spent or available at 1st level."],
  [{ slots: { 2: 2 } }, "exceeds the slots spent or available at 2nd level."],
  [{ learn: [{ level: 1 }] }, "Each learned spell needs a name."],
  [{ learn: { name: "Wish", level: 10 } }, "Spell level must be a whole number from 0 to 9."],
])("%j is refused", (value, message) => {
  expect(() => change(wizard(), value)).toThrow(message);
});
