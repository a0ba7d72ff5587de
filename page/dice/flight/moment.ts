import { Quaternion, Vector3 } from "three";
import type { DieSpec } from "../solids/numbering";
import { UP } from "../solids/turn";

/** Seconds between two moments. */
export const STEP = 1 / 120;
/** One gravity for everything, or dice float and then snap. */
export const GRAVITY = 120;

/** Where a die is, and turned how. */
export interface Moment {
  position: Vector3;
  turn: Quaternion;
}

export const rolled = (turn: Quaternion, axis: Vector3, angle: number): Quaternion =>
  new Quaternion().setFromAxisAngle(axis, angle).multiply(turn);

/** About this a die turns that rolls this way. */
export const forwardAxis = (way: Vector3): Vector3 =>
  new Vector3().crossVectors(UP as Vector3, way).normalize();

export interface Throw {
  die: DieSpec;
  /** Where it comes to rest on the table, and turned how. */
  place: Vector3;
  turn: Quaternion;
  /** The level direction in which the dice fly. */
  travel: Vector3;
  /** The x beyond which nothing is seen, at a depth. */
  edge(z: number): number;
  random(): number;
}
