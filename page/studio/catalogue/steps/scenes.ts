/*
 * Fills the catalogue's table of backgrounds in a single step, number 92. Short rows are unfolded
 * into full records, and an entry for no scene is put before them.
 */
import type { Era, Scene } from "../types";
import type { Step } from "../write";

const ROWS: readonly (readonly [string, string, Era, string])[] = [
  ["forge", "Forge glow", "fantasy", "medieval"],
  ["tavern", "Tavern", "fantasy", "medieval"],
  ["forest", "Forest", "all", "all"],
  ["night", "Night sky", "all", "all"],
  ["arcane", "Arcane", "fantasy", "medieval"],
  ["stone", "Stone hall", "fantasy", "medieval ancient"],
  ["plain", "Plain", "all", "all"],
  ["cave", "Cave fire", "fantasy", "prehistoric"],
  ["temple", "Temple", "fantasy", "ancient"],
  ["ship", "Ship deck", "fantasy", "sail"],
  ["desert", "Desert", "all", "modern ancient"],
  ["frontier", "Frontier sunset", "modern", "industrial"],
  ["city", "City night", "modern", "modern"],
  ["battlefield", "Battlefield", "modern", "modern"],
];

/**
 * The id is both the key and part of the file name: "forge" needs
 * background-forge-realistic-v1.png. The last column is split at its spaces, so "medieval ancient"
 * becomes two eras.
 */
const scenes = (): Record<string, Scene> =>
  Object.fromEntries(
    ROWS.map(([id, label, era, eras]) => [
      id,
      {
        label,
        era,
        eras: eras.split(" "),
        kind: "scene" as const,
        file: `background-${id}-realistic-v1.png`,
        width: 1024,
        height: 1536,
      },
    ]),
  );

export const SCENES: readonly Step[] = [
  {
    n: 92,
    name: "the backdrops",
    run(catalogue) {
      // Replaces the whole table, so any scene defined by an earlier step is dropped here.
      catalogue.background = { none: { label: "No scene", era: "all" }, ...scenes() };
    },
  },
];
