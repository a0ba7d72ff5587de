/*
 * Gives each ground five colours and a water level, which relief looks up by the land's ground and
 * blends by height. On temperate land a height of 0.3 is halfway from 0.18 to 0.42, so low and mid
 * mix evenly to [79, 89, 66].
 */
import type { Ground } from "./climates";

export type Color = readonly [red: number, green: number, blue: number];

export interface Palette {
  water: Color;
  low: Color;
  mid: Color;
  high: Color;
  peak: Color;
  /** What lies lower is under water. */
  sea: number;
}

/**
 * Arguments count by position: exactly five colours, then the sea level. The cast means the
 * compiler does not check that number.
 */
const palette = (...[water, low, mid, high, peak, sea]: [...Color[], number]): Palette =>
  ({ water, low, mid, high, peak, sea }) as Palette;

/**
 * Each sea level stays below 0.42, because the blend from low to mid divides by 0.42 minus sea.
 */
export const PALETTES: Readonly<Record<Ground, Palette>> = {
  temperate: palette(
    [44, 58, 64],
    [96, 104, 78],
    [62, 74, 54],
    [112, 108, 98],
    [226, 230, 232],
    0.18,
  ),
  north: palette(
    [52, 66, 78],
    [168, 174, 176],
    [70, 80, 72],
    [150, 152, 156],
    [244, 246, 248],
    0.2,
  ),
  desert: palette(
    [60, 84, 90],
    [176, 146, 104],
    [160, 118, 80],
    [132, 92, 64],
    [196, 170, 132],
    0.08,
  ),
  marsh: palette([40, 52, 46], [78, 86, 62], [58, 66, 48], [92, 92, 80], [180, 182, 176], 0.34),
  ash: palette([70, 40, 28], [70, 62, 56], [48, 44, 42], [86, 78, 72], [150, 120, 96], 0.12),
  jungle: palette([38, 66, 62], [62, 96, 52], [36, 70, 40], [86, 98, 74], [190, 196, 184], 0.24),
  town: palette([40, 52, 58], [92, 86, 70], [74, 70, 58], [104, 98, 86], [140, 132, 116], 0.05),
  cave: palette([22, 26, 30], [52, 46, 40], [38, 34, 30], [64, 58, 50], [92, 84, 72], 0.05),
  coast: palette([42, 62, 74], [104, 110, 84], [66, 78, 58], [118, 114, 104], [230, 232, 234], 0.3),
};
