/*
 * Puts lists of contacts in disorder, runs tidy once and compares what is left. The cases follow
 * its steps: fields of the wrong kind, heroes among the townsfolk, codes in names, places of one
 * name, places inside others and repeated areas. Order in the list matters in the expectations,
 * because tidy drops records without moving the others.
 */
import { expect, test } from "vitest";
import { nextRecordId } from "../../campaign/figures/ids";
import type { Fact } from "../../campaign/record";
import { hero } from "../heroes/model";
import { partyOf } from "../party/samples";
import { campaignWith, contact, factsOf } from "./samples";
import { tidy } from "./tidy";

/**
 * Facts are the Game Master's unless a test says "player", which decides whose wording or which
 * person survives.
 */
const fact = (t: string, src = "gm"): Fact => ({ t, src, day: 1 });

test("places of one name become one, and the merged id is never given again", () => {
  const state = campaignWith(
    contact("LOC-002", "The Manor", {
      firstSeen: { day: 3, time: "8:00 a.m." },
      region: "Hollow",
      personality: "Behind the mill",
      status: "Burnt",
      areas: ["Hall", "attic"],
      links: ["LOC-004", "LOC-001"],
      facts: [fact("The gate is iron", "player"), fact("Two floors")],
    }),
    contact("LOC-001", "Mill", { links: ["LOC-002", "LOC-004"] }),
    contact("LOC-004", "Manor", {
      firstSeen: { day: 2, time: "8:00 a.m." },
      status: "Quiet",
      areas: ["Hall"],
      facts: [fact("Gate is iron")],
    }),
  );
  tidy(state);
  // Day 2 beats day 3, so LOC-004 stays despite its higher number. Its own status holds, and the
  // region it lacks comes from the other.
  const [mill, manor] = state.story.contacts;
  expect(state.story.contacts).toHaveLength(2);
  expect(manor).toMatchObject({
    id: "LOC-004",
    name: "Manor",
    status: "Quiet",
    region: "Hollow",
    personality: "Behind the mill",
    areas: ["Hall", "attic"],
    links: ["LOC-001"],
    mergedIds: ["LOC-002"],
    firstSeen: { day: 2 },
  });
  // The player's wording of the gate replaces the older one in its place.
  expect(factsOf(manor!)).toEqual(["The gate is iron", "Two floors"]);
  // LOC-002 now reads LOC-004, which the Mill linked to already, so one link is left.
  expect(mill!.links).toEqual(["LOC-004"]);
  expect(nextRecordId(state, "contacts", "LOC")).toBe("LOC-005");
});

// Neither has a first day, so the ids decide, by number: compared as plain text, LOC-10 would come
// before LOC-9.
test("of places found on the same day the one with the lowest number stays", () => {
  const state = campaignWith(
    contact("LOC-10", "竜"),
    contact("LOC-9", "竜"),
    contact("LOC-8", "虎"),
  );
  tidy(state);
  expect(state.story.contacts.map(({ id }) => id)).toEqual(["LOC-9", "LOC-8"]);
});

test("heroes are no townsfolk, unless the player says so", () => {
  const state = partyOf("Bram Holloway", "竜");
  state.story.contacts = [
    contact("NPC-001", "Bram"),
    contact("NPC-002", "Holloway"),
    contact("NPC-003", "bram holloway", { facts: [fact("Owes me 5 gp", "player")] }),
    contact("NPC-004", "Bram", { relationship: "Bakes for us" }),
    contact("NPC-005", "竜", { services: "Breathes fire" }),
  ];
  tidy(state);
  // The surname alone is not taken for the hero. A player's fact keeps NPC-003 and a written
  // relationship NPC-004, while services alone don't save NPC-005.
  expect(state.story.contacts.map(({ id }) => id)).toEqual(["NPC-002", "NPC-003", "NPC-004"]);
  expect(nextRecordId(state, "contacts", "NPC")).toBe("NPC-006");
});

// With day 4 as the day of joining, somebody known since day 2, or since no recorded day, is
// another Mira; since day 5 it is the hero. A companion's record stays regardless, and a title
// alone matches no hero.
test.each<[joins: string, row: object, known: string, day: number | undefined, left: number]>([
  ["Mira Holt", { companion: true }, "Mira Holt", 5, 1],
  ["Mira Vale", {}, "Mira", 2, 1],
  ["Mira Vale", {}, "Mira", undefined, 1],
  ["Mira Vale", {}, "Mira", 5, 0],
  ["Captain Rourke", {}, "The Captain", 5, 1],
])("when %s joins on day 4 %o, %s known since day %s: %d left", (name, row, known, day, left) => {
  const state = partyOf("Bram Holloway", name);
  Object.assign(hero(state, "H-002")!, { joined: 4 }, row);
  const firstSeen = day ? { day, time: "8:00 a.m." } : undefined;
  state.story.contacts = [contact("NPC-001", known, { firstSeen })];
  tidy(state);
  expect(state.story.contacts).toHaveLength(left);
});

test("a place named after another with a dash between lies inside it", () => {
  const state = campaignWith(
    contact("LOC-001", "LOC-001 Old iron cut", { region: "NPC-002" }),
    contact("LOC-002", "Old iron cut — winch bay", { region: "Elsewhere" }),
    contact("LOC-003", "Old iron cutter"),
    contact("LOC-004", "Old iron cut: pump", { parent: "Winch bay" }),
  );
  state.story.contacts[0]!.region = "Northmark";
  tidy(state);
  // The outer place's region replaces even one that was told, such as Elsewhere, but a parent that
  // is set stays, as the pump shows. Codes leave the names before nesting, so the parent is the
  // plain name.
  expect(state.story.contacts.map(({ name, parent, region }) => [name, parent, region])).toEqual([
    ["Old iron cut", undefined, "Northmark"],
    ["Old iron cut — winch bay", "Old iron cut", "Northmark"],
    ["Old iron cutter", undefined, undefined],
    ["Old iron cut: pump", "Winch bay", "Northmark"],
  ]);
});

test("areas are told once and never repeat the place", () => {
  const areas = ["Cellar", "the attic", "Attic", "Manor", "  ", "Yard"];
  const state = campaignWith(contact("LOC-001", "Manor cellar", { areas }));
  tidy(state);
  // Cellar and Manor are part of the place's name, and the second attic has the key of the first,
  // whose wording stays.
  expect(state.story.contacts[0]!.areas).toEqual(["the attic", "Yard"]);
});

test("a field of the wrong kind costs nothing else", () => {
  const state = campaignWith(contact("LOC-001", "Manor"));
  Object.assign(state.story.contacts[0]!, { areas: "Attic", region: ["North", "mark"], links: {} });
  tidy(state);
  expect(state.story.contacts).toEqual([
    contact("LOC-001", "Manor", { areas: ["Attic"], region: "North · mark", links: [] }),
  ]);
});
