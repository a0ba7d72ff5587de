const SMALL =
  "zero one two three four five six seven eight nine ten eleven twelve thirteen fourteen fifteen sixteen seventeen eighteen nineteen".split(
    " ",
  );
const TENS = "twenty thirty forty fifty sixty seventy eighty ninety".split(" ");
const VALUES = new Map<string, number>([
  ["a", 1],
  ["an", 1],
  ["no", 0],
  ["none", 0],
  ["dozen", 12],
  ...SMALL.map((word, value): [string, number] => [word, value]),
  ...TENS.map((word, place): [string, number] => [word, (place + 2) * 10]),
]);
const LONGEST = 40;

/** The words that are a number wherever they stand; "a" and "no" rarely are one. */
export const NUMBER_WORDS: readonly string[] = [...SMALL.slice(1), ...TENS, "hundred", "dozen"];

/** The number that a text spells out as a whole, such as "minus twenty-five" or "a dozen". */
export function spelledNumber(text: string): number | undefined {
  if (text.length > LONGEST) return undefined;
  const words = text.toLowerCase().match(/[a-z]+/g) ?? [];
  const sign = words[0] === "minus" ? -1 : 1;
  const said = words.slice(sign < 0 ? 1 : 0).filter((word) => word !== "and");
  if (!said.length || /\d/.test(text)) return undefined;
  let total = 0;
  for (const word of said) {
    const value = VALUES.get(word);
    if (word === "hundred") total = (total || 1) * 100;
    else if (value === undefined) return undefined;
    else total = word === "dozen" ? (total || 1) * value : total + value;
  }
  return sign * total;
}
