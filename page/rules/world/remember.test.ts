/*
 * Checks what remember writes into the contacts and which lines it gives back, mostly in a
 * campaign whose one contact is the unexplored Manor. Entries go in through tell, and the records
 * are then looked up by name, so that both the lines and the stored fields are compared. The last
 * test goes through applyUpdate instead, where the order of the parts of an update matters.
 */
import { beforeEach, describe, expect, test } from "vitest";
import type { CampaignState, Contact } from "../../campaign/record";
import { hero } from "../heroes/model";
import { partyOf } from "../party/samples";
import "../update";
import { applyUpdate } from "../update/apply";
import ".";
import { find } from "./contacts";
import { remember } from "./remember";
import { campaignWith, contact, factsOf } from "./samples";

let state: CampaignState;
// remember changes the campaign in place, so every test needs its own.
beforeEach(() => {
  state = campaignWith(contact("LOC-001", "Manor", { mapStatus: "unexplored" }));
});

/**
 * Reads state when it is called, so a test may put another campaign there first, as the one about
 * companions does.
 */
const tell = (...entries: unknown[]): string[] => remember(state, entries);
const person = (name: string): Contact => find(state, name, "person")!;
const place = (name: string): Contact => find(state, name, "place")!;

// Five entries give four lines: the last finds a known Mill and brings neither a fact nor a new
// map status. Its region is passed over because Hollow was told before. The gate that is told
// twice counts once.
test("who and what is new is told in a line each", () => {
  expect(
    tell(
      { person: "Mira Holt", place: "Mill", facts: "Has a limp" },
      { place: "The Manor", status: "Cleared", facts: ["Iron gate", "Two floors", "iron gate"] },
      { name: "Mill", region: "Hollow" },
      { name: "Ash", kind: "person" },
      { place: "Mill", region: "Elsewhere", in: "Hollow", dir: "east of the Manor" },
    ),
  ).toEqual([
    "Remembered Mira Holt (new person) — 1 fact",
    "Remembered Manor — 2 facts — now Cleared",
    "Remembered Mill (new place)",
    "Remembered Ash (new person)",
  ]);
  // The first region told also fills an empty role, hence Hollow in both.
  expect(place("Mill")).toMatchObject({
    id: "LOC-002",
    mapStatus: "unexplored",
    region: "Hollow",
    role: "Hollow",
    parent: "Hollow",
    parentByGM: true,
    dir: "east of the Manor",
  });
});

// A gender without a place makes Bex a person. A record inside person is spread over the entry, so
// Odo's role and g are read as if they stood beside his name.
test("careless entries make no landmark of a person", () => {
  expect(
    tell({ name: "Bex", gender: "female" }, { person: { name: "Odo", role: "guard", g: "m" } }),
  ).toEqual(["Remembered Bex (new person)", "Remembered Odo (new person)"]);
  expect(person("Odo")).toMatchObject({ role: "guard", g: "m" });
});

// Being in the Drowned Bell is neither being at the Quay, which the location names only as a
// landmark, nor at a place called just Bell.
test("who is there has explored a place that is new on record", () => {
  state.meta.location = "The Drowned Bell, Dunmere, below the Quay";
  tell({ place: "Drowned Bell" }, { place: "Quay" }, { place: "Bell" });
  expect(["Drowned Bell", "Quay", "Bell"].map((name) => place(name).mapStatus)).toEqual([
    "visited",
    "unexplored",
    "unexplored",
  ]);
});

test("a region that the app only assumed takes the name that the Game Master gives it", () => {
  const { setting } = state.campaign;
  Object.assign(state.campaign, { setting: { ...(setting || {}), town: "Saltmouth" } });
  state.story.contacts = [
    contact("LOC-001", "Saltmouth", { region: "Saltmouth" }),
    contact("LOC-002", "Cove", { region: "Saltmouth" }),
    contact("LOC-003", "Fort", { region: "Hills" }),
  ];
  // Cove is not the town, so its new region is its own affair. Told of Saltmouth itself, every
  // place whose region is still Saltmouth follows, which is why Cove is first put back; Hills was
  // no assumption and stays.
  const regions = (): unknown[] => state.story.contacts.map(({ region }) => region);
  tell({ place: "Cove", region: "Far Isles" });
  expect(regions()).toEqual(["Saltmouth", "Far Isles", "Hills"]);
  state.story.contacts[1]!.region = "Saltmouth";
  tell({ place: "Saltmouth", region: "Salt Coast" }, { place: "Fort", region: "Salt Coast" });
  expect(regions()).toEqual(["Salt Coast", "Salt Coast", "Hills"]);
});

test("a place called 竜 is found again and its facts are kept", () => {
  tell({ place: "竜", facts: ["門は鉄でできている"] });
  expect(tell({ place: "竜", facts: ["屋根は赤い"] })).toEqual(["Remembered 竜 — 1 fact"]);
  expect(factsOf(place("竜"))).toEqual(["門は鉄でできている", "屋根は赤い"]);
});

test("a record is also known by its id, as the Game Master reads it", () => {
  state.story.contacts[0]!.mergedIds = ["LOC-007"];
  tell({ place: "LOC-001", facts: ["Iron gate"] }, { place: "loc-007", facts: ["Two floors"] });
  expect(factsOf(place("Manor"))).toEqual(["Iron gate", "Two floors"]);
  // An id that no record has leaves one new place for both entries, beside the Manor.
  tell({ place: "LOC-099", facts: ["Red roof"] }, { place: "LOC-099", facts: ["Green door"] });
  expect(state.story.contacts).toHaveLength(2);
});

// A text is kept when it is over two characters longer than the map status found in it: "Cleared"
// has 7, not more than 7 + 2, and is dropped; "cleared, bodies burned" has 22 and stays. "Quiet"
// tells of no map status, so the text stays and the map is left alone. A note goes before either.
test.each([
  ["Cleared", "", "cleared"],
  ["cleared, bodies burned", "cleared, bodies burned", "cleared"],
  ["Quiet", "Quiet", "unexplored"],
])("the status %j leaves the text %j and the map status %j", (status, text, mapStatus) => {
  tell({ place: "Manor", status });
  expect(place("Manor")).toMatchObject({ status: text, mapStatus });
  tell({ place: "Manor", status, note: "Sold" });
  expect(place("Manor").status).toBe("Sold");
});

test("facts that an entry replaces are forgotten before its own are added", () => {
  tell({ place: "Manor", facts: ["The gate is shut", "The roof leaks"] });
  const replaces = ["gate is shut", "roof leaks"];
  expect(tell({ place: "Manor", replaces })).toEqual(["Manor: 2 outdated facts removed"]);
  // Both old facts are gone by now, so nothing is reported as removed. If forgetting came after
  // adding, it would take the new fact away too.
  expect(tell({ place: "Manor", facts: "Roof leaks", replaces })).toHaveLength(1);
  expect(factsOf(place("Manor"))).toEqual(["Roof leaks"]);
});

describe("people", () => {
  test("are counted once a day", () => {
    for (const day of [4, 4, 5]) {
      state.meta.day = day;
      tell({ person: "Ash" });
    }
    expect(person("Ash")).toMatchObject({ seen: 2, lastSeen: { day: 5, time: "9:15 a.m." } });
  });

  // Of the values that count as true in JavaScript, only the text "false" is read as a no; "no" is
  // not. The second call sends the same value against the opposite choice of the player.
  test.each([
    ["false", false],
    [0, false],
    ["no", true],
    [true, true],
  ])("told as regular %j are so: %s, but the player's choice stands", (regular, expected) => {
    tell({ person: "Ash", regular });
    expect(person("Ash").regular).toBe(expected);
    Object.assign(person("Ash"), { regular: !expected, regularByPlayer: true });
    tell({ person: "Ash", regular });
    expect(person("Ash").regular).toBe(!expected);
  });

  test("keep role and services, and move", () => {
    tell({ person: "Ash", role: "Smith", gender: "Female", where: "Manor", offers: "Nails" });
    // Role and services keep what was told first, and a gender other than f or m is ignored. "the
    // manor" has the same key as "Manor", so the wording stays; the note does become the status.
    tell({ person: "Ash", role: "Spy", g: "x", at: "the manor", services: "Lies", note: "Hurt" });
    const ash = { role: "Smith", g: "f", at: "Manor", services: "Nails", status: "Hurt" };
    expect(person("Ash")).toMatchObject(ash);
  });
});

test("a companion who was known before is told of on", () => {
  state = partyOf("Bram", "Mira Holt", "Rex");
  for (const id of ["H-002", "H-003"]) hero(state, id)!.companion = true;
  state.story.contacts = [contact("NPC-001", "Mira Holt")];
  // Mira has a contact from before and goes on learning. Rex has only a sheet, so his entry is
  // dropped without a line.
  expect(tell({ person: "Mira Holt", facts: "Has a brother" }, { person: "Rex" })).toEqual([
    "Remembered Mira Holt — 1 fact",
  ]);
});

test("what can't be used is passed over", () => {
  const facts = Array.from({ length: 11 }, (_, index) => `Thing number ${index}`);
  const more = Array.from({ length: 14 }, (_, index) => ({ place: `Hut ${index}` }));
  // The limit of 16 entries is applied before the useless ones are dropped: of 17, the last hut is
  // cut off, and 16 less the text, the hero and the nameless entry leaves 13.
  expect(tell("words", { person: "Bram", facts: "A hero" }, { facts }, ...more)).toHaveLength(13);
  expect(remember(state, { place: "Manor", facts })).toEqual(["Remembered Manor — 10 facts"]);
  expect(remember(state, null)).toEqual([]);
});

test.each([0, "", " ", true, [], {}, [null, { t: "x" }], 1e9])(
  "a field that is %j spoils nothing",
  (value) => {
    const fields = ["name", "role", "at", "regular", "offers", "in", "region", "status", "facts"];
    const entry = Object.fromEntries(fields.map((field) => [field, value]));
    tell({ ...entry, person: "Ash", replaces: value }, { ...entry, place: "Mill" }, entry);
    tell({ person: value, place: value }, { place: "Mill", facts: "Red roof" });
    // Not compared as a whole list, since the odd value was also offered as a fact.
    expect(factsOf(place("Mill"))).toContain("Red roof");
  },
);

test("an update notes where the party is, then what it learned there", () => {
  const lines = applyUpdate(state, {
    remember: { place: "Old mill", facts: ["Red <b>roof</b>"], in: "<i>" },
    meta: { location: "Old mill, yard" },
  });
  // The location is applied first and puts the mill on the map, so the memory finds it there and
  // doesn't call it new.
  expect(lines.map(({ text }) => text.text)).toEqual([
    "Campaign location updated",
    "New place on the map: <b>Old mill</b>",
    "Remembered Old mill — 1 fact",
  ]);
  expect(applyUpdate(state, { remember: [{ place: "<i>Hut" }] })).toMatchObject([
    { text: { text: "Remembered &lt;i&gt;Hut (new place)" } },
  ]);
});
