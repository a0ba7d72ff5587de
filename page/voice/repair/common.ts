/**
 * Holds everyday words in lower case, split at whitespace into a set that fix.ts asks with
 * lowercased words. A single word found here is never exchanged for a one-word name, and a span
 * made only of such words gives way only to a name with the very same sound key. The trim keeps an
 * empty string out of the set.
 */
const WORDS = `
  a an the and or but if then than that this these those there their they them he she it we you i
  me my your our his her its to of in on at by for with from into onto over under up down out off
  about after before again all any some no not yes so as is are was were be been have has had do
  does did can could will would should may might must shall go goes went get got take took make
  made see saw look looks say said tell ask asked give gave come came run ran walk walked try tried
  want wanted need needed let lets use used find found keep kept hold held open opened close man men
  woman women door wall gate room house road way time day night here where when what who why how
  which one two three four five six seven eight nine ten more most very just now still also back left
  right next near far big small old new good bad well mark mill bell fill hill sell role roll rule
  rest test best hen den pen dwell shell spell cast last fast mast past bolt boat bow low row`;

/** Everyday words, which no name may replace because it sounds like them. */
export const COMMON: ReadonlySet<string> = new Set(WORDS.trim().split(/\s+/));
