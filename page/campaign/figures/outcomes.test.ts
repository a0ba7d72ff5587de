/*
 * Checks the word and tone of a judged roll: a natural 20 or 1 overrules the total for attacks
 * only, so 22 against 25 still fails as a check.
 */
import { expect, test } from "vitest";
import { type Judged, judge } from "./outcomes";

test.each<[Judged, string, string]>([
  [{ total: 12, target: 12, attack: true }, "hit", "good"],
  [{ total: 11, target: 12, attack: true }, "miss", "bad"],
  [{ total: 9, target: 25, attack: true, natural: 20 }, "hit", "top"],
  [{ total: 14, target: 12, attack: true, natural: 1 }, "miss", "bad"],
  [{ total: 13, target: 13 }, "success", "good"],
  [{ total: 22, target: 25, natural: 20 }, "failure", "bad"],
  [{ total: 27, natural: 20 }, "", "top"],
  [{ total: 3, target: null }, "", "plain"],
])("%o ends in “%s”", (roll, word, tone) => {
  expect(judge(roll)).toEqual({ word, tone });
});
