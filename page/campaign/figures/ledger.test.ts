/*
 * Holds the remembered ledger sum against the figures that derive gives for the same state, and
 * checks which rows count as a contract's income.
 */
import { expect, test } from "vitest";
import { open } from "../live/open";
import { migrate } from "../migrate";
import { smallSave } from "../migrate/samples";
import type { LedgerEntry } from "../record";
import { derive } from "./derive";
import { goldOf, purseOf, receiptsFor } from "./ledger";

const row = (change: number, desc = ""): LedgerEntry => ({
  id: "",
  day: 1,
  category: "",
  desc,
  change,
  relatedId: "",
  notes: "",
});

test("the quick sum of a hero's gold follows the ledger, also after a correction", () => {
  const state = migrate(smallSave());
  for (let day = 0; day < 300; day++) {
    state.ledger.push(row(day % 7 ? -0.1 : 1.23));
    expect(goldOf(state)).toBe(derive(state).gold);
  }
  state.ledger[0]!.change = 500;
  // Correcting the first row changes neither the ledger's length nor its last row, so only a new
  // stamp makes the sum start over.
  open.version += 1;
  expect(purseOf(state)).toEqual(derive(state).purse);
});

test("a contract's income is found however its id is written", () => {
  const named = ["For COM-12", "com12, second half", "COM-123", "TELECOM-12", "COM-12 supplies"];
  const state = migrate(smallSave());
  // Only the first two rows count, 1.1 + 1.1: a further digit, a letter before the id and a
  // negative change rule out the others.
  state.ledger = named.map((desc, index) => row(index === 4 ? -3 : 1.1, desc));
  expect(receiptsFor(state, "COM-12")).toBe(2.2);
  expect(receiptsFor(state, "")).toBe(0);
});
