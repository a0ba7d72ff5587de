import { clamp } from "../../basics/numbers";
import { rng, seedOf } from "../../basics/seeds";
import type { Ground } from "./climates";
import { plantWoods } from "./forest";
import { COLUMNS, FINE, groundOf, type Heights, type Land, ROWS } from "./ground";
import { type Color, PALETTES, type Palette } from "./palettes";

const DEEP: Color = [24, 34, 40];

/** The colour of a height, written into the three numbers of `out`. */
function colorAt(out: Float32Array, height: number, palette: Palette): void {
  const { water, low, mid, high, peak, sea } = palette;
  let [from, to, part] = [high, peak, Math.min(1, (height - 0.7) / 0.12)];
  if (height < sea) [from, to, part] = [water, DEEP, Math.min(1, 4 * (sea - height))];
  else if (height < 0.42) [from, to, part] = [low, mid, (height - sea) / (0.42 - sea)];
  else if (height < 0.7) [from, to, part] = [mid, high, (height - 0.42) / 0.28];
  for (let channel = 0; channel < 3; channel++) {
    out[channel] = from[channel]! + (to[channel]! - from[channel]!) * part;
  }
}

/** Snow in the sun keeps its folds, where plain light would burn them out. */
const held = (light: number): number =>
  light < 170 ? light : 170 + 80 * Math.tanh((light - 170) / 110);

/** How dense the pines stand at each point: 0 is open land. */
function woodsOf({ heights, noise }: Heights, sea: number): Float32Array {
  const woods = new Float32Array(COLUMNS * ROWS);
  const line = new Float32Array(COLUMNS);
  for (let row = 0; row < ROWS; row++) {
    noise.row(line, 40, row / FINE / 26, 1 / FINE / 26);
    for (let column = 0; column < COLUMNS; column++) {
      const index = row * COLUMNS + column;
      const height = heights[index]!;
      if (height <= sea + 0.03 || height >= 0.6) continue;
      woods[index] = clamp((line[column]! - 0.46) * 5, 0, 1);
    }
  }
  return woods;
}

/** The pen that follows the water: dark on the land's side, a pale line on the other. */
function inkAt(heights: Float32Array, index: number, sea: number): number {
  const isWater = heights[index]! < sea;
  for (const step of [2, -2, 2 * COLUMNS, -2 * COLUMNS]) {
    const other = heights[index + step];
    if (other !== undefined && other < sea !== isWater) return isWater ? 1.45 : 0.62;
  }
  return 1;
}

/** How much colour a land keeps: some have enough, and in a town the roofs are to be seen. */
const VIVID: Partial<Record<Ground, number>> = { town: 0.9, desert: 1, jungle: 0.9, ash: 1.15 };

/** How far the light reaches around the places of a cave, and how thick the line of its walls is. */
const LIT = 38;
const WALL = 2.2;

/** A chamber's floor in the light, the line of its wall, and the rock around. */
function chamber(wall: number): number {
  if (wall > WALL) return 0.62;
  return wall > 0 ? 0.2 : 1.9 + Math.max(-0.5, wall / 40);
}

/** Lamplight on the finished sheet: warmer, and with a little more colour than the land has. */
function tint(pixels: Uint8ClampedArray, at: number, color: Float32Array, vivid: number): void {
  const [red, green, blue] = [color[0]!, color[1]!, color[2]!];
  const grey = 0.3 * red + 0.59 * green + 0.11 * blue;
  pixels[at] = held(1.08 * (grey + (red - grey) * vivid));
  pixels[at + 1] = held(1.06 * (grey + (green - grey) * vivid));
  pixels[at + 2] = held(0.97 * (grey + (blue - grey) * vivid));
  pixels[at + 3] = 255;
}

/** The land in its colours, lit from the upper left. */
export function relief(land: Land, ground: Heights): Uint8ClampedArray<ArrayBuffer> {
  const { heights, noise, near } = ground;
  const palette = PALETTES[land.ground];
  const { sea } = palette;
  const isCave = land.ground === "cave";
  const hasForest = !isCave && land.ground !== "town" && land.ground !== "desert";
  const vivid = VIVID[land.ground] ?? 1.3;
  const woods = hasForest ? woodsOf(ground, sea) : undefined;
  const pixels = new Uint8ClampedArray(COLUMNS * ROWS * 4);
  const color = new Float32Array(3);

  for (let row = 0; row < ROWS; row++) {
    const above = row && -COLUMNS;
    const below = row < ROWS - 1 ? COLUMNS : 0;
    for (let column = 0; column < COLUMNS; column++) {
      const index = row * COLUMNS + column;
      const height = heights[index]!;
      colorAt(color, height, palette);
      let shade = inkAt(heights, index, sea);
      if (height >= sea) {
        const across =
          heights[index + (column < COLUMNS - 1 ? 1 : 0)]! - heights[index - (column ? 1 : 0)]!;
        const down = heights[index + below]! - heights[index + above]!;
        shade *= clamp(0.95 - 18.2 * FINE * (across + down), 0.35, 1.35);
      }
      const density = woods?.[index] ?? 0;
      if (density) {
        const grain = noise.at(column / FINE / 2.2, row / FINE / 2.2);
        shade *= 1 - 0.3 * density * (0.75 + 0.25 * grain);
      }
      if (isCave) {
        shade *= chamber(near[index]! - LIT + 160 * (height - 0.3));
      }
      for (let channel = 0; channel < 3; channel++) color[channel]! *= shade;
      tint(pixels, index * 4, color, vivid);
    }
  }
  if (woods) plantWoods(pixels, woods, rng(seedOf(`${land.key}|woods`)));
  return pixels;
}

/** The whole land, and the draws that a town on it goes on from. */
export function paintedLand(
  land: Land,
): Pick<Heights, "draw"> & { pixels: ReturnType<typeof relief> } {
  const ground = groundOf(land);
  return { pixels: relief(land, ground), draw: ground.draw };
}
