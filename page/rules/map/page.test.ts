/*
 * Builds small campaigns from made-up contacts and checks the pages that mapPage gives for them:
 * the places shown, what is open, the ground, positions and roads. Some tests also ask the atlas
 * directly. Where a test changes its campaign between calls, each result belongs to the state at
 * that moment, so those steps must keep their order.
 */
import { expect, test } from "vitest";
import type { Contact } from "../../campaign/record";
import { campaignWith, contact } from "../world/samples";
import { areaPlaces, atlasOf, shortName, UNCHARTED } from "./atlas";
import { mapPage } from "./page";

const names = (places: readonly Contact[]): string[] => places.map(({ name }) => name);

// A parent alone does not decide the page: Clinic and Grey Keep name Weirholt yet stay on the
// region's page, while Inner Keep, with parentByGM, goes inside. Loop and Pool name each other,
// and Pool must still surface or both would be unreachable.
test("places stand on their region's page or inside the place they belong to", () => {
  const state = campaignWith(
    contact("LOC-001", "Weirholt", { role: "market town", region: "Vesk" }),
    contact("LOC-002", "Copper Inn", { region: "Vesk" }),
    contact("LOC-003", "Far Inn", { region: "Vesk", dir: "north of Weirholt" }),
    contact("LOC-004", "Clinic", { parent: "Weirholt", dir: "west of Weirholt" }),
    contact("LOC-005", "Grey Keep", { parent: "Weirholt" }),
    contact("LOC-006", "Inner Keep", { parent: "the Weirholt", parentByGM: true }),
    contact("LOC-007", "Weirholt — north gate", { parent: "Weirholt" }),
    contact("LOC-008", "Loop", { parent: "Pool" }),
    contact("LOC-009", "Pool", { parent: "Loop" }),
  );
  // An empty string is a choice of its own; leaving `inside` out would let the party's position
  // decide.
  const vesk = mapPage(state, { inside: "" });
  expect(names(vesk.places)).toEqual(["Weirholt", "Far Inn", "Clinic", "Grey Keep", "Pool"]);
  const town = mapPage(state, { inside: "LOC-001" });
  expect(names(town.places)).toEqual(["Copper Inn", "Inner Keep", "Weirholt — north gate"]);
  expect([town.ground, town.region]).toEqual(["town", "Vesk"]);
  expect(shortName(town.places[2]!, town.open)).toBe("north gate");
  expect(names(areaPlaces(atlasOf(state)))).toEqual(["Weirholt", "Pool"]);
});

test("a place without a region joins the only one, or the uncharted lands", () => {
  const state = campaignWith(
    contact("LOC-001", "Mill", { region: "Vesk" }),
    contact("LOC-002", "Ford"),
  );
  expect(atlasOf(state).regions).toEqual(["Vesk"]);
  // The same state object is changed and asked again, so an atlas remembered by object identity
  // alone would fail here.
  state.story.contacts.push(contact("LOC-003", "Reef", { region: "Coast" }));
  expect(atlasOf(state).regions).toEqual(["Vesk", UNCHARTED, "Coast"]);
});

test.each([
  ["Saltmere, The Lantern Coast", "", "town"],
  ["Saltmere", "harbor town of the Lantern Coast", "town"],
  ["Lantern Coast", "", "cave"],
  ["Saltmere Mine", "a mine on the Lantern Coast", "cave"],
])("inside %s, %s, the ground is a %s", (name, role, ground) => {
  const state = campaignWith(
    contact("LOC-001", name, { role, region: "The Lantern Coast" }),
    contact("LOC-002", "Pump", { parent: name }),
  );
  expect(mapPage(state, { inside: "LOC-001" }).ground).toBe(ground);
});

test("the land stays where it is while the party travels", () => {
  const state = campaignWith(
    contact("LOC-001", "Alder", { links: ["LOC-002"] }),
    contact("LOC-002", "Birch", { links: ["LOC-001"] }),
    contact("LOC-003", "Cedar", { dir: "north of Birch" }),
  );
  const at = (location: string) => {
    state.meta.location = location;
    return mapPage(state, {});
  };
  const [first, second] = [at("Alder"), at("Cedar")];
  expect([first.here?.name, second.here?.name]).toEqual(["Alder", "Cedar"]);
  // Only the party has moved, so a middle that followed it would shift these points.
  expect(second.positions).toEqual(first.positions);
  // Alder and Birch link to each other, but the sorted pair of ids is drawn once; Cedar's
  // direction makes no road.
  expect(first.roads).toHaveLength(1);
});

test("the first visit opens where the party stands, and people are counted where they are", () => {
  const state = campaignWith(
    contact("LOC-001", "Old Cut"),
    contact("LOC-002", "Old Cut — pump", { parent: "Old Cut" }),
    contact("NPC-001", "Ash", { at: "the old cut, by the pump" }),
    contact("NPC-002", "Birch", { at: "Cutter" }),
  );
  state.meta.location = "Old Cut — pump";
  const page = mapPage(state, {});
  expect([page.open?.name, page.here?.name, page.ground]).toEqual([
    "Old Cut",
    "Old Cut — pump",
    "cave",
  ]);
  expect(names(page.atlas.peopleAt(page.open!))).toEqual(["Ash"]);
});
