/** World units: every page of the map is so wide and so high. */
export const WIDTH = 1600;
export const HEIGHT = 1000;

export interface Point {
  x: number;
  y: number;
}

/** Where the places of one page stand, by their ids. */
export type Positions = Map<string, Point>;

export const distance = (one: Point, other: Point): number =>
  Math.hypot(one.x - other.x, one.y - other.y);

/** Room in which no two points stand closer than the gap. */
export interface Space {
  isFree(point: Point): boolean;
  take(point: Point): void;
  nearestFree(point: Point): Point;
}

/** The page is wider than high, so a crowd had better spread sideways. */
const FLAT = 1.6;
const away = (one: Point, other: Point): number =>
  Math.hypot(one.x - other.x, FLAT * (one.y - other.y));

/** The two points that are so far from both; none when these stand too far apart. */
function crossings(one: Point, other: Point, radius: number): Point[] {
  const apart = distance(one, other);
  if (!apart || apart > 2 * radius) return [];
  const side = Math.sqrt(radius ** 2 - (apart / 2) ** 2) / apart;
  const [dx, dy] = [other.x - one.x, other.y - one.y];
  const middle = { x: one.x + dx / 2, y: one.y + dy / 2 };
  return [side, -side].map((way) => ({ x: middle.x - dy * way, y: middle.y + dx * way }));
}

export function space(gap: number): Space {
  const taken: Point[] = [];
  /** The taken points by squares as wide as the gap: only the nine around a point can be near. */
  const squares = new Map<number, Point[]>();
  /** Free points in the corners between two taken ones: the nearest free point is one of them. */
  let corners: Point[] = [];
  const reach = gap * 1.001;
  const square = ({ x, y }: Point, right = 0, down = 0): number =>
    (Math.floor(x / gap) + right) * 65_536 + Math.floor(y / gap) + down;

  const isFree = (point: Point): boolean => {
    for (let right = -1; right <= 1; right++) {
      for (let down = -1; down <= 1; down++) {
        const near = squares.get(square(point, right, down));
        if (near?.some((one) => distance(one, point) <= gap)) return false;
      }
    }
    return true;
  };

  const take = (point: Point): void => {
    const corner = taken.flatMap((one) => crossings(one, point, reach));
    taken.push(point);
    const name = square(point);
    const others = squares.get(name);
    if (others) others.push(point);
    else squares.set(name, [point]);
    corners = [
      ...corners.filter((one) => distance(one, point) > gap),
      ...corner.filter((one) => isFree(one)),
    ];
  };

  const nearestFree = (point: Point): Point => {
    let found = point;
    let least = isFree(point) ? 0 : Number.POSITIVE_INFINITY;
    const consider = (one: Point, needsRoom: boolean): void => {
      const far = away(one, point);
      if (far >= least || (needsRoom && !isFree(one))) return;
      found = one;
      least = far;
    };
    for (const corner of corners) consider(corner, false);
    for (const one of taken) {
      const far = distance(one, point);
      const [dx, dy] = far ? [(point.x - one.x) / far, (point.y - one.y) / far] : [1, 0];
      consider({ x: one.x + dx * reach, y: one.y + dy * reach }, true);
    }
    return found;
  };

  return { isFree, take, nearestFree };
}
