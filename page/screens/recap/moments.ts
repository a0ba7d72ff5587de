import type { CampaignState, GameMasterTurn, Turn } from "../../campaign/record";
import { places } from "../../rules/world/contacts";
import { key } from "../../rules/world/wording";

/* Which moments of the story are worth a slide, and where each of them was. */

export interface Moment {
  turn: GameMasterTurn;
  place: string;
  fight: boolean;
  score: number;
}

const FIGHT = /Combat begins|takes \d+ damage|−\d+ HP \(|joins \(initiative|defeated/i;
const LOOT = /^\+?\d[\d,.]* gp|new ?item|added|found|Treasure|loot/i;
const BIG =
  /Level \d|XP:|Remembered.*new place|New place on the map|now Cleared|joins the party|Fight ends|Combat over/i;

/** So long without a word, and another evening has begun. */
const PAUSE_MS = 3 * 60 * 60 * 1000;
const MOST_OF_AN_EVENING = 40;

/** What long texts, fights, ways, gains and the two ends of the tale are worth. */
const WORTH = { fight: 3, moved: 3, big: 3, loot: 2, end: 4, length: 2 };
const LETTERS_A_POINT = 900;

/** The newest evening of the story. */
export function evening(turns: readonly Turn[]): readonly Turn[] {
  const at = (index: number): number => turns[index]?.at || 0;
  let start = turns.length - 1;
  while (start > 0 && at(start) - at(start - 1) <= PAUSE_MS) start--;
  return turns.slice(Math.max(start, turns.length - MOST_OF_AN_EVENING, 0));
}

const isTold = (turn: Turn): turn is GameMasterTurn =>
  turn.role === "gm" &&
  !!turn.text?.trim() &&
  !turn.text.startsWith("(The Game Master gave no narration");

/**
 * Finds the known place that a text names last. It asks word by word from the end, because a story
 * of years knows hundreds of places.
 */
function placeFinder(state: CampaignState): (text: string) => string | undefined {
  const byFirstWord = new Map<string, { name: string; words: string }[]>();
  for (const { name } of places(state)) {
    const words = `${key(name)} `;
    const first = words.slice(0, words.indexOf(" "));
    byFirstWord.set(first, [...(byFirstWord.get(first) ?? []), { name, words }]);
  }
  return (text) => {
    const told = `${key(text)} `;
    for (let end = told.length - 1; end > 0; ) {
      const start = told.lastIndexOf(" ", end - 1) + 1;
      const found = byFirstWord
        .get(told.slice(start, end))
        ?.find(({ words }) => told.startsWith(words, start));
      if (found) return found.name;
      end = start - 1;
    }
    return undefined;
  };
}

/** Every moment of these turns with what it is worth. */
export function moments(state: CampaignState, turns: readonly Turn[]): Moment[] {
  const placeIn = placeFinder(state);
  const told = turns.filter(isTold);
  let before = "";
  return told.map((turn, index) => {
    const changes = (turn.changes ?? []).join(" · ");
    const place = turn.loc || placeIn(turn.text) || before || state.meta.location || "";
    const fight = FIGHT.test(changes);
    const reasons = {
      fight,
      moved: !!place && place !== before,
      big: BIG.test(changes),
      loot: LOOT.test(changes),
      end: index === 0 || index === told.length - 1,
    };
    before = place;
    const score = Object.entries(reasons).reduce(
      (sum, [reason, holds]) => sum + (holds ? WORTH[reason as keyof typeof reasons] : 0),
      1 + Math.min(WORTH.length, turn.text.length / LETTERS_A_POINT),
    );
    return { turn, place, fight, score };
  });
}

/** The best of them in the order of the story; of equal ones the earlier. */
export function best(all: readonly Moment[], most: number): Moment[] {
  const kept = new Set([...all].sort((one, other) => other.score - one.score).slice(0, most));
  return all.filter((moment) => kept.has(moment));
}
