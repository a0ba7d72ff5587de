import { type Loose, parsed } from "../../basics/data";
import { num } from "../../basics/numbers";
import { heroesBeside } from "./heroes";
import { withOwnIds } from "./ids";
import { joining } from "./join";
import { gathered, recordOf, rowsOf, type Spread, spread } from "./spread";
import { isSame, type Versions } from "./versions";

/** The party's lists whose new rows are numbered on. */
const LISTS = [
  "contracts",
  "crafting",
  "forge",
  "recipes",
  "ventures",
  "contacts",
  "heroes",
  "holdings.buildings",
  "holdings.projects",
  "guild.members",
  "guild.missions",
];

/** A venture's own lists: their ids count anew in each venture. */
const BOOKS = ["staff", "daily", "stock", "stockLog", "ledger"];

/** The second side's ventures: what both hired, stocked and booked in one of them is kept apart. */
function venturesBeside({ before, first, second }: Versions<Loose>): Loose[] {
  const ventureOf = (side: Loose, id: unknown): Loose =>
    recordOf(rowsOf(side.ventures).find((venture) => venture.id === id));
  return rowsOf(second.ventures).map((venture) => {
    const [was, other] = [ventureOf(before, venture.id), ventureOf(first, venture.id)];
    return withOwnIds({ before: was, first: other, second: venture }, BOOKS);
  });
}

export interface Merged {
  /** The text of the side that had everything already, letter for letter, where one had. */
  text: string;
  /** What both had changed, in words for the player: there the first side's stands. */
  lost: string[];
}

/**
 * The tale is the first side's, which played on. The other one may have moved more of its oldest
 * turns into chapters.
 */
function taleOf({ first, second }: Versions<Spread>): Pick<Spread, "turns" | "archive"> {
  const more = num(second.archive.count) - num(first.archive.count);
  if (more <= 0) return first;
  return { turns: first.turns.slice(more), archive: second.archive };
}

/** One campaign of two that were one when both last agreed: what either side changed is in it. */
export function mergedStates({ before, first, second }: Versions<Loose>): {
  state: Loose;
  lost: string[];
} {
  const lost = new Set<string>();
  const { joinRecords } = joining((what) => void lost.add(what));
  // What a told turn is marked with is the program's own.
  const { join } = joining(() => {});
  const sides = { before: spread(before), first: spread(first), second: spread(second) };
  sides.second = withOwnIds(sides, LISTS);
  if (sides.second.ventures) sides.second.ventures = venturesBeside(sides);
  const { heroes, paid } = heroesBeside(sides);
  sides.second = { ...sides.second, heroes };
  const { turns, archive } = taleOf(sides);
  const marked = new Map(sides.second.turns.map((turn) => [turn.id, turn]));
  const was = new Map(sides.before.turns.map((turn) => [turn.id, turn]));
  const told = turns.map((turn) => {
    const known = was.get(turn.id);
    const versions = { before: known, first: turn, second: marked.get(turn.id) ?? known };
    return versions.second ? (join(versions, "turn", "") as Loose) : turn;
  });
  const both = joinRecords({
    before: { ...sides.before, turns: [], archive: {} },
    first: { ...sides.first, turns: [], archive: {} },
    second: { ...sides.second, turns: [], archive: {} },
  }) as Spread;
  const state = gathered({ ...both, heroes: paid(both.heroes), turns: told, archive });
  return { state, lost: [...lost] };
}

/** The same for texts, as they are stored. */
export function merged(before: string, first: string, second: string): Merged {
  const [was, one, other] = [before, first, second].map((text) => parsed(text) as Loose);
  // Each device has ids of its own for its campaigns.
  for (const state of [was, other]) {
    state!.campaign = { ...recordOf(state!.campaign), id: recordOf(one!.campaign).id };
  }
  const { state, lost } = mergedStates({ before: was!, first: one!, second: other! });
  const has = (side: Loose): boolean => isSame(state, gathered(spread(side)));
  if (has(one!)) return { text: first, lost };
  return { text: has(other!) ? second : JSON.stringify(state), lost };
}
