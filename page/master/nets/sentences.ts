const SPEAKER = /\[\[[^[\]\n]{1,80}\]\]/g;
/** A speech without its end is looked for no further than this, or a row of quotes takes minutes. */
const LONGEST = 400;
const SPOKEN = new RegExp(
  `"[^"\\n]*"|“[^“”\\n]*”|(?<!\\p{L})['‘][^\\n]{0,${LONGEST}}?['’](?!\\p{L})`,
  "gu",
);

/** What goes on without an end is no sentence, and the patterns would take seconds over it. */
const LONGEST_SENTENCE = 1000;

/** The sentences of a story, without the tags that say who speaks. */
export function sentencesOf(story: string): string[] {
  const sentences = story.replace(SPEAKER, " ").split(/(?<=[.!?])\s+|\n+/);
  return sentences.filter(({ length }) => length <= LONGEST_SENTENCE);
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

/** What only might happen, is long past or told for a jest: nothing in such a sentence is real. */
const TALES = [
  "if|unless|whenever|until|or so|when (?:<you>|drunk|used)|on a (?:fail\\w*|miss)|on failure",
  "earlier|already|yesterday|ago|so far|in total|in all|respectively|or (?:take|suffer)",
  "(?:one|any|another) (?:more )?(?:step|move|touch|word)|as (?:if|though)",
  `(?:each|every|per|next|last) ${oneOf("time turn round step night day week month year fight winter spring summer autumn")}`,
  "remember\\w*|recall\\w*|remind\\w*|dream\\w*|nightmares?|illus\\w+|imagin\\w+|pretend\\w*",
  "jok\\w+|jest\\w*|tales?|rumou?rs?|bets?|wager\\w*",
];
/** A deed that isn't done; the other clauses may be real all the same. */
const DOUBTS = [
  "would|could|might|may|should|must|will|shall|can|cannot|\\w+'(?:ll|d|t)|risk\\w*",
  "not|never|nobody|nothing|none|neither|nearly|almost|without [a-z]+ing|refus\\w+|tr(?:y|ies|ying)",
  "want\\w*|wish\\w*|hop(?:e|es|ing)|expect\\w*|need\\w*|plan(?:s|ning)?|meant|instead",
];
export const TALE = anyOf(...TALES);
/** "The goblin has hit you", "she has to pay you": not now either. */
export const UNDONE = anyOf(...DOUBTS, "(?:has|have|had|to) (?!the |an? |you |<)[a-z]+");
/** For a sentence that is read as a whole. */
export const UNREAL = anyOf(...TALES, ...DOUBTS);
