import { type Point, type Positions, space } from "./space";
import { beside, clearOf, type Footprint, ROAD, type StreetPlan } from "./town";

/** The building of a place that the party knows. */
export interface Lot extends Footprint {
  id: string;
}

const STEPS = 40;
const FURTHEST = 400;
const SIZE = { w: 26, h: 18 };
const OFFSET = ROAD + SIZE.h / 2 + 3;
/** World units between markers whose places found no building. */
const ROOM = 44;

/** The building nearest to the wanted point: across the street, else further along it. */
function lotFor(
  id: string,
  wanted: Point,
  plan: StreetPlan,
  lots: readonly Lot[],
): Lot | undefined {
  const { street, along } = plan.nearest(wanted).at;
  for (let step = 0; step < STEPS; step++) {
    const there = along + 14 * Math.ceil(step / 2) * (step % 2 ? 1 : -1);
    if (Math.abs(there) > FURTHEST) continue;
    const middle = plan.streets[street]!(there);
    const angle = plan.angleAt(street, there);
    const across =
      (wanted.y - middle.y) * Math.cos(angle) - (wanted.x - middle.x) * Math.sin(angle);
    for (const side of across >= 0 ? [1, -1] : [-1, 1]) {
      const lot = { ...beside(plan, street, there, OFFSET * side, SIZE), id };
      if (clearOf(lot, plan, lots)) return lot;
    }
  }
  return undefined;
}

/** Gives each known place a building by a street, and stands it there. */
export function townLots(plan: StreetPlan, positions: Positions, ids: readonly string[]): Lot[] {
  const lots: Lot[] = [];
  const left: string[] = [];
  for (const id of ids) {
    const position = positions.get(id);
    if (!position) continue;
    const lot = lotFor(id, { x: position.x / 2, y: position.y / 2 }, plan, lots);
    if (lot) lots.push(lot);
    else left.push(id);
  }
  const room = space(ROOM);
  for (const { id, x, y } of lots) {
    const position = { x: x * 2, y: y * 2 };
    positions.set(id, position);
    room.take(position);
  }
  // A crowded town: what has no building must not lie on somebody else's.
  for (const id of left) {
    const position = room.nearestFree(positions.get(id)!);
    positions.set(id, position);
    room.take(position);
  }
  return lots;
}
