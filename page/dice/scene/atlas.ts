import { BufferGeometry, Float32BufferAttribute } from "three";
import type { Kind } from "../solids/kinds";
import { type DieSpec, spec } from "../solids/numbering";

/** All faces of a die lie in one picture: one drawing step for each die in place of twenty. */
export interface Atlas {
  columns: number;
  rows: number;
}

/** The picture of a face stops short of its cell: seen from afar, neighbours would run into it. */
export const INSET = 0.03;

export function atlasOf({ faces }: DieSpec): Atlas {
  const columns = Math.ceil(Math.sqrt(faces.length));
  return { columns, rows: Math.ceil(faces.length / columns) };
}

const geometries = new Map<Kind, BufferGeometry>();

/** The shape of a die with the place of each face in the picture; shared by all of its kind. */
export function geometryOf(kind: Kind): BufferGeometry {
  const known = geometries.get(kind);
  if (known) return known;
  const die = spec(kind);
  const { columns, rows } = atlasOf(die);
  const data = { position: [] as number[], normal: [] as number[], uv: [] as number[] };
  for (const [index, { corners, normal, places }] of die.faces.entries()) {
    const inside = (part: number): number => INSET + part * (1 - 2 * INSET);
    const add = (corner: number): void => {
      const [x, y] = places[corner]!;
      data.position.push(...corners[corner]!.toArray());
      data.normal.push(...normal.toArray());
      const row = Math.floor(index / columns);
      data.uv.push(((index % columns) + inside(x)) / columns, 1 - (row + 1 - inside(y)) / rows);
    };
    for (let second = 1; second < corners.length - 1; second++) {
      for (const corner of [0, second, second + 1]) add(corner);
    }
  }
  const geometry = new BufferGeometry();
  geometry.setAttribute("position", new Float32BufferAttribute(data.position, 3));
  geometry.setAttribute("normal", new Float32BufferAttribute(data.normal, 3));
  geometry.setAttribute("uv", new Float32BufferAttribute(data.uv, 2));
  geometries.set(kind, geometry);
  return geometry;
}
