import type { Draw } from "../../basics/seeds";

/** A smooth random surface: how high it is at a point. */
export interface Noise {
  at(x: number, y: number): number;
  /** Six octaves, each finer and weaker than the last, for a row of points so far apart. */
  row(out: Float32Array, x: number, y: number, step: number): void;
}

const OCTAVES = 6;

export const smooth = (part: number): number => part * part * (3 - 2 * part);

/** Smoother still: the light on a slope would show the lines of the squares. */
const softened = (part: number): number => part ** 3 * (part * (6 * part - 15) + 10);

/** The numbers 0 to 255 in an order that the draws make. */
function shuffled(draw: Draw): Uint8Array {
  const order = Uint8Array.from({ length: 256 }, (_, index) => index);
  for (let last = 255; last > 0; last--) {
    const other = Math.floor(draw() * (last + 1));
    [order[last], order[other]] = [order[other]!, order[last]!];
  }
  return order;
}

export function noise(draw: Draw): Noise {
  const order = shuffled(draw);
  const values = Float32Array.from({ length: 256 }, draw);
  // One table of all 256 by 256 corners: the land asks for some thirty million of them.
  const corners = Float32Array.from({ length: 65_536 }, (_, index) => {
    return values[order[(order[index & 255]! + (index >> 8)) & 255]!]!;
  });

  const at = (x: number, y: number): number => {
    const [left, top] = [Math.floor(x), Math.floor(y)];
    const [u, v] = [softened(x - left), softened(y - top)];
    const [row, below] = [(top & 255) << 8, ((top + 1) & 255) << 8];
    const a = corners[row | (left & 255)]!;
    const b = corners[row | ((left + 1) & 255)]!;
    const c = corners[below | (left & 255)]!;
    const d = corners[below | ((left + 1) & 255)]!;
    return a + (b - a) * u + (c - a) * v + (a - b - c + d) * u * v;
  };

  const row = (out: Float32Array, x: number, y: number, step: number): void => {
    out.fill(0);
    let frequency = 1;
    let amplitude = 0.5;
    for (let octave = 0; octave < OCTAVES; octave++) {
      addOctave(out, x * frequency, y * frequency, step * frequency, amplitude);
      frequency *= 2.03;
      amplitude /= 2;
    }
  };

  const addOctave = (
    out: Float32Array,
    from: number,
    y: number,
    step: number,
    amplitude: number,
  ): void => {
    const top = Math.floor(y);
    const v = softened(y - top);
    const [above, below] = [(top & 255) << 8, ((top + 1) & 255) << 8];
    let square = Number.NaN;
    let a = 0;
    let rise = 0;
    for (let index = 0; index < out.length; index++) {
      const x = from + index * step;
      const left = Math.floor(x);
      if (left !== square) {
        square = left;
        const [one, other] = [left & 255, (left + 1) & 255];
        a = corners[above | one]! * (1 - v) + corners[below | one]! * v;
        rise = corners[above | other]! * (1 - v) + corners[below | other]! * v - a;
      }
      const part = x - left;
      out[index]! += amplitude * (a + rise * part * part * part * (part * (6 * part - 15) + 10));
    }
  };

  return { at, row };
}
