import { stripReceipts } from "../receipts";

/*
 * A model sometimes thinks aloud: its plan for the update block ends up behind the story.
 * Only such a tail is ever cut, and only when several signs speak against it.
 */

/** Words that hardly any story holds. */
const STRONG: readonly RegExp[] = [
  /\bjson\b/i,
  /tolve[- ]?(?:update|block)\b|\bmust tolve\b/i,
  /\bitem ?ids?\b/i,
  /EQ-?\d{2,}/,
  /\bschema\b/i,
  /advanceMinutes|newItems|tolve-update/,
  /\bending question\b/i,
  /(?<![^\s.!?)"”'’])2 ?[-–] ?4 options?\b/i,
  /\bqty\s*[-+−]?\d/i,
];

/** Words that a story may hold, but not many of them at once. */
const WEAK: readonly RegExp[] = [
  /\boptions?\b/i,
  /\bblock\b/i,
  /\brolls?\b/i,
  /\bconsume\b/i,
  /\bxp\b/i,
  /\btime\s+\d/i,
  /\bmemory\b/i,
  /\b(?:perhaps|maybe|unnecessary|optional)\b/i,
  /;/,
  /\?\s*\S/,
  /\bstop\.?$/i,
];

const ANY_STRONG = new RegExp(STRONG.map(({ source }) => source).join("|"), "i");

function signsIn(text: string): { strong: number; all: number } {
  const shown = (signs: readonly RegExp[]): number =>
    signs.filter((sign) => sign.test(text)).length;
  const strong = shown(STRONG);
  return { strong, all: strong + shown(WEAK) };
}

/** Where a sentence ends and the next begins without a space; "8:00 a.m." ends none. */
const GLUED = /(?<=[\p{Ll})"”'’])(?<!(?<!\p{L})\p{L})[.!?]["”'’]?(?=[\p{L}\p{N}])(?!\p{L}\.)/gu;
/** A text of nothing but such places would be read again from each of them. */
const MOST_GLUED = 100;
/** Notes are short: what is longer is the story, whatever words it holds. */
const LONGEST_NOTES = 600;

function withoutGluedNote(text: string): string | null {
  for (const match of [...text.matchAll(GLUED)].slice(-MOST_GLUED)) {
    const end = match.index + match[0].length;
    if (text.length - end > LONGEST_NOTES) continue;
    const { strong, all } = signsIn(text.slice(end));
    if (strong >= 1 && all >= 3) return text.slice(0, end);
  }
  return null;
}

const SENTENCE = /[^.!?]*[.!?]+["”'’]?|[^.!?]+$/g;
const SHORT_WORDS = 3;

function looksLikeNote(sentence: string): boolean {
  const words = sentence.trim();
  if (signsIn(words).all) return true;
  return !/^["“”]/.test(words) && words.split(/\s+/).length <= SHORT_WORDS;
}

function withoutTrailingNotes(text: string): string {
  const sentences = text.match(SENTENCE) ?? [];
  let kept = sentences.length;
  while (kept > 1 && looksLikeNote(sentences[kept - 1]!)) kept--;
  const notes = sentences.slice(kept).join("");
  const { strong, all } = signsIn(notes);
  const areNotes = notes.length <= LONGEST_NOTES && strong >= 2 && all >= 4;
  return areNotes ? sentences.slice(0, kept).join("").trim() : text;
}

/** The words of a line that only leads over to the update block, which the player never sees. */
const LEADING: ReadonlySet<string> = new Set(
  "here here's here’s is are the app game sheet json tolve update updates block for".split(" "),
);

function leadsOver(line: string): boolean {
  if (!/:[*_ ]*$/.test(line) || !/update/i.test(line)) return false;
  const words = line.toLowerCase().match(/[\p{L}\d'’]+/gu) ?? [];
  return words.every((word) => LEADING.has(word));
}

function withoutLeadOver(text: string): string {
  const lines = text.split("\n");
  const told = lines.filter((line, place) => !place || !leadsOver(line));
  return told.length < lines.length ? told.join("\n").trimEnd() : text;
}

/** The story without copied receipts and without the model's notes to itself. */
export function stripNotes(text: string): string {
  const story = withoutLeadOver(stripReceipts(text));
  if (!ANY_STRONG.test(story) || !/[.!?]/.test(story)) return story;
  return withoutGluedNote(story) ?? withoutTrailingNotes(story);
}
