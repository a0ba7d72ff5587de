/** What a player combines into dice of their own. */

export interface Surface {
  /** 0 to 1, as are the other figures. */
  metal: number;
  rough: number;
  /** A clear lacquer over everything. */
  clearcoat?: number;
  /** See-through sets have one below 1. */
  opacity?: number;
  /** The numerals shine by themselves. */
  glow?: boolean;
}

interface Finish extends Surface {
  name: string;
}

export const FINISHES = {
  resin: { name: "Polished resin", metal: 0, rough: 0.16, clearcoat: 1 },
  metal: { name: "Metal", metal: 0.88, rough: 0.3 },
  stone: { name: "Matte stone", metal: 0.05, rough: 0.55 },
  gem: { name: "See-through gem", metal: 0, rough: 0.04, clearcoat: 1, opacity: 0.86 },
  glow: { name: "Glowing numbers", metal: 0.1, rough: 0.16, clearcoat: 1, glow: true },
  satin: { name: "Satin", metal: 0.2, rough: 0.4 },
  chrome: { name: "Mirror chrome", metal: 1, rough: 0.12 },
  frosted: { name: "Frosted glass", metal: 0, rough: 0.45, clearcoat: 0.4, opacity: 0.8 },
  wood: { name: "Raw wood", metal: 0, rough: 0.7 },
} as const satisfies Record<string, Finish>;

export const PATTERNS = {
  plain: "Smooth",
  swirl: "Swirl",
  speckle: "Speckled",
  pearl: "Shimmer",
  brushed: "Brushed",
  cracks: "Cracked",
  galaxy: "Starfield",
  marble: "Marble veins",
  wood: "Wood grain",
  scales: "Dragon scales",
} as const;

/** One more belongs to the built-in sets alone. */
export type Pattern = keyof typeof PATTERNS | "gem";

type Font = readonly [label: string, families: string];

export const FONTS = {
  classic: ["Fantasy (Cinzel)", "Cinzel, Georgia, serif"],
  book: ["Storybook serif", 'Georgia, "Palatino Linotype", serif'],
  bold: ["Bold modern", '"Arial Black", "Segoe UI Black", Impact, sans-serif'],
  hand: ["Hand-inked", '"Segoe Script", "Lucida Handwriting", cursive'],
  mono: ["Typewriter", '"Courier New", Consolas, monospace'],
} as const satisfies Record<string, Font>;

/** A player's own design, as their settings and their rolls carry it. */
export interface Design {
  name: string;
  /** Colours are "#" and six hexadecimal digits: body, second colour, numerals. */
  base: string;
  base2: string;
  ink: string;
  pattern: string;
  finish: string;
}

export const CUSTOM_DEFAULT: Readonly<Design> = {
  name: "",
  base: "#1d5e4f",
  base2: "#7fe3c4",
  ink: "#fff6e0",
  pattern: "swirl",
  finish: "resin",
};
