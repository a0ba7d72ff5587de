import {
  type BufferGeometry,
  DodecahedronGeometry,
  IcosahedronGeometry,
  OctahedronGeometry,
  TetrahedronGeometry,
  Vector3,
} from "three";

/** The corners of one face, counter-clockwise as it is seen from outside. */
export interface Face {
  corners: Vector3[];
  /** The corner that the numeral's top points at, where it isn't the first. */
  top?: Vector3;
}

const SAME = 0.000001;

export function normalOf([first, second, third]: readonly Vector3[]): Vector3 {
  const side = second!.clone().sub(first!);
  return side.cross(third!.clone().sub(first!)).normalize();
}

export function centreOf(points: readonly Vector3[]): Vector3 {
  const sum = new Vector3();
  for (const point of points) sum.add(point);
  return sum.divideScalar(points.length);
}

function orderAround(points: readonly Vector3[], normal: Vector3): Vector3[] {
  const centre = centreOf(points);
  const across = points[0]!.clone().sub(centre).normalize();
  const up = normal.clone().cross(across);
  const angle = (point: Vector3): number => {
    const arm = point.clone().sub(centre);
    return Math.atan2(arm.dot(up), arm.dot(across));
  };
  return [...points].sort((one, other) => angle(one) - angle(other));
}

/** The faces of a solid that is given as triangles: those that lie in one plane are one face. */
function facesOf(geometry: BufferGeometry): Face[] {
  const position = geometry.getAttribute("position");
  const groups = new Map<string, { normal: Vector3; points: Vector3[] }>();
  for (let index = 0; index < position.count; index += 3) {
    const triangle = [0, 1, 2].map((corner) =>
      new Vector3().fromBufferAttribute(position, index + corner),
    );
    const normal = normalOf(triangle);
    // Adding 0 makes "-0" and "0" one key.
    const key = normal
      .toArray()
      .map((part) => Math.round(part * 100) + 0)
      .join();
    const group = groups.get(key) ?? { normal, points: [] };
    groups.set(key, group);
    for (const point of triangle) {
      if (!group.points.some((known) => known.distanceToSquared(point) < SAME)) {
        group.points.push(point);
      }
    }
  }
  return [...groups.values()].map(({ normal, points }) => ({
    corners: orderAround(points, normal),
  }));
}

const AXES = [
  [1, 0, 0],
  [-1, 0, 0],
  [0, 1, 0],
  [0, -1, 0],
  [0, 0, 1],
  [0, 0, -1],
] as const;

/** On a cube a numeral stands upright along an edge: its top points at the middle of one. */
function cube(radius: number): Face[] {
  const half = radius / Math.sqrt(3);
  return AXES.map((axis) => {
    const normal = new Vector3(...axis);
    const up = axis[1] ? new Vector3(1, 0, 0) : new Vector3(0, 1, 0);
    const right = normal.clone().cross(up);
    const corner = (x: number, y: number): Vector3 =>
      normal.clone().addScaledVector(up, y).addScaledVector(right, x).multiplyScalar(half);
    const corners = [corner(1, 1), corner(-1, 1), corner(-1, -1), corner(1, -1)];
    const top = normal.clone().add(up).multiplyScalar(half);
    return { corners: orderAround(corners, normal), top };
  });
}

const FIFTHS = [0, 1, 2, 3, 4];

/** Ten kites, five around each of two tips; the ring between them goes up and down. */
function kites(radius: number): Face[] {
  const step = Math.PI / 5;
  const wave = 0.105 * radius;
  // At this height every kite is flat.
  const height = (wave * (1 + Math.cos(step))) / (1 - Math.cos(step));
  const ring = (place: number): Vector3 => {
    const angle = (place % 10) * step;
    const y = place % 2 ? -wave : wave;
    return new Vector3(radius * Math.cos(angle), y, radius * Math.sin(angle));
  };
  const kite = (tip: number, from: number): Face => {
    const top = new Vector3(0, tip, 0);
    const corners = [top, ring(from + 2), ring(from + 1), ring(from)];
    if (normalOf(corners).dot(centreOf(corners)) < 0) corners.reverse();
    return { corners, top };
  };
  return FIFTHS.flatMap((place) => [kite(height, 2 * place), kite(-height, 2 * place + 1)]);
}

export const SOLIDS = {
  tetrahedron: (radius: number) => facesOf(new TetrahedronGeometry(radius)),
  cube,
  octahedron: (radius: number) => facesOf(new OctahedronGeometry(radius)),
  kites,
  dodecahedron: (radius: number) => facesOf(new DodecahedronGeometry(radius)),
  icosahedron: (radius: number) => facesOf(new IcosahedronGeometry(radius)),
} as const satisfies Record<string, (radius: number) => Face[]>;
