import type { SOLIDS } from "./faces";

/** Every die on the table is one of these; a d100 is a tens die beside a units die. */
export type Kind = 4 | 6 | 8 | 10 | 12 | 20 | "tens" | "units";

interface Shape {
  solid: keyof typeof SOLIDS;
  /** From the centre to the farthest corner, or to the ring of a ten-sided die. */
  radius: number;
  /** A numeral's height as a part of its picture. */
  numeral: number;
  labels: readonly string[];
}

const upTo = (last: number): string[] => Array.from({ length: last }, (_, index) => `${index + 1}`);
const digits = Array.from({ length: 10 }, (_, index) => `${index}`);

export const KINDS = new Map<Kind, Shape>([
  [4, { solid: "tetrahedron", radius: 1.32, numeral: 0.26, labels: upTo(4) }],
  [6, { solid: "cube", radius: 1.12, numeral: 0.52, labels: upTo(6) }],
  [8, { solid: "octahedron", radius: 1.15, numeral: 0.4, labels: upTo(8) }],
  [10, { solid: "kites", radius: 1.08, numeral: 0.36, labels: upTo(10) }],
  ["tens", { solid: "kites", radius: 1.08, numeral: 0.3, labels: digits.map((ten) => `${ten}0`) }],
  ["units", { solid: "kites", radius: 1.08, numeral: 0.36, labels: digits }],
  [12, { solid: "dodecahedron", radius: 1.16, numeral: 0.42, labels: upTo(12) }],
  [20, { solid: "icosahedron", radius: 1.22, numeral: 0.34, labels: upTo(20) }],
]);
