/*
 * These tests pin the exact text that the Game Master and the keeper get from a campaign record,
 * and what is read back from the keeper's answer. Each one builds its state with campaignWith and
 * contact, then compares whole lines, so any change to wording, order or clipping in the brief
 * shows up here.
 */
import { expect, test } from "vitest";
import { brief } from "./brief";
import { digest, keeperRequest, parseKeeper } from "./keeper";
import { campaignWith, contact } from "./samples";

/**
 * The brief prints only the text of a fact, so source and day can be the same throughout.
 */
const fact = (t: string) => ({ t, src: "gm", day: 1 });
const numbered = <T>(count: number, make: (number: number) => T): T[] =>
  Array.from({ length: count }, (_, index) => make(index + 1));

/** The section without its heading and standing words. */
const linesOf = (state: Parameters<typeof brief>[0]): string[] => brief(state).slice(2);

test("the Game Master reads where the party is and who is there", () => {
  // Pier and Reef stand in another region, while Cave has no region and so counts as near. Birch's
  // "the manor" matches the place by key; Cole's "Manor, hall" doesn't, so he falls behind Ash.
  const state = campaignWith(
    contact("LOC-001", "Manor", {
      mapStatus: "cleared",
      region: "Hollow",
      parent: "Small town",
      areas: ["attic", "hall"],
      status: "Quiet",
      facts: [fact("Iron gate"), fact("Two floors")],
    }),
    contact("LOC-002", "Mill", { region: "Hollow", status: "x".repeat(200), facts: [fact("Red")] }),
    contact("LOC-003", "Pier", { region: "Coast" }),
    contact("LOC-004", "Cave", { mapStatus: "haunted", parent: "Mill" }),
    contact("LOC-005", "Reef", { region: "Coast" }),
    contact("NPC-001", "Cole", { at: "Manor, hall" }),
    contact("NPC-002", "Ash", { role: "Smith", limits: "No swords", personality: "Grim" }),
    contact("NPC-003", "Birch", { at: "the manor", status: "Asleep", facts: [fact("Snores")] }),
    contact("SELLER-001", "Dora", { role: "Ropes", status: "Away" }),
  );
  state.meta.location = "Manor, hall";
  // Mill's status of 200 letters is cut to 140 characters, 139 and the ellipsis.
  expect(linesOf(state)).toEqual([
    "HERE: LOC-001 Manor [Cleared] (Hollow) — inside Small town",
    "  areas seen: attic; hall",
    "  now: Quiet",
    "  - Iron gate",
    "  - Two floors",
    "Places in Hollow:",
    `- LOC-002 Mill · now: ${"x".repeat(139)}… · Red`,
    "- LOC-004 Cave [haunted] (in Mill)",
    "Other regions: Coast: Pier, Reef",
    "People:",
    "- NPC-003 Birch · at the manor · now: Asleep · Snores",
    "- NPC-002 Ash — Smith · regular · limits: No swords",
    "- NPC-001 Cole · at Manor, hall",
    "Other contacts:",
    "- SELLER-001 Dora — Ropes · now: Away",
  ]);
});

test("a long list is cut, and tells so", () => {
  const state = campaignWith(
    ...numbered(40, (number) => contact(`LOC-0${number + 10}`, `Hut ${number}`)),
    ...numbered(31, (number) => contact(`NPC-0${number + 10}`, `Guest ${number}`)),
  );
  // Without a location there is no HERE line, so the list opens with the places. Of 40 huts the
  // last 30 stay, from Hut 11 on, while the 31 guests lose their last one.
  state.meta.location = "";
  const lines = linesOf(state);
  expect(lines.slice(0, 2)).toEqual(["Places:", "- LOC-021 Hut 11"]);
  expect(lines).toHaveLength(1 + 30 + 1 + 30 + 1);
  expect(lines.at(-1)).toBe("(+1 more people on record — ask if one matters)");

  state.meta.location = "The deep wood";
  expect(linesOf(state)[0]).toBe("HERE: The deep wood — nothing recorded yet about this place.");
});

test("the keeper reads what is known and the end of the excerpt", () => {
  const state = campaignWith();
  // "old" stands before 14,000 letters and must fall away, as the excerpt is cut from its front.
  const asked = (): string => keeperRequest(state, `old${"y".repeat(14_000)}`).messages[0]!.content;
  expect(asked()).toBe(`KNOWN MEMORY:\n(nothing yet)\n\nSTORY EXCERPT:\n${"y".repeat(14_000)}`);

  state.story.contacts = [
    contact("NPC-001", "Ash", { at: "Mill" }),
    contact("LOC-001", "Mill", { region: "Hollow", facts: [fact("Red"), fact("Tall")] }),
    contact("SELLER-001", "Dora"),
  ];
  // Places come before people though Ash is first on record, and Dora, neither of them, is left
  // out. A limit of 5 keeps the last five characters.
  expect(digest(state)).toBe("PLACE Mill (Hollow): Red; Tall\nPERSON Ash at Mill: ");
  expect(digest(state, 5)).toBe("ill: ");
  expect(asked()).toContain("PLACE Mill (Hollow): Red; Tall");
});

// Prose and a code fence around the JSON do no harm; a missing list, a wrong type or broken JSON
// gives an empty list instead of an error.
test.each([
  ['Here:\n```json\n{"remember":[{"place":"Mill"}]}\n```\nDone.', [{ place: "Mill" }]],
  ["{}", []],
  ['{"remember":"nothing"}', []],
  ["Nothing lasting.", []],
  ["} backwards {", []],
  ['{"remember":[{"place":', []],
])("the keeper's answer %j holds %j", (answer, entries) => {
  expect(parseKeeper(answer)).toEqual(entries);
});
