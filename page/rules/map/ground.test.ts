/*
 * Lays out random places, makes the land under them and checks that the ground close around each
 * one stays above the sea.
 */
import { expect, test } from "vitest";
import { COLUMNS, FINE, groundOf, type Land } from "./ground";
import { layout } from "./layout";
import { PALETTES } from "./palettes";
import { randomPlaces } from "./samples";

test.each(["marsh", "coast", "temperate"] as const)(
  "no place of a %s land stands in water",
  (ground) => {
    for (const seed of [1, 2]) {
      const positions = [...layout(randomPlaces(seed, 24)).values()];
      // The layout's sheet is twice as wide and high as the land's, so 800, 500 becomes 400, 250.
      const places = positions.map(({ x, y }) => ({ x: x / 2, y: y / 2 }));
      const land: Land = { key: `campaign|${seed}`, ground, places };
      const { heights } = groundOf(land);
      const depths = places.flatMap(({ x, y }) =>
        [0, 1, 2, 3, 4, 5].map((turn) => {
          // Six points, 14 units out, stay within the dry radius of 15 even after rounding to the
          // grid.
          const column = Math.round((x + 14 * Math.cos(turn)) * FINE);
          const row = Math.round((y + 14 * Math.sin(turn)) * FINE);
          return heights[row * COLUMNS + column]!;
        }),
      );
      expect(Math.min(...depths)).toBeGreaterThanOrEqual(PALETTES[ground].sea + 0.03);
    }
  },
);
