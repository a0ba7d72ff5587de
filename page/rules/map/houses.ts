/*
 * Fills a street plan with houses and then with trees, both by rejection: a spot is drawn at
 * random and dropped if it doesn't fit. Every choice comes from the draw that is passed in, so the
 * same plan, lots and draws give the same town. Houses thin out away from the centre, while trees
 * start about where the houses end.
 */
import type { Draw } from "../../basics/seeds";
import type { Point } from "./space";
import {
  beside,
  clearOf,
  type Footprint,
  ROAD,
  type StreetPlan,
  TOWN_HEIGHT,
  TOWN_WIDTH,
} from "./town";

type Color = readonly [red: number, green: number, blue: number];

export interface House extends Footprint {
  color: Color;
}

export interface Tree extends Point {
  radius: number;
  color: Color;
}

const HOUSE_TRIES = 900;
const MOST_HOUSES = 260;
const TREE_TRIES = 700;

/** 0 on the square and 1 where the fields begin. */
const outwards = ({ centre }: StreetPlan, { x, y }: Point): number =>
  Math.hypot((x - centre.x) / 330, (y - centre.y) / 210);

function roofColor(draw: Draw): Color {
  // A tone of 100 gives a reddish roof of 140, 62, 48 in about a third of the cases, else a
  // greyish 100, 90, 78.
  const tone = 70 + 50 * draw();
  return draw() < 0.35 ? [tone + 40, 0.62 * tone, 0.48 * tone] : [tone, 0.9 * tone, 0.78 * tone];
}

/**
 * Houses along the streets, thinner towards the fields. The number and the order of the draws
 * are part of the picture: another one would rebuild every town.
 */
export function housesOf(plan: StreetPlan, lots: readonly Footprint[], draw: Draw): House[] {
  const houses: House[] = [];
  // The lots come first, so no house covers them, and they count towards the limit too.
  const built: Footprint[] = [...lots];
  for (let index = 0; index < HOUSE_TRIES && built.length < MOST_HOUSES; index++) {
    const along = (draw() - 0.5) * 760;
    const size = { w: 10 + 9 * draw(), h: 7 + 5 * draw() };
    const side = draw() < 0.5 ? -1 : 1;
    const back = draw() < 0.75 ? 3 * draw() : 14 + 10 * draw();
    const offset = (ROAD + size.h / 2 + 2 + back) * side;
    const house = beside(plan, index % 3, along, offset, size);
    const far = outwards(plan, house);
    // At 0.6 of the way out, 45 of 100 houses are dropped. Beyond 1 the second draw isn't taken,
    // so swapping these tests would shift all later draws.
    if (far > 1 || draw() < 0.75 * far || !clearOf(house, plan, built)) continue;
    built.push(house);
    houses.push({ ...house, color: roofColor(draw) });
  }
  return houses;
}

export function treesOf(plan: StreetPlan, built: readonly Footprint[], draw: Draw): Tree[] {
  const trees: Tree[] = [];
  for (let index = 0; index < TREE_TRIES; index++) {
    const point = { x: TOWN_WIDTH * draw(), y: TOWN_HEIGHT * draw() };
    if (outwards(plan, point) < 0.95) continue;
    // Only buildings keep trees away; crowns may overlap one another.
    if (built.some(({ x, y }) => Math.hypot(x - point.x, y - point.y) < 14)) continue;
    if (plan.nearest(point).far < ROAD + 2) continue;
    const radius = 3 + 5 * draw();
    trees.push({ ...point, radius, color: [40 + 20 * draw(), 58 + 24 * draw(), 38 + 14 * draw()] });
  }
  return trees;
}
