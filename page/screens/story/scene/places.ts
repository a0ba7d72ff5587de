/** The broad look of a place. */
export type SceneBase =
  | "tavern"
  | "forge"
  | "dungeon"
  | "cave"
  | "castle"
  | "water"
  | "mountain"
  | "forest"
  | "swamp"
  | "desert"
  | "town"
  | "road"
  | "wild";

/** "The reeve's hall", but no "Hall Street" and no "Market square before the town hall". */
const HALL = /^(?!.*(?:street|square|market)).*\bhall(?:way)?\b(?=\W*$|\s*[,(—–]|\s+of\b)/i;
/** An inn's common room is the inn. */
const ROOM =
  /^(?!.*(?:tavern|inn\b|common)).*\b(?:(?:bed)?room|cellar|attic|chamber|parlou?r|office|corridor)\b/i;

/** The words of a location that tell its look; the first row that matches counts. */
export const SCENES: readonly (readonly [SceneBase, RegExp])[] = [
  ["tavern", /tavern|inn\b|pub\b|diner|waffle|alehouse|bar\b|kitchen/i],
  ["forge", /forge|smithy|workshop|anvil|wumple/i],
  ["dungeon", /dungeon|crypt|tomb|ruin|vault|sewer|catacomb/i],
  ["cave", /cave|cavern|mine\b|tunnel|grotto|underground/i],
  ["castle", /castle|keep|fort\b|fortress|palace|citadel|tower/i],
  ["water", /sea\b|ship|dock|harbo|wharf|quay|\bpier\b|port\b|coast|beach|canal|river|lake|bay\b/i],
  ["mountain", /mountain|peak|ridge|cliff|pass\b|summit|quarry/i],
  ["forest", /forest|wood|grove|glade|jungle/i],
  ["swamp", /swamp|marsh|bog\b|fen\b/i],
  ["desert", /desert|dune|waste/i],
  ["tavern", HALL],
  ["town", /town|city|street|market|square|village|glen|hamlet|shop|store|camp\b|guild|hall/i],
  ["road", /road|path|trail|highway|bridge/i],
];

/** Finer places, each with the look that it has when no broad word matches. */
export const FINE: readonly (readonly [string, RegExp, SceneBase])[] = [
  ["throne", /throne|royal court|audience hall/i, "castle"],
  ["library", /library|archive|scriptorium|study\b/i, "tavern"],
  ["temple", /temple|shrine|chapel|church|cathedral|monastery|abbey/i, "castle"],
  ["sewer", /sewer|drain|cistern/i, "dungeon"],
  ["graveyard", /graveyard|cemetery|grave|barrow|mausoleum/i, "wild"],
  ["ruins", /ruin/i, "wild"],
  ["ship", /aboard|deck|ship\b|galleon|boat/i, "water"],
  ["shop", /shop|store|emporium|clothier|apothecary|merchant|outfitter|trading post/i, "tavern"],
  ["market", /market|bazaar|fair\b/i, "town"],
  ["camp", /camp\b|campsite|campfire/i, "wild"],
  ["farm", /farm|field|orchard|mill\b|ranch|barn/i, "wild"],
  ["city", /city|capital|metropolis/i, "town"],
  ["room", HALL, "tavern"],
  ["room", ROOM, "tavern"],
];

/** Each room, and what is seen by somebody who stands before it. */
const ROOMS: Partial<Readonly<Record<SceneBase, SceneBase>>> = {
  tavern: "town",
  forge: "town",
  dungeon: "wild",
  cave: "wild",
};

export const isIndoors = (base: SceneBase): boolean => base in ROOMS;

const BEFORE_IT = /\b(?:outside|in front of)\b/i;

/** "Outside the Red Anvil" is the street, not the hearth. */
export const outsideOf = (base: SceneBase, location: string): SceneBase | undefined =>
  BEFORE_IT.test(location) ? ROOMS[base] : undefined;
