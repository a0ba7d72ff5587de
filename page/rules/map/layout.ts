import { rng, seedOf } from "../../basics/seeds";
import type { Contact } from "../../campaign/record";
import { key } from "../world/wording";
import { type Direction, directionOf, nameAlone } from "./directions";
import { HEIGHT, type Point, type Positions, type Space, space, WIDTH } from "./space";

export interface LayoutOptions {
  /** How far a place stands from the one it is told by. */
  dist?: number;
  /** What no two places come closer than, before the page is fitted. */
  gap?: number;
  /** The name of the place in the middle. */
  home?: string;
}

/** A place as the layout knows it: its names are made into keys once. */
interface Spot {
  place: Contact;
  name: string;
  direction: Direction | undefined;
  /** The first place of the page that the direction names. */
  anchor: Spot | undefined;
  position?: Point;
}

const TRIES = 60;
const MOST_WIDTH = 1340;
const MOST_HEIGHT = 760;

/** Names match when one holds the other; an empty one matches nothing. */
export const isNamed = (one: string, other: string): boolean =>
  !!one && !!other && (one.includes(other) || other.includes(one));

function spotsOf(page: readonly Contact[]): Spot[] {
  const spots = page.map((place): Spot => {
    return {
      place,
      name: key(nameAlone(place.name)),
      direction: directionOf(place),
      anchor: undefined,
    };
  });
  for (const spot of spots) spot.anchor = spotNamed(spots, spot.direction?.anchor);
  return spots;
}

function spotNamed(
  spots: readonly Spot[],
  name: string | undefined,
  isPlaced = false,
): Spot | undefined {
  const wanted = name && key(name);
  if (!wanted) return undefined;
  return spots.find((spot) => (!isPlaced || spot.position) && isNamed(spot.name, wanted));
}

const numberOf = ({ id }: Contact): number => Number(/\d+/.exec(id)?.[0] ?? 0);

function bySeen({ place: one }: Spot, { place: other }: Spot): number {
  return (one.firstSeen?.day ?? 0) - (other.firstSeen?.day ?? 0) || numberOf(one) - numberOf(other);
}

/** The place that most others are told by. */
function mostNamed(spots: readonly Spot[]): Spot {
  const names = new Map<Spot, number>();
  for (const spot of spots) {
    const { anchor } = spot;
    if (anchor && anchor !== spot) names.set(anchor, (names.get(anchor) ?? 0) + 1);
  }
  return spots.reduce((best, one) => ((names.get(one) ?? 0) > (names.get(best) ?? 0) ? one : best));
}

/** Told from something that has no place of its own, such as a well: that stands in the middle. */
const isLost = ({ direction, anchor }: Spot): boolean => !!direction?.anchor && !anchor;

/** The home first, and every other place after the one that its direction names. */
function placingOrder(spots: readonly Spot[], home: Spot): Spot[] {
  const remaining = spots.filter((spot) => spot !== home);
  const order = new Set([home]);
  while (remaining.length) {
    const next = remaining.findIndex(
      (spot) => !spot.anchor || spot.anchor === spot || order.has(spot.anchor),
    );
    // Places that are told by one another in a circle: somebody has to begin.
    order.add(remaining.splice(Math.max(next, 0), 1)[0]!);
  }
  return [...order];
}

/** The placed place that a new one is measured from; none for the middle of the page. */
function reference(page: readonly Spot[], spot: Spot): Spot | undefined {
  const { place, direction } = spot;
  const told = spotNamed(page, direction?.anchor, true);
  if (told || isLost(spot)) return told;
  for (const id of place.links ?? []) {
    const linked = page.find((one) => one.position && one.place.id === id);
    if (linked) return linked;
  }
  return spotNamed(page, place.parent, true);
}

const turned = ({ x, y }: Point, degrees: number, far: number): Point => {
  const angle = (degrees * Math.PI) / 180;
  return { x: x + Math.cos(angle) * far, y: y + Math.sin(angle) * far * 0.85 };
};

/** One step further to each side in turn: 0, 7, -7, 14, -14 … */
const swing = (count: number): number => 7 * Math.ceil(count / 2) * (count % 2 ? 1 : -1);

function positionOf(spot: Spot, from: Point, index: number, dist: number, room: Space): Point {
  const { place, direction } = spot;
  const draw = rng(seedOf(place.id + place.name));
  const base = direction?.angle ?? (index * 137.5 + 40 * draw()) % 360;
  for (let count = 0; count < TRIES; count++) {
    const angle = base + (direction ? swing(count) : 23 * count) + (draw() - 0.5) * 12;
    const point = turned(from, angle, dist + 60 * Math.floor(count / 8) + 30 * draw());
    if (room.isFree(point)) return point;
  }
  return room.nearestFree(turned(from, base, dist));
}

/**
 * Where the places of a page stand, as their own words, the party's ways and the order of their
 * finding tell it. The same memory always gives the same page.
 */
export function layout(page: readonly Contact[], options: LayoutOptions = {}): Positions {
  const { dist = 250, gap = 175, home: homeName } = options;
  const spots = spotsOf(page);
  if (!spots.length) return new Map();
  const bySeenFirst = [...spots].sort(bySeen);
  const known = bySeenFirst.filter((spot) => !isLost(spot));
  const home = spotNamed(spots, homeName) ?? mostNamed(known.length ? known : bySeenFirst);
  const middle = { x: WIDTH / 2, y: HEIGHT / 2 };
  const isAround = isLost(home);
  const room = space(gap);
  for (const [index, spot] of placingOrder(bySeenFirst, home).entries()) {
    const from = isAround && isLost(spot) ? middle : (reference(spots, spot) ?? home).position;
    spot.position = from ? positionOf(spot, from, index, dist, room) : middle;
    room.take(spot.position);
  }
  return fitted(spots, isAround);
}

/**
 * Brings the whole page into the middle, and shrinks it evenly when it is too large. Places that
 * lie around the middle keep their side of it.
 */
function fitted(spots: readonly Spot[], isAround: boolean): Positions {
  const points = spots.map(({ position }) => position!);
  const xs = points.flatMap(({ x }) => (isAround ? [x, WIDTH - x] : x));
  const ys = points.flatMap(({ y }) => (isAround ? [y, HEIGHT - y] : y));
  const [left, right, top, bottom] = [
    Math.min(...xs),
    Math.max(...xs),
    Math.min(...ys),
    Math.max(...ys),
  ];
  const factor = Math.min(
    1,
    MOST_WIDTH / Math.max(1, right - left),
    MOST_HEIGHT / Math.max(1, bottom - top),
  );
  const placed = ({ x, y }: Point): Point => ({
    x: WIDTH / 2 + (x - (left + right) / 2) * factor,
    y: HEIGHT / 2 + (y - (top + bottom) / 2) * factor,
  });
  return new Map(spots.map(({ place }, index) => [place.id, placed(points[index]!)]));
}
