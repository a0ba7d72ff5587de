/** Why a quantity changes. */
export const REASONS = [
  "Purchased",
  "Consumed",
  "Crafted",
  "Sold",
  "Found",
  "Looted",
  "Recovered",
  "Received",
  "Delivered",
  "Dropped",
  "Salvaged",
  "Gift",
  "Correction",
] as const;

/** The kinds of items, with the beginning of the ids that their new ones get. */
export const PREFIXES = {
  Weapon: "EQ",
  Armor: "EQ",
  Tool: "TL",
  Equipment: "EQ",
  "Ore / metal": "MT",
  "Monster material": "MM",
  Consumable: "EQ",
  Other: "EQ",
} as const;

export const CATEGORIES = Object.keys(PREFIXES);

/** Where an item can be. */
export const LOCATIONS = ["Equipped", "Carried", "Forge", "Storage", "Dropped", "Other"] as const;

export const UNITS = ["item", "lb", "set", "portions", "ft", "bolt", "flask", "specimen"] as const;
