/*
 * Pins the colour arithmetic to worked values: the shades mixed from one accent, the fallback for
 * text that is no six-digit hex colour, and the hue's turn in whole degrees.
 */
import { expect, it } from "vitest";
import { palette, THEMES, themeShift } from "./themes";

it("derives a whole palette from one accent", () => {
  expect(palette(THEMES.forest.accent)).toMatchObject({
    "--ember": "#4fbf6a",
    "--ember-2": "#84d297",
    "--molten": "#bce7c6",
    "--ember-deep": "#3b8f50",
  });
  expect(palette("red")).toEqual(palette(THEMES.ember.accent));
});

it.each([
  [THEMES.forest.accent, 112],
  [THEMES.blood.accent, 331],
  ["#3fa7a0", 154],
])("turns the fixed orange to meet %s by %i degrees", (accent, shift) => {
  expect(themeShift(accent)).toBe(shift);
});
