import type { Draw } from "../../basics/seeds";
import { COLUMNS, ROWS } from "./ground";

/** Points between two trees, and how wide a crown is at most. */
const APART = 7;
const CROWN = 4.2;

/** Sets single trees where the woods stand: a crown in the light and its shadow to the right. */
export function plantWoods(pixels: Uint8ClampedArray, woods: Float32Array, draw: Draw): void {
  for (let row = APART; row < ROWS - APART; row += APART) {
    for (let column = APART; column < COLUMNS - APART; column += APART) {
      const x = Math.round(column + (draw() - 0.5) * APART);
      const y = Math.round(row + (draw() - 0.5) * APART);
      const radius = CROWN * (0.65 + 0.35 * draw());
      const density = woods[y * COLUMNS + x]!;
      if (density > 0.12 && draw() < 0.25 + density) plant(pixels, x, y, radius);
    }
  }
}

function plant(pixels: Uint8ClampedArray, x: number, y: number, radius: number): void {
  const reach = Math.ceil(radius + 2);
  for (let down = -reach; down <= reach; down++) {
    for (let right = -reach; right <= reach; right++) {
      const isCrown = Math.hypot(right, down) <= radius;
      const isShadow = !isCrown && Math.hypot(right - 2, down - 2) <= radius;
      if (!isCrown && !isShadow) continue;
      const light = isShadow ? 0.8 : 0.88 - (0.26 * (right + down)) / radius;
      const at = ((y + down) * COLUMNS + x + right) * 4;
      for (let channel = 0; channel < 3; channel++) pixels[at + channel]! *= light;
    }
  }
}
