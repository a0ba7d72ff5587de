import { Quaternion, Vector3 } from "three";
import type { Kind } from "../solids/kinds";
import { type DieSpec, spec } from "../solids/numbering";
import { turnFor } from "../solids/turn";
import { type Path, pathOf } from "./path";
import { isUpright, type Places, placesFor } from "./places";
import { rightEdge } from "./view";

/** A die and the index of the label that it must show. */
export interface Wanted {
  kind: Kind;
  label: number;
}

export interface Flight {
  die: DieSpec;
  path: Path;
  /** Seconds after the throw. */
  start: number;
}

export interface Plan extends Omit<Places, "places"> {
  /** In the order of the dice. */
  flights: Flight[];
}

const BETWEEN = 0.055;
const LONGEST_HAND = 0.52;
const TRIES = 28;
const TRIES_AT_ONCE = 6;
const LATER = 0.014;
/** Corners seldom meet: two dice may come a little nearer than their reach. */
const NEAR = 0.93;
const LOOK = 1 / 60;

/** Along the bottom edges that most dice tip over, so that they roll straight on. */
const travelOf = (aspect: number): Vector3 =>
  new Vector3(-1, 0, isUpright(aspect) ? -0.7 : -0.42).normalize();

/** A flight with the places where the die is at every look. */
interface Track extends Flight {
  points: Vector3[];
}

function trackOf(flight: Flight): Track {
  const turn = new Quaternion();
  const count = Math.ceil(flight.path.duration / LOOK) + 1;
  const points = Array.from({ length: count }, (_, index) => {
    const point = new Vector3();
    flight.path.pose(index * LOOK, point, turn);
    return point;
  });
  return { ...flight, points };
}

function meet(one: Track, other: Track): boolean {
  const near = (NEAR * (one.die.reach + other.die.reach)) ** 2;
  const from = Math.max(one.start, other.start);
  const ends = [one, other].map(({ start, points }) => start + points.length * LOOK);
  const at = ({ points, start }: Track, time: number): Vector3 =>
    points[Math.min(points.length - 1, Math.round((time - start) / LOOK))]!;
  for (let time = from; time <= Math.max(...ends); time += LOOK) {
    if (at(one, time).distanceToSquared(at(other, time)) < near) return true;
  }
  return false;
}

/** Every die's way to its place and its number, none through another. */
export function planThrow(
  wanted: readonly Wanted[],
  aspect: number,
  random: () => number = Math.random,
): Plan {
  const dice = wanted.map(({ kind }) => spec(kind));
  const size = 2 * Math.max(...dice.map(({ reach }) => reach));
  const { places, ...table } = placesFor(dice.length, size, aspect, random);
  const travel = travelOf(aspect);
  const edge = (z: number): number => rightEdge(z, table.view);
  // The farthest place first: no die flies over one that lies.
  const order = [...places.keys()].sort(
    (one, other) => places[other]!.dot(travel) - places[one]!.dot(travel),
  );
  const pause = Math.min(BETWEEN, LONGEST_HAND / dice.length);
  const tracks: Track[] = [];
  const flights: Flight[] = [];
  for (const [turnIndex, index] of order.entries()) {
    const die = dice[index]!;
    const draw = (attempt: number): Track => {
      const turn = turnFor(die, wanted[index]!.label, random());
      const path = pathOf({ die, place: places[index]!, turn, travel, edge, random });
      const wait = Math.max(0, attempt - TRIES_AT_ONCE) * LATER;
      return trackOf({ die, path, start: turnIndex * pause + wait });
    };
    let track = draw(0);
    for (let attempt = 1; attempt < TRIES; attempt++) {
      if (!tracks.some((earlier) => meet(track, earlier))) break;
      track = draw(attempt);
    }
    tracks.push(track);
    flights[index] = track;
  }
  return { ...table, flights };
}
