import type { View } from "../view";
import type { Table } from "./stage";

/** Of the way that is left, in each picture. */
const STRIDE = 0.24;
const ARRIVED = 0.01;

function closer(view: View, goal: View): View {
  const next = { ...goal };
  let left = 0;
  for (const key of ["yaw", "tilt", "dist", "cx", "cz"] as const) {
    next[key] = view[key] + STRIDE * (goal[key] - view[key]);
    left = Math.max(left, Math.abs(goal[key] - next[key]));
  }
  return left < ARRIVED ? goal : next;
}

/** Camera and miniatures go on to where they belong; true while one is on its way. */
export function advance(on: Table, isCalm: boolean): boolean {
  on.view = isCalm ? on.goal : closer(on.view, on.goal);
  let isMoving = on.view !== on.goal;
  for (const { figure, at } of on.minis.values()) {
    if (figure.position.equals(at)) continue;
    figure.position.lerp(at, isCalm ? 1 : STRIDE);
    if (figure.position.distanceTo(at) < ARRIVED) figure.position.copy(at);
    isMoving = true;
  }
  return isMoving;
}
