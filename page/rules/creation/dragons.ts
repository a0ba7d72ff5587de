/** Damage type, and the area and save of the breath. */
export type DragonRow = readonly [damage: string, breath: string];

/**
 * Checking with "satisfies" tests the shape of each row but keeps the ten colors as literal keys.
 * An annotation of Record<string, DragonRow> would turn the keys into plain strings, and the color
 * type below could no longer be drawn from them.
 */
const rows = {
  Black: ["acid", "5 × 30 ft line, DEX save"],
  Blue: ["lightning", "5 × 30 ft line, DEX save"],
  Brass: ["fire", "5 × 30 ft line, DEX save"],
  Bronze: ["lightning", "5 × 30 ft line, DEX save"],
  Copper: ["acid", "5 × 30 ft line, DEX save"],
  Gold: ["fire", "15 ft cone, DEX save"],
  Green: ["poison", "15 ft cone, CON save"],
  Red: ["fire", "15 ft cone, DEX save"],
  Silver: ["cold", "15 ft cone, CON save"],
  White: ["cold", "15 ft cone, CON save"],
} satisfies Record<string, DragonRow>;

export type DragonColor = keyof typeof rows;

/**
 * Typed by color, so DRAGONS.Red is known to exist and can serve as a fallback row.
 */
export const DRAGONS: Readonly<Record<DragonColor, DragonRow>> = rows;

/** The skin of a Dragonborn's drawn portrait. */
export const DRAGON_COLORS: Readonly<Record<DragonColor, string>> = {
  Black: "#1d1d22",
  Blue: "#2b4f8a",
  Brass: "#b08a2c",
  Bronze: "#a86b2a",
  Copper: "#9a5a2e",
  Gold: "#c9a23a",
  Green: "#2f6b4a",
  Red: "#9a3b2a",
  Silver: "#9aa3ad",
  White: "#c9c2b0",
};
