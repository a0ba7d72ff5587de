import { COMMON } from "./common";
import { phrases } from "./phrases";
import { similarity, soundKey } from "./sound-key";
import { TERMS } from "./vocabulary";

/** A name or a term as it sounds. */
interface Entry {
  text: string;
  count: number;
  key: string;
  first: string;
  last: string;
}

/** A piece of the heard text: a word with what stands around it. */
interface Token {
  lead: string;
  word: string;
  tail: string;
  space: string;
}

/** Words one after another that may be one name. */
interface Span {
  words: string[];
  key: string;
  first: string;
  last: string;
  isCommon: boolean;
}

const MOST_WORDS = 3;
const SHORTEST_KEY = 3;

function entryOf(text: string): Entry[] {
  const words = text.split(/\s+/).filter(Boolean);
  if (!words.length || words.length > MOST_WORDS) return [];
  const key = soundKey(words.join(""));
  return [
    { text, count: words.length, key, first: soundKey(words[0]!), last: soundKey(words.at(-1)!) },
  ];
}

const PIECE = /(\S+)(\s*)/g;
const WORD = /^([^\p{L}'’]*)([\p{L}'’][\p{L}'’-]*)?(.*)$/su;

function tokensOf(text: string): Token[] {
  return Array.from(text.matchAll(PIECE), ([, piece = "", space = ""]) => {
    const [, lead = "", word = "", tail = ""] = WORD.exec(piece) ?? [];
    return { lead, word, tail, space };
  });
}

function spanOf(tokens: readonly Token[]): Span | undefined {
  const isBroken = tokens.some(
    ({ word, tail }, index) => !word || (tail && index < tokens.length - 1),
  );
  if (isBroken) return undefined;
  const words = tokens.map(({ word }) => word);
  const key = soundKey(words.join(""));
  if (key.length < SHORTEST_KEY) return undefined;
  return {
    words,
    key,
    first: soundKey(words[0]!),
    last: soundKey(words.at(-1)!),
    isCommon: words.every((word) => COMMON.has(word.toLowerCase())),
  };
}

/** How alike the two must sound. */
function threshold({ words, first }: Span, entry: Entry): number {
  if (entry.key.length < 5) return 0.99;
  if (words.length > entry.count) return 0.9;
  return entry.count > 1 && first === entry.first ? 0.7 : 0.8;
}

/** A name begins as it was heard, unless its other words are as they were heard. */
const beginsAlike = ({ words, first, last }: Span, entry: Entry): boolean =>
  first[0] === entry.key[0] ||
  (entry.count > 1 && words.length === entry.count && last === entry.last);

/** How well the words fit the entry; 0 when they don't. */
function fitness(span: Span, entry: Entry): number {
  const { words, key, isCommon } = span;
  const most = Math.max(2, 0.3 * entry.key.length);
  if (Math.abs(key.length - entry.key.length) > most) return 0;
  if (words.length > entry.count + 1 || !beginsAlike(span, entry)) return 0;
  if (isCommon && words.length === 1 && entry.count === 1) return 0;
  const score = similarity(key, entry.key);
  return score < threshold(span, entry) || (isCommon && score < 1) ? 0 : score;
}

interface Found {
  entry: Entry;
  score: number;
  words: string[];
}

/** The best name for the words that begin here; of equal ones the longest. */
function bestAt(
  tokens: readonly Token[],
  at: number,
  entries: readonly Entry[],
): Found | undefined {
  let best: Found | undefined;
  for (let size = Math.min(MOST_WORDS, tokens.length - at); size > 0; size--) {
    const span = spanOf(tokens.slice(at, at + size));
    for (const entry of span ? entries : []) {
      const score = fitness(span!, entry);
      if (score > (best?.score ?? 0)) best = { entry, score, words: span!.words };
    }
    if (best?.score === 1) break;
  }
  return best;
}

/** The player's own way of writing a name stays. */
function written({ entry, words }: Found): string {
  const heard = words.join(" ");
  return heard.toLowerCase() === entry.text.toLowerCase() ? heard : entry.text;
}

/** Recognisers know no names of a campaign: what only sounds like one becomes it. */
export function fix(heard: string, known: readonly string[] = TERMS): string {
  const entries = known.flatMap(entryOf);
  const tokens = tokensOf(phrases(heard));
  let text = "";
  for (let at = 0; at < tokens.length; ) {
    const found = bestAt(tokens, at, entries);
    const size = found?.words.length ?? 1;
    const last = tokens[at + size - 1]!;
    const { lead, word } = tokens[at]!;
    text += lead + (found ? written(found) : word) + last.tail + last.space;
    at += size;
  }
  return text;
}
