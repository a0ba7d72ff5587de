/*
 * Checks how new ids are numbered. Record ids go on from the highest number that counts as used,
 * so one that was removed or merely mentioned doesn't come back. Log rows take the first free
 * number of the campaign day instead, so a deleted row's number may be used again.
 */
import { afterEach, expect, test } from "vitest";
import { clone } from "../../basics/data";
import { TW } from "../../tw";
import { migrate } from "../migrate";
import { smallSave } from "../migrate/samples";
import type { CampaignState, Contact, Contract, LedgerEntry } from "../record";
import { eventId, nextIds, nextRecordId, recordIds, seqId } from "./ids";

// TW is shared by these tests, and a party left behind would add its heroes' logs to the mentions
// that later tests look up.
afterEach(() => {
  delete TW.party;
});

const campaign = (parts: object = {}): CampaignState => migrate(smallSave({ ...parts }));

const row = (id: string, desc = ""): LedgerEntry => ({
  id,
  desc,
  day: 4,
  category: "Income",
  change: 1,
  relatedId: "",
  notes: "",
});

// Case and the hyphen don't matter, so "eq12" counts and gives 13, while "EQ-70a" and "XEQ-90"
// don't match as a whole. Three digits are the least, not the most: 999 is followed by 1000.
test.each([
  [[], "EQ", "EQ-001"],
  [["EQ-001", "EQ-007", "eq12", "TL-004", "EQ-70a", "XEQ-90", undefined], "EQ", "EQ-013"],
  [["EQ-999"], "EQ", "EQ-1000"],
  [["VEN-002-G-004", "VEN-002"], "VEN-002-G", "VEN-002-G-005"],
  [["EQ-99999999999999999999"], "EQ", "EQ-100000000000000000000"],
])("after %o the next %s is %s", (ids, prefix, next) => {
  expect(seqId(ids, prefix)).toBe(next);
});

test("a log row takes the day's first number that no log of the hero has", () => {
  const state = campaign();
  expect(eventId(state, "GOLD")).toBe("D4-GOLD-01");
  state.ledger.push(row("D4-GOLD-01"), row("D4-GOLD-03"));
  expect(eventId(state, "GOLD")).toBe("D4-GOLD-02");
  state.materialLog.push({
    id: "D4-GOLD-02",
    day: 4,
    itemId: "",
    reason: "",
    qty: 1,
    project: "",
    evidence: "",
  });
  // The logs share one run of numbers: with 01 and 03 in the ledger and 02 in the material log, 04
  // is the first that is free in all of them.
  expect(eventId(state, "GOLD")).toBe("D4-GOLD-04");
  expect(eventId(state, "XP")).toBe("D4-XP-01");

  // A row that the player deletes, and a log that an undo made anew.
  state.ledger.splice(0, 1);
  expect(eventId(state, "GOLD")).toBe("D4-GOLD-01");
  state.ledger = [];
  expect(eventId(state, "GOLD")).toBe("D4-GOLD-01");
});

test("no id comes back: removed, merged, only mentioned, or once an item's", () => {
  const state = campaign({ itemNames: { "EQ-004": "Lantern" } });
  state.retiredRecordIds = { contracts: ["COM-003"], contacts: ["NPC-009"] };
  state.story.contacts = [{ id: "LOC-001", mergedIds: ["LOC-005"] } as Contact];
  state.contracts = [{ id: "QUEST-002" } as Contract];
  state.ledger.push(row("D4-GOLD-01", "Paid for quest-7 and craft-2, not COM-99th"));
  state.crafting = [{ id: "CRAFT-001", name: "", status: "", hoursReq: 1, hoursDone: 0 }];
  // "COM-99th" is no id, as letters follow its digits, so COM goes on from the retired 003. QUEST
  // and CRAFT go on from the 7 and 2 in the ledger text, which are above the records' own 2 and 1.
  expect(Object.values(nextIds(state))).toEqual([
    "EQ-005",
    "TL-001",
    "MT-001",
    "DOC-001",
    "MM-001",
    "COM-004",
    "QUEST-008",
    "CRAFT-003",
    "FG-001",
    "NPC-010",
    "LOC-006",
    "R-001",
  ]);
  state.crafting[0]!.contract = "COM-011";
  expect(nextRecordId(state, "contracts", "COM")).toBe("COM-012");
});

test("what another hero's log mentions stays used too", () => {
  const state = campaign();
  const other = clone(state);
  other.ledger.push(row("D1-GOLD-01", "For COM-020"));
  const views = [{ view: state }, { view: other }];
  TW.party = { list: () => views } as unknown as typeof TW.party;
  expect(nextRecordId(state, "contracts", "COM")).toBe("COM-021");
  expect(eventId(state, "GOLD")).toBe("D4-GOLD-01");
});

test("a collection that nobody knows is refused", () => {
  // Plain objects inherit "constructor", so a look-up that followed the prototype would find
  // something there and not refuse the name.
  for (const name of ["potions", "constructor"]) {
    expect(() => recordIds(campaign(), name)).toThrow("Unknown record collection.");
  }
});
