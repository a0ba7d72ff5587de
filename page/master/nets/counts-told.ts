import { has, type Loose } from "../../basics/data";
import { derive } from "../../campaign/figures/derive";
import type { GameMasterTurn, HeroView } from "../../campaign/record";
import { view } from "../../rules/heroes/model";
import { ownerOf } from "../turns";
import { BODY } from "./blow-signs";
import { propose } from "./propose";
import { narrated, oneOf, quoted, UNREAL } from "./sentences";
import { itemMeant } from "./things";

export type CountProposal = NonNullable<GameMasterTurn["countCheck"]>[number];

const MOST = 3;
const NUMBERS = `zero one two three four five six seven eight nine ten eleven twelve`.split(" ");
const COUNTS = new Map<string, number>([
  ...NUMBERS.map((word, count) => [word, count] as const),
  ["no", 0],
  ["fifteen", 15],
  ["twenty", 20],
]);

const COUNT = `(?<count>\\d{1,4}|${[...COUNTS.keys()].join("|")})`;
const THINGS = "(?<things>[\\p{L}'-]+(?: [\\p{L}'-]+){0,3}?)";
const LEFT = "(?:still )?(?:left|remaining)";
/** "Two torches remain on the wall" are nobody's, and the one in your hand isn't the last. */
const END = `(?= (?:in|on|with|to) you(?!r (?:[a-z]+ )?${BODY}(?!\\p{L}))|[.,;!]|$)`;
const ONLY = `(?:${oneOf("only just exactly now still")} )*`;

const ANYBODYS = new RegExp(
  `^${ONLY}${COUNT} ${THINGS} (?:remains?|(?:are|is) ${LEFT}|${LEFT})${END}`,
  "iu",
);
const YOURS = [
  `(?<!\\p{L})you ${ONLY}have`,
  "(?<!\\p{L})you are left with",
  "(?<!\\p{L})leav(?:es|ing) you(?: with)?",
  "^you (?!see|watch|hear)[^.;]{1,120}? leaving",
].map((sign) => new RegExp(`${sign} ${ONLY}${COUNT} ${THINGS}(?: ${LEFT})?${END}`, "iu"));

/** Counts that the story states and the sheet doesn't have. */
export function countCheck(hero: HeroView, story: string): CountProposal[] {
  const items = derive(hero).items.filter(({ onHand }) => onHand > 0);
  const proposals = new Map<string, CountProposal>();
  const sentences = narrated(story);
  for (const [index, sentence] of sentences.entries()) {
    if (UNREAL.test(sentence) || sentence.endsWith("?")) continue;
    // "The goblin looks into its quiver. Two arrows remain."
    const isYours = !index || /(?<!\p{L})your?(?!\p{L})/iu.test(sentences[index - 1]!);
    const signs = isYours ? [...YOURS, ANYBODYS] : YOURS;
    const found = signs.map((sign) => sign.exec(sentence)?.groups).find(Boolean);
    const { count = "", things = "" } = found ?? {};
    const item = things ? itemMeant(items, things) : undefined;
    const said = COUNTS.get(count.toLowerCase()) ?? Number(count);
    if (!item || item.onHand === said || proposals.has(item.id)) continue;
    const { id: itemId, name, onHand: have } = item;
    proposals.set(itemId, { itemId, name, said, have, text: quoted(sentence) });
  }
  return [...proposals.values()].slice(0, MOST);
}

/** Changes that move items: only after them does a count tell something. */
const ITEM_KEYS = ["items", "newItems", "heroes", "give", "rest", "survival"];

export function movesItems(changes: Loose): boolean {
  return ITEM_KEYS.some((key) => has(changes, key));
}

/** Compares the counts of a reply with the sheet as its changes have left it. */
export function recount(turn: GameMasterTurn, changes: Loose, next: HeroView): void {
  if (!movesItems(changes)) return;
  propose(turn, "countCheck", countCheck(view(next, ownerOf(next, turn) ?? ""), turn.text));
}
