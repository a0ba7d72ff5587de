import { num } from "../../basics/numbers";
import { literally } from "../../basics/texts";
import { calledFor } from "../../rules/party/names";
import { FIGURE, LIMB, type Struck, struckIn } from "./blow-signs";
import { sentencesOf, withoutSpeech } from "./sentences";

/** How a story speaks of one hero; the one who acts is "you" as well. */
export interface Called {
  id: string;
  name: string;
  acts: boolean;
}

const SOFTENED =
  /\b(?:halv\w+|half (?:that|it|the damage)|reduc\w+|resistance|absorb\w*|soaks?)\b/i;

const capitalized = (name: string): string =>
  name.replace(/(?<!\p{L})\p{L}/gu, (letter) => letter.toUpperCase());

/** A hero's names in a story. A first name that two heroes share means neither. */
function namesOf({ name }: Called, heroes: readonly Called[]): string[] {
  const short = calledFor(name);
  const isShared = heroes.filter((one) => calledFor(one.name) === short).length > 1;
  const names = [name.trim(), isShared ? "" : short].filter(Boolean);
  // By case: Will is a hero, but "will" is a word. A player may have typed "bram".
  return names.flatMap((known) => [known, capitalized(known)]);
}

/** Puts a mark in the place of each hero's names, and of a limb with its owner. */
export function marker(heroes: readonly Called[]): (sentence: string) => string {
  const whole = (words: string, flags: string): RegExp =>
    new RegExp(`(?<![\\p{L}<-])${words}(?![\\p{L}'’>-])`, flags);
  const marks = heroes.map((hero) => {
    const names = namesOf(hero, heroes).map(literally).join("|");
    return [whole(`(?:${names})(?:['’]s ${LIMB})?`, "gu"), `<${hero.id}>`] as const;
  });
  marks.push([whole(`(?:you|your ${LIMB})`, "giu"), "<you>"]);
  return (sentence) => marks.reduce((text, [names, mark]) => text.replace(names, mark), sentence);
}

/** "The rat lunges at Posy. Its teeth catch her": who is no "it" is the hero. */
function withPronoun(sentence: string, before: string): string {
  const [aimedAt, another] = before.match(/<[^<>]+>/g) ?? [];
  const isAim = aimedAt && !another && /\p{L} <[^<>]+>[.!]*$/u.test(before);
  if (!isAim || !/^its? /i.test(sentence)) return sentence;
  return sentence.replace(/ (?:her|him|them) (?=for |in |on |across )/, ` ${aimedAt} `);
}

/** "You lose 5 hit points." */
const LOST = /(?<=(?<!\p{L})los(?:es?|t|ing) )(?<points>\d{1,3}) (?:hit points|hp)(?!\p{L})/giu;

const sumOf = (figure: string): string =>
  `#${(figure.match(/\d+/g) ?? []).reduce((sum, part) => sum + num(part), 0)}`;

/** A story's sentences with their figures marked, from their first word on and without speech. */
function sentencesIn(story: string): string[] {
  const told = withoutSpeech(story.replace(/[*_`<>#]/g, ""));
  return sentencesOf(told).map((sentence) =>
    sentence
      .replace(/\s+/g, " ")
      .replace(FIGURE, sumOf)
      .replace(LOST, "#$<points>")
      .replace(/^[^\p{L}#]+/u, "")
      .trimEnd(),
  );
}

/** The blows that a story deals to heroes, in its own order. */
export function blowsTold(story: string, heroes: readonly Called[]): Struck[] {
  const sentences = sentencesIn(story).map(marker(heroes));
  return sentences.flatMap((sentence, index) => {
    const [before = "", after = ""] = [sentences[index - 1], sentences[index + 1]];
    const isSoftened = SOFTENED.test(sentence) || SOFTENED.test(after);
    return (!isSoftened && struckIn(withPronoun(sentence, before))) || [];
  });
}
