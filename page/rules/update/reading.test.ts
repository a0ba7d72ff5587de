/*
 * Pins down how an update is read out of the Game Master's text, how its fingerprint is made, and
 * how a partial record is merged into a sheet.
 */
import { expect, test } from "vitest";
import { fingerprint } from "./fingerprint";
import { parseUpdate } from "./parse";
import { deepMerge } from "./sheet-change";

const fenced = (text: string, tag = "tolve-update"): string => `\`\`\`${tag}\n${text}\n\`\`\``;

test.each([
  ["a fence", `The door opens.\n${fenced('{"a":1}')}\nWhat now?`],
  ["the first of two fences", fenced('{"a":1}', "json") + fenced('{"a":2}')],
  ["a fence that was not closed", '```tolve-update\n{"a":1}'],
  ["no fence, and prose behind it", '{"a":1} That is all.'],
  ["a trailing comma", '{"a":1,\n}'],
  ["typographic quotes", "{“a”:1}"],
  ["bare keys, a plus sign and a comment", "{a: +1, // one\n}"],
])("an update is read from %s", (_where, text) => {
  // Where two fences stand in the text the first one counts, even if its tag is "json": the answer
  // is 1, not 2.
  expect(parseUpdate(text)).toEqual({ a: 1 });
});

test("what is no update says so, with the parser's words", () => {
  expect(() => parseUpdate("} nothing here {")).toThrow("There is no update block");
  expect(() => parseUpdate('{"a": -3/12}')).toThrow(/^The update block is not valid JSON: ./);
  expect(() => parseUpdate('{"a":[{"b":12},{"b":1}')).toThrow("not whole");
});

test("several blocks are one, unless they say the same thing twice", () => {
  // Lists under the same key are joined in order; two different records under one key are refused,
  // as the next line shows.
  expect(parseUpdate('{"a":[1]}\nand\n{"a":[2],"b":3}')).toEqual({ a: [1, 2], b: 3 });
  expect(() => parseUpdate('{"a":{"b":1}}{"a":{"b":2}}')).toThrow('say "a"');
});

test("a fingerprint is the same for the same changes in another order, and for ever", () => {
  // The literal pins the result itself, so another way of computing it fails here even if it
  // ignores order just as well.
  expect(fingerprint({ b: 1, a: [2, 1] })).toBe("9csbkw1uklz12-17");
  expect(fingerprint({ a: [1, 2], b: 1 })).toBe("9csbkw1uklz12-17");
  expect(fingerprint({ "10": [], "9": [{ y: 1, x: 2 }, 3] })).toBe(
    fingerprint({ "9": [3, { x: 2, y: 1 }], "10": [] }),
  );
  // The number 1 and the text "1" are different changes.
  expect(fingerprint({ a: [1, 2], b: "1" })).not.toBe("9csbkw1uklz12-17");
});

test("a partial record changes only what it names", () => {
  const sheet = { hp: { cur: 9, max: 12 }, attacks: ["Bite"], goal: { text: "Rest" } };
  // Records merge field by field, but an empty list replaces the old list and null is written as a
  // value.
  deepMerge(sheet, { hp: { cur: 5 }, attacks: [], goal: null });
  expect(sheet).toEqual({ hp: { cur: 5, max: 12 }, attacks: [], goal: null });
});
