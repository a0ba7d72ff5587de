/*
 * Checks the parser from both sides: expressions with the terms they must give, and values that
 * `valid` must deny and `parse` must throw on.
 */
import { expect, test } from "vitest";
import { parse, type Term, valid } from "./expression";

const READ: readonly (readonly [unknown, readonly Term[]])[] = [
  [
    "1d20+5",
    [
      { sign: 1, count: 1, sides: 20 },
      { sign: 1, flat: 5 },
    ],
  ],
  [
    "2d6 - 1",
    [
      { sign: 1, count: 2, sides: 6 },
      { sign: -1, flat: 1 },
    ],
  ],
  [
    " 2 D6\u00a0−1 ",
    [
      { sign: 1, count: 2, sides: 6 },
      { sign: -1, flat: 1 },
    ],
  ],
  [
    "-1d4+2",
    [
      { sign: -1, count: 1, sides: 4 },
      { sign: 1, flat: 2 },
    ],
  ],
  ["d100", [{ sign: 1, count: 1, sides: 100 }]],
  ["+0", [{ sign: 1, flat: 0 }]],
  [3, [{ sign: 1, flat: 3 }]],
  ["100d1000", [{ sign: 1, count: 100, sides: 1000 }]],
];

test.each(READ)("%j is read as its terms", (expression, terms) => {
  expect(valid(expression)).toBe(true);
  expect(parse(expression)).toEqual(terms);
});

/**
 * Some pass the grammar and fail on the numbers: 60 + 50 dice exceed 100, and 400 nines become
 * Infinity. The last values are not text at all: `["1d6"]` would read as dice if it were simply
 * turned into a string, and `{ toString: 1 }` can't be turned into one.
 */
const REFUSED: readonly unknown[] = [
  ...[
    "",
    " ",
    "d",
    "2d",
    "2d6+",
    "1d6++1",
    "1d6 1d4x",
    "2×d6",
    "(1d6)",
    "1.5",
    "4d6kh3",
    "1d20\n;",
  ],
  ...["0d20", "1d0", "1d1", "1d1001", "101d6", "60d6+50d4", `${"9".repeat(400)}d6`],
  ...[undefined, null, { toString: 1 }, ["1d6"]],
];

test.each(REFUSED)("%j is refused", (expression) => {
  expect(valid(expression)).toBe(false);
  expect(() => parse(expression)).toThrow("Can't read dice");
});

test("the refusal names the expression as it was written", () => {
  // The message keeps the blanks that reading strips.
  expect(() => parse("2d0 + 1")).toThrow(`Can't read dice "2d0 + 1"`);
});
