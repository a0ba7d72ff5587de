/*
 * Checks the two pure text helpers of the progression screen: reading milestones out of typed
 * lines, and writing an XP gain.
 */
import { expect, test } from "vitest";
import { milestonesIn } from "./track-form";
import { gained } from "./words";

test("a milestone is a level and its reward, in the ways that people write them", () => {
  // The empty line, "at 30: x" and "Mastery" must drop out, as none begins with a level number.
  const lines = [
    "5: One point",
    "Level 10 - Rare fish",
    "12. Master",
    "",
    "20 – Legend",
    "at 30: x",
    "Mastery",
  ];
  expect(milestonesIn(lines.join("\n"))).toEqual([
    { level: 5, unlock: "One point" },
    { level: 10, unlock: "Rare fish" },
    { level: 12, unlock: "Master" },
    { level: 20, unlock: "Legend" },
  ]);
});

test("gains have their sign, and nothing is said of nothing", () => {
  expect([gained(1250), gained(-5), gained(0)]).toEqual(["+1,250", "-5", ""]);
});
