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

/** What a bonus in the name makes of a weapon or an armor. */
const BY_BONUS = ["common", "uncommon", "rare", "very rare"];

/** How rare an item is: its own word, or else what a "+2" in its name says. */
export function rarity(item?: { name: string; rarity?: unknown } | null): string {
  const given = folded(item?.rarity);
  if (own(COLORS, given)) return given;
  const [, bonus = 0] = /(?:^|\s)\+([123])(?=\s|$)/.exec(item?.name ?? "") ?? [];
  return BY_BONUS[Number(bonus)]!;
}
