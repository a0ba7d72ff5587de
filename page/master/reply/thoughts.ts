/** The first tag doesn't always come along. */
const THOUGHT = /^.*<\/think(?:ing)?>/is;
const THINKING = /^\s*<think/i;

/** An answer without what some models write down before it. */
export function withoutThoughts(text: string): string {
  const rest = text.replace(THOUGHT, "");
  return THINKING.test(rest) ? "" : rest;
}
