/*
 * Runs venture updates through core.applyUpdate on a one-shop campaign and compares the lines that
 * come back, as well as the treasury, the brief and the modules. A warning is a line starting with
 * "!" and lets the rest go on, while a refusal throws. The import of "." is there for its side
 * effects only.
 */
import { expect, test } from "vitest";
import { core } from "../../core";
import { told } from "../../update/samples";
import { brief } from "./brief";
import { treasury } from "./logs";
import { list } from "./records";
import { shopOf } from "./samples";
import ".";

/**
 * Each call makes a new state; updates sent through the same apply build on one another.
 */
function playing() {
  const { state } = shopOf();
  const apply = (entry: unknown) => told(core.applyUpdate(state, { ventures: entry }));
  return { state, apply };
}

test("a business and its crew are known by their short names", () => {
  const { state, apply } = playing();
  apply({ name: "The Brass Nail", hire: { name: "Matej Dabrov", wage: 2 } });
  // The gold entry has no desc, so its line ends after the dash.
  expect(apply({ name: "Brass Nail", dismiss: ["Matej"], gold: { change: -8 } })).toEqual([
    "The Brass Nail: Matej Dabrov left",
    "The Brass Nail: -8 gp — ",
  ]);
  // The sample shop and one Brass Nail: the short name opened no third venture.
  expect(list(state)).toHaveLength(2);
  apply({ name: "Brass Nail", stock: { name: "Iron hinges", qty: 9 } });
  // No goods are called just "Hinges", so the sale goes to the one item with that word in its
  // name.
  expect(apply({ name: "Brass Nail", stock: { name: "Hinges", qty: -4, gold: 4 } })).toEqual([
    "The Brass Nail stock: -4 item Iron hinges",
  ]);
});

test("the Game Master opens a tavern, runs it for a week and settles its books", () => {
  const { state, apply } = playing();
  const opening = {
    name: "The Heron",
    kind: "Tavern",
    hire: [{ name: "Bo", role: "Cook", wage: 1.5 }, { wage: 2 }],
    gold: { id: "gift", desc: "A gift", change: "20" },
    stock: [
      { id: "ale", name: "Ale", qty: 3, unit: "cask", gold: -6 },
      { name: "Ale", qty: -9 },
    ],
    daily: { name: "Guests", change: 4 },
  };
  // The nameless hire and the sale of 9 casks out of 3 each warn on their own; the parts after
  // them still take effect.
  expect(apply(opening)).toEqual([
    "New venture The Heron (VEN-002)",
    "The Heron: hired Bo (Cook), 1.5 gp/day",
    "! A hire needs a name",
    "The Heron: +20 gp — A gift",
    "The Heron stock: +3 cask Ale",
    "! The Heron only has 3 cask of Ale",
    "The Heron: daily Guests +4 gp",
  ]);
  // Seven days after the opening on day 3: 7 × 1.5 = 10.5 gp in wages and 7 × 4 = 28 gp from
  // guests. An injured cook is still paid.
  state.meta.day = 10;
  expect(
    apply({
      ...opening,
      hire: [{ name: "BO", status: "Injured" }],
      stock: opening.stock[0],
      settle: true,
    }),
  ).toEqual([
    "The Heron: updated Bo (Cook), 1.5 gp/day",
    "The Heron: skipped repeated gold entry gift",
    "The Heron: skipped repeated stock entry ale",
    "The Heron: daily Guests +4 gp",
    "The Heron: settled 7 day(s) — −10.5 gp wages, +28 gp guests",
  ]);
  // The opening left 20 − 6 = 14; then 14 − 10.5 + 28 = 31.5. The repeated gift and ale add
  // nothing.
  expect(treasury(list(state)[1]!)).toBe(31.5);
  // The clock still stands at day 10, already paid through, so nothing is owed. "Nobody" is passed
  // over without a line.
  expect(apply({ id: "VEN-002", dismiss: ["bo", "Nobody"], settle: true })).toEqual([
    "The Heron: Bo left",
    "The Heron: nothing owed",
  ]);
  expect(brief(state).slice(2)).toEqual([
    "- VEN-002 The Heron (Tavern, Owned, Mill) · treasury 31.5 gp · wages 0 gp/day",
    "  stock: 3 cask Ale",
    "  daily: Guests +4 gp",
  ]);
});

// Expected lines are joined with "|". In the last case the hire stands although its award fails.
test.each([
  [{ id: "VEN-009" }, '! Unknown venture VEN-009 — include "name" to create it'],
  [
    { id: "VEN-001", staff: { name: "Cy", xp: 3 } },
    '! Lantern & Hook: no crew member "Cy" — use "hire" to add someone',
  ],
  [
    { id: "VEN-001", hire: { name: "Cy", xp: 3, track: "Sailing" } },
    'Lantern & Hook: hired Cy|! No skill track called "Sailing" — add the track first',
  ],
])("%o is told, and the rest goes on", (entry, lines) => {
  expect(playing().apply(entry).join("|")).toBe(lines);
});

// In the wage case the hire runs first, so that there is a Cy for the staff entry to find.
test.each([
  [{ gold: { change: "5 gp" } }, "Venture gold needs a finite amount."],
  [{ daily: { name: "Rent" } }, "Daily income or cost needs a finite amount."],
  [{ hire: "Cy", staff: { name: "Cy", wage: -1 } }, "Wage must be a nonnegative amount."],
  [{ staff: [null] }, 'Every entry of "staff" must be an object.'],
])("%o refuses the whole update", (entry, refusal) => {
  expect(() => playing().apply({ id: "VEN-001", ...entry })).toThrow(refusal);
});

test("a shop that the story opens brings the screen with its books", () => {
  const { state, apply } = playing();
  // Ventures is missing from the modules here, so its presence afterwards comes from the update.
  state.campaign.modules = ["character"];
  apply({ name: "The Heron" });
  expect(state.campaign.modules).toContain("ventures");
});
