import { anyOf, oneOf } from "./sentences";

/*
 * How a story says that coin or hit points change hands. Amounts have been marked before as
 * "#". A sign binds who, what and how much, since a sentence may hold all three and mean
 * something else: "you find a room for #" is no find.
 */

const METAL = "(?:gold|silver|copper|platinum|electrum)(?: (?:pieces?|coins?))?";
/** "3 gold rings" are no gold: only such words may follow a coin. */
const AFTER = oneOf(`and or but plus for to from in into on onto at as with by of over through out
  back before after while when then now so the an? his her its your their you he she they it this
  that here there more richer poorer too fee toll fine tip bribe deposit bounty [a-z]+ly`);
export const AMOUNT = new RegExp(
  `(?<![\\p{L}\\d.,])\\d[\\d,]*(?:\\.\\d+)? ?(?:[gscpe]p|${METAL}|coins?)(?![\\p{L}\\d-])(?! (?!${AFTER}\\b)[\\p{L}\\d])`,
  "giu",
);

/** A price, an offer or a debt is no payment. */
export const PRICED = anyOf(
  "offer\\w*|ask\\w*|demand\\w*|charges?|bargain\\w*|haggl\\w+|owe\\w*|owing|debts?|loans?",
  "worth|prices?|priced|rewards? (?:of|for)|promis\\w+|bets?|wager\\w*|costs? #|or #|up to",
  "a (?:day|night|week|month|head|piece)|bills?|signs?|posters?|list(?:s|ed)?|ledgers?",
  "pay(?:s|ing)? (?:(?:no|little|close) )?(?:mind|attention|heed)|compliments?|respects",
);

/** Words that turn to somebody or something else: "you buy Bram a drink while he counts #". */
const TURNS = "who that which where what how whose as while when since because he she they";
/** "She gives you a look and pockets the #." */
const NEXT_DEED = "and [a-z]+s (?:the|his|her|their|an?)";
const words = (without: string): string =>
  `(?: (?!(?:${oneOf(`${TURNS} [a-z]+ing ${without}`)}|${NEXT_DEED}) )[^\\s,.;:!?()—–#]+){0,8}`;
const FREE = words("");
/** Up to eight words that don't turn to somebody else, nor to what the coin is for. */
export const BOUND = words("for");
const HOW = "(?: (?:[a-z]+ly|then|also|now|finally|just|both))?";
const YOU = `(?<![\\p{L}'])you${HOW}`;
/** "You nod and pay": whoever acts first acts on. */
const AND = `${YOU}(?: (?!watch|see|let|make|hear)[^\\s.;:!?()—–#]+){1,10} and${HOW}`;
const WHO = `(?:${YOU}|${AND})`;

const signs = (...sources: readonly string[]): RegExp[] =>
  sources.map((source) => new RegExp(source, "iu"));

export const PAID = signs(
  `${WHO} (?:pay|paid|spend|spent|hand(?:ed)? over|count(?:ed)? out|buy|bought|purchased?|lose|lost)${FREE} #`,
  `${WHO} (?:give|gave|hand|handed|toss|tossed|slip|slipped)${BOUND} #`,
  `(?<!\\p{L})(?:cost(?:s|ing)? you|paying)${FREE} #`,
);

export const GOT = signs(
  `${WHO} (?:receive|earn|collect|loot|gain|pocket)(?:e?d)?${BOUND} #`,
  `${WHO} (?:get|got|find|found|win|won|are paid)${BOUND} #`,
  `${WHO} (?:sell|sold)${FREE} for #`,
  `(?<!\\p{L})(?:pay|hand|give|toss|slip|presse|reward|count)(?:s|ed)? you${BOUND} #`,
  `(?<!\\p{L})(?:paid|gave|tosses) you${BOUND} #`,
);

const POINTS = "(?<points>\\d{1,3}) (?:hit points?|hp)(?![\\p{L}\\d])";
export const HEALED = signs(
  `${WHO} (?:regain|recover|heal)(?:s|ed)?(?: for| another)? ${POINTS}`,
  `(?<!\\p{L})heal(?:s|ed|ing)? you for ${POINTS}`,
  `(?<!\\p{L})restor(?:es|ed|ing) ${POINTS} to you(?!\\p{L})`,
);
