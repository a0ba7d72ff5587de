import type { Color, Slopes } from "../types";

/** Slopes for the greyed picture, what is added to every channel, the button's colour. */
const ROWS: Readonly<Record<string, readonly [string, Slopes, number, string]>> = {
  black: ["Black", [0.35, 0.32, 0.3], 0, "#171514"],
  auburn: ["Auburn", [1.15, 0.45, 0.23], 0.02, "#7e3424"],
  blond: ["Blond", [1.5, 1.2, 0.64], 0.12, "#d2b876"],
  grey: ["Grey", [0.85, 0.85, 0.85], 0.12, "#8e8e8b"],
  white: ["White", [0.9, 0.9, 0.86], 0.35, "#eeeee8"],
  lightbrown: ["Light brown", [1.25, 0.85, 0.5], 0.06, "#99724d"],
  chestnut: ["Chestnut", [1.15, 0.65, 0.4], 0.02, "#74442f"],
  copper: ["Copper", [1.7, 0.65, 0.18], 0.02, "#ba5826"],
  strawberry: ["Strawberry blond", [1.6, 1, 0.58], 0.1, "#d59b6b"],
  platinum: ["Platinum blond", [1.25, 1.2, 1.05], 0.24, "#e3dbc3"],
  silver: ["Silver", [1, 1.08, 1.2], 0.18, "#bec6cf"],
  red: ["Red", [2.1, 0.15, 0.12], 0, "#bd2520"],
  orange: ["Orange", [2.2, 0.75, 0.08], 0, "#e87922"],
  blue: ["Blue", [0.15, 0.65, 2.2], 0, "#286dc2"],
  teal: ["Teal", [0.1, 1.6, 1.55], 0, "#218f94"],
  green: ["Green", [0.15, 1.9, 0.5], 0, "#36874b"],
  purple: ["Purple", [1.4, 0.2, 2.1], 0, "#843db6"],
  lavender: ["Lavender", [1.6, 1.1, 2], 0.06, "#b99bdb"],
  pink: ["Pink", [2.2, 0.65, 1.3], 0.03, "#dc79a7"],
};

/** The first is the colour in which hair is painted. */
export const COLORS: Readonly<Record<string, Color>> = {
  brown: { label: "Dark brown", swatch: "#503424" },
  ...Object.fromEntries(
    Object.entries(ROWS).map(([id, [label, rgb, lift, swatch]]) => [
      id,
      { label, rgb, lift, swatch },
    ]),
  ),
  custom: { label: "Custom color", lift: 0, custom: true },
};
