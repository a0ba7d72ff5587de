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

const DAY = 24 * 60;
/** The minutes of each word for a span of time. */
const SPANS = new Map([
  ...["m", "min", "minute"].map((word) => [word, 1] as const),
  ...["h", "hr", "hour"].map((word) => [word, 60] as const),
  ...["d", "day"].map((word) => [word, DAY] as const),
  ["week", 7 * DAY],
  ["month", 30 * DAY],
  ["year", 365 * DAY],
]);
const SPAN = `(${[...SPANS.keys()].join("|")})s?\\b`;
const COUNTED = new RegExp(`(\\d+(?:\\.\\d+)?)\\s*${SPAN}`, "gi");
const SPELLED = new RegExp(`\\b(?:half an?|[a-z]+)(?=\\s+${SPAN})`, "gi");
const LONGEST_SPAN = 80;

/** The minutes in "2 hours", "half an hour" or "1 h 30 min"; nothing when a text tells no span. */
export function minutesIn(text: string): number | undefined {
  if (text.length > LONGEST_SPAN) return undefined;
  const inDigits = text.replace(SPELLED, (words) =>
    /^half/i.test(words) ? "0.5" : String(spelledNumber(words) ?? words),
  );
  const told = [...inDigits.matchAll(COUNTED)].map(
    ([, count, span]) => Number(count) * SPANS.get(span!.toLowerCase())!,
  );
  return told.length ? told.reduce((sum, minutes) => sum + minutes) : undefined;
}
