/*
 * Paints what stands behind a hero, on a canvas of 120 by 120. A look's background name picks one
 * entry that holds three colors and perhaps a scene. The colors and the picture are asked for
 * separately: one function yields the colors, the other covers the square with the sitter's own
 * backdrop paint and lays the scene over it. Scenes keep no state and use no chance, so a look
 * gives the same picture each time.
 */
import { own } from "../../basics/data";
import { html, type Markup, nothing } from "../../basics/markup";
import type { Look } from "../look/look";
import { both, box, dashes, disc, fill, line, oval } from "./shapes";
import type { Sitter } from "./sitter";
import { brightness, mix, type Tones } from "./tones";

type Colors = readonly [centre: string, middle: string, edge: string];

interface Backdrop {
  colors: Colors;
  /** What stands behind the hero. */
  scene?(glow: string): Markup;
}

/**
 * The oval's centre lies on the lower edge, so only its upper half is seen, rising to y 86 and
 * running past both sides.
 */
const fire = (glow: string): Markup => oval({ x: 60, y: 120, rx: 74, ry: 34 }, glow);

function stars(): Markup {
  // Multiples and remainders scatter the stars without chance. Star 5 lands at 265 % 120 = 25 and
  // 145 % 70 = 5, with opacity 0.8. Every fourth star, from index 0 on, has the double radius.
  const star = (index: number): Markup => {
    const radius = index % 4 ? 0.4 : 0.8;
    return disc((53 * index) % 120, (29 * index) % 70, radius, "#fff", 0.4 + 0.2 * (index % 3));
  };
  return html`${Array.from({ length: 22 }, (_, index) => star(index))}`;
}

/**
 * Left, top and width of each tower; the gap from 38 to 86 is left for the head.
 */
const TOWERS = [
  [0, 54, 16],
  [14, 40, 14],
  [26, 62, 12],
  [86, 46, 14],
  [98, 34, 12],
  [108, 58, 12],
] as const;

function city(): Markup {
  const towers = TOWERS.map(([x, y, width], tower) => {
    // Six windows in two columns and three rows: the first tower has them at x 2 and 10, y 58, 65
    // and 72. Where tower plus index divides by 3 the window is dark, which makes two of the six
    // in each tower.
    const windows = [0, 1, 2, 3, 4, 5].map((index) => {
      const left = x + 2 + (index % 2) * (width / 2);
      const top = y + 4 + 7 * Math.floor(index / 2);
      const light = (tower + index) % 3 ? "#c9a366" : "#2a2420";
      return box({ x: left, y: top, width: 2, height: 2.4 }, light);
    });
    return html`${box({ x, y, width, height: 120 - y }, "#090a14")}${windows}`;
  });
  return html`${towers}`;
}

const COLUMN = "M6,0L22,0L22,120L6,120Z";
const FLUTES = "M10,0L10,120M14,0L14,120M18,0L18,120";

const BACKDROPS: Readonly<Record<string, Backdrop>> = {
  forge: { colors: ["#4a2a12", "#170c07", "#05070b"], scene: fire },
  tavern: { colors: ["#5a3818", "#1e120a", "#07060a"], scene: fire },
  forest: {
    colors: ["#2f4a2a", "#122014", "#05090a"],
    scene: () =>
      fill(
        "M0,120L0,70L8,48L16,70L16,120ZM100,120L100,64L109,38L118,64L118,120ZM18,120L18,80L24,64L30,80L30,120Z",
        "#0a140c",
        0.7,
      ),
  },
  night: { colors: ["#1d2a52", "#0b1020", "#04050b"], scene: stars },
  arcane: {
    colors: ["#3a2466", "#140c2a", "#05040c"],
    scene: () => {
      // Two half circles, because an SVG arc that ends where it starts draws nothing. Radius 44
      // runs from x 16 to 104 and back around 60,50.
      const ring = (r: number): string =>
        `M${60 - r},50A${r},${r} 0 1 1 ${60 + r},50A${r},${r} 0 1 1 ${60 - r},50`;
      return html`${line(ring(44), "#9a7bff", 0.6, 0.4)}${dashes(ring(38), "#6c54b8", 0.5, "2 3")}`;
    },
  },
  stone: {
    colors: ["#4a4a50", "#1c1c22", "#07070a"],
    scene: () =>
      line(
        "M0,10L120,10M0,30L120,30M0,50L120,50M0,70L120,70M0,90L120,90M0,110L120,110",
        "#000",
        0.5,
        0.35,
      ),
  },
  plain: { colors: ["#2a2a2e", "#141416", "#08080a"] },
  cave: {
    colors: ["#5a3418", "#1e1008", "#060403"],
    // The rock comes first so that the glow falls on it.
    scene: (glow) => html`
      ${fill("M0,0L30,0Q14,40 18,70Q16,98 0,110ZM120,0L92,0Q104,40 102,70Q106,96 120,108Z", "#0c0705", 0.75)}
      ${fire(glow)}`,
  },
  temple: {
    colors: ["#8a7a5a", "#3a3222", "#0c0a07"],
    scene: () =>
      html`${fill(both(COLUMN), "#e8dcc0", 0.2)}${line(both(FLUTES), "#000", 0.5, 0.25)}`,
  },
  ship: {
    colors: ["#5a7a9a", "#22384e", "#081018"],
    scene: () => html`
      ${fill("M0,74L120,74L120,120L0,120Z", "#0a1a2a", 0.55)}
      ${line("M0,74L120,74", "#cfe0ee", 0.5, 0.4)}
      ${line(both("M14,0L14,120M14,8L60,0M14,30L0,60"), "#120c08", 1, 0.55)}`,
  },
  frontier: {
    colors: ["#d88a3a", "#6a3418", "#140a06"],
    scene: () =>
      fill(
        "M0,120L0,92L18,92L22,80L40,80L44,92L80,92L84,84L104,84L108,92L120,92L120,120Z",
        "#2a140a",
        0.7,
      ),
  },
  city: { colors: ["#2a3050", "#0e1222", "#04050a"], scene: city },
  battlefield: {
    colors: ["#6a5a48", "#2a241e", "#0a0806"],
    scene: (glow) => html`
      ${fill("M0,120L0,66L7,60L12,70L18,68L22,78L30,76L30,120ZM96,120L96,74L102,70L106,62L112,66L120,62L120,120Z", "#100c08", 0.8)}
      ${fire(glow)}`,
  },
  desert: {
    colors: ["#d8b070", "#8a6438", "#1e140a"],
    // The nearer dune is painted second and covers the foot of the farther one.
    scene: () => html`
      ${fill("M0,88Q30,74 60,86Q90,96 120,80L120,120L0,120Z", "#b08040", 0.6)}
      ${fill("M0,100Q40,92 80,102Q100,106 120,98L120,120L0,120Z", "#8a5a2a", 0.55)}`,
  },
};

const backdropOf = ({ bg }: Look): Backdrop | undefined => own(BACKDROPS, bg);

/** Lighter behind a dark head, or its outline would be lost. */
export function backdropColors(look: Look, head: Tones): Colors {
  // An unknown background borrows the forge's colors, so that entry must stay. Only the centre is
  // tinted; middle and edge pass through unchanged.
  const [centre, middle, edge] = (backdropOf(look) ?? BACKDROPS.forge!).colors;
  const isDark = brightness(head.base) < 0.45;
  return [isDark ? mix(centre, "#f0c890", 0.27) : mix(centre, "#f0b070", 0.1), middle, edge];
}

export function backdrop({ look, paints, isSmall }: Sitter): Markup {
  const wall = box({ x: 0, y: 0, width: 120, height: 120 }, paints.backdrop);
  // A small picture gets the wall alone. So does a background without a scene or an unknown one:
  // the forge lends it colors, but not its fire.
  return html`${wall}${isSmall ? nothing : backdropOf(look)?.scene?.(paints.glow)}`;
}
