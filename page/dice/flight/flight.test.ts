/*
 * Plans whole throws with repeatable chance and samples them in small steps of time. Each die is
 * first followed alone, from its start until after it has come to rest; then all dice are placed
 * on one common clock and compared in pairs.
 */
import { Quaternion, Vector3 } from "three";
import { expect, it } from "vitest";
import type { Kind } from "../solids/kinds";
import type { FaceFrame } from "../solids/numbering";
import { depth } from "../solids/turn";
import { planThrow, type Wanted } from "./plan";
import { VIEWER } from "./view";

const DESKTOP = 1280 / 800;
const PHONE = 390 / 844;

/** Chance that is the same in every run. */
function chance(seed: number): () => number {
  let state = seed;
  return () => {
    // `Math.imul` keeps the low 32 bits and `>>> 0` makes them unsigned, so the result stays from
    // 0 up to, not including, 1.
    state = (Math.imul(state, 1664525) + 1013904223) >>> 0;
    return state / 2 ** 32;
  };
}

const ALL: Kind[] = [4, 6, 8, 10, 12, 20, "tens", "units"];
const many = (count: number): Wanted[] =>
  Array.from({ length: count }, (_, index) => ({ kind: ALL[index % 8]!, label: index % 4 }));
const pair: Wanted[] = [
  { kind: 20, label: 19 },
  { kind: 20, label: 7 },
];

it.each([
  ["one", many(1), DESKTOP],
  ["a pair", pair, DESKTOP],
  ["a pair on a phone", pair, PHONE],
  ["fourteen", many(14), DESKTOP],
  ["fourteen on a phone", many(14), PHONE],
])("%s: no die sinks, stops on an edge, jumps or runs through another", (_, wanted, aspect) => {
  // `pose` writes into these two, so they are used again for each sample, and a position must be
  // cloned to be kept.
  const position = new Vector3();
  const turn = new Quaternion();
  for (let seed = 1; seed <= 6; seed++) {
    const { flights, view } = planThrow(wanted, aspect, chance(seed));
    const end = Math.max(...flights.map(({ start, path }) => start + path.duration));
    expect(end).toBeLessThan(2.6);
    for (const { die, path } of flights) {
      let last: Vector3 | undefined;
      // The extra time covers the last rocking, which comes after `duration`; beyond it `pose`
      // holds the final moment.
      for (let time = 0; time < path.duration + 0.2; time += 1 / 120) {
        path.pose(time, position, turn);
        expect(position.y - depth(die, turn)).toBeGreaterThan(-0.02);
        // More in 8 ms would be seen as a jump.
        expect(last ? last.distanceTo(position) : 0).toBeLessThan(0.75);
        last = position.clone();
      }
      expect(position.y).toBeCloseTo(die.restHeight, 4);
      // From where the viewer stands, no other face looks more like the result.
      const sight = VIEWER.clone().multiplyScalar(view.distance).sub(position).normalize();
      // The larger the product, the more squarely the face looks at the viewer.
      const facing = ({ normal }: FaceFrame): number =>
        normal.clone().applyQuaternion(turn).dot(sight);
      const seen = die.faces.map(facing);
      const top = die.faces.findIndex(
        ({ normal }) => normal.clone().applyQuaternion(turn).y > 0.99,
      );
      // A die that rests with no face upward gives -1 and skips this check.
      if (top >= 0) expect(seen.indexOf(Math.max(...seen))).toBe(top);
    }
    for (let time = 0; time < end; time += 1 / 60) {
      // A path counts from its own die's start, so dice not yet thrown are left out and the start
      // is subtracted below.
      const flying = flights.filter(({ start }) => start <= time);
      const places = flying.map(({ path, start }) => {
        const place = new Vector3();
        path.pose(time - start, place, turn);
        return place;
      });
      for (const [index, place] of places.entries()) {
        // Stopping below `index` compares each pair once and no die with itself.
        for (let other = 0; other < index; other++) {
          // Corner to corner; their flat sides would meet at 0.8 of it.
          const touching = flying[index]!.die.reach + flying[other]!.die.reach;
          expect(place.distanceTo(places[other]!)).toBeGreaterThan(0.85 * touching);
        }
      }
    }
  }
});
