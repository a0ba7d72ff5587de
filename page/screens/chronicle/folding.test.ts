/*
 * Checks how dated items fold into boxes, how a day is read from a text, and how counts are
 * worded. The helper `boxes` renders the items and reduces the markup to short strings such as
 * "Week 2* 1 entry", so a test compares headings, open state and counts without the surrounding
 * HTML.
 */
import { expect, test } from "vitest";
import { html } from "../../basics/markup";
import { counted } from "../../basics/texts";
import { type Dated, dayNamed, folded } from "./folding";

/** The boxes as their headings and counts, an open one with a star. */
function boxes(days: readonly number[]): string[] {
  const items: Dated[] = days.map((day) => ({ day, body: () => html`` }));
  // The lazy parts stop at the first `<small>` that closes the summary, which holds the count; a
  // note beside the heading is passed over.
  const found = folded(items, "entry").text.matchAll(
    /<details[^>]*?data-box="([^"]*)"(\s*open)?[^>]*>.*?<small>([^<]*?)<\/small><\/summary>/gs,
  );
  // A key such as "entry:week:Week 2" has the heading as its third part.
  return [...found].map(
    ([, key, open, count]) => `${key!.split(":")[2]}${open ? "*" : ""} ${count}`,
  );
}

/**
 * `backFrom(7, 3)` is 7, 6, 5: the newest first, as `folded` expects.
 */
const backFrom = (day: number, count: number): number[] =>
  Array.from({ length: count }, (_, index) => day - index);

test("seven days are days, an eighth makes weeks, and two years make years", () => {
  expect(boxes(backFrom(7, 7))[0]).toBe("Day 7* 1 entry");
  expect(boxes(backFrom(7, 7))).toHaveLength(7);
  // A closed box is drawn without what is in it.
  expect(boxes(backFrom(8, 8))).toEqual(["Week 2* 1 entry", "Day 8* 1 entry", "Week 1 7 entries"]);
  // The days run from 370 to 360. The five from 366 up lie beyond 365 and so in year 2, the other
  // six in year 1.
  expect(boxes(backFrom(370, 11)).filter((box) => box.startsWith("Year"))).toEqual([
    "Year 2* 5 entries",
    "Year 1 6 entries",
  ]);
});

test("what has no day belongs to the older day beside it", () => {
  // The first 0 takes the 3 of the older item after it; the last has nothing older and stays
  // undated.
  expect(boxes([5, 0, 3, 0])).toEqual(["Day 5* 1 entry", "Day 3 2 entries", "Undated 1 entry"]);
});

test.each([
  ["Day 12 — 8:00 a.m.", 12],
  ["The long day 4 at sea", 4],
  ["Monday 3", 0],
  ["Daylight", 0],
])("%s names day %i", (text, day) => {
  // "Monday 3" gives 0 because "day" must begin a word, "Daylight" because no number follows.
  expect(dayNamed(text)).toBe(day);
});

test("counts are words that a person would say", () => {
  expect([counted(1, "entry"), counted(0, "entry"), counted(5, "checkpoint")]).toEqual([
    "1 entry",
    "0 entries",
    "5 checkpoints",
  ]);
});
