/*
 * Checks how a roll is decided by feeding `evaluate` a fixed row of faces instead of chance. Each
 * case gives a request, the faces in throwing order and the part of the outcome that matters to
 * it. One loop runs them all, and also checks that exactly the given faces were used up.
 */
import { expect, test } from "vitest";
import type { DiceOutcome, DiceRequest } from "../campaign/figures/rolls";
import { evaluate } from "./evaluate";

interface Case {
  request: DiceRequest;
  /** What the dice show, in the order in which they are thrown. */
  faces: number[];
  /**
   * Fields that a case leaves out are not checked.
   */
  gives: Partial<DiceOutcome>;
}

/**
 * A die of a pair as the outcome lists it; `dim` marks the one that doesn't count.
 */
const d20 = (value: number, dim: boolean) => ({ sides: 20, value, dim });

/**
 * Two of them traced: in "disadvantage with luck", 1 is the lower of 1 and 9, is thrown again as
 * 12, and 12 + 5 gives 17. In "the hammer throws one 1 again", the first 1 becomes 5, while the 1
 * in the later term stands, so 5 + 1 + 1 gives 7.
 */
const CASES: Record<string, Case> = {
  "a check": {
    request: { expr: "1d20+5" },
    faces: [14],
    gives: { total: 19, natural: 14, text: "1d20[14] + 5", mode: "normal", crit: false },
  },
  "critical damage throws twice the dice": {
    request: { expr: "2d6-1", crit: true },
    faces: [2, 5, 1, 6],
    gives: { total: 13, natural: null, text: "4d6[2, 5, 1, 6] − 1", crit: false },
  },
  "terms with their signs": {
    request: { expr: "-1d4+2d6+3-d8" },
    faces: [4, 1, 2, 8],
    gives: { total: -6, text: "−1d4[4] +2d6[1, 2] + 3 −1d8[8]", natural: null },
  },
  "advantage keeps the higher": {
    request: { expr: "1d20", mode: "adv" },
    faces: [7, 20],
    gives: {
      total: 20,
      natural: 20,
      crit: true,
      mode: "adv",
      text: "d20[ADV 7, 20 → <b>20</b>]",
      dice: [d20(7, true), d20(20, false)],
    },
  },
  "the first of two equal dice counts": {
    request: { expr: "1d20", mode: "adv" },
    faces: [7, 7],
    gives: { dice: [d20(7, false), d20(7, true)] },
  },
  "disadvantage with luck": {
    request: { expr: "1d20+5", mode: "dis", lucky: true },
    faces: [1, 9, 12],
    gives: {
      total: 17,
      natural: 12,
      luckyUsed: true,
      fumble: false,
      text: "Lucky! 1 → 12 d20[DIS 1, 9 → <b>12</b>] + 5",
      dice: [d20(12, false), d20(9, true)],
    },
  },
  "two pairs, of which the last is the natural": {
    request: { expr: "1d20-1d20", mode: "adv" },
    faces: [3, 4, 5, 1],
    gives: { total: -1, natural: 5, text: "d20[ADV 3, 4 → <b>4</b>] −d20[ADV 5, 1 → <b>5</b>]" },
  },
  "advantage doesn't touch damage": {
    request: { expr: "2d6+3", mode: "adv" },
    faces: [3, 4],
    gives: { total: 10, mode: "normal", natural: null },
  },
  "two d20 have no natural": {
    request: { expr: "1d20", crit: true, mode: "adv", lucky: true },
    faces: [1, 20],
    gives: { total: 21, natural: null, crit: false, fumble: false, mode: "normal" },
  },
  "luck is spent on a second 1": {
    request: { expr: "1d20+3", lucky: true, heavyHammer: true },
    faces: [1, 1],
    gives: {
      total: 4,
      natural: 1,
      fumble: true,
      luckyUsed: true,
      hhUsed: false,
      text: "1d20[1↻1] + 3",
    },
  },
  "the hammer throws one 1 again": {
    request: { expr: "2d6+1d4", heavyHammer: true },
    faces: [1, 5, 1, 1],
    gives: {
      total: 7,
      hhUsed: true,
      text: "2d6[1↻5, 1] +1d4[1]",
      dice: [
        { sides: 6, value: 5 },
        { sides: 6, value: 1 },
        { sides: 4, value: 1 },
      ],
    },
  },
  "a number alone": {
    request: { expr: "3" },
    faces: [],
    gives: { total: 3, text: "+ 3", dice: [] },
  },
};

test.each(Object.entries(CASES))("%s", (_, { request, faces, gives }) => {
  // `shift` empties the list, so the shared case is copied first.
  const left = [...faces];
  expect(evaluate(request, () => left.shift()!)).toMatchObject(gives);
  // A face left over means that too few dice were thrown.
  expect(left).toEqual([]);
});

// The parser's limit of 100 dice holds for the expression as written; the doubling comes after it
// and may pass the limit.
test("a hundred dice roll twice as many on a critical hit", () => {
  expect(evaluate({ expr: "100d6", crit: true }).dice).toHaveLength(200);
});
