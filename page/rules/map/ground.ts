import { clamp } from "../../basics/numbers";
import { type Draw, rng, seedOf } from "../../basics/seeds";
import type { Ground } from "./climates";
import { type Noise, noise, smooth } from "./noise";
import { PALETTES } from "./palettes";
import type { Point } from "./space";

/** The land is made on a sheet of half the world's units, with two points to each of them. */
export const LAND_WIDTH = 800;
export const LAND_HEIGHT = 500;
export const FINE = 2;
export const COLUMNS = LAND_WIDTH * FINE;
export const ROWS = LAND_HEIGHT * FINE;

export interface Land {
  /** The same key makes the same land. */
  key: string;
  ground: Ground;
  /** Where places stand, on the land's own sheet. */
  places: readonly Point[];
  /** Points along the passages of a cave. */
  passages?: readonly Point[];
}

/** How high each point of the land is, with what its colours are made of. */
export interface Heights {
  heights: Float32Array;
  /** The distance to the nearest place, where one is near. */
  near: Float32Array;
  noise: Noise;
  /** Goes on from the draws that the land took. */
  draw: Draw;
}

/** How far the valley of a place reaches, and how close to it the ground is dry. */
const VALLEY = 110;
const DRY = 15;
const ABOVE_WATER = 0.03;

/** A passage is narrower than a chamber: as if it were so much further away. */
const NARROW = 28;

/** The distance of every point to the nearest place, where it is near at all. */
function nearness({ places, passages = [] }: Land): Float32Array {
  const near = new Float32Array(COLUMNS * ROWS).fill(VALLEY);
  for (const point of places) noteNear(near, point, 0);
  for (const point of passages) noteNear(near, point, NARROW);
  return near;
}

function noteNear(near: Float32Array, { x, y }: Point, further: number): void {
  const reach = VALLEY - further;
  const [left, right] = [Math.max(0, (x - reach) * FINE), Math.min(COLUMNS, (x + reach) * FINE)];
  const [top, bottom] = [Math.max(0, (y - reach) * FINE), Math.min(ROWS, (y + reach) * FINE)];
  for (let row = Math.ceil(top); row < bottom; row++) {
    const down = (row / FINE - y) ** 2;
    for (let column = Math.ceil(left); column < right; column++) {
      const far = Math.sqrt((column / FINE - x) ** 2 + down) + further;
      const index = row * COLUMNS + column;
      if (far < near[index]!) near[index] = far;
    }
  }
}

/** How far the river keeps from a place that stands at its bank, and how wide it swings out. */
const BANK = 27;
const SWING = 36;

/** The river's middle line: it winds around the places on its way. */
function riverOf(places: readonly Point[], depth: number, phase: number): Float32Array {
  const river = Float32Array.from({ length: COLUMNS }, (_, column) => {
    const x = column / FINE;
    return (
      LAND_HEIGHT * (0.35 + 0.3 * depth) + 34 * Math.sin(x / 70 + phase) + 8 * Math.sin(x / 23)
    );
  });
  for (let pass = 0; pass < 2; pass++) {
    for (const { x, y } of places) {
      const off = river[clamp(Math.round(x * FINE), 0, COLUMNS - 1)]! - y;
      if (Math.abs(off) >= BANK) continue;
      const push = (off < 0 ? -BANK : BANK) - off;
      const first = Math.max(0, Math.round((x - 3 * SWING) * FINE));
      const last = Math.min(COLUMNS, Math.round((x + 3 * SWING) * FINE));
      for (let column = first; column < last; column++) {
        river[column]! += push * Math.exp(-(((column / FINE - x) / SWING) ** 2));
      }
    }
  }
  return river;
}

/** A valley never sinks the dry land around a place under the water. */
function valley(height: number, near: number, sea: number): number {
  const part = smooth(Math.min(1, near / VALLEY));
  const sunk = height * (0.6 + 0.4 * part) + ABOVE_WATER * (1 - part);
  const dry = sea + ABOVE_WATER;
  return Math.max(sunk, height > dry ? dry + 0.25 * (height - dry) : height);
}

/** How far the hills are shifted, and rows of them above and below the sheet for it. */
const SHIFT = 20;

const wave = (at: number, phase: number): number =>
  12 * Math.sin(at / 33 + phase) + 3.5 * Math.sin(at / 14 + 2 * phase);

/**
 * The broad hills. The noise is made in squares, and the light on a slope would show their
 * lines: so every row and every column is shifted a little against the next.
 */
function hillsOf(hills: Noise): Float32Array {
  const rows = ROWS + 2 * SHIFT * FINE;
  const straight = new Float32Array(COLUMNS * rows);
  for (let row = 0; row < rows; row++) {
    const y = row / FINE;
    const line = straight.subarray(row * COLUMNS, (row + 1) * COLUMNS);
    hills.row(line, (SHIFT + wave(y, 1)) / 140, y / 140, 1 / FINE / 140);
  }
  const shifted = new Float32Array(COLUMNS * ROWS);
  for (let column = 0; column < COLUMNS; column++) {
    const shift = (SHIFT + wave(column / FINE, 2)) * FINE;
    const whole = Math.floor(shift);
    for (let row = 0; row < ROWS; row++) {
      const at = (row + whole) * COLUMNS + column;
      const [above, below] = [straight[at]!, straight[at + COLUMNS]!];
      shifted[row * COLUMNS + column] = above + (below - above) * (shift - whole);
    }
  }
  return shifted;
}

/** From 0 at the side where the mountains stand to 1 at the opposite one. */
const EDGES: readonly ((x: number, y: number) => number)[] = [
  (_, y) => y / LAND_HEIGHT,
  (x) => 1 - x / LAND_WIDTH,
  (_, y) => 1 - y / LAND_HEIGHT,
  (x) => x / LAND_WIDTH,
];
const BOTTOM = 2;

export function groundOf(land: Land): Heights {
  const { key, ground, places } = land;
  const draw = rng(seedOf(key || "world"));
  const hills = noise(draw);
  const isFlat = ground === "town" || ground === "cave";
  const side = Math.floor(4 * draw());
  const river = riverOf(places, draw(), 6 * draw());
  const { sea } = PALETTES[ground];
  const near = nearness(land);
  const heights = new Float32Array(COLUMNS * ROWS);
  const broad = hillsOf(hills);
  const fine = new Float32Array(COLUMNS);

  for (let row = 0; row < ROWS; row++) {
    const y = row / FINE;
    hills.row(fine, 9, y / 38 + 3, 1 / FINE / 38);
    for (let column = 0; column < COLUMNS; column++) {
      const x = column / FINE;
      const index = row * COLUMNS + column;
      let height = 1.15 * broad[index]! - 0.15 + 0.18 * fine[column]!;
      if (isFlat) height = 0.3 + 0.35 * (height - 0.42);
      else {
        const edge = EDGES[side]!(x, y);
        if (edge < 0.3) height += 0.5 * ((0.3 - edge) / 0.3) ** 1.6;
      }
      const far = near[index]!;
      height = valley(height, far, sea);
      if (!isFlat && ground !== "desert") {
        const off = Math.abs(y - river[column]!);
        // Among many places there is no way around: the river runs out before it reaches one.
        if (off < 6 && far > DRY) height = Math.min(height, sea - 0.04 + 0.004 * off);
      }
      if (ground === "coast") {
        if (side !== BOTTOM) height -= 2.2 * Math.max(0, 0.16 - (1 - y / LAND_HEIGHT));
        height -= 2.4 * Math.max(0, 0.1 - x / LAND_WIDTH);
      }
      // The ground under a place is dry, and its shore runs out unevenly.
      const shore = (0.004 - 0.006 * (fine[column]! - 0.5)) * Math.max(0, far - DRY);
      heights[index] = far < VALLEY ? Math.max(height, sea + ABOVE_WATER + 0.001 - shore) : height;
    }
  }
  return { heights, near, noise: hills, draw };
}
