import type { Loose } from "../../basics/data";
import { derive, type StockedItem } from "../../campaign/figures/derive";
import type { GameMasterTurn, HeroView } from "../../campaign/record";
import { isMove } from "../turns";
import { anyOf, narrated, oneOf, UNREAL } from "./sentences";
import { itemMeant } from "./things";

export type ItemProposal = NonNullable<GameMasterTurn["itemCheck"]>[number];

const MOST = 3;

const PARTS =
  oneOf(`hide hid stash(?:ed)? bury buried leave left drop(?:ped)? ditch(?:ed)? toss(?:ed)?
  throw threw give gave sell sold lose lost stow(?:ed)? store stored traded? pawn(?:ed)? dump(?:ed)?
  abandon(?:ed)?`);
/** Where what the player parts with has been named, and the place or the taker begins. */
const STOPS =
  oneOf(`in into on onto at to under behind beside by near inside outside with and or then but
  for from so because while before after as when where until over between against out
  away back down up across here there now too [a-z]+ly`);
const BEGINS = "(?:^|[,;:—–] ?|(?<!\\p{L})(?:i|we|and|then) )(?:(?:i|we|then|[a-z]+ly) ){0,2}";
const WORD = `(?!${STOPS}(?!\\p{L}))[\\p{L}\\d'-]+`;
/** The player's own deed, and what it is done to. */
const PARTING = new RegExp(
  `${BEGINS}(?<deed>${PARTS})(?: (?:away|down|off))? (?<things>${WORD}(?: ${WORD}){0,6})(?=(?<after>[^.!?]{0,60}))`,
  "giu",
);
const WORN =
  oneOf(`boots? pockets? pack backpack bag satchel belt cloak sleeves? coat shirt hat hood
  gloves? pouch purse robes? jacket tunic hands? back mouth`);
/** Deeds after which the thing is still the player's: a thrown weapon is the app's to follow. */
const STAYS: readonly (readonly [deed: RegExp, after: RegExp])[] = [
  [/^(?:toss|thr|drop)/i, /^ (?:at|over|down|up|across|around|back) /i],
  [/^bur/i, /^(?: deep)? (?:into |in (?:his|her|its|their|(?:the )?[^ ]+'s) )/i],
  // "I leave my cloak on", "I stow my axe": only a place says that it is out of reach.
  [/^le/i, /^ on(?: and |[.,;!]|$)/i],
  [/^st/i, /^(?: away)?(?! away| (?:in|into|at|on|with|under|behind|beneath|beside|near|below) )/i],
  [/^/, new RegExp(`^ (?:out(?!\\p{L})|[a-z]+ my (?:[a-z]+ )?${WORN}(?!\\p{L}))`, "iu")],
];
const DOUBT = anyOf("pretend\\w*|going to|about to|how much|maybe|perhaps|let me|shall");

/**
 * The move that a reply ends: one that asks for rolls leaves open how it ends, so the reply after
 * the rolls still belongs to the same move.
 */
function moveEnded({ saga }: HeroView): string {
  const turn = saga.turns.findLast(
    (one) => isMove(one) || (one.role === "gm" && !one.rolls?.length),
  );
  return turn?.role === "player" ? turn.text : "";
}

/** The words for the things that the player parts with. */
function thingsParted(move: string): string[] {
  return narrated(move)
    .filter(
      (sentence) => !(sentence.endsWith("?") || UNREAL.test(sentence) || DOUBT.test(sentence)),
    )
    .flatMap((sentence) => [...sentence.matchAll(PARTING)])
    .flatMap(({ groups: { deed = "", things = "", after = "" } = {} }) =>
      STAYS.some(([how, then]) => how.test(deed) && then.test(after)) ? [] : [things],
    );
}

const SOME = /(?<!\p{L})(?:an?|some|few|half|one|two|three|four|five|another|\d+)(?!\p{L})/iu;

/** "Gone" takes all that is on hand, so of several only "my arrows" are asked about. */
const isWhole = (things: string, { onHand }: StockedItem): boolean =>
  onHand <= 1 || (/s(?: of |$)/i.test(things) && !SOME.test(things));

/** Items that the player gave away, hid or lost in words, and that the update doesn't mention. */
export function itemCheck(hero: HeroView, update: Loose): ItemProposal[] {
  const stock = derive(hero).items.filter(
    ({ onHand, location }) => onHand > 0 && location !== "Dropped",
  );
  const parted = thingsParted(moveEnded(hero)).flatMap((things) => {
    const item = itemMeant(stock, things);
    return item && isWhole(things, item) ? [item] : [];
  });
  // A reply that asked for rolls may have booked it already.
  const { turns } = hero.saga;
  const since = turns.slice(turns.findLastIndex(isMove) + 1);
  const booked = since.map((turn) => turn.role === "gm" && turn.changes);
  const told = JSON.stringify([update, booked]).toLowerCase();
  return stock
    .filter((item) => parted.includes(item))
    .filter(({ id, name }) => ![id, name].some((word) => told.includes(word.toLowerCase())))
    .slice(0, MOST)
    .map(({ id, name }) => ({ itemId: id, name }));
}
