/*
 * Checks how times and costs are worded at their edges: "playing now" ends at minute 15, 90
 * minutes round to 2 hours, and absent values get a text too.
 */
import { expect, test } from "vitest";
import { cost, duration, seen } from "./words";

const MINUTE = 60_000;

test.each([
  [14, "playing now"],
  [15, "15 min ago"],
  [90, "2 h ago"],
  [2 * 1440, "2 d ago"],
])("seen %d minutes ago reads %s", (minutes, words) => {
  expect(seen(Date.now() - minutes * MINUTE)).toBe(words);
});

test("figures are told as people read them", () => {
  expect([seen(), duration(), duration(59.4), duration(120), duration(200)]).toEqual([
    "never",
    "—",
    "59 m",
    "2 h",
    "3 h 20 m",
  ]);
  expect([cost(0.5), cost(12)]).toEqual(["$0.5000", "$12.00"]);
});
