/*
 * Checks that squeezed prose gets its blanks back and that mended text survives a second pass
 * unchanged, first on single strings, then on a whole record.
 */
import { expect, test } from "vitest";
import type { CampaignState } from "../record";
import { textfix } from "./textfix";

// "NoActive" stays whole because the capitals are parted before the phrases are looked up, and
// neither half is a phrase.
test.each([
  ["Longrest done;Day12 at the forge", "Long rest done; Day 12 at the forge"],
  ["IronBar3pieces", "Iron Bar 3 pieces"],
  ["NoActiveHostiles", "NoActive Hostiles"],
  ["noactivehostiles,2lbcoal", "no active hostiles,2 lb coal"],
  ["Checkrepairededges  twice", "Check repaired edges twice"],
  ["One paragraph.\n\nAnother, at 8:00 a.m.", "One paragraph.\n\nAnother, at 8:00 a.m."],
])("%j becomes %j, and stays so", (squeezed, fixed) => {
  expect(textfix.fixString(squeezed)).toBe(fixed);
  expect(textfix.fixString(fixed)).toBe(fixed);
});

test("prose is repaired wherever it stands; names, codes and settings never are", () => {
  const state = {
    character: { name: "Longrest", notes: "Longrest" },
    items: [{ id: "EQ-Longrest", props: "Newknives" }],
    journal: ["Longrest", { v: "Longrest" }, null, 3],
    settings: { note: "Longrest" },
  };
  const count = textfix.repair(state as unknown as CampaignState);
  // The character's notes, the item's props and two journal texts; the other strings are skipped
  // by their keys.
  expect(count).toBe(4);
  expect(state).toEqual({
    character: { name: "Longrest", notes: "Long rest" },
    items: [{ id: "EQ-Longrest", props: "New knives" }],
    journal: ["Long rest", { v: "Long rest" }, null, 3],
    settings: { note: "Longrest" },
  });
});
