/*
 * Checks each kind of die by its geometry: the turn for a label must really bring that label to
 * the top, and the numbering and faces must be sound. The reading is worked out from turned
 * corners and normals, so a mistake in `turnFor` can't hide behind itself.
 */
import { Vector3 } from "three";
import { describe, expect, it } from "vitest";
import { KINDS, type Kind } from "./kinds";
import { spec } from "./numbering";
import { depth, turnFor, UP } from "./turn";

const kinds = [...KINDS.keys()];

/** What somebody reads who looks at the die from above, from its geometry alone. */
function read(kind: Kind, turn: ReturnType<typeof turnFor>): string {
  const die = spec(kind);
  const height = (point: Vector3): number => point.clone().applyQuaternion(turn).y;
  // A d4 has no face on top; its highest corner counts, and corner k carries label k.
  if (kind === 4) {
    const heights = die.corners.map(height);
    return die.labels[heights.indexOf(Math.max(...heights))]!;
  }
  const heights = die.faces.map(({ normal }) => height(normal));
  return die.labels[die.faceLabel[heights.indexOf(Math.max(...heights))]!]!;
}

describe.each(kinds)("a die of kind %s", (kind) => {
  const die = spec(kind);

  it("shows each of its numbers on top, upright to the viewer, and lies flat", () => {
    for (const [label, text] of die.labels.entries()) {
      // The two ends and the middle of the slant: −0.2, 0 and 0.2 radians.
      for (const chance of [0, 0.5, 1]) {
        const turn = turnFor(die, label, chance);
        expect(read(kind, turn)).toBe(text);
        expect(depth(die, turn)).toBeCloseTo(die.restHeight, 3);
        // A d4's faces all have label −1, so the lookup below would find no face.
        if (kind === 4) continue;
        const up = die.faces[die.faceLabel.indexOf(label)]!.up.clone().applyQuaternion(turn);
        // Away from the viewer is −z; the limit leaves just a little room above the slant of 0.2.
        expect(up.angleTo(new Vector3(0, 0, -1))).toBeLessThan(0.21);
      }
    }
  });

  it("carries every number once, opposite ones with the same sum", () => {
    if (kind === 4) return expect(die.corners).toHaveLength(4);
    const count = die.labels.length;
    expect(die.faces).toHaveLength(count);
    expect(new Set(die.faceLabel).size).toBe(count);
    for (const [index, { normal }] of die.faces.entries()) {
      const opposite = die.faces.findIndex((face) => face.normal.dot(normal) < -0.999);
      // These are indices from 0: on a d6 they add up to 5, which makes the printed numbers add up
      // to 7.
      expect(die.faceLabel[index]! + die.faceLabel[opposite]!).toBe(count - 1);
    }
  });

  it("is flat on every side and closed to the outside", () => {
    for (const { corners, normal, places } of die.faces) {
      // Every face must be equally far from the centre, since `restHeight` is measured on the
      // first one alone.
      for (const corner of corners) expect(corner.dot(normal)).toBeCloseTo(die.restHeight, 4);
      // Counter-clockwise in its picture, which is seen from outside.
      const area = places.reduce((sum, [x, y], index) => {
        const [nextX, nextY] = places[(index + 1) % places.length]!;
        return sum + x * nextY - nextX * y;
      }, 0);
      // The sum is twice the signed area, positive only for counter-clockwise corners.
      expect(area).toBeGreaterThan(0);
    }
  });
});

it("measures what dice of these sizes do", () => {
  const heights = kinds.map((kind) => Number(spec(kind).restHeight.toFixed(3)));
  // In the order of KINDS; the three equal values are the d10, tens and units, which share one
  // solid and radius.
  expect(heights).toEqual([0.44, 0.647, 0.664, 0.723, 0.723, 0.723, 0.922, 0.969]);
  expect(UP.y).toBe(1);
});
