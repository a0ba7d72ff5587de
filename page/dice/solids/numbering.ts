import type { Vector3 } from "three";
import { centreOf, type Face, normalOf, SOLIDS } from "./faces";
import { KINDS, type Kind } from "./kinds";

/** One face with the frame in which its picture is painted. */
export interface FaceFrame {
  corners: readonly Vector3[];
  centre: Vector3;
  normal: Vector3;
  /** The numeral's own directions on the face. */
  up: Vector3;
  right: Vector3;
  /** Each corner's place in the picture, 0 to 1 each way, growing upward. */
  places: readonly (readonly [number, number])[];
}

/** One kind of die: its faces, and which of them carries which number. */
export interface DieSpec {
  kind: Kind;
  faces: readonly FaceFrame[];
  labels: readonly string[];
  /** For each face the index of its label; −1 on a d4, which is read at its top corner. */
  faceLabel: readonly number[];
  numeral: number;
  /** Every corner once. On a d4, corner k carries label k. */
  corners: readonly Vector3[];
  /** How high the centre of a lying die is. */
  restHeight: number;
  /** From the centre to the farthest corner. */
  reach: number;
}

function frameOf({ corners, top = corners[0]! }: Face): FaceFrame {
  const centre = centreOf(corners);
  const normal = normalOf(corners);
  const up = top.clone().sub(centre).projectOnPlane(normal).normalize();
  const right = up.clone().cross(normal).normalize();
  const size = 2 * Math.max(...corners.map((corner) => corner.distanceTo(centre)));
  const places = corners.map((corner) => {
    const arm = corner.clone().sub(centre);
    return [0.5 + arm.dot(right) / size, 0.5 + arm.dot(up) / size] as const;
  });
  return { corners, centre, normal, up, right, places };
}

/** Low numbers in the order of the faces, and opposite each the highest that is left. */
function numbered(faces: readonly FaceFrame[]): number[] {
  const labels = faces.map(() => -1);
  let high = faces.length - 1;
  let low = 0;
  for (const [index, { normal }] of faces.entries()) {
    if (labels[index] !== -1) continue;
    labels[index] = low++;
    let opposite = -1;
    let least = Number.POSITIVE_INFINITY;
    for (const [other, face] of faces.entries()) {
      const cosine = face.normal.dot(normal);
      if (labels[other] !== -1 || cosine >= least) continue;
      least = cosine;
      opposite = other;
    }
    labels[opposite] = high--;
  }
  return labels;
}

function cornersOf(faces: readonly FaceFrame[]): Vector3[] {
  const found: Vector3[] = [];
  for (const corner of faces.flatMap(({ corners }) => corners)) {
    if (!found.some((known) => known.distanceTo(corner) < 0.001)) found.push(corner);
  }
  return found;
}

const specs = new Map<Kind, DieSpec>();

export function spec(kind: Kind): DieSpec {
  const known = specs.get(kind);
  if (known) return known;
  const { solid, radius, numeral, labels } = KINDS.get(kind)!;
  const faces = SOLIDS[solid](radius).map(frameOf);
  const corners = cornersOf(faces);
  const made: DieSpec = {
    kind,
    faces,
    labels,
    numeral,
    corners,
    faceLabel: kind === 4 ? faces.map(() => -1) : numbered(faces),
    restHeight: faces[0]!.centre.dot(faces[0]!.normal),
    reach: Math.max(...corners.map((corner) => corner.length())),
  };
  specs.set(kind, made);
  return made;
}
