const SPEAKER = /\[\[[^[\]\n]{1,80}\]\]/g;

/** The sentences of a story, without the tags that say who speaks. */
export function sentencesOf(story: string): string[] {
  return story.replace(SPEAKER, " ").split(/(?<=[.!?])\s+|\n+/);
}

/** The source of a pattern for any of these words. */
export function oneOf(words: string): string {
  return `(?:${words.trim().replace(/\s+/g, "|")})`;
}
