import { clamp } from "../../basics/numbers";
import { HEIGHT, type Point, type Positions, WIDTH } from "../../rules/map/space";

/** The world point in the middle of the view, and how near it is. */
export interface Camera extends Point {
  z: number;
}

/** The frame's size on the screen. */
export interface Frame {
  width: number;
  height: number;
}

export const MOST_ZOOM = 5;

/** Screen pixels for a world unit at zoom 1: the world covers the frame. */
export const scaleOf = ({ width, height }: Frame): number =>
  Math.max(width / WIDTH, height / HEIGHT);

/** The camera within its limits: what is seen never goes past the edge of the land. */
export function held({ x, y, z }: Camera, frame: Frame): Camera {
  const zoom = clamp(z, 1, MOST_ZOOM);
  const scale = scaleOf(frame) * zoom;
  const within = (at: number, seen: number, whole: number): number => {
    const half = Math.min(seen / scale, whole) / 2;
    return clamp(at, half, whole - half);
  };
  return { x: within(x, frame.width, WIDTH), y: within(y, frame.height, HEIGHT), z: zoom };
}

/** Room left around the places. */
const AROUND = { x: 360, y: 300 };

/** Shows all places of a page, as far as the frame can. */
export function fitting(positions: Positions, frame: Frame, isInside: boolean): Camera {
  const points = [...positions.values()];
  if (!points.length) return { x: WIDTH / 2, y: HEIGHT / 2, z: 1 };
  const [xs, ys] = [points.map(({ x }) => x), points.map(({ y }) => y)];
  const [left, right] = [Math.min(...xs), Math.max(...xs)];
  const [top, bottom] = [Math.min(...ys), Math.max(...ys)];
  const scale = scaleOf(frame);
  const zoom = Math.min(
    frame.width / scale / (right - left + AROUND.x),
    frame.height / scale / (bottom - top + AROUND.y),
  );
  const z = clamp(zoom, 1, isInside ? 1.25 : 2.2);
  return held({ x: (left + right) / 2, y: (top + bottom) / 2, z }, frame);
}

/** What stands nearer to the sheet's edge is not wholly in view. */
const RIM = 30;

/** Screen pixels for a world unit at which the houses of a town stand apart. */
const TOWN_SCALE = 0.62;

/** As the page is first opened: where not all places are in view, the party is in the middle. */
export function opening(
  positions: Positions,
  frame: Frame,
  isInside: boolean,
  party: Point | undefined,
): Camera {
  const fitted = fitting(positions, frame, isInside);
  const least = isInside ? TOWN_SCALE / scaleOf(frame) : 1;
  const camera = held({ ...fitted, z: Math.max(fitted.z, least) }, frame);
  const isSeen = [...positions.values()].every((point) => {
    const { x, y } = onScreen(point, camera, frame);
    return x >= RIM && y >= RIM && x <= frame.width - RIM && y <= frame.height - RIM;
  });
  return isSeen || !party ? camera : held({ ...party, z: camera.z }, frame);
}

export function onScreen({ x, y }: Point, camera: Camera, frame: Frame): Point {
  const scale = scaleOf(frame) * camera.z;
  return {
    x: frame.width / 2 + (x - camera.x) * scale,
    y: frame.height / 2 + (y - camera.y) * scale,
  };
}

/** The world point under a point of the frame. */
export function toWorld({ x, y }: Point, camera: Camera, frame: Frame): Point {
  const scale = scaleOf(frame) * camera.z;
  return {
    x: camera.x + (x - frame.width / 2) / scale,
    y: camera.y + (y - frame.height / 2) / scale,
  };
}

/** Nearer or further, with the world point under the pointer staying where it is. */
export function zoomed(camera: Camera, factor: number, frame: Frame, pointer?: Point): Camera {
  const next = held({ ...camera, z: camera.z * factor }, frame);
  if (!pointer) return next;
  const before = toWorld(pointer, camera, frame);
  const after = toWorld(pointer, next, frame);
  return held({ x: next.x + before.x - after.x, y: next.y + before.y - after.y, z: next.z }, frame);
}
