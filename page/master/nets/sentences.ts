const SPEAKER = /\[\[[^[\]\n]{1,80}\]\]/g;
/** A speech without its end is looked for no further than this, or a row of quotes takes minutes. */
const LONGEST = 400;
const SPOKEN = new RegExp(
  `"[^"\\n]*"|“[^“”\\n]*”|(?<!\\p{L})['‘][^\\n]{0,${LONGEST}}?['’](?!\\p{L})`,
  "gu",
);

/** The sentences of a story, without the tags that say who speaks. */
export function sentencesOf(story: string): string[] {
  return story.replace(SPEAKER, " ").split(/(?<=[.!?])\s+|\n+/);
}

/** What is only said is no deed: "I pay you 5 gold" changes no purse. */
export function withoutSpeech(text: string): string {
  return text.replace(SPOKEN, "…");
}

/** The sentences that tell what happens, in plain letters and with single blanks. */
export function narrated(story: string): string[] {
  return sentencesOf(withoutSpeech(story.replace(/[*_`#]/g, "")))
    .map((sentence) => sentence.replace(/’/g, "'").split(/\s+/).filter(Boolean).join(" "))
    .filter(Boolean);
}

/** The source of a pattern for any of these words. */
export function oneOf(words: string): string {
  return `(?:${words.trim().replace(/\s+/g, "|")})`;
}

/** The same, as whole words in any case; patterns may stand among them. */
export function anyOf(...words: readonly string[]): RegExp {
  return new RegExp(`(?<![\\p{L}\\d])(?:${words.join("|")})(?![\\p{L}\\d])`, "iu");
}

const QUOTED = 140;

/** A sentence as a question about it shows it. */
export function quoted(sentence: string): string {
  return sentence.length > QUOTED ? `${sentence.slice(0, QUOTED - 1)}…` : sentence;
}

/** What only might happen, is long past, or is told of something else than now. */
export const UNREAL = anyOf(
  "if|unless|whenever|until|would|could|might|may|should|must|will|shall|can|cannot|\\w+'(?:ll|d|t)",
  "not|never|nobody|nothing|nearly|almost|without|refus\\w+|try|tries|trying|instead",
  "want\\w*|wish\\w*|hop(?:e|es|ing)|expect\\w*|need\\w*|plan(?:s|ning)?|decid\\w+|agree|agreed to",
  "already|earlier|yesterday|ago|once|last (?:night|week|month|year|winter|summer|spring|autumn)",
  "remember\\w*|recall\\w*|dream\\w*|imagin\\w+|pretend\\w*|as though|rumou?rs?|tales?",
  "each|apiece|per|every|next time",
);
