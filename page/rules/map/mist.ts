import { clamp } from "../../basics/numbers";
import { rng } from "../../basics/seeds";
import { noise, smooth } from "./noise";
import { HEIGHT, type Point, WIDTH } from "./space";

/** Mist is soft: a point for each four world units is enough. */
const COARSE = 4;
export const MIST_COLUMNS = WIDTH / COARSE;
export const MIST_ROWS = HEIGHT / COARSE;

export interface Clearing extends Point {
  radius: number;
}

export interface Mist {
  seed: number;
  /** Where the party has been; the mist lies over the rest. */
  clearings: readonly Clearing[];
}

/** How wide the edge of a clearing is, to each side of its radius. */
const EDGE = 75;
const VEIL = 0.38;

/** How much mist is left at each point: the clearings of many places grow together. */
function coverOf(clearings: readonly Clearing[]): Float32Array {
  const cover = new Float32Array(MIST_COLUMNS * MIST_ROWS).fill(1);
  for (const { x, y, radius } of clearings) {
    const reach = radius + EDGE;
    const right = Math.min(MIST_COLUMNS, (x + reach) / COARSE);
    const bottom = Math.min(MIST_ROWS, (y + reach) / COARSE);
    for (let row = Math.max(0, Math.ceil((y - reach) / COARSE)); row < bottom; row++) {
      for (let column = Math.max(0, Math.ceil((x - reach) / COARSE)); column < right; column++) {
        const far = Math.hypot(column * COARSE - x, row * COARSE - y);
        const left = smooth(clamp((far - radius + EDGE) / (2 * EDGE), 0, 1));
        cover[row * MIST_COLUMNS + column]! *= left;
      }
    }
  }
  return cover;
}

/** How bright the wisps are where the light falls on them, and in their own shadow. */
const PALE = 205;
const FOLDS = 900;

/** A dark veil with pale wisps over all that the party has not seen. */
export function mistOf({ seed, clearings }: Mist): Uint8ClampedArray<ArrayBuffer> {
  const cover = coverOf(clearings);
  const wisps = noise(rng(seed));
  const lines = [new Float32Array(MIST_COLUMNS), new Float32Array(MIST_COLUMNS)];
  const pixels = new Uint8ClampedArray(MIST_COLUMNS * MIST_ROWS * 4);
  for (let row = 0; row < MIST_ROWS; row++) {
    const [line, above] = [lines[row % 2]!, lines[(row + 1) % 2]!];
    wisps.row(line, 0, row * COARSE * 0.007, COARSE * 0.0038);
    for (let column = 0; column < MIST_COLUMNS; column++) {
      const index = row * MIST_COLUMNS + column;
      const wisp = smooth(clamp((line[column]! - 0.4) * 3.4, 0, 1)) * 0.8;
      const fold = clamp((line[column]! - (above[column - 1] ?? above[column]!)) * FOLDS, -45, 45);
      const alpha = wisp + VEIL * (1 - wisp);
      const light = wisp / alpha;
      pixels[index * 4] = 29 + (PALE + fold - 33) * light;
      pixels[index * 4 + 1] = 35 + (PALE + fold - 35) * light;
      pixels[index * 4 + 2] = 41 + (PALE + fold - 35) * light;
      pixels[index * 4 + 3] = 255 * alpha * cover[index]!;
    }
  }
  return pixels;
}
