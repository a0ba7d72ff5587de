import { Quaternion, Vector3 } from "three";
import type { DieSpec } from "./numbering";

export const UP: Readonly<Vector3> = new Vector3(0, 1, 0);

/** A seen number is never quite straight: dice that stand in line look drawn. */
const SLANT = 0.2;

const about = (angle: number): Quaternion =>
  new Quaternion().setFromAxisAngle(UP as Vector3, angle);

/** The turn about the vertical that brings a level direction to point away from the viewer. */
const awayFrom = ({ x, z }: Vector3): Quaternion => about(Math.atan2(x, -z));

/** On a d4 the top corner counts, and one face looks at the viewer. */
function cornerUp({ corners, faces }: DieSpec, label: number): Quaternion {
  const corner = corners[label]!;
  const upright = new Quaternion().setFromUnitVectors(corner.clone().normalize(), UP as Vector3);
  const facing = faces.find(({ corners: own }) =>
    own.some((one) => one.distanceTo(corner) < 0.001),
  )!;
  return awayFrom(facing.normal.clone().negate().applyQuaternion(upright)).multiply(upright);
}

function faceUp({ faces, faceLabel }: DieSpec, label: number): Quaternion {
  const { normal, up } = faces[faceLabel.indexOf(label)]!;
  const upright = new Quaternion().setFromUnitVectors(normal, UP as Vector3);
  return awayFrom(up.clone().applyQuaternion(upright)).multiply(upright);
}

/** The turn in which the die shows this label, readable to the viewer; chance goes from 0 to 1. */
export function turnFor(die: DieSpec, label: number, chance = 0.5): Quaternion {
  const straight = die.kind === 4 ? cornerUp(die, label) : faceUp(die, label);
  return about((2 * chance - 1) * SLANT).multiply(straight);
}

/** How far the lowest corner of the turned die lies under its centre. */
export function depth({ corners }: DieSpec, { x, y, z, w }: Quaternion): number {
  // The middle row of the turn's matrix: nothing else is needed, and it is asked often.
  const [a, b, c] = [2 * (x * y + w * z), 1 - 2 * (x * x + z * z), 2 * (y * z - w * x)];
  let lowest = 0;
  for (const corner of corners) {
    lowest = Math.min(lowest, a * corner.x + b * corner.y + c * corner.z);
  }
  return -lowest;
}
