import { Vector3 } from "three";

/** Degrees from the top of the picture to its foot. */
export const FIELD_OF_VIEW = 32;

/**
 * Where the viewer stands. Steeper than one would sit at a table: from lower down, the number
 * beside the top one faces the viewer more squarely than the top one does.
 */
export const VIEWER: Readonly<Vector3> = new Vector3(0, 29.54, 5.2);

const FORWARD = VIEWER.clone().negate().normalize();
const RIGHT = new Vector3(1, 0, 0);
const UPWARD = RIGHT.clone().cross(FORWARD);
const HALF = Math.tan(((FIELD_OF_VIEW / 2) * Math.PI) / 180);

/** The window's shape, and how far the viewer has stepped back: 1 stands at `VIEWER`. */
export interface View {
  /** Width by height. */
  aspect: number;
  distance: number;
}

/** The place on the table that is seen at a point of the window, −1 to 1 each way, y upward. */
export function onTable(x: number, y: number, { aspect, distance }: View): Vector3 {
  const ray = FORWARD.clone()
    .addScaledVector(RIGHT, x * HALF * aspect)
    .addScaledVector(UPWARD, y * HALF);
  const start = VIEWER.clone().multiplyScalar(distance);
  return start.addScaledVector(ray, -start.y / ray.y);
}

/** The right edge of the picture on the table, at this depth. */
export function rightEdge(z: number, view: View): number {
  const [far, near] = [onTable(1, 1, view), onTable(1, -1, view)];
  return far.x + ((near.x - far.x) * (z - far.z)) / (near.z - far.z);
}
