/*
 * Checks the layout by what must hold for any set of places: room between them, a margin at the
 * edges, the same result for the same input, and the sides that their words tell. Exact
 * coordinates are expected only where symmetry fixes them, as for a single place in the middle.
 */
import { expect, test } from "vitest";
import { contact } from "../world/samples";
import { layout } from "./layout";
import { randomPlaces } from "./samples";
import { distance, HEIGHT, type Positions, WIDTH } from "./space";

/** The smallest distance between two places. */
function closest(positions: Positions): number {
  // Compares each pair once; fewer than two places give infinity, which passes any lower bound.
  const points = [...positions.values()];
  let least = Number.POSITIVE_INFINITY;
  for (const [index, one] of points.entries()) {
    for (const other of points.slice(index + 1)) least = Math.min(least, distance(one, other));
  }
  return least;
}

// The more places share the sheet, the smaller the gap that is asked for: 170 among five, 22 among
// five hundred.
test.each([
  [5, 170],
  [30, 80],
  [60, 65],
  [500, 22],
])("of %i places no two lie on top of each other", (count, least) => {
  for (const seed of [1, 2, 3]) {
    const positions = layout(randomPlaces(seed, count));
    expect(positions.size).toBe(count);
    expect(closest(positions)).toBeGreaterThan(least);
    for (const { x, y } of positions.values()) {
      expect(x).toBeGreaterThan(100);
      expect(x).toBeLessThan(WIDTH - 100);
      expect(y).toBeGreaterThan(100);
      expect(y).toBeLessThan(HEIGHT - 100);
    }
  }
});

test("sixty places that nothing ties together find room for each of them", () => {
  const places = Array.from({ length: 60 }, (_, index) => contact(`LOC-${index}`, `Hut ${index}`));
  expect(closest(layout(places))).toBeGreaterThan(65);
});

test("the same world is drawn the same twice", () => {
  const places = randomPlaces(7, 40);
  // The clone has equal fields but new objects, so a layout that hung on object identity or
  // unseeded chance would fail here.
  expect(layout(structuredClone(places))).toEqual(layout(places));
});

test("a place stands on the side that its words tell", () => {
  const sides = { north: [0, -1], south: [0, 1], east: [1, 0], west: [-1, 0] } as const;
  for (const [side, [right, down]] of Object.entries(sides)) {
    const positions = layout([
      contact("LOC-001", "Mill"),
      contact("LOC-002", "Hut", { dir: `${side} of the mill` }),
    ]);
    // Relies on the positions coming out in the order in which the places went in.
    const [mill, hut] = [...positions.values()];
    const [dx, dy] = [hut!.x - mill!.x, hut!.y - mill!.y];
    // Projects the offset onto the told side: for north, a hut 250 above the mill has dy -250, and
    // times -1 that is 250. The next check limits the drift across that line.
    expect(dx * right + dy * down).toBeGreaterThan(200);
    expect(Math.abs(right ? dy : dx)).toBeLessThan(30);
    // The pair is centred as a whole, so neither place has to stand in the middle itself.
    expect([(hut!.x + mill!.x) / 2, (hut!.y + mill!.y) / 2]).toEqual([
      expect.closeTo(800),
      expect.closeTo(500),
    ]);
  }
});

test("what is told from a well that nobody recorded stands on that side of the middle", () => {
  const bakery = contact("LOC-001", "The bakery, north of the well");
  const inn = contact("LOC-002", "Inn", { links: ["LOC-003"] });
  const mill = contact("LOC-003", "Mill", { links: ["LOC-001"] });
  const alone = layout([bakery]).get(bakery.id)!;
  expect([alone.x > 700 && alone.x < 900, alone.y < 400]).toEqual([true, true]);
  // The inn tells no direction and is tied to the bakery only through the mill, yet it must end up
  // well south of it.
  const positions = layout([{ ...bakery, links: ["LOC-003"] }, inn, mill]);
  expect(positions.get(inn.id)!.y - positions.get(bakery.id)!.y).toBeGreaterThan(150);
});

// Covers two places told by each other, one told by itself, and one with an unknown anchor and an
// unknown link.
test("nothing loops over places that are told by one another, or by nobody known", () => {
  const positions = layout([
    contact("LOC-001", "Alder", { dir: "north of Birch" }),
    contact("LOC-002", "Birch", { dir: "south of Alder" }),
    contact("LOC-003", "Cedar", { dir: "east of Cedar" }),
    contact("LOC-004", "Elm", { dir: "west of the moon", parent: "Cedar", links: ["LOC-9"] }),
  ]);
  expect(closest(positions)).toBeGreaterThan(170);
  expect(layout([])).toEqual(new Map());
  expect([...layout([contact("LOC-001", "Mill")]).values()]).toEqual([{ x: 800, y: 500 }]);
});
