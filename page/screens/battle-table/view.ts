import { clamp } from "../../basics/numbers";
import type { Square } from "../../rules/combat/squares";

/** How the player looks at the table: turned, from how high, how far from what. */
export interface View {
  /** Radians; 0 looks from the party towards the foes. */
  yaw: number;
  /** Radians above the table. */
  tilt: number;
  dist: number;
  cx: number;
  cz: number;
}

/** The first and last squares of the mat, each way. */
export interface Bounds {
  x0: number;
  x1: number;
  y0: number;
  y1: number;
}

export type Look = "top" | "in" | "out";

export const FIRST_VIEW: View = { yaw: 0.35, tilt: 0.95, dist: 22, cx: 0, cz: 0 };

const NEAREST = 8;
const FARTHEST = 48;
const LOWEST = 0.45;
const STEEPEST = 1.45;
const STEP = 1.25;
const MARGIN = 4;
/** Where a fight would begin. */
const NOBODY: readonly Square[] = [
  { x: -2, y: -4 },
  { x: 2, y: -1 },
];
/** Half of the smallest mat, across and along. */
const HALF = [7, 6] as const;

function widened(from: number, to: number, half: number): [number, number] {
  if (to - from >= 2 * half) return [from, to];
  const middle = (from + to) / 2;
  return [Math.floor(middle - half), Math.ceil(middle + half)];
}

/** The mat reaches past everybody, and is never a mere strip. */
export function boundsOf(squares: readonly Square[]): Bounds {
  const all = squares.length ? squares : NOBODY;
  const [across, along] = [all.map(({ x }) => x), all.map(({ y }) => y)];
  const [x0, x1] = widened(Math.min(...across) - MARGIN, Math.max(...across) + MARGIN, HALF[0]);
  const [y0, y1] = widened(Math.min(...along) - MARGIN, Math.max(...along) + MARGIN, HALF[1]);
  return { x0, x1, y0, y1 };
}

/** A large fight is seen from farther away than the player's steps lead: never in one leap back. */
export function zoomed(view: View, factor: number): View {
  return { ...view, dist: clamp(view.dist * factor, NEAREST, Math.max(FARTHEST, view.dist)) };
}

/** The table turned by a pull of so many pixels. */
export function turned(view: View, right: number, down: number): View {
  const tilt = clamp(view.tilt + 0.005 * down, LOWEST, STEEPEST);
  return { ...view, yaw: view.yaw - 0.008 * right, tilt };
}

export const LOOKS: Readonly<Record<Look, (view: View) => View>> = {
  top: (view) => ({ ...view, yaw: 0, tilt: STEEPEST }),
  in: (view) => zoomed(view, 1 / STEP),
  out: (view) => zoomed(view, STEP),
};
