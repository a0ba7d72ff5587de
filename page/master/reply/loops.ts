/** A shorter sentence may well come again: a refrain, a knock at the door. */
const LEAST = 40;
/** So often a story may say the same: a third time, the model has lost its thread. */
const MOST = 2;
/** A sentence with the blanks behind it. */
const SENTENCE = /[^.!?…]*(?:[.!?…]+["”’*]{0,3}\s*|$)/g;

/** A story without the sentences that a model tells over and over again. */
export function withoutLoops(text: string): string {
  const sentences = text.match(SENTENCE) ?? [];
  const count = new Map<string, number>();
  for (const sentence of sentences) {
    const words = sentence.trim();
    if (words.length >= LEAST) count.set(words, (count.get(words) ?? 0) + 1);
  }
  if (![...count.values()].some((times) => times > MOST)) return text;
  const told = new Set<string>();
  const isNew = (sentence: string): boolean => {
    const words = sentence.trim();
    const isAgain = told.has(words) && (count.get(words) ?? 0) > MOST;
    told.add(words);
    return !isAgain;
  };
  return sentences.filter(isNew).join("").trim();
}
