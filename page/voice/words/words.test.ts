/*
 * Checks how raw story text becomes speech: how it is worded, where a growing text may be cut, and
 * how narration and quotes are parted. The first two groups are tables of a text and its expected
 * result. The growing story hands `unsaid` its own earlier output as what was said, until the
 * pieces add up to the whole.
 */
import { describe, expect, it } from "vitest";
import { speechBoundary, unsaid } from "./boundary";
import { pieces } from "./pieces";
import { speakable } from "./speakable";

describe("a text as it is said", () => {
  it.each([
    ["Roll 2d6+3 against DC 15.", "Roll 2 d 6 plus 3 against D C 15."],
    ["A d20 - 1, then D8.", "A one d 20 minus 1, then one d 8."],
    ["[[Mara|f|old|stern]]“Pay 5 gp.” [Note: 2 HP]", "“Pay 5 gold.”"],
    [
      "**Dr. Voss**   waits_here\n\n30 ft. away — silent…",
      "Dr Voss waits here 30 feet away, silent...",
    ],
    ["```json\n{}\n``` 🎲 Done.", "Done."],
    ["I said 3 sp, not an SP.", "I said 3 silver, not an SP."],
  ])("%s", (text, said) => expect(speakable(text)).toBe(said));
});

describe("where an unfinished text can be cut", () => {
  const long = "word ".repeat(60);
  // A stop counts only with white space after it, as more may follow: "An end at last." gives
  // nothing. The 300 characters of `long` have no stop and are cut behind the last space up to
  // 220, which leaves 44 words of five characters each.
  it.each([
    ["Mr. Finch bows. He", "Mr. Finch bows. "],
    ["“Go. Now!” he says. Then", "“Go. Now!” "],
    ["“Go. Now! ", ""],
    ["She nods. [[Bor", "She nods. "],
    ["[[Borin|m]]“Well. ", ""],
    ["It costs 2.5 gold. And", "It costs 2.5 gold. "],
    ["He said (twice.) And", "He said (twice.) "],
    ["No end yet", ""],
    ["An end at last.", ""],
    [long, "word ".repeat(44)],
    [`[${long}`, ""],
  ])("%s", (text, piece) => expect(text.slice(0, speechBoundary(text))).toBe(piece));
});

const STORY =
  "Rain falls on St. Orm. “Who goes there?” asks the guard. “Stop. Or I shout!”\n\nYou wait… " +
  "[[Mara|f|old|stern]]“He pays 2.5 gold. Always.” Then it is quiet, and somebody laughs.";

describe("a story that grows", () => {
  it("is said once and in order, wherever it is cut", () => {
    // A fixed seed gives the same cuts in each run.
    let seed = 7;
    const next = (most: number): number => {
      seed = (seed * 48_271) % 2_147_483_647;
      return 1 + (seed % most);
    };
    for (let round = 0; round < 200; round++) {
      let said = "";
      for (let end = next(20); end < STORY.length; end += next(40)) {
        // Trimming may take white space that `said` already ends with; `unsaid` allows for that.
        for (const piece of unsaid(STORY.slice(0, end).trim(), said, false) ?? []) said += piece;
      }
      // Told that the text is whole, `unsaid` also hands over an end that has no white space
      // behind it.
      for (const piece of unsaid(STORY, said, true) ?? []) said += piece;
      expect(said).toBe(STORY);
    }
  });

  it("is not begun again when it was written anew", () => {
    expect(unsaid("Sun shines. Birds sing.", "Rain falls. ", true)).toBeNull();
  });
});

describe("two voices", () => {
  const text = "He nods. “Come in.” A pause; then “Sit.”";
  const said = (manner: Parameters<typeof pieces>[1]) =>
    pieces(text, manner).map(({ words, isQuote }) => (isQuote ? `> ${words}` : words));

  it("part what is told from what is quoted", () => {
    const told = ["He nods.", "> Come in.", "A pause; then", "> Sit."];
    expect(said({ hasCast: true, pauses: false })).toEqual(told);
  });
  // A semicolon is a place to breathe too, hence "A pause;" and "then" apart.
  it("take a breath between sentences, but not within a quote", () => {
    const told = ["He nods.", "> Come in.", "A pause;", "then", "> Sit."];
    expect(said({ hasCast: true, pauses: true })).toEqual(told);
  });
  it("are one where the narrator reads everything", () => {
    expect(said({ hasCast: false, pauses: false })).toEqual([text]);
  });
});
