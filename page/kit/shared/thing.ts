import { html, Markup } from "../../basics/markup";
import { strokes } from "../icons";
import { DRAWINGS, type Drawing } from "./drawings";
import { unseen } from "./press";

/** From the commonest to the one of its kind: each has a colour and as many marks as its place. */
export const RARITIES = [
  "common",
  "uncommon",
  "rare",
  "very rare",
  "legendary",
  "artifact",
] as const;
export type Rarity = (typeof RARITIES)[number];

/** The rarity that an item's own words name; whatever they don't name is common. */
export function rarityOf(words: unknown): Rarity {
  const text = String(words ?? "").toLowerCase();
  const named = RARITIES.filter((rarity) => new RegExp(`\\b${rarity}\\b`).test(text));
  // "Very rare" holds the word "rare".
  return named.at(-1) ?? "common";
}

/** The class that gives an element its `--rarity`: a name's colour, a slot's frame. */
export function rarityClass(rarity: Rarity): string {
  return `rarity-${RARITIES.indexOf(rarity)}`;
}

/** An item's line drawing alone, in the colour of the text around it. */
export function drawing(name: Drawing): Markup {
  return new Markup(
    `<svg class="drawing" viewBox="0 0 24 24" aria-hidden="true">${strokes(DRAWINGS[name])}</svg>`,
  );
}

export interface Thing {
  drawing: Drawing;
  rarity?: Rarity;
  /** 44 px in rows, 64 and more where it stands alone. */
  size?: number;
}

const LARGE = 56;

/** An item's drawing on a square tinted by its rarity. */
export function thing({ drawing: name, rarity = "common", size = 44 }: Thing): Markup {
  const rank = RARITIES.indexOf(rarity);
  return html`
    <span class="thing ${rarityClass(rarity)} ${size > LARGE && "large"}" style="--size: ${size}px"${rank > 0 && html` title="${rarity}"`}>
      ${drawing(name)}${rank > 0 && html`${unseen(rarity)}<i aria-hidden="true">${"◆".repeat(rank)}</i>`}</span>`;
}
