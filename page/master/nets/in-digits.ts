import { NUMBER_WORDS, spelledNumber } from "../../basics/spelled";

const WORD = `(?:${NUMBER_WORDS.join("|")})`;
const UNIT =
  "(?:[gscpe]p|gold|silver|copper|platinum|electrum|coins?|hit points?|hp|(?:points of )?(?:[a-z]+ )?damage)";
const SPELLED = new RegExp(
  `(?<![\\p{L}\\d-])(?:a (?=hundred|dozen))?${WORD}(?:(?:[- ]|(?<=hundred) and )${WORD})*(?= ${UNIT}(?![\\p{L}\\d]))`,
  "giu",
);

/** Stories spell out small numbers: "two gold", "twenty-five hit points". */
export const inDigits = (sentence: string): string =>
  sentence.replace(SPELLED, (words) => String(spelledNumber(words) ?? words));
