/** How a place stands on the map, in the order in which the player picks it. */
export const STATUS = {
  unexplored: "Unexplored",
  visited: "Visited",
  safe: "Safe",
  cleared: "Cleared",
  danger: "Danger",
} as const;

export type MapStatus = keyof typeof STATUS;

/** What the words of a status tell of the map; the first that fits holds. */
export const STATUS_SIGNS: readonly [MapStatus, RegExp][] = [
  ["cleared", /\bclear/],
  ["danger", /danger|hostile|infest|overrun|unsafe|threat|swarm/],
  ["safe", /\bsafe|secure|refuge|fortif|barricad/],
  ["unexplored", /unexplor|unknown|unsearch|\bnot (?:yet )?(?:searched|explored)/],
  ["visited", /visit|explor|search/],
];

const TRADES = [
  "shop|store|merchant|trader|vendor|seller",
  "smith|blacksmith|armou?rer|weaponsmith|fletcher|tanner|tailor|jeweller|jeweler",
  "alchemist|apothecary|herbalist|healer|physician|doctor|priest|priestess|cleric|temple",
  "innkeeper|tavern|barkeep|bartender|landlord|stable|ferry|boatman|guide",
  "quest ?giver|guild ?master|captain|mayor|reeve|sheriff|magistrate|elder|chief|lord|lady",
  "banker|moneylender|fence|broker|scribe|sage|mentor|trainer|employer|patron|client",
  "quartermaster",
];

/** Whoever serves, sells or leads is somebody the heroes will come back to. */
export const SERVICE = new RegExp(`\\b(?:${TRADES.join("|")})\\b`, "i");

/** Words that say nothing of what a fact is about. */
export const STOP: ReadonlySet<string> = new Set(
  "the a an and or but of to in on at by for with from into is are was were be been has have had it its this that there their they them he she his her who which what when where while as than then not no".split(
    " ",
  ),
);
