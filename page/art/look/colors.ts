/* Heroes without a saved look take their colours by the place in these lists. */

export const SKIN = [
  "#f8dcc8",
  "#efc8a8",
  "#e2b28c",
  "#cf9a70",
  "#b57d55",
  "#946040",
  "#6f452b",
  "#4e2f1d",
  "#36200f",
];

export const HAIR_COLORS = [
  "#141010",
  "#2e1d12",
  "#4f3220",
  "#7a4a28",
  "#a8692e",
  "#c98f3e",
  "#e2c27a",
  "#efe2b8",
  "#8a8a8a",
  "#dcdcdc",
  "#9c2a1c",
  "#c4502a",
  "#2c3e8f",
  "#5d2a7a",
  "#2f6b4a",
];

export const EYES = [
  "#3b6fb6",
  "#5fa0d8",
  "#4f8a3c",
  "#7aa35a",
  "#6b4226",
  "#3a2414",
  "#8a8a8a",
  "#d9a441",
  "#c43a2a",
  "#7b3fb0",
  "#39e6d2",
];

export const OUTFIT = [
  "#7a2a1e",
  "#2a4f7a",
  "#2f5d3a",
  "#5a3a7a",
  "#3a3a3a",
  "#7a5a2a",
  "#1f2a36",
  "#8a8a8a",
  "#a8842e",
  "#e8e2d0",
];

/** Skins of the species that have their own, by a word of the species; the first word counts. */
export const SKIN_FANTASY: Readonly<Record<string, readonly string[]>> = {
  "Half-Orc": ["#8fa36a", "#6f8a55", "#a0a77c", "#5e7246", "#7d8f74"],
  Tiefling: ["#b5413f", "#8e2d4a", "#6d3a8c", "#c46a5a", "#3f5f9a"],
  Dragonborn: [
    "#9a3b2a",
    "#2f6b4a",
    "#2b4f8a",
    "#b08a2c",
    "#6b6f78",
    "#c9c2b0",
    "#1d1d22",
    "#a86b2a",
  ],
  Orc: ["#7d9a5a", "#6a8a4a", "#8a9a7a", "#5e7246", "#9aa88a"],
  Goliath: ["#a8a29a", "#8e8a84", "#b8b0a4", "#7a756e", "#c2b6a2"],
};

export function fantasyFor(species: string): readonly string[] {
  const word = Object.keys(SKIN_FANTASY).find((name) => species.includes(name));
  return word ? SKIN_FANTASY[word]! : [];
}
