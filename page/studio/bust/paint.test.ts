/*
 * Pins down how a written placement is read into four numbers, and what a channel's curve makes of
 * a value between 0 and 1.
 */
import { expect, test } from "vitest";
import { changed, parseTransform } from "./paint";

test.each([
  ["translate(384 0) scale(.25)", [384, 0, 0.25, 0.25]],
  ["translate(92,110) scale(.82 .51)", [92, 110, 0.82, 0.51]],
  ["scale(2) translate(-5e-1)", [-0.5, 0, 2, 2]],
  ["", [0, 0, 1, 1]],
])("the placement %j", (text, [tx, ty, sx, sy]) => {
  expect(parseTransform(text)).toEqual({ tx, ty, sx, sy });
});

const channel = { type: "", slope: 1, intercept: 0, values: [] as number[] };

// The discrete rows stand on either side of a step: of two values, floor(0.49 * 2) picks the first
// and floor(0.5 * 2) the second.
test.each([
  [0.5, { ...channel, type: "linear", slope: 2, intercept: -0.25 }, 0.75],
  [0.49, { ...channel, type: "discrete", values: [0, 1] }, 0],
  [0.5, { ...channel, type: "discrete", values: [0, 1] }, 1],
  [0.25, { ...channel, type: "table", values: [0, 1, 0] }, 0.5],
  [1, { ...channel, type: "table", values: [0, 0.7] }, 0.7],
  [0.3, undefined, 0.3],
])("%d becomes another value", (value, one, result) => {
  expect(changed(value, one)).toBeCloseTo(result);
});
