/*
 * Runs the merge of two windows' texts through a table of outcomes. Both sides went on from the
 * same day 1 "Quest" text, so a differing day is play, a differing name a rename, and "later" a
 * mere rewrite.
 */
import { expect, test } from "vitest";
import { givingWay } from "./giving-way";

const campaign = (day: number, name = "Quest", savedAt = "now"): string =>
  JSON.stringify({ campaign: { name }, meta: { day, savedAt } });

test.each<[how: string, mine: string, theirs: string | null, both: string | null | undefined]>([
  ["both played", campaign(2), campaign(3), undefined],
  ["theirs is only renamed", campaign(2), campaign(1, "Saga"), campaign(2, "Saga")],
  ["the own is only renamed", campaign(1, "Saga"), campaign(3), campaign(3, "Saga")],
  ["both were renamed", campaign(1, "Saga"), campaign(1, "Tale"), campaign(1, "Saga")],
  ["theirs was only written again", campaign(2), campaign(1, "Quest", "later"), campaign(2)],
  ["the own was only written again", campaign(1, "Quest", "later"), campaign(3), null],
  ["both made the same step", campaign(2, "Quest", "later"), campaign(2), null],
  ["theirs is gone", campaign(2), null, undefined],
  ["theirs is torn", campaign(2), "{", undefined],
])("%s", (_how, mine, theirs, both) => {
  // Compared as strings: a renamed text must keep its key order through parsing and writing.
  expect(givingWay(mine)(theirs, campaign(1))).toBe(both);
});
