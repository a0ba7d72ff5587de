import { PerspectiveCamera, Plane, Raycaster, Vector2, Vector3 } from "three";
import { square } from "../../../campaign/figures/combatants";
import type { Square } from "../../../rules/combat/squares";
import type { Bounds, View } from "../view";

const FIELD_OF_VIEW = 38;
const NEAREST_FRAME = 16;
const TABLE = new Plane(new Vector3(0, 1, 0), 0);
/** The height of a miniature's head. */
const HEAD = 2;
const LEAN = 0.55;
/** What heading, buttons and distances leave free of the picture, −1 to 1 each way. */
const FREE = { side: 0.92, top: 0.84, underButtons: 0.7, foot: -0.52 };
/** How wide they are, measured by half the height of the picture. */
const BUTTONS = 1.1;
/** The middle of the fight stands so much higher than that of the picture. */
const RAISED = 0.03;

export const makeCamera = (): PerspectiveCamera => new PerspectiveCamera(FIELD_OF_VIEW, 1.6, 0.1);

/** Puts the camera where this view is seen from. */
export function place(camera: PerspectiveCamera, { yaw, tilt, dist, cx, cz }: View): void {
  const along = Math.cos(tilt) * dist;
  camera.position.set(
    cx + Math.sin(yaw) * along,
    Math.sin(tilt) * dist,
    cz + Math.cos(yaw) * along,
  );
  camera.lookAt(cx, 0, cz);
  camera.setViewOffset(camera.aspect, 1, 0, RAISED, camera.aspect, 1);
  // The far edge of a battlefield must not be cut off.
  camera.far = 200 + 2 * dist;
  camera.updateProjectionMatrix();
  camera.updateMatrixWorld();
}

/** The level direction from the table to the viewer. */
export const viewerFrom = ({ matrixWorld }: PerspectiveCamera): Vector3 =>
  new Vector3().setFromMatrixColumn(matrixWorld, 2).setY(0).normalize();

/** How far back a card on that place leans, so that its face is read from above. */
export function leanOf({ position }: PerspectiveCamera, place: Vector3): number {
  const { x, y, z } = position.clone().sub(place);
  return LEAN * Math.atan2(y - 1, Math.hypot(x, z));
}

/** Whether a miniature on this square is seen whole, clear of what is written on the picture. */
export function sees(camera: PerspectiveCamera, { x, y }: Square): boolean {
  const foot = new Vector3(x, 0, y);
  const lean = leanOf(camera, foot);
  const head = viewerFrom(camera)
    .multiplyScalar(-HEAD * Math.sin(lean))
    .add(foot);
  head.y = HEAD * Math.cos(lean);
  return [foot, head].every((end) => {
    const point = end.project(camera);
    const top = point.x > 1 - BUTTONS / camera.aspect ? FREE.underButtons : FREE.top;
    const isBefore = point.z < 1;
    return isBefore && Math.abs(point.x) < FREE.side && point.y > FREE.foot && point.y < top;
  });
}

/** The view turned to the middle of the fight, from as far as it takes to see everybody. */
export function framed(
  view: View,
  { x0, x1, y0, y1 }: Bounds,
  squares: readonly Square[],
  aspect: number,
): View {
  const camera = makeCamera();
  camera.aspect = aspect;
  const whole = { ...view, cx: (x0 + x1) / 2, cz: (y0 + y1) / 2 };
  whole.dist = Math.max(NEAREST_FRAME, 1.15 * (x1 - x0));
  for (let step = 0; step < 60; step++) {
    place(camera, whole);
    if (squares.every((one) => sees(camera, one))) break;
    whole.dist *= 1.06;
  }
  return whole;
}

/** The line from the eye through a point of the picture, −1 to 1 each way, y upward. */
export function sightOf(camera: PerspectiveCamera, x: number, y: number): Raycaster {
  const sight = new Raycaster();
  sight.setFromCamera(new Vector2(x, y), camera);
  return sight;
}

/** The square seen there; none above the horizon. */
export function squareAt({ ray }: Raycaster): Square | undefined {
  const point = ray.intersectPlane(TABLE, new Vector3());
  return point ? { x: square(point.x), y: square(point.z) } : undefined;
}
