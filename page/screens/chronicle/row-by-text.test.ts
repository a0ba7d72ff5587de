/*
 * Checks that a row without an id is found again after the list has changed, and that an ambiguous
 * or vanished one is not.
 */
import { expect, test } from "vitest";
import { setState } from "../../campaign/live/open";
import type { CampaignState, TitledText } from "../../campaign/record";
import { rowByText } from "./row-by-text";

const campaign = (...names: string[]): CampaignState =>
  ({ rules: names.map((k) => ({ k, v: "" })) }) as unknown as CampaignState;

test.each([
  ["stays where it was", ["a", "b", "c"], 1],
  ["moved up when another was removed", ["b", "c"], 0],
  ["is gone", ["a", "c"], -1],
  ["stands there twice, and neither in its place", ["b", "a", "b"], -1],
])("a row that %s", (_what, names, at) => {
  // The finder is made for "b" at place 1 of this campaign, then asked about another one.
  setState(campaign("a", "b", "c"));
  const find = rowByText<TitledText>(({ rules }) => rules, 1);
  const now = campaign(...names);
  // Compares identity, so the row must come from the new campaign. An `at` of -1 reads as
  // `undefined`, the finder's answer for no row.
  expect(find(now)).toBe(now.rules[at]);
});
