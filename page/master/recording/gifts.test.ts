/*
 * Sends replies with a "give" block through record and compares what is reported. The party has
 * two heroes, and only the first, whose reply it is, owns the two ropes.
 */
import { beforeEach, expect, test } from "vitest";
import { play, replyWith } from "../../../tests/fixtures/game-master";
import { core } from "../../rules/core";
import { record } from "./record";

beforeEach(() => {
  play("Aster Moss", "Birch Lee");
  core.commit("Rope", (state) => {
    core.actions.newItem(state, { name: "Rope", qty: 2, location: "Carried" });
  });
});

/**
 * Changes and warnings come back as one list, so a row also fails on a line it doesn't expect.
 */
const hear = (give: object): string[] => {
  const told = { heroId: "H-001", ms: 5, usage: { in: 0, out: 0 } };
  const { changes = [], warnings = [] } = record(replyWith({ give }, "Here."), told)!;
  return [...changes, ...warnings.map((warning) => `! ${warning}`)];
};

const UNCLEAR = "! Transfer needs two exact, distinct hero names";

// Without a count one rope moves. Gold alone becomes two entries, −5 and +5, and the gift row is
// dropped. The miller is nobody in the party, so that name reaches the sheet unchanged and is
// refused.
test.each<[given: object, told: string[]]>([
  [{ from: "Aster", to: "Birch", item: "Rope", qty: 2 }, ["2 × Rope: Aster Moss → Birch Lee"]],
  [{ from: "me", to: "Birch", itemId: "EQ-001" }, ["1 × Rope: Aster Moss → Birch Lee"]],
  [{ to: "Birch", itemId: "rope", quantity: 2 }, ["2 × Rope: Aster Moss → Birch Lee"]],
  [{ to: "Birch Lee", name: "rope" }, ["1 × Rope: Aster Moss → Birch Lee"]],
  [
    { from: "Aster", to: "Birch", gold: "5 gp" },
    ["Aster Moss: −5 gp — Gave to Birch Lee", "Birch Lee: +5 gp — From Aster Moss"],
  ],
  [{ from: "Aster", to: "the miller", item: "Rope" }, [UNCLEAR]],
  [{ from: "Aster", to: "Aster", gold: 5 }, [UNCLEAR]],
  [{ from: "the miller", to: "Birch", gold: 5 }, [UNCLEAR]],
  [
    { from: "Birch", to: "Aster", item: "Rope" },
    ["! Transfer refused: unknown item or insufficient unreserved stock"],
  ],
])("%j", (given, told) => {
  expect(hear(given)).toEqual(told);
});
