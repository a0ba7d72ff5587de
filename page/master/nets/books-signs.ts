import { round } from "../../basics/numbers";
import { type Clause, clausesOf, HOW } from "./clauses";
import { anyOf, oneOf } from "./sentences";

/* How a clause says that coin or hit points change hands, with its figure marked as "#5". */

const METAL = "(?:gold|silver|copper|platinum|electrum)(?: (?:pieces?|coins?))?";
/** "3 gold rings" are no gold: only such words may follow a coin. */
const AFTER = oneOf(`and or but plus for to from in into on onto at as with by of over through out
  under beneath behind beside between among inside near off against around about across along
  back before after while when then now so the an? his her its your their you he she they it this
  that here there more richer poorer too fee toll fine tip bribe deposit bounty [a-z]+ly`);
const COIN = `(?<![\\p{L}\\d.,])\\d[\\d,]*(?:\\.\\d+)? ?(?:[gscpe]p|${METAL}|coins?)(?![\\p{L}\\d-])(?! (?!${AFTER}\\b)[\\p{L}\\d])`;
/** "5 gold", or "5 gold and 3 silver". */
export const AMOUNT = new RegExp(`${COIN}(?:(?:,|,? and) ${COIN})*`, "giu");
/** Temporary ones heal nothing. */
export const POINTS = /(?<![\p{L}\d.,])(?<points>\d{1,3}) (?:hit points?|hp)(?![\p{L}\d])/giu;

/** A price, an offer or a debt is no payment. */
export const PRICED = anyOf(
  "offer\\w*|ask\\w*|demand\\w*|charges?|bargain\\w*|haggl\\w+|owe\\w*|owing|debts?|loans?",
  "worth|prices?|priced|rewards? (?:of|for)|promis\\w+|bets?|wager\\w*|costs? #|or #|up to",
  "a (?:day|night|week|month|head|piece)|bills?|signs?|posters?|list(?:s|ed)?|ledgers?",
  "pay(?:s|ing)? (?:(?:no|little|close) )?(?:mind|attention|heed)|compliments?|respects",
);

/** Coin out of the hero's own purse, or into it, is neither earned nor spent. */
const OWN =
  /#[\d.]+ (?:back )?(?:from|in|into|to|inside) (?:your|the (?:strongbox|bank|vault|stash))/i;

/** Whom it is given to, or what it lies in; what "for", "to" and "-ing" begin is another deed. */
export const BOUND =
  "(?: (?!(?:and|for|to|from|on|at|no|sight|[a-z]{3,}(?<!hold|contain|str)ing) )[^ #]+){0,6}";
const FIGURE = "(?: and(?: the| another)?)? #(?<amount>\\d+(?:\\.\\d+)?)(?!\\.?\\d)";
const WITH = BOUND + FIGURE;
const GOODS = `(?: [^ #]+){1,12} for(?: only| just| a mere)?${FIGURE}`;

interface Signs {
  /** What you do, from its verb on. */
  yours: readonly RegExp[];
  /** What is done to you. */
  others: readonly RegExp[];
}

const signs = (yours: readonly string[], others: readonly string[]): Signs => ({
  yours: yours.map((source) => new RegExp(`^${HOW}${source}`, "iu")),
  others: others.map((source) => new RegExp(`(?<!\\p{L})${source}`, "iu")),
});

const PAID = signs(
  [
    `(?:pay|paid|paying|spend|spent|give|gave|hand(?:ed)?|toss(?:ed)?|slip(?:ped)?|press|count out|part with|(?:leave|left)(?! with)|drop(?:ped)?|lose|lost)${WITH}(?! (?:back|behind|where))`,
    `(?:buy|bought|purchased?|rent(?:ed)?|hired?|order(?:ed)?|get|got)${GOODS}`,
  ],
  [
    `cost(?:s|ing)? <you>${WITH}`,
    `(?:sells?|sold) <you>${GOODS}`,
    `(?:take|pocket|accept)s? your${FIGURE}`,
    `takes${FIGURE} from <you>`,
  ],
);
const GOT = signs(
  [
    `(?:receive|earn|collect|loot|gain|pocket|get|got|find|found|win|won|take|took|steal|stole|rake in|come away|are paid)(?:e?d)?${WITH}`,
    `(?:sell|sold|pawn(?:ed)?)${GOODS}`,
  ],
  [
    `(?:buys?|bought) your${GOODS}`,
    `(?:pay|paid|hand|give|gave|toss|slip|press|reward|count)(?:e?s|ed)? <you>${WITH}`,
    `(?:hand|press|slide|push|count|drop|slip|put)(?:p?ed|e?s)?${WITH}(?: across the [a-z]+)? (?:in|into|to|over to) <you>`,
  ],
);
const HEALED = signs(
  [`(?:regain|recover|heal|get|got)(?:ed|ing)?(?: back| for| another)*${FIGURE}`],
  [
    `(?:heal|give|grant|restore|return)(?:s|d|ed|ing)? <you>(?: back| for| another)*${FIGURE}`,
    `restor(?:es|ed|ing)${FIGURE} to <you>`,
  ],
);

/** "For 1 gold and a lantern for 5 silver": the same deed goes on. */
const MORE = / and [^#]*#(\d+(?:\.\d+)?)/g;

/** The figures of a clause when a sign fits; 0 otherwise. */
function read({ who, does }: Clause, { yours, others }: Signs): number {
  const all = who === "<you>" ? yours : others;
  const found = all.map((sign) => sign.exec(does)).find(Boolean);
  if (!found) return 0;
  const more = does.slice(found.index + found[0].length).matchAll(MORE);
  return [...more].reduce((sum, [, amount]) => sum + Number(amount), Number(found.groups!.amount));
}

const isOwn = ({ does }: Clause): boolean => OWN.test(does) || PRICED.test(does);

/** What a marked sentence says that you got, less what you paid. */
export function coinMoved(sentence: string): number {
  const deeds = clausesOf(sentence).filter((clause) => !isOwn(clause));
  return round(deeds.reduce((sum, clause) => sum + read(clause, GOT) - read(clause, PAID), 0));
}

/** The hit points that a marked sentence gives you back. */
export function pointsHealed(sentence: string): number {
  return clausesOf(sentence).reduce((sum, clause) => sum + read(clause, HEALED), 0);
}
