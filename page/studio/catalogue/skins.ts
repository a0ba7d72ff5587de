/*
 * Spreads a compact table of labels and colours into skin records keyed by id, then closes the
 * list with the entry for a colour of one's own, which carries a flag in place of a colour.
 */
import type { Skin } from "./types";

/**
 * The key becomes the skin's id, the pair its label and colour.
 */
const PRESETS: Readonly<Record<string, readonly [string, string]>> = {
  porcelain: ["Porcelain", "#e8c9ad"],
  fair: ["Fair", "#d9b493"],
  light: ["Light", "#cca27f"],
  beige: ["Beige", "#bd8a65"],
  olive: ["Olive", "#a97b50"],
  tan: ["Tan", "#9c6b45"],
  brown: ["Brown", "#805030"],
  deep: ["Deep brown", "#5b3421"],
  ebony: ["Ebony", "#38251c"],
  ash: ["Ash grey", "#788081"],
  obsidian: ["Obsidian", "#353741"],
  blue: ["Blue", "#6288a5"],
  green: ["Green", "#71915c"],
  purple: ["Purple", "#a082b6"],
  crimson: ["Crimson", "#a04b46"],
  gold: ["Golden", "#b78c3e"],
};

/** The skins that every body with a skin mask offers besides its own. */
export const SKINS: Readonly<Record<string, Skin>> = {
  ...Object.fromEntries(
    Object.entries(PRESETS).map(([id, [label, color]]) => [id, { label, color }]),
  ),
  custom: { label: "Custom skin color", custom: true },
};
