/*
 * Builds the SVG pattern with which camouflage clothes are filled. A pattern's name gives a base
 * color, the spot colors and one of three spot shapes; four spots of each color are then strewn
 * over a tile of 24 by 24. A hash of the name, the color's row and the spot's number takes the
 * place of chance, so renaming a pattern or reordering its colors moves its spots.
 */
import { html, type Markup, nothing } from "../../basics/markup";
import { hashOf } from "../../basics/seeds";
import { box, fill, oval, path } from "./shapes";

interface Pattern {
  base: string;
  spots: readonly string[];
  kind: keyof typeof SPOTS;
}

/** One spot of the tile at x, y; its size and turn come from the seed. */
const SPOTS = {
  blob: (x: number, y: number, seed: number, color: string): Markup => {
    // Different bits of the seed set width, height and turn. A seed of 1000 gives radii 2.4 and
    // 1.4 and a turn of 62.
    const [rx, ry] = [2.4 + ((seed >>> 16) % 3), 1.4 + ((seed >>> 20) % 2)];
    return oval({ x, y, rx, ry, turn: (seed >>> 4) % 180 }, color);
  },
  pixel: (x: number, y: number, seed: number, color: string): Markup => {
    const squares = [0, 1, 2, 3, 4, 5].map((index) => {
      // The remainder by 23 keeps a square of 1.6 wholly inside the tile: its left is at most 22.
      // From x 22 an offset of 3 wraps round to 2.
      const left = (x + ((seed >>> (3 * index)) % 5)) % 23;
      const top = (y + ((seed >>> (3 * index + 12)) % 4)) % 23;
      return box({ x: left, y: top, width: 1.6, height: 1.6 }, color);
    });
    return html`${squares}`;
  },
  stripe: (x: number, y: number, _seed: number, color: string): Markup => {
    // The upper edge of a ribbon 16 long; the way back below it leaves the right end pointed.
    const upper = path`M${x - 6},${y}Q${x - 2},${y - 1.6} ${x + 2},${y}Q${x + 6},${y + 1.6} ${x + 10},${y}`;
    return fill(
      path`${upper}Q${x + 6},${y + 3.2} ${x + 2},${y + 1.2}Q${x - 2},${y} ${x - 6},${y + 0.8}Z`,
      color,
    );
  },
};

export const CAMO: Readonly<Record<string, Pattern>> = {
  woodland: { base: "#6e6a48", spots: ["#3e4a2c", "#5c4630", "#1f1f18"], kind: "blob" },
  desert: { base: "#c9b58c", spots: ["#a98d5e", "#8c7350"], kind: "blob" },
  marpatw: { base: "#7a7656", spots: ["#4c5a38", "#6a5a40", "#25251c"], kind: "pixel" },
  marpatd: { base: "#c8b590", spots: ["#a68c64", "#8a7354", "#d8c9a6"], kind: "pixel" },
  multicam: {
    base: "#b3a582",
    spots: ["#8c7c58", "#6c6c4a", "#55603e", "#d6caa6", "#3e3428"],
    kind: "blob",
  },
  urban: { base: "#8c8c8e", spots: ["#5c5c60", "#2e2e32", "#c4c4c6"], kind: "blob" },
  tiger: { base: "#7c8a5a", spots: ["#2e3a22", "#1a1a14"], kind: "stripe" },
  snow: { base: "#e6e8ea", spots: ["#b6bcc2", "#8a9298"], kind: "blob" },
};

/** The tile that clothes are filled with: the same for everybody in that pattern. */
export function camouflage(id: string, name: string): Markup {
  const pattern = CAMO[name];
  if (!pattern) return nothing;
  // Colors are painted in their listed order, so later ones cover earlier ones.
  const spots = pattern.spots.flatMap((color, row) =>
    [0, 1, 2, 3].map((column) => {
      const seed = hashOf(`${name}${row}-${column}`);
      return SPOTS[pattern.kind](seed % 24, (seed >>> 8) % 24, seed, color);
    }),
  );
  return html`
    <pattern id="${id}" width="24" height="24" patternUnits="userSpaceOnUse">
      ${box({ x: 0, y: 0, width: 24, height: 24 }, pattern.base)}${spots}
    </pattern>`;
}
