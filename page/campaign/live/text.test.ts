/*
 * Holds textOf to JSON.stringify letter for letter, with values that take its piecewise path and
 * values that it hands to the browser.
 */
import { expect, it } from "vitest";
import { textOf } from "./text";

const party = {
  heroes: [{ id: "H-001" }, { bundle: { items: [{ name: "Bow — “Æ” 弓" }], gold: 1 } }],
};

// The 40 rows exceed the 12 that are split, and the nested lists reach depth 4.
it.each([
  ["a party", { party, meta: { day: 2, time: "8:00 a.m." }, journal: [] }],
  ["what is missing", { a: undefined, b: null, list: [undefined, null, () => 1], c: () => 1 }],
  ["what writes itself", { at: new Date(0), list: [new Date(0)], own: { toJSON: () => "mine" } }],
  ["keys that need care", { 'a "quoted" key\n': 1, __proto__x: { 2: "two", 1: "one" }, "": "" }],
  [
    "long lists and deep ones",
    { rows: Array.from({ length: 40 }, (_, id) => ({ id })), a: [[[[[1]]]]] },
  ],
  ["half a letter", { word: "\ud83d", number: Number.NaN, zero: -0 }],
])("%s reads as JSON writes it", (_name, value) => {
  expect(textOf(value)).toBe(JSON.stringify(value));
});
