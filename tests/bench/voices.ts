/*
 * Times the text steps behind reading aloud on two kinds of input: a reply that grows by four
 * characters at a time, and long pages made of one repeated sign. The stages of the reply are
 * split beforehand, so its figure covers only taking out the options and finding what is still
 * unsaid.
 */
import { splitOptions } from "../../page/master/nets/choices";
import { split } from "../../page/master/reply/split";
import { parts } from "../../page/voice/speakers/parts";
import { unsaid } from "../../page/voice/words/boundary";
import { pieces } from "../../page/voice/words/pieces";
import { clean } from "../../page/voice/words/speakable";
import { type Figure, median } from "./measure";

const PIECES = 1000;
const TALE = "The lantern still burned. “Who lit it?” asks Tam, though nobody had for years. ";
const SIGNS = [" ", ".", "7", '"', "“", "[", "*", "d", "—", ". "];
const LONG = 40_000;

/** What reading aloud costs the page while a reply arrives, and what a broken reply can cost it. */
export default async function voices(): Promise<Figure[]> {
  const text = TALE.repeat(60).slice(0, 4 * PIECES);
  const told = Array.from({ length: PIECES }, (_, piece) => split(text.slice(0, 4 * piece)));
  const read = (): void => {
    let said = "";
    for (const { narration } of told) {
      const { text: story } = splitOptions(narration, true);
      // What was handed out joins `said`, so the next stage yields only what is new; a stage
      // without a result adds nothing.
      for (const piece of unsaid(story, said, false) ?? []) said += piece;
    }
  };
  const slowest = SIGNS.map((sign) => {
    // The division keeps all pages at 40,002 characters: the sign of two characters is repeated
    // 20,000 times.
    const page = `x${sign.repeat(LONG / sign.length)}x`;
    return Math.max(
      median(() => pieces(clean(page), { hasCast: true, pauses: true })),
      median(() => unsaid(page, "", true)),
      median(() => parts(page, true)),
    );
  });
  return [
    { name: "4,000 characters heard in 1,000 pieces", value: median(read), unit: "ms" },
    { name: "a page of one sign", value: Math.max(...slowest), unit: "ms", goal: "50" },
  ];
}
