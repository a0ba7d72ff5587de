import { isRecord, type Loose } from "../../basics/data";
import { fmtTime, parseTime } from "../../campaign/figures/clock";
import { textOf } from "../../campaign/figures/collections";
import type { HeroView } from "../../campaign/record";
import { anyOf, narrated, UNREAL } from "./sentences";

/*
 * A long rest takes eight hours. Who lies down at six and wakes "in the morning" would find the
 * clock at two, under a night sky, and the next reply would be told that it is night.
 */

const DAY = 24 * 60;
const REST = 8 * 60;
const MORNING = { from: 5 * 60, to: 12 * 60, usual: 7 * 60 };

const DAWN = "(?:morning|dawn|daybreak|sunrise|sun-?up|first light|breakfast)";
const COMES = anyOf(DAWN);
const SLEPT = anyOf(
  `(?:sleep|slept|rest|doze)\\w* [^,;]{0,40}(?:until|till) (?:the )?(?:next )?${DAWN}`,
);
/** Out of a dream as well. */
const WAKES = anyOf("wakes?|awakens?");
/** "If you wake", "the guard will wake you", "you wake the guard". */
const SLEEPS_ON = anyOf(
  "(?:if|when|until|before|unless) \\p{L}+ (?:wakes?|awakens?)",
  "(?:will|'ll|would|could|can|might|may|should|must|not|never|don't|to) (?:wake|awaken)",
  "(?:wakes?|awakens?) (?:the|an?|him|her|them|you|your)",
);
/** Another morning than the one on which the rest ends. */
const OTHER = anyOf(
  `(?:this|that|since|for|before|towards?|every|hours? (?:un)?till?) (?:the )?${DAWN}`,
  "(?:one|two|three|four|\\d+|o'clock) in the morning|hours?|yet|far off|tomorrow|morning star",
);
const NIGHT = anyOf("nights?|midnight|dark\\w*|moon\\w*|stars?|starlight|small hours");

/** Whether the story has come to the morning after the rest. */
function isMorning(story: string): boolean {
  const told = narrated(story);
  const isReal = (sentence: string): boolean => !UNREAL.test(sentence) && !OTHER.test(sentence);
  const isWoken = (one: string): boolean =>
    WAKES.test(one) && !SLEEPS_ON.test(one) && !OTHER.test(one);
  const woken = told.findIndex(isWoken);
  return (
    told.some((one) => (COMES.test(one) && isReal(one)) || (SLEPT.test(one) && !OTHER.test(one))) ||
    (woken >= 0 && !told.slice(woken).some((sentence) => NIGHT.test(sentence)))
  );
}

const saysWhen = (record: unknown): boolean =>
  isRecord(record) && (record.day != null || record.time != null);

/** The moment at which a long rest ends in the story, when the update leaves it at night. */
export function restsTill(
  { meta }: HeroView,
  { rest, time, meta: scene }: Loose,
  story: string,
): { day: number; time: string } | undefined {
  const kind = textOf(isRecord(rest) ? (rest.type ?? rest.kind) : rest);
  const now = parseTime(meta.time);
  if (!/^\s*long/i.test(kind) || now === null || saysWhen(time) || saysWhen(scene))
    return undefined;
  const end = meta.day * DAY + now + REST;
  const minute = end % DAY;
  if ((minute >= MORNING.from && minute < MORNING.to) || !isMorning(story)) return undefined;
  const isSameDay = minute < MORNING.from;
  return { day: Math.floor(end / DAY) + (isSameDay ? 0 : 1), time: fmtTime(MORNING.usual) };
}
