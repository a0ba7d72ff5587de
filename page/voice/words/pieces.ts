import { quotesIn } from "./quotes";

/** What one of the two system voices says without a break. */
export interface Piece {
  words: string;
  isQuote: boolean;
}

interface Manner {
  /** Quotes have a voice of their own. */
  hasCast: boolean;
  /** The narrator takes a breath after each sentence. */
  pauses: boolean;
}

const MARKS = /["“”]/g;
const AFTER_SENTENCE = /(?<=[.!?…;])\s+/;

export function pieces(text: string, { hasCast, pauses }: Manner): Piece[] {
  const found: Piece[] = [];
  const add = (part: string, isQuote: boolean): void => {
    const words = (hasCast ? part.replace(MARKS, "") : part).trim();
    const parts = pauses && !isQuote ? words.split(AFTER_SENTENCE) : [words];
    for (const one of parts) if (one) found.push({ words: one, isQuote });
  };
  let told = 0;
  for (const { start, end } of hasCast ? quotesIn(text) : []) {
    add(text.slice(told, start), false);
    add(text.slice(start, end), true);
    told = end;
  }
  add(text.slice(told), false);
  return found;
}
