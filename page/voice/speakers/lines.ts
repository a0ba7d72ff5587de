import { speakable } from "../words/speakable";
import type { Speaker } from "./speaker";

/** What is said in one breath, and by whom; nobody for the narrator. */
export interface Line {
  t: string;
  who?: Speaker | undefined;
}

const LONGEST = 220;
const FIRST_CUT = 80;
/** The very first line is short, so that the voice begins early. */
const FIRST_LINE = 30;

/** A dot within a number ends no sentence. */
const SENTENCE = /(?:[^.!?]|(?<=\d)\.(?=\d))+(?:[.!?]+["')\]]*)?/g;

function* cut(sentence: string): Generator<string> {
  let rest = sentence;
  while (rest.length > LONGEST) {
    const space = rest.lastIndexOf(" ", LONGEST);
    const end = space < FIRST_CUT ? LONGEST : space;
    yield rest.slice(0, end);
    rest = rest.slice(end).trimStart();
  }
  if (rest) yield rest;
}

/** Adds what one speaker says to the lines that a text has by now. */
export function addLines(lines: Line[], text: string, who?: Speaker): void {
  const said = speakable(text);
  if (!/[\p{L}\p{N}]/u.test(said)) return;
  let line = "";
  const end = (): void => {
    if (line) lines.push({ t: line, ...(who && { who }) });
    line = "";
  };
  for (const [sentence] of said.matchAll(SENTENCE)) {
    for (const piece of cut(sentence.trim())) {
      if (line && line.length + 1 + piece.length > LONGEST) end();
      line = line ? `${line} ${piece}` : piece;
      if (!lines.length && line.length > FIRST_LINE) end();
    }
  }
  end();
}
