/*
 * Paints the square ground picture of a die's face, with one painter for each pattern. paintBase
 * saves the brush, looks the painter up by the set's pattern and restores the brush, so a painter
 * may leave blur, shadow, alpha and line settings behind. Each painter first covers the whole
 * square and then lays its strokes, discs or glows on top. Chance comes in through the random
 * argument, so adding, dropping or reordering a call to it changes everything painted after that
 * call.
 */
import type { Pattern } from "../sets/choices";
import { rgba, shade } from "../sets/colors";
import type { DiceSet } from "../sets/themes";
import { anywhere, type Brush, curve, disc, glowAt, type Random, SIDE } from "./brush";

type Painter = (brush: Brush, set: DiceSet, random: Random) => void;

const times = (count: number, paint: (index: number) => void): void => {
  for (let index = 0; index < count; index++) paint(index);
};

/**
 * Works under whatever alpha, filter and shadow the brush has, so painters call it before they set
 * any of these.
 */
function fill(brush: Brush, color: string | CanvasGradient): void {
  brush.fillStyle = color;
  brush.fillRect(0, 0, SIDE, SIDE);
}

/** From corner to corner, the second colour in the middle. */
function sheen(brush: Brush, { base, base2 }: DiceSet): void {
  const light = brush.createLinearGradient(0, 0, SIDE, SIDE);
  light.addColorStop(0, base);
  light.addColorStop(0.5, base2);
  light.addColorStop(1, base);
  fill(brush, light);
}

const brushed: Painter = (brush, set, random) => {
  sheen(brush, set);
  times(260, () => {
    // About half the scratches are light and half dark, at an alpha from 0.05 to 0.13.
    const tone = random() < 0.5 ? "255,240,200" : "60,40,10";
    brush.strokeStyle = `rgba(${tone},${0.05 + random() * 0.08})`;
    brush.lineWidth = random() * 1.4;
    const y = random() * SIDE;
    brush.beginPath();
    brush.moveTo(0, y);
    brush.lineTo(SIDE, y + (random() - 0.5) * 8);
    brush.stroke();
  });
};

const cracks: Painter = (brush, set, random) => {
  const { base, crack = "rgba(255,120,40,.55)", crackGlow = "#ff6a1a" } = set;
  fill(brush, base);
  glowAt(brush, [SIDE / 2, SIDE / 2], 0.7 * SIDE, "rgba(90,30,10,.55)", "rgba(90,30,10,0)");
  // The shadow is set only after the ground and its glow, so that just the cracks shine.
  brush.strokeStyle = crack;
  brush.shadowColor = crackGlow;
  brush.shadowBlur = 8;
  times(7, () => {
    brush.lineWidth = 0.8 + random() * 1.6;
    let [x, y] = anywhere(random);
    brush.beginPath();
    brush.moveTo(x, y);
    times(6, () => {
      // Each step starts from the last point and goes up to 35 either way on both axes, so a crack
      // may leave the square.
      x += (random() - 0.5) * 70;
      y += (random() - 0.5) * 70;
      brush.lineTo(x, y);
    });
    brush.stroke();
  });
};

const CLOUDS = [
  "rgba(140,70,255,.55)",
  "rgba(255,80,190,.35)",
  "rgba(60,160,255,.4)",
  "rgba(120,40,200,.5)",
];

const galaxy: Painter = (brush, { base, nebula = CLOUDS }, random) => {
  fill(brush, base);
  for (const cloud of nebula) {
    const centre = anywhere(random);
    // Keeps the hue and swaps the alpha: "rgba(140,70,255,.55)" becomes "rgba(140,70,255,0)". A
    // nebula colour must therefore end in its alpha and a bracket.
    const faded = cloud.replace(/[\d.]+\)$/, "0)");
    glowAt(brush, centre, SIDE * (0.3 + random() * 0.5), cloud, faded);
  }
  times(140, () => {
    // Some 92 in 100 stars have a radius from 0.3 to 1.4, the others from 1 to 3.4.
    const radius = random() < 0.92 ? random() * 1.1 + 0.3 : random() * 2.4 + 1;
    brush.fillStyle = `rgba(255,255,255,${0.4 + random() * 0.6})`;
    disc(brush, ...anywhere(random), radius);
  });
};

const pearl: Painter = (brush, set, random) => {
  const { base, base2, custom, sheen: shimmer = "rgba(110,170,245,.6)" } = set;
  fill(brush, base);
  times(5, (index) => {
    const color = index % 2 ? shimmer : "rgba(255,255,255,.7)";
    const centre = anywhere(random);
    glowAt(brush, centre, SIDE * (0.25 + random() * 0.45), color, "rgba(255,255,255,0)");
  });
  // Set after the glows, so that only the ribbons are faint and blurred.
  brush.globalAlpha = 0.32;
  brush.filter = "blur(3px)";
  times(6, (index) => {
    const ribbon = custom ? base2 : "#7fb6ff";
    // Ribbons 2 and 5 have the fixed violet; the other four follow the second colour in a player's
    // own design only.
    brush.strokeStyle = index % 3 === 2 ? "#c9a8ff" : ribbon;
    brush.lineWidth = 6 + random() * 14;
    const x = (): number => random() * SIDE;
    curve(brush, [x(), 0], [x(), 0.3 * SIDE], [x(), 0.7 * SIDE], [x(), SIDE]);
  });
};

const gem: Painter = (brush, set, random) => {
  sheen(brush, set);
  times(9, () => {
    brush.fillStyle = `rgba(255,255,255,${0.04 + random() * 0.1})`;
    brush.beginPath();
    // On an empty path the first lineTo just sets the starting point, and fill closes the
    // triangle.
    times(3, () => brush.lineTo(...anywhere(random)));
    brush.fill();
  });
  const dark = rgba(shade(set.base, -0.6), 0.25);
  glowAt(brush, [SIDE / 2, SIDE / 2], 0.6 * SIDE, "rgba(255,240,255,.25)", dark);
};

const swirl: Painter = (brush, set, random) => {
  const { base, base2, swirl2 = "rgba(120,10,25,.85)" } = set;
  fill(brush, base);
  // Comes after the fill, whose borders a blur would make see-through.
  brush.filter = "blur(3px)";
  brush.lineCap = "round";
  times(5, (index) => {
    brush.strokeStyle = index % 2 ? base2 : swirl2;
    brush.lineWidth = 10 + random() * 26;
    curve(brush, anywhere(random), anywhere(random), anywhere(random), anywhere(random));
  });
};

const marble: Painter = (brush, set, random) => {
  sheen(brush, set);
  times(9, (index) => {
    const isEdge = index % 3 === 0;
    // The edge colour is thinned from outside, while the white carries its own alpha and needs the
    // full 1 again.
    brush.globalAlpha = isEdge ? 0.5 : 1;
    brush.strokeStyle = isEdge ? set.edge : `rgba(255,255,255,${0.1 + random() * 0.25})`;
    brush.lineWidth = 0.6 + random() * 2.6;
    let x = random() * SIDE;
    brush.beginPath();
    brush.moveTo(x, 0);
    // y grows by 10 to 34 a step, so the loop ends and the last point lies at or beyond the lower
    // border.
    for (let y = 0; y < SIDE; ) {
      x += (random() - 0.5) * 40;
      y += 10 + random() * 24;
      brush.lineTo(x, y);
    }
    brush.stroke();
  });
};

const wood: Painter = (brush, { base, base2 }, random) => {
  fill(brush, base);
  times(70, (index) => {
    const isLight = index % 4 === 0;
    brush.globalAlpha = isLight ? 0.35 : 1;
    brush.strokeStyle = isLight ? base2 : `rgba(40,20,5,${0.08 + random() * 0.18})`;
    brush.lineWidth = 0.8 + random() * 3;
    const y = (index / 70) * SIDE + random() * 6;
    const near = (reach: number): number => y + (random() - 0.5) * reach;
    curve(brush, [0, y], [0.3 * SIDE, near(22)], [0.7 * SIDE, near(22)], [SIDE, near(8)]);
  });
  brush.globalAlpha = 1;
  brush.strokeStyle = "rgba(40,20,5,.35)";
  brush.lineWidth = 1;
  times(2, () => {
    const [x, y] = anywhere(random);
    // Rings around one knot; the widest reaches 34.2 sideways and 19 up and down.
    for (const half of [3, 7, 11, 15, 19]) {
      brush.beginPath();
      brush.ellipse(x, y, 1.8 * half, half, 0, 0, 2 * Math.PI);
      brush.stroke();
    }
  });
};

/** From the lowest row up, so that each scale covers the root of the one below it. */
const scales: Painter = (brush, { base, base2 }) => {
  const radius = SIDE / 7;
  fill(brush, shade(base, -0.3));
  for (let row = 9; row >= -1; row--) {
    // Columns and rows start at -1 and run past the far sides, so that no border stays bare.
    for (let column = -1; column < 7; column++) {
      // Odd rows move by half a column. Row -1 does too, since -1 % 2 is -1 and counts as true.
      const x = column * 1.6 * radius + (row % 2 ? 0.8 * radius : 0);
      const y = row * 0.9 * radius;
      const light = brush.createRadialGradient(x, y - 0.4 * radius, 0, x, y, radius);
      light.addColorStop(0, shade(base, -0.35));
      light.addColorStop(0.7, base);
      light.addColorStop(1, shade(base2, -0.15));
      brush.fillStyle = light;
      disc(brush, x, y, radius);
      brush.strokeStyle = "rgba(0,0,0,.45)";
      brush.lineWidth = 1.2;
      // Draws the outline along the path that disc leaves on the brush, so no other path may begin
      // in between.
      brush.stroke();
    }
  }
};

const speckle: Painter = (brush, { base, base2, custom }, random) => {
  fill(brush, base);
  times(9, () => {
    const centre = anywhere(random);
    glowAt(brush, centre, SIDE * (0.1 + random() * 0.22), rgba(base2, 0.8), rgba(base2, 0));
  });
  times(420, (index) => {
    const isDark = index % 3 > 0;
    // random comes first in the condition, so built-in sets use up as many numbers as a player's
    // own, though only the latter get white specks.
    const light = random() < 0.5 || !custom ? base2 : "#ffffff";
    const alpha = isDark ? 0.12 + random() * 0.25 : 0.25 + random() * 0.4;
    brush.fillStyle = rgba(isDark ? "#000000" : light, alpha);
    disc(brush, ...anywhere(random), 0.6 + random() * 2.2);
  });
};

/**
 * The Record type demands a painter for each Pattern, so a new name without one doesn't compile.
 */
const PAINTERS: Readonly<Record<Pattern, Painter>> = {
  plain: sheen,
  brushed,
  cracks,
  galaxy,
  pearl,
  gem,
  swirl,
  marble,
  wood,
  scales,
  speckle,
};

/** Paints the material of one face; the brush is afterwards what it was. */
export function paintBase(brush: Brush, set: DiceSet, random: Random): void {
  // Saving covers styles, alpha, filter and shadow, but not the current path.
  brush.save();
  PAINTERS[set.pattern](brush, set, random);
  brush.restore();
}
