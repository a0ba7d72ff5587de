/** What the Game Master's update may change of one hero of the party. */
export const HERO_UPDATE_KEYS = [
  "rebuildClass",
  "character",
  "features",
  "gold",
  "moveGold",
  "items",
  "materials",
  "newItems",
  "move",
  "xp",
  "equip",
  "spells",
  "reserve",
  "hold",
  "recoverCache",
  "survival",
] as const;
