/** Notes on sounds, which nobody said. */
const NOTES = /\[[^\]]{0,200}\]|\([^)]{0,200}\)|♪+/g;

/** What recognisers make of silence: they learned from films and their subtitles. */
const NOTHING =
  /^(?:(?:thank you|thanks)(?: (?:so|very) much)?(?: for (?:watching|listening))?[.!]*|(?:you|bye|okay|so|oh|uh|um|hmm)[.!?]*|please subscribe.*)$/i;

/** What the player said, without what the recogniser only believed to hear. */
export function withoutNoise(heard: string): string {
  const words = heard.replace(NOTES, " ").replace(/\s+/g, " ").trim();
  return NOTHING.test(words) || !/[\p{L}\p{N}]/u.test(words) ? "" : words;
}
