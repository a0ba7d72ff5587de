import { NUMBER_WORDS, spelledNumber } from "../../basics/spelled";

const WORD = `(?:${NUMBER_WORDS.join("|")})`;
/** Money of other ages is kept as gold pieces. */
const MONEY = "(?:credits?|dollars?|euros?)";
const UNIT = `(?:${MONEY}|[gscpe]p|gold|silver|copper|platinum|electrum|coins?|hit points?|hp|(?:points of )?(?:[a-z]+ )?damage)`;
const SPELLED = new RegExp(
  `(?<![\\p{L}\\d-])(?:a (?=hundred|dozen))?${WORD}(?:(?:[- ]|(?<=hundred) and )${WORD})*(?= ${UNIT}(?![\\p{L}\\d]))`,
  "giu",
);

const AMOUNT = new RegExp(`(?<=\\d )${MONEY}(?![\\p{L}\\d])`, "giu");

/** Stories spell out small numbers: "two gold", "twenty-five hit points", "fifty credits". */
export const inDigits = (sentence: string): string =>
  sentence
    .replace(SPELLED, (words) => String(spelledNumber(words) ?? words))
    .replace(AMOUNT, "gold");
