/*
 * Paints the floor of a battle mat onto a canvas. groundCanvas() fits the grid into the size
 * limits, looks up colours and pattern for the place, and hands one Plot to the painters. The dark
 * base goes down first, the pattern over it and the shading last. The painters draw their chance
 * from the one number series in the Plot, so the same place and size give the same picture.
 */
import { own } from "../../../basics/data";

type Brush = CanvasRenderingContext2D;
type Pattern = "boards" | "stone" | "cobble" | "rock" | "grass";

interface Ground {
  light: string;
  dark: string;
  pattern: Pattern;
}

const GROUNDS: Readonly<Record<string, Ground>> = {
  tavern: { light: "#5b3d24", dark: "#3e2918", pattern: "boards" },
  forge: { light: "#3a332d", dark: "#24201c", pattern: "stone" },
  dungeon: { light: "#3b3a37", dark: "#252422", pattern: "stone" },
  cave: { light: "#3a342e", dark: "#211d19", pattern: "rock" },
  town: { light: "#5a554c", dark: "#3a362f", pattern: "cobble" },
  castle: { light: "#4a4743", dark: "#2e2c29", pattern: "stone" },
};
const OPEN_COUNTRY: Ground = { light: "#4d5236", dark: "#2d311f", pattern: "grass" };

const WIDTH = 1024;
/** Graphics cards take no longer picture than a few thousand pixels. */
const MOST_HEIGHT = 2048;

/** Always the same numbers, so that the ground doesn't change under the fight. */
function numbers(): () => number {
  let seed = 7;
  return () => {
    // The product stays far below 2^53, so the remainder is exact, and it never becomes 0, which
    // would stop the series. The first step gives 7 * 16807 = 117649, and the result lies strictly
    // between 0 and 1.
    seed = (seed * 16807) % 2147483647;
    return seed / 2147483647;
  };
}

interface Plot extends Ground {
  brush: Brush;
  width: number;
  height: number;
  /** Pixels of one square. */
  square: number;
  /**
   * Each call moves the series on, so one more or one fewer draw changes whatever is painted after
   * it.
   */
  next: () => number;
}

function boards({ brush, width, height, square, light, next }: Plot): void {
  const board = square / 1.5;
  for (let top = 0; top < height; top += board) {
    brush.fillStyle = next() < 0.5 ? light : "#4e3420";
    brush.fillRect(0, top, width, board - 2);
    brush.fillStyle = "rgba(0,0,0,0.08)";
    for (let streak = 0; streak < 40; streak++) {
      brush.fillRect(next() * width, top + next() * board, 60 + next() * 120, 1);
    }
    brush.fillStyle = "rgba(0,0,0,0.5)";
    // Painted after the streaks, because a streak near the lower edge may run into the joint.
    brush.fillRect(0, top + board - 2, width, 2);
  }
}

/** The dark ground between the stones is their joints. */
const stones =
  (sizeOf: (plot: Plot) => number) =>
  (plot: Plot): void => {
    const { brush, width, height, light, next } = plot;
    const size = sizeOf(plot);
    brush.fillStyle = light;
    for (let row = 0; row * size < height; row++) {
      // Odd rows are shifted by half a stone. At size 64 an even row starts at -64 and an odd one
      // at -32, so the left border is covered in both.
      for (let left = row % 2 ? -size / 2 : -size; left < width; left += size) {
        const strength = 0.75 + 0.35 * next();
        // Strength runs from 0.75 to 1.1. Above 1 the stone keeps the opacity of the one before
        // it.
        if (strength <= 1) brush.globalAlpha = strength;
        // The 1.5 pixels left free on each side add up to a joint of 3 between neighbours.
        brush.fillRect(left + 1.5, row * size + 1.5, size - 3, size - 3);
      }
    }
    brush.globalAlpha = 1;
  };

const earth =
  (patch: string) =>
  ({ brush, width, height, light, next }: Plot): void => {
    brush.globalAlpha = 0.5;
    for (let speck = 0; speck < 9000; speck++) {
      const [x, y] = [next() * width, next() * height];
      // Half of the specks are light, and the rest split evenly between the other two colours.
      brush.fillStyle = next() < 0.5 ? light : next() < 0.5 ? "#5d6340" : "#3a3f27";
      brush.fillRect(x, y, 2 + 5 * next(), 2 + 5 * next());
    }
    // The soft patches carry their own opacity in the colour, so the brush has to be back at full
    // strength.
    brush.globalAlpha = 1;
    for (let count = 0; count < 26; count++) {
      const [x, y, radius] = [next() * width, next() * height, 20 + 80 * next()];
      const soft = brush.createRadialGradient(x, y, 0, x, y, radius);
      soft.addColorStop(0, `rgba(${patch})`);
      soft.addColorStop(1, "transparent");
      brush.fillStyle = soft;
      brush.fillRect(x - radius, y - radius, 2 * radius, 2 * radius);
    }
  };

const PATTERNS: Readonly<Record<Pattern, (plot: Plot) => void>> = {
  boards,
  stone: stones(({ square }) => square),
  cobble: stones(() => 22),
  rock: earth("90,80,70,0.35"),
  grass: earth("110,90,60,0.3"),
};

function vignette({ brush, width, height }: Plot): void {
  const [x, y] = [width / 2, height / 2];
  // Both radii go by the width. On a mat much deeper than wide, the far ends lie beyond the outer
  // one and get the full shade.
  const shade = brush.createRadialGradient(x, y, 0.2 * width, x, y, 0.75 * width);
  shade.addColorStop(0, "transparent");
  shade.addColorStop(1, "rgba(0,0,0,0.55)");
  brush.fillStyle = shade;
  brush.fillRect(0, 0, width, height);
}

/** The ground of a kind of place, so many squares wide and deep. */
export function groundCanvas(place: string, across: number, along: number): HTMLCanvasElement {
  // The tighter limit decides: 32 by 16 squares get 32 pixels each, a canvas of 1024 by 512, while
  // 10 by 40 get 51.2, a canvas of 512 by 2048.
  const square = Math.min(WIDTH / across, MOST_HEIGHT / along);
  const [width, height] = [Math.round(square * across), Math.round(square * along)];
  const canvas = document.createElement("canvas");
  Object.assign(canvas, { width, height });
  // Painted by the processor: a picture from the graphics card would first have to come back.
  const brush = canvas.getContext("2d", { willReadFrequently: true })!;
  const ground = own(GROUNDS, place) ?? OPEN_COUNTRY;
  const plot: Plot = { ...ground, brush, width, height, square, next: numbers() };
  brush.fillStyle = ground.dark;
  brush.fillRect(0, 0, width, height);
  PATTERNS[ground.pattern](plot);
  vignette(plot);
  return canvas;
}
