/** The first tag doesn't always come along. */
const THOUGHT = /^.*<\/think(?:ing)?>/is;
const THINKING = /^\s*<think/i;
/** Marks of a conversation: behind the first one the model goes on talking to itself. */
const MARK = /<\|[\w ]{1,30}\|>|<\/?s>|<(?:start|end)_of_turn>|\[\/?INST\]/i;
/** One that opens the answer, with the name of who speaks. */
const OPENING = new RegExp(`^\\s*(?:(?:${MARK.source})\\s*(?:(?:assistant|model)\\b\\s*)?)+`, "i");

/** An answer without what some models write down before it and after it. */
export function withoutThoughts(text: string): string {
  const rest = text.replace(THOUGHT, "");
  if (THINKING.test(rest)) return "";
  return rest.replace(OPENING, "").split(MARK, 1)[0]!;
}
