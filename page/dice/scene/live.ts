import { Mesh, type MeshBasicMaterial, type MeshPhysicalMaterial, type PlaneGeometry } from "three";
import type { Flight } from "../flight/plan";
import type { Kind } from "../solids/kinds";
import { geometryOf } from "./atlas";
import { materialOf } from "./materials";
import type { FontId } from "./numerals";
import { blot, type Table } from "./table";

/** A die on its way over the table, or lying there. */
export interface LiveDie {
  flight: Flight;
  mesh: Mesh<ReturnType<typeof geometryOf>, MeshPhysicalMaterial>;
  /** In place of a shadow, on devices that draw slowly. */
  blot?: Mesh<PlaneGeometry, MeshBasicMaterial>;
  /** The die of a pair that doesn't count goes dark when it lies. */
  dim: boolean;
  /** How strongly its surface shone before. */
  full: Pick<MeshPhysicalMaterial, "envMapIntensity" | "emissiveIntensity">;
  /** Strikes on the table that were heard. */
  heard: number;
}

const DIMMING = 0.25;
/** What is left of it then. */
const DIMMED = { color: 0.28, reflection: 0.2, glow: 0.25 };

export interface Look {
  set: string;
  font: FontId;
}

export function dieMesh(table: Table, kind: Kind, { set, font }: Look): LiveDie["mesh"] {
  const mesh = new Mesh(geometryOf(kind), materialOf(kind, set, font, table));
  mesh.castShadow = !table.isPlain;
  return mesh;
}

export function liveDie(table: Table, flight: Flight, look: Look, dim: boolean): LiveDie {
  const mesh = dieMesh(table, flight.die.kind, look);
  if (dim) mesh.material = mesh.material.clone();
  const shadow = table.isPlain ? blot() : undefined;
  shadow?.scale.setScalar(3.2 * flight.die.reach);
  table.dice.add(...(shadow ? [shadow, mesh] : [mesh]));
  const { envMapIntensity, emissiveIntensity } = mesh.material;
  const full = { envMapIntensity, emissiveIntensity };
  return { flight, mesh, blot: shadow, dim, full, heard: 0 };
}

function darken({ mesh: { material }, full }: LiveDie, seconds: number): void {
  const part = Math.min(1, Math.max(0, seconds / DIMMING));
  const left = (end: number): number => 1 - part * (1 - end);
  material.color.setScalar(left(DIMMED.color));
  material.envMapIntensity = full.envMapIntensity * left(DIMMED.reflection);
  material.emissiveIntensity = full.emissiveIntensity * left(DIMMED.glow);
}

/** The shadow is small and dark where the die touches, and wide and faint when it is high. */
function shadeUnder({ blot: shadow, mesh, flight: { die } }: LiveDie): void {
  if (!shadow) return;
  const height = mesh.position.y - die.restHeight;
  // The lamp stands on the left, as it does for the real shadows.
  shadow.position.set(mesh.position.x + 0.3 + 0.5 * height, 0, mesh.position.z);
  shadow.scale.setScalar((2.6 + 0.5 * height) * die.reach);
  shadow.material.opacity = 0.85 / (1 + height);
}

/** Puts the die where it is so many seconds after the throw; gives the new strike's strength. */
export function move(live: LiveDie, seconds: number): number {
  const { flight, mesh } = live;
  const own = seconds - flight.start;
  mesh.visible = own >= 0;
  if (live.blot) live.blot.visible = mesh.visible;
  if (!mesh.visible) return 0;
  flight.path.pose(own, mesh.position, mesh.quaternion);
  shadeUnder(live);
  if (live.dim) darken(live, own - flight.path.duration);
  const struck = flight.path.strikes.filter(({ at }) => at <= own);
  const isNew = struck.length > live.heard;
  live.heard = struck.length;
  return isNew ? struck.at(-1)!.strength : 0;
}

export const hasLanded = ({ flight }: LiveDie, seconds: number): boolean =>
  seconds >= flight.start + flight.path.duration;
