/*
 * Pins how a direction is read from a place: which phrases give an angle and an anchor, which
 * words merely contain a compass word, and which of the place's texts is asked first.
 */
import { expect, test } from "vitest";
import { contact } from "../world/samples";
import { directionOf } from "./directions";

// A phrase with "of" or "from" beats an earlier lone compass word, so "The mill north, then west
// of the weir" gives 180. "north east" with a space isn't one word, hence 0 from "east of the
// mill".
test.each([
  ["north of the mill", -90, "mill"],
  ["just east of Zizuziru, past the weir", 0, "Zizuziru"],
  ["South-West from Old Road. It is dark", 135, "Old Road"],
  ["north-east of", -45, ""],
  ["northeastern", -45, ""],
  ["North-Eastern Gate", -45, ""],
  ["north east of the mill", 0, "mill"],
  ["west of the old road, past the mill", 180, "old road"],
  ["northwards", -90, ""],
  ["The mill north, then west of the weir", 180, "weir"],
])("%j lies at %i° of %j", (dir, angle, anchor) => {
  expect(directionOf(contact("LOC-001", "Hut", { dir }))).toEqual({ angle, anchor });
});

test.each(["Westgate", "the least of them", "a northerner", "Norther", "southpaw's den", ""])(
  "%j tells no direction",
  (dir) => {
    expect(directionOf(contact("LOC-001", "Hut", { dir }))).toBeUndefined();
  },
);

test("a place's own word comes before its name, and its name before its first four facts", () => {
  const facts = ["Stone", "South of the ford", "Old", "Dry", "East of the inn"];
  const place = contact("LOC-001", "West Hut", {
    dir: "north",
    facts: facts.map((t) => ({ t, src: "gm", day: 1 })),
  });
  expect(directionOf(place)?.angle).toBe(-90);
  expect(directionOf({ ...place, dir: "" })?.angle).toBe(180);
  expect(directionOf({ ...place, dir: "", name: "Hut" })).toEqual({ angle: 90, anchor: "ford" });
  // With the second fact neutral, only the fifth still tells a direction, and that one is beyond
  // the four that are read.
  const fifth = place.facts.map((fact, index) => (index === 1 ? { ...fact, t: "Wet" } : fact));
  expect(directionOf({ ...place, dir: "", name: "Hut", facts: fifth })).toBeUndefined();
});
