/*
 * Checks which problems `validateSave` reports for a record, and that trying one out leaves the
 * open campaign as it was. The table covers the refusals and the records that pass. The last two
 * tests open a campaign first and put their own `brief` on `TW.core`, which runs in the middle of
 * the trial, while the tried save stands in `open.state`.
 */
import { afterEach, expect, test } from "vitest";
import type { Loose } from "../../basics/data";
import { TW } from "../../tw";
import { get, open, remembered, setState, sharedText, stateText } from "../live/open";
import { migrate } from "./migrate";
import { smallSave } from "./samples";
import { validateSave } from "./validate";

afterEach(() => {
  // `validateSave` calls `TW.core.brief` when there is one, so one left behind would run in the
  // next test too.
  delete TW.core;
});

/** So many records inside one another, the top one not counted. */
const nested = (levels: number): Loose => {
  const top: Loose = {};
  let inner = top;
  // The new record becomes a member of the old `inner` and then `inner` itself. Under `deep`,
  // `nested(99)` puts the innermost record 100 levels below the save, the deepest that passes.
  for (let level = 0; level < levels; level++) inner = inner.in = {};
  return top;
};
const cycle: Loose = {};
cycle.self = [cycle];
/**
 * Reached by two paths but never from within itself, so it must not count as a cycle.
 */
const shared = { same: "record" };

test.each<[string, unknown, string[]]>([
  ["a small save", smallSave(), []],
  ["a record reached twice", smallSave({ one: shared, other: [shared] }), []],
  ["a text", "campaign", ["it is not a Lanternfall save object"]],
  ["a list", [], ["it is not a Lanternfall save object"]],
  [
    "several missing parts",
    smallSave({ meta: null, character: { hp: {}, abilities: {} }, xpLog: undefined }),
    ["campaign info (meta) is missing", "the character has no name", "the xpLog list is missing"],
  ],
  [
    "no level table",
    smallSave({ progression: { charLevels: [] } }),
    ["the level tables are missing"],
  ],
  [
    "a forbidden key deep inside",
    smallSave({ story: JSON.parse('{"profile":[{"__proto__":1}]}') }),
    ["Unsafe object key in campaign data."],
  ],
  ["records 100 levels deep", smallSave({ deep: nested(99) }), []],
  [
    "records 101 levels deep",
    smallSave({ deep: nested(100) }),
    ["Campaign data is nested too deeply or contains a cycle."],
  ],
  ["a cycle", cycle, ["Campaign data is nested too deeply or contains a cycle."]],
])("%s", (_, save, problems) => {
  expect(validateSave(save)).toEqual(problems);
});

test("a save is tried out in the place of the open campaign, which comes back untouched", () => {
  const own = migrate(smallSave());
  setState(own);
  const text = stateText();
  const figures = remembered(own, "figures", () => ({}));
  const save = smallSave({ character: { name: "Other", hp: {}, abilities: {} } });
  const before = JSON.stringify(save);
  let seen = "";
  const brief = (): string => {
    seen = get().character.name;
    // Has a text made while the other save is open, which must not replace the one kept for `own`.
    stateText();
    // Failing here shows that the campaign is put back even when the trial breaks off.
    throw new Error("No scene.");
  };
  Object.assign(TW, { core: { brief } });

  expect(validateSave(save)).toEqual(["it fails to load (No scene.)"]);
  expect(seen).toBe("Other");
  expect(JSON.stringify(save)).toBe(before);
  expect(open).toMatchObject({ changing: false });
  expect(get()).toBe(own);
  expect(sharedText()).toBe(text);
  // The factory would give a new object, so `toBe` holds only if the remembered one survived.
  expect(remembered(own, "figures", () => ({}))).toBe(figures);
});

test("a text that was made of the tried save never passes for the open campaign's", () => {
  setState(migrate(smallSave()));
  Object.assign(TW, { core: { brief: stateText } });
  validateSave(smallSave({ character: { name: "Other", hp: {}, abilities: {} } }));
  expect(stateText()).toBe(JSON.stringify(get()));
});
