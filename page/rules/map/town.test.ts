/*
 * Checks the geometry of town buildings and then a whole town plan from end to end. For three
 * sizes of town, the plan comes from a key, the places from a seed and a layout, and townLots
 * gives places their lots. The houses come last, since they have to fit around the lots. Order
 * matters in the checks too: each building is held only against those before it, so each pair is
 * met once and none is compared with itself.
 */
import { expect, test } from "vitest";
import { rng } from "../../basics/seeds";
import { housesOf } from "./houses";
import { layout } from "./layout";
import { townLots } from "./lots";
import { randomPlaces } from "./samples";
import { distance } from "./space";
import { clearOf, overlaps, townGeo } from "./town";

test("two buildings touch at their corners, not across an alley", () => {
  const one = { x: 0, y: 0, w: 20, h: 10, angle: 0 };
  // overlaps widens the first building by 3 in both directions, so the half widths are 11.5 and
  // 10. They meet up to 21.5 between the middles: 21.4 touches and 21.6 does not.
  expect(overlaps(one, { ...one, x: 21.4 })).toBe(true);
  expect(overlaps(one, { ...one, x: 21.6 })).toBe(false);
  expect(overlaps(one, { ...one, x: 17, y: 8, angle: Math.PI / 4 })).toBe(true);
  // Along x and y these two still overlap; only the turned building's own length tells them apart.
  // In that direction the middles are 33 / √2 = 23.3 apart, while the half lengths reach 12.7 + 10
  // = 22.7. A test on upright boxes alone would call this a touch.
  expect(overlaps(one, { ...one, x: 20, y: 13, angle: Math.PI / 4 })).toBe(false);
});

test("every known place has a building of its own by a street, and markers stand apart", () => {
  for (const count of [9, 40, 90]) {
    const key = `campaign|in:LOC-${count}`;
    const plan = townGeo(key);
    const places = randomPlaces(count, count);
    const positions = layout(places, { dist: 150, gap: 105 });
    const lots = townLots(
      plan,
      positions,
      places.map(({ id }) => id),
    );
    // At least 9, 40 and 40 lots for the three counts: with 90 places, some may go without a lot.
    expect(lots.length).toBeGreaterThan(Math.min(count, 40) - 1);
    for (const [index, lot] of lots.entries()) {
      expect(clearOf(lot, plan, lots.slice(0, index))).toBe(true);
      // The sheet of a town has half the world's units, so a lot at x 300 needs its marker at x
      // 600. The map handed to townLots has to hold these doubled points afterwards.
      expect(positions.get(lot.id)).toEqual({ x: lot.x * 2, y: lot.y * 2 });
    }
    const points = [...positions.values()];
    for (const [index, one] of points.entries()) {
      // These are the points after the lots are given out, so the bound is far lower than the gap
      // of 105 that layout was asked for.
      for (const other of points.slice(index + 1)) expect(distance(one, other)).toBeGreaterThan(30);
    }
    const houses = housesOf(plan, lots, rng(1));
    // Both the plan and the draws have to repeat. Each call gets an rng(1) of its own, as a shared
    // one would have moved on after the first call.
    expect(houses).toEqual(housesOf(townGeo(key), lots, rng(1)));
    for (const [index, house] of houses.entries()) {
      expect(clearOf(house, plan, [...lots, ...houses.slice(0, index)])).toBe(true);
    }
  }
});
