/*
 * Runs worded locations through splitting, matching to a recorded place and recording of the
 * party's travel. The cases build a small campaign, set `meta.location` and check either the
 * answer or the contacts that `noteLocation` changed. In the travel tests the order of arrivals
 * matters, because a call builds on what earlier calls left in the state.
 */
import { expect, test } from "vitest";
import type { GameMasterTurn } from "../../campaign/record";
import { noteLocation } from "./arrival";
import { campaignWith, contact } from "./samples";
import { here, homeOf, splitLocation } from "./whereabouts";

// The first separator wins, and a hyphen counts only with spaces around it, so "Old-town market"
// stays whole. "A" is shorter than three characters, so "A: yard" isn't split either.
test.each([
  ["Manor, upper landing", "Manor", "upper landing"],
  ["Clinic (exam room)", "Clinic", "exam room"],
  ["Old iron cut - winch bay", "Old iron cut", "winch bay"],
  ["Old-town market", "Old-town market", ""],
  ["A: yard", "A: yard", ""],
  ["", "", ""],
])("%j is the place %j with the area %j", (location, place, area) => {
  expect(splitLocation(location)).toEqual({ place, area });
});

// Names match as whole words and the longest wins: the cellar's location holds both "manor" and
// "manor cellar", so LOC-002 is found. "Manorial" doesn't hold the word "manor".
test.each([
  ["Manor, upper landing", "LOC-001"],
  ["manor cellar — north wall", "LOC-002"],
  ["Manorial court", undefined],
  ["竜 (the shrine)", "LOC-003"],
  ["", undefined],
])("at %j the party is at the place %s", (location, id) => {
  const state = campaignWith(
    contact("LOC-001", "The Manor"),
    contact("LOC-002", "Manor cellar"),
    contact("LOC-003", "竜"),
  );
  state.meta.location = location;
  expect(here(state)?.id).toBe(id);
});

// "Small town" names a parent without a record, so the climb ends there. Loop and Pool lie in each
// other: after the six steps allowed, the climb is back on Loop.
test.each([
  ["Clinic, exam room", "Small town"],
  ["The old pier (north)", "The old pier"],
  ["Loop", "Loop"],
  [undefined, ""],
])("a person at %j belongs to %j", (at, home) => {
  const state = campaignWith(
    contact("LOC-001", "Clinic", { parent: "the small town" }),
    contact("LOC-002", "Small town", { parent: "Nowhere known" }),
    contact("LOC-003", "Loop", { parent: "Pool" }),
    contact("LOC-004", "Pool", { parent: "Loop" }),
  );
  expect(homeOf(state, contact("NPC-001", "Ash", at ? { at } : {}))).toBe(home);
});

test("the party's way is recorded as places, areas and roads", () => {
  const state = campaignWith(contact("LOC-001", "Manor", { region: "Hollow" }));
  const arrive = (location: string, time: string): string | undefined => {
    Object.assign(state.meta, { location, time });
    return noteLocation(state)?.name;
  };
  expect(arrive("Manor, upper landing", "8:00 a.m.")).toBeUndefined();
  expect(arrive("Old mill (wheel)", "9:00 a.m.")).toBe("Old mill");
  expect(arrive("The Manor: Upper landing", "10:00 a.m.")).toBeUndefined();
  // An empty location leaves no trace: the Manor keeps 10:00 a.m. as its last time below.
  expect(arrive("", "11:00 a.m.")).toBeUndefined();
  expect(state.story.contacts).toMatchObject([
    {
      mapStatus: "visited",
      areas: ["upper landing"],
      links: ["LOC-002"],
      lastSeen: { day: 4, time: "10:00 a.m." },
    },
    { id: "LOC-002", mapStatus: "visited", region: "Hollow", areas: ["wheel"], links: ["LOC-001"] },
  ]);

  // With "wheel" this makes 18 areas for a list that holds 16, and the newest must be among those
  // kept.
  for (let room = 1; room <= 17; room++) arrive(`Old mill, room ${room}`, "noon");
  expect(state.story.contacts[1]!.areas).toHaveLength(16);
  expect(state.story.contacts[1]!.areas).toContain("room 17");
});

test("a road leads from the last place on, though the clock stands still", () => {
  const state = campaignWith();
  for (const location of ["Mill", "Ford", "Weir", "Ford", "Cave"]) {
    state.meta.location = location;
    noteLocation(state);
    state.saga.turns.push({ id: location, role: "gm", text: "You go on." } as GameMasterTurn);
  }
  // The way back from Weir to Ford adds no second road, so Ford has three: to Mill, Weir and Cave.
  const links = state.story.contacts.map((place) => [place.name, place.links?.length]);
  expect(Object.fromEntries(links)).toEqual({ Mill: 1, Ford: 3, Weir: 1, Cave: 1 });
});

// "Dunmere" is the longest recorded name in each location, so `here` gives the town. The quay
// counts as visited only if a whole part between commas has its key.
test.each([
  ["Dunmere, the Quay", "visited"],
  ["Dunmere, outside the Quay", "unexplored"],
  ["Dunmere, the tavern", "unexplored"],
])("at %s the quay is %s", (location, status) => {
  const quay = contact("LOC-002", "Quay", { parent: "Dunmere", mapStatus: "unexplored" });
  const state = campaignWith(contact("LOC-001", "Dunmere"), quay);
  Object.assign(state.meta, { location });
  noteLocation(state);
  expect(state.story.contacts[1]!.mapStatus).toBe(status);
});

test.each([
  ["Salt Wharf, Dunmere", undefined],
  ["Salt Wharf, Dunmere, the Lantern Coast", undefined],
  ["Salt Wharf, the rope store", ["the rope store"]],
  ["The road between Salt Wharf and Heron Weir", undefined],
])("at %s the areas seen of the wharf are %j", (location, areas) => {
  const wharf = contact("LOC-001", "Salt Wharf");
  const state = campaignWith(wharf);
  Object.assign(state.campaign, { setting: { town: "Dunmere", world: "The Lantern Coast" } });
  state.meta.location = location;
  noteLocation(state);
  // Reading `wharf` itself works only while the campaign holds this very object and `noteLocation`
  // changes it in place.
  expect(wharf.areas).toEqual(areas);
});
