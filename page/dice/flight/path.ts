import { type Quaternion, Vector3 } from "three";
import type { DieSpec } from "../solids/numbering";
import { depth } from "../solids/turn";
import { forwardAxis, GRAVITY, type Moment, rolled, STEP, type Throw } from "./moment";
import { rollBack, SLOWEST_ROLL } from "./rolling";

/** One die's way, worked out backwards from where and how it must come to rest. */

export interface Strike {
  /** Seconds after the die's start. */
  at: number;
  /** 1 is the first and loudest. */
  strength: number;
}

export interface Path {
  /** Seconds until the die lies on its number. */
  duration: number;
  strikes: readonly Strike[];
  /** Puts the die where it is so many seconds after its start. */
  pose(seconds: number, position: Vector3, turn: Quaternion): void;
}

const BEYOND_EDGE = 1.35;
/** Each bounce takes speed away; going back in time gives it again. */
const FASTER = 1.32;
const HOPS = [0.2, 0.95];
const LONGEST_TOSS = 0.42;
const SHORTEST_TOSS = 0.12;
const TICK = { angle: 0.05, seconds: 0.1 };
const LOUDNESS = [1, 0.35, 0.7 / 3, 0.175];

/** A little skewed: no die spins exactly along its way. */
function skewed(way: Vector3, random: () => number): Vector3 {
  const part = (): number => (2 * random() - 1) * 0.25;
  return forwardAxis(way)
    .add(new Vector3(part(), part(), part()))
    .normalize();
}

interface Stretch {
  way: Vector3;
  axis: Vector3;
  /** Units and radians in a second. */
  speed: number;
  spin: number;
  /** Upward speed that the die would have, were the time turned back. */
  lift: number;
}

/** So many seconds before the die strikes the table at the end of a stretch. */
function before(end: Moment, { way, axis, speed, spin, lift }: Stretch, seconds: number): Moment {
  const position = end.position.clone().addScaledVector(way, -speed * seconds);
  position.y += lift * seconds - (GRAVITY / 2) * seconds ** 2;
  return { position, turn: rolled(end.turn, axis, -spin * seconds) };
}

/** Back over one hop, to where the die left the table. */
function hopBack(die: DieSpec, end: Moment, stretch: Stretch): Moment[] {
  const moments: Moment[] = [];
  for (let count = 1; ; count++) {
    const moment = before(end, stretch, count * STEP);
    const lowest = depth(die, moment.turn);
    const isDown = moment.position.y <= lowest;
    if (isDown) moment.position.y = lowest;
    moments.push(moment);
    // Its own edges may lift it right after the start: only a fall ends the hop.
    if (isDown && count * STEP > stretch.lift / GRAVITY) return moments;
  }
}

/** Out of the hand, which is beyond the right edge of the window. */
function tossBack({ die, edge, random }: Throw, end: Moment, stretch: Stretch): Moment[] {
  const { way, speed } = stretch;
  const { x, y, z } = end.position;
  const distance = Math.max(0, (edge(z) + BEYOND_EDGE - x) / -way.x);
  const seconds = Math.min(LONGEST_TOSS, Math.max(SHORTEST_TOSS, distance / speed));
  const from = 2.2 + 1.2 * random();
  const toss = {
    ...stretch,
    speed: Math.max(speed, distance / seconds),
    lift: (from - y + (GRAVITY / 2) * seconds ** 2) / seconds,
  };
  return Array.from({ length: Math.ceil(seconds / STEP) }, (_, index) => {
    const moment = before(end, toss, (index + 1) * STEP);
    moment.position.y = Math.max(moment.position.y, depth(die, moment.turn));
    return moment;
  });
}

/** The die rocks once more when it has dropped. */
function tick({ die, place, turn }: Throw, way: Vector3): Moment[] {
  const axis = forwardAxis(way);
  const count = Math.round(TICK.seconds / STEP);
  return Array.from({ length: count }, (_, index) => {
    const part = (index + 1) / count;
    const rocked = rolled(turn, axis, TICK.angle * Math.sin(Math.PI * part) * (1 - part));
    return { position: place.clone().setY(depth(die, rocked)), turn: rocked };
  });
}

export function pathOf(given: Throw): Path {
  const { die, place, turn, travel, edge, random } = given;
  const roll = rollBack(given);
  const rest: Moment = { position: place.clone().setY(die.restHeight), turn };
  const back = [rest, ...roll.moments];
  const strikes = [0, back.length - 1];
  const spin = Math.min(17, Math.max(9, 1.25 * roll.speed));
  let speed = Math.max(SLOWEST_ROLL, roll.speed * back.at(-1)!.position.y);
  const stretch = (bend: number, height: number): Stretch => {
    const way = roll.way.clone().lerp(travel, bend).normalize();
    speed *= FASTER;
    const lift = Math.sqrt(2 * GRAVITY * height);
    return { way, axis: skewed(way, random), speed, spin, lift };
  };
  for (const [index, height] of HOPS.entries()) {
    const wild = height * (0.85 + 0.3 * random());
    back.push(...hopBack(die, back.at(-1)!, stretch((index + 1) / 3, wild)));
    strikes.push(back.length - 1);
  }
  back.push(...tossBack(given, back.at(-1)!, stretch(1, 0)));
  // On a narrow window it bounces before it is seen: nobody waits for that.
  const isSeen = ({ position }: Moment): boolean => position.x < edge(position.z) + BEYOND_EDGE;
  const first = Math.min(back.length - 1, back.findLastIndex(isSeen) + 1);
  const moments = [...back.slice(0, first + 1).reverse(), ...tick(given, roll.way)];
  return {
    duration: first * STEP,
    strikes: strikes
      .filter((index) => index <= first)
      .reverse()
      .map((index, order) => ({ at: (first - index) * STEP, strength: LOUDNESS[order]! })),
    pose(seconds, position, turned) {
      const place = Math.min(moments.length - 1, Math.max(0, seconds / STEP));
      const index = Math.floor(place);
      const from = moments[index]!;
      const to = moments[index + 1] ?? from;
      position.lerpVectors(from.position, to.position, place - index);
      turned.slerpQuaternions(from.turn, to.turn, place - index);
    },
  };
}
