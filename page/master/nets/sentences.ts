const SPEAKER = /\[\[[^[\]\n]{1,80}\]\]/g;

/** The sentences of a story, without the tags that say who speaks. */
export function sentencesOf(story: string): string[] {
  return story.replace(SPEAKER, " ").split(/(?<=[.!?])\s+|\n+/);
}

/** A pattern for any of these words, whole and in any case. */
export function anyOf(words: string): RegExp {
  return new RegExp(`\\b(?:${words.trim().replace(/\s+/g, "|")})\\b`, "i");
}
