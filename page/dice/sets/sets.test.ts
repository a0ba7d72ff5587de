/*
 * Covers the path from a design or dice style to a set: the checks on foreign input, the limited
 * store of other players' sets, the refilling of the player's own record, and the colour
 * arithmetic beneath.
 */
import { expect, it, vi } from "vitest";
import { onSetGone, setCustom, setOf, themeFor } from ".";
import { CUSTOM_DEFAULT } from "./choices";
import { hsl, lum, shade } from "./colors";
import { makeCustom } from "./design";
import { THEMES } from "./themes";

const custom = (design: object) => themeFor({ theme: "custom", font: "classic", custom: design });

it("checks another player's design field by field", () => {
  // Each value fails in its own way: blank, no "#", three digits, not a string. "constructor" and
  // "toString" are inherited by plain objects, so a bare `in` test would let them pass as keys.
  const bad = { name: "  ", base: "1d5e4f", base2: "#FFF", ink: 7, pattern: "constructor" };
  expect(makeCustom({ ...bad, finish: "toString" })).toMatchObject({
    name: "Your Own Set",
    desc: "Your colors · smooth · polished resin",
    base: CUSTOM_DEFAULT.base,
    base2: CUSTOM_DEFAULT.base2,
    ink: CUSTOM_DEFAULT.ink,
  });
  const good = makeCustom({ name: "x".repeat(40), base: "#ABCDEF", ink: "#000000", finish: "gem" });
  expect(good).toMatchObject({ base: "#ABCDEF", opacity: 0.86, pattern: "swirl" });
  expect([good.name.length, good.outline]).toEqual([28, "rgba(255,255,255,.6)"]);
});

it.each([
  [{ theme: "nebula" }, "nebula"],
  [{ theme: "constructor" }, undefined],
  [{ theme: "custom" }, undefined],
  [{ theme: "custom", custom: "red" }, undefined],
  ["nebula", undefined],
  [null, undefined],
])("finds the set of the style %j", (style, id) => {
  expect(themeFor(style)).toBe(id);
});

it("keeps the newest eight designs of other players", () => {
  const gone = vi.fn();
  onSetGone(gone);
  // The counts below need an empty store: no earlier test may remember a design.
  const first = custom({ name: "0" })!;
  expect(custom({ name: "0" })).toBe(first);
  for (let number = 1; number < 8; number++) custom({ name: `${number}` });
  expect([setOf(first).name, gone.mock.calls]).toEqual(["0", []]);
  // The ninth design exceeds the limit of eight, so the oldest goes and its id falls back to the
  // hoard.
  custom({ name: "8" });
  expect(gone.mock.calls).toEqual([[first]]);
  expect(setOf(first)).toBe(THEMES.hoard);
});

it("refills the player's own set in place", () => {
  const set = setCustom({ name: "Mine", finish: "gem" });
  expect(set).toBe(THEMES.custom);
  expect(setCustom({ finish: "metal" })).toMatchObject({ name: "Your Own Set", metal: 0.88 });
  // The gem finish brought an opacity; it would linger if the record were merged into and not
  // emptied first.
  expect("opacity" in set).toBe(false);
});

it("reckons with colours", () => {
  expect([hsl(0, 1, 0.5), hsl(120, 1, 0.25), hsl(210, 0, 1)]).toEqual([
    "#ff0000",
    "#008000",
    "#ffffff",
  ]);
  expect(lum(shade("#1d5e4f", 0.3))).toBeGreaterThan(lum("#1d5e4f"));
  expect(shade("#7fe3c4", -0.45)).toMatch(/^#[0-9a-f]{6}$/);
});
