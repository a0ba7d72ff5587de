import { rng, seedOf } from "../../basics/seeds";
import type { Point } from "./space";

/** Towns are planned on a sheet of half the world's units. */
export const TOWN_WIDTH = 800;
export const TOWN_HEIGHT = 500;
/** Half a street's width. */
export const ROAD = 7.5;

export interface StreetPoint extends Point {
  street: number;
  /** How far along the street, from the square. */
  along: number;
}

export interface StreetPlan {
  centre: Point;
  streets: readonly ((along: number) => Point)[];
  points: readonly StreetPoint[];
  nearest(point: Point): { at: StreetPoint; far: number };
  angleAt(street: number, along: number): number;
  /** The half axes of the market square. */
  square: { x: number; y: number };
}

/** A building from above: its width lies along the angle. */
export interface Footprint extends Point {
  w: number;
  h: number;
  angle: number;
}

const STREET_END = 420;
const SQUARE = { x: 34, y: 26 };

function street(centre: Point, heading: number, phase: number): (along: number) => Point {
  const [cos, sin] = [Math.cos(heading), Math.sin(heading)];
  return (along) => {
    const wave = 18 * Math.sin(along / 60 + phase);
    return {
      x: centre.x + cos * along - sin * wave,
      y: centre.y + 0.8 * sin * along + cos * wave,
    };
  };
}

/** Three winding streets through a market square: the same ones for the same town. */
export function townGeo(key: string): StreetPlan {
  const draw = rng(seedOf(`${key}|streets`));
  const centre = {
    x: TOWN_WIDTH / 2 + (draw() - 0.5) * 60,
    y: TOWN_HEIGHT / 2 + (draw() - 0.5) * 40,
  };
  const streets = [0, 1, 2].map((index) => {
    const heading = ((60 * index + 50 * draw()) * Math.PI) / 180;
    return street(centre, heading, 6 * draw());
  });
  const points = streets.flatMap((pointAt, index) => {
    const steps = Array.from({ length: STREET_END / 2 + 1 }, (_, step) => 4 * step - STREET_END);
    return steps.map((along): StreetPoint => ({ ...pointAt(along), street: index, along }));
  });
  const nearest = ({ x, y }: Point): { at: StreetPoint; far: number } => {
    let at = points[0]!;
    let least = Number.POSITIVE_INFINITY;
    for (const point of points) {
      const far = (point.x - x) ** 2 + (point.y - y) ** 2;
      if (far < least) [at, least] = [point, far];
    }
    return { at, far: Math.sqrt(least) };
  };
  const angleAt = (index: number, along: number): number => {
    const [from, to] = [streets[index]!(along - 2), streets[index]!(along + 2)];
    return Math.atan2(to.y - from.y, to.x - from.x);
  };
  return { centre, streets, points, nearest, angleAt, square: SQUARE };
}

export function corners({ x, y, w, h, angle }: Footprint): Point[] {
  const [cos, sin] = [Math.cos(angle), Math.sin(angle)];
  return [
    [-1, -1],
    [1, -1],
    [1, 1],
    [-1, 1],
  ].map(([right = 0, down = 0]) => ({
    x: x + (cos * right * w - sin * down * h) / 2,
    y: y + (sin * right * w + cos * down * h) / 2,
  }));
}

/** How far the points reach along a direction. */
function reach(points: readonly Point[], angle: number): [least: number, most: number] {
  const along = points.map(({ x, y }) => x * Math.cos(angle) + y * Math.sin(angle));
  return [Math.min(...along), Math.max(...along)];
}

/** Whether two buildings touch, with an alley left around the first. */
export function overlaps(one: Footprint, other: Footprint): boolean {
  const [mine, theirs] = [corners({ ...one, w: one.w + 3, h: one.h + 3 }), corners(other)];
  const sides = [one.angle, one.angle + Math.PI / 2, other.angle, other.angle + Math.PI / 2];
  return sides.every((angle) => {
    const [from, to] = reach(mine, angle);
    const [otherFrom, otherTo] = reach(theirs, angle);
    return to >= otherFrom && otherTo >= from;
  });
}

const MARGIN = 8;

function isOnSquare({ centre, square }: StreetPlan, { x, y }: Point): boolean {
  return ((x - centre.x) / (square.x + 6)) ** 2 + ((y - centre.y) / (square.y + 6)) ** 2 <= 1;
}

/** Whether a building may stand there: off the streets and the square, and touching no other. */
export function clearOf(
  building: Footprint,
  plan: StreetPlan,
  built: readonly Footprint[],
): boolean {
  const { x, y, w } = building;
  if (x <= MARGIN || x >= TOWN_WIDTH - MARGIN || y <= MARGIN || y >= TOWN_HEIGHT - MARGIN) {
    return false;
  }
  const isOpen = (point: Point): boolean =>
    plan.nearest(point).far > ROAD + 1.5 && !isOnSquare(plan, point);
  // Buildings further apart than both are long can't touch: the exact test is dear.
  const isNear = (other: Footprint): boolean =>
    Math.hypot(other.x - x, other.y - y) < w + other.w + 6;
  return (
    !built.some((other) => isNear(other) && overlaps(building, other)) &&
    [...corners(building), building].every(isOpen)
  );
}

/** The building beside a street, so far from its middle and on that side of it. */
export function beside(
  plan: StreetPlan,
  index: number,
  along: number,
  offset: number,
  size: Pick<Footprint, "w" | "h">,
): Footprint {
  const { x, y } = plan.streets[index]!(along);
  const angle = plan.angleAt(index, along);
  return { x: x - Math.sin(angle) * offset, y: y + Math.cos(angle) * offset, ...size, angle };
}
