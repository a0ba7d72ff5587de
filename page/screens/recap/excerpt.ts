import { clipped } from "../../basics/texts";
import { untag } from "../../campaign/figures/guide";

/** What the Game Master writes for the program: requests, updates, marks of bold and italic. */
const NOT_TOLD: readonly (readonly [RegExp, string])[] = [
  [/```[\s\S]*?```/g, " "],
  [/(?<!\[)\[(?!\[)[^\]\r\n]{0,300}\]/g, " "],
  [/[*_#>`]+/g, ""],
  [/\s+/g, " "],
];

/** "3.5" and "6:40 p.m" go on: only a blank after the mark ends a sentence. */
const SENTENCE_END = /(?<=[.!?]["”'’)]{0,3}) /;

/** The first sentences of a told text, as plain words that can be read aloud. */
export function excerpt(text: unknown, sentences = 2, most = 260): string {
  const told = NOT_TOLD.reduce((left, [mark, by]) => left.replace(mark, by), untag(text)).trim();
  let taken = "";
  for (const sentence of told.split(SENTENCE_END).slice(0, sentences)) {
    const longer = taken ? `${taken} ${sentence}` : sentence;
    if (taken && longer.length > most) break;
    taken = longer;
  }
  return clipped(taken, most);
}
