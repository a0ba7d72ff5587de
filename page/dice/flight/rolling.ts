import type { Vector3 } from "three";
import { depth } from "../solids/turn";
import { forwardAxis, GRAVITY, type Moment, rolled, STEP, type Throw } from "./moment";

export const SLOWEST_ROLL = 5;
/** Radians that a die rolls at the end: over its last faces. */
const ROLLS = new Map<Throw["die"]["kind"], number>([
  [20, 1.9],
  [12, 1.7],
  [4, 1],
]);
const ROLL = 1.5;

/** Dice tip over an edge of the face they come to lie on: across the one that fits the way best. */
function lastWay({ die, turn, travel }: Throw): Vector3 {
  const isUnder = (normal: Vector3): boolean => normal.clone().applyQuaternion(turn).y < -0.99;
  const { corners, centre } = die.faces.find(({ normal }) => isUnder(normal))!;
  const ways = corners.map((corner, index) => {
    const middle = corner
      .clone()
      .add(corners[(index + 1) % corners.length]!)
      .multiplyScalar(0.5);
    const way = centre.clone().sub(middle).applyQuaternion(turn);
    return way.setY(0).normalize();
  });
  return ways.reduce((best, way) => (way.dot(travel) > best.dot(travel) ? way : best));
}

interface Rolling {
  /** From the rest back to where it began. */
  moments: Moment[];
  way: Vector3;
  /** Radians in a second where it began. */
  speed: number;
}

/** The end of the way: the die hesitates on its last edge and drops onto its number. */
export function rollBack(given: Throw): Rolling {
  const { die, place, turn, random } = given;
  const way = lastWay(given);
  const axis = forwardAxis(way);
  const inertia = 1.12 * die.reach ** 2;
  const heightAt = (angle: number): number => depth(die, rolled(turn, axis, -angle));
  let peak = die.restHeight;
  for (let angle = 0.01; heightAt(angle) > peak; angle += 0.01) peak = heightAt(angle);
  const climb = peak - die.restHeight;
  let energy = peak + (0.12 + 0.15 * random()) * climb;
  let speed = SLOWEST_ROLL;
  let covered = 0;
  let falling = false;
  let height = die.restHeight;
  const moments: Moment[] = [];
  const whole = ROLLS.get(die.kind) ?? ROLL;
  for (let angle = 0; angle < whole; ) {
    speed = Math.max(
      SLOWEST_ROLL,
      Math.sqrt(Math.max(0, (2 * GRAVITY * (energy - height)) / inertia)),
    );
    angle += speed * STEP;
    covered += height * speed * STEP;
    const earlier = rolled(turn, axis, -angle);
    const next = depth(die, earlier);
    // Each face that it lay on before has cost it some of its force.
    if (falling && next > height) energy += 2.2 * climb;
    falling = next < height;
    height = next;
    const position = place.clone().addScaledVector(way, -covered).setY(height);
    moments.push({ position, turn: earlier });
  }
  return { moments, way, speed };
}
