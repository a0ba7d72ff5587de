/** Everyday words for things that the catalogue names otherwise. */
export const ALIASES: readonly (readonly [row: string, words: readonly string[]])[] = [
  ["Club", ["cudgel", "bludgeon", "truncheon", "baton", "billy ?club"]],
  ["Dagger", ["knife", "dirk", "stiletto", "shiv"]],
  ["Quarterstaff", ["staff", "walking stick"]],
  ["Handaxe", ["hatchet", "throwing axe", "hand axe"]],
  ["Scimitar", ["cutlass", "sabre", "saber"]],
  ["Shortsword", ["short sword", "gladius", "arming sword"]],
  ["Longsword", ["broadsword", "long sword", "bastard sword", "sword"]],
  ["Shortbow", ["hunting bow", "short bow", "bow"]],
  ["Light crossbow", ["crossbow"]],
  ["Warhammer", ["war hammer"]],
  ["Battleaxe", ["axe"]],
  ["Shield", ["buckler", "kite shield", "tower shield", "round shield"]],
  // Names that their own parts would hide: a great axe is no battleaxe.
  ["Greataxe", ["great axe"]],
  ["Greatclub", ["great club"]],
  ["Greatsword", ["great sword"]],
  ["Longbow", ["long bow"]],
  ["Half plate", ["half plate armor"]],
  ["Plate armor", ["(?:full|field) plate", "plate ?mail"]],
  ["Splint armor", ["splint ?mail"]],
  ["Chain mail", ["chainmail", "chain armor"]],
  ["Scale mail", ["scalemail", "scale armor"]],
  ["Ring mail", ["ringmail"]],
  ["Chain shirt", ["mail shirt", "chain ?mail shirt", "hauberk"]],
  ["Padded armor", ["gambeson", "quilted"]],
  ["Studded leather armor", ["brigandine", "studded leather"]],
  ["Breastplate", ["cuirass"]],
  ["Leather armor", ["leather jerkin", "leather vest"]],
  ["Crossbow bolts", ["bolts(?! of)"]],
  ["Torch", ["torches"]],
  ["Thieves' tools", ["lock ?picks?"]],
  ["Potion of healing", ["healing potion", "healing draught"]],
  ["Backpack", ["satchel", "knapsack", "rucksack"]],
  ["Pouch", ["coin ?purse"]],
  ["Rations", ["trail rations", "ration", "hardtack"]],
];

/** Whose coat or armor it is tells what it is made of, when its name doesn't. */
export const OUTFITS: readonly (readonly [row: string, name: RegExp])[] = [
  [
    "Chain shirt",
    /\b(?:watch|watchm[ae]n|watch's|guard|guardsman|soldier|militia|sentry|sentinel)\b.*\b(?:armor|mail|vest|coat|cuirass)\b/,
  ],
  ["Leather armor", /\b(?:bandit|thug|cutpurse|brigand|ruffian|scout)\b.*\b(?:armor|vest|coat)\b/],
  ["Plate armor", /\b(?:knight|paladin|champion)\b.*\barmor\b/],
  ["Hide armor", /\b(?:furs?|pelts?)\b.*\b(?:armor|coat)\b/],
];
