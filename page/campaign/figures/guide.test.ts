/*
 * Checks that guideForGM swaps a level table for a pointer once a skill track has enough
 * milestones, and that untag strips speaker tags from story text.
 */
import { expect, test } from "vitest";
import { migrate } from "../migrate";
import { smallSave } from "../migrate/samples";
import { guideForGM, untag } from "./guide";
import { normTrack } from "./tracks";

function guided(guide: string, milestones: number): string {
  const state = migrate(smallSave({ campaign: { guide } }));
  const rows = Array.from({ length: milestones }, (_, level) => ({
    level: level + 1,
    unlock: "More",
  }));
  // Smithing stands first, so a pointer that names Fishing shows that the fullest track is chosen
  // and not the first.
  state.progression.tracks = [
    normTrack({ name: "Smithing" }),
    normTrack({ name: "Fishing", milestones: rows }),
  ];
  return guideForGM(state);
}

const POINTER =
  "[The level-by-level table that was here is saved on the Fishing skill track (12 milestones); each hero's next milestone is listed with their sheet.]";

test.each([
  ["LEVELS 1–10", `${POINTER}\n## Factions\nTwo.`],
  [" Level 1 — Apprentice", `${POINTER}\n## Factions\nTwo.`],
  ["Levels are slow", "Levels are slow\n1: A rod\n## Factions\nTwo."],
])("a level table that begins with %o", (start, told) => {
  const guide = `Be kind.\n${start}\n1: A rod\n## Factions\nTwo.\n`;
  expect(guided(guide, 12)).toBe(`Be kind.\n${told}`);
  // Nine milestones are one short of the ten needed, so the table stays and the guide is merely
  // trimmed.
  expect(guided(guide, 9)).toBe(guide.trim());
});

test("a table at the end goes to the end, and no guide is no text", () => {
  expect(guided("LEVELS 1-10\n1: A rod", 12)).toBe(POINTER);
  expect(guided("", 12)).toBe("");
  expect(guideForGM(migrate(smallSave()))).toBe("");
});

// A tag holds at most 80 characters, so 81 of them stay as plain text. A tag broken off at the end
// goes, but the space before it stays.
test.each([
  ['[[Mara|f|old|warm]] "Come in."', '"Come in."'],
  ["She waits. [[Mara|f|ol", "She waits. "],
  [`[[${"x".repeat(81)}]] stays`, `[[${"x".repeat(81)}]] stays`],
  [undefined, ""],
])("%o is told without speaker tags", (text, told) => {
  expect(untag(text)).toBe(told);
});
