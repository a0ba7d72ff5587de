import { own } from "../../basics/data";
import { folded } from "../../basics/texts";

const COLORS: Readonly<Record<string, string>> = {
  common: "#c9c2b0",
  uncommon: "#4fcb93",
  rare: "#5cb3ff",
  "very rare": "#b481f7",
  legendary: "#ff9c4a",
  artifact: "#ff6a8a",
};

/** The colour of a rarity's names and labels; empty for a word that is none. */
export const rarityColor = (rarity: unknown): string => own(COLORS, folded(rarity)) ?? "";
