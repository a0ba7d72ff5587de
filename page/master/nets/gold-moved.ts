/*
 * Finds the sentence in which the hero pockets gold from their own store although the update sends
 * no coin, and returns that move for the caller to record. An empty store or coin in the update
 * ends the search early. Otherwise each sentence, its numbers put in digits, must match MOVED,
 * have a store named in it or in the one before, and raise no doubt in either. The first that
 * passes is returned.
 */
import { has, type Loose } from "../../basics/data";
import { literally } from "../../basics/texts";
import { purseOf } from "../../campaign/figures/ledger";
import { stash, toGp } from "../../campaign/figures/money";
import type { GameMasterTurn, HeroView } from "../../campaign/record";
import { idOf } from "../../rules/heroes/model";
import { partsOf } from "../../rules/party/update-keys";
import { AMOUNT, BOUND, PRICED } from "./books-signs";
import { inDigits } from "./in-digits";
import { anyOf, narrated, oneOf, UNREAL } from "./sentences";

const TAKES =
  oneOf(`collect take took grab grabbed scoop scooped withdraw withdrew retrieve retrieved pull
  pulled tuck tucked slip slipped move moved transfer transferred gather gathered count counted`);
const ALL = "(?<all>(?:all(?: of)?|the rest of) (?:your|the) (?:gold|coins?|savings)|your savings)";
/**
 * Runs on a sentence whose amounts have become #, as in "you take # and tuck it into your purse".
 * Both gaps are bounded and stop at a period, colon or semicolon, so the match stays within one
 * clause.
 */
const MOVED = new RegExp(
  `(?<!\\p{L})you(?: [^\\s.;:]+){0,8}? ${TAKES}${BOUND} (?:#|${ALL})(?!\\p{L})[^.;:]{0,120}? (?:into|in|to) your (?:[\\p{L}-]+ )?(?:purse|pockets?|pouch)(?!\\p{L})`,
  "iu",
);
/** Coin out of a chest may be a find; only what is the hero's own is moved. */
const STORES = [
  "(?<!(?:on|off|against|across) )your (?:\\p{L}+ )?(?:stash|chest|safe(?! [a-z]+ )|savings|store)",
  "(?:your|the) (?:strongbox|lockbox|stored gold|savings)",
];
/**
 * These may follow "from" without naming a giver, yet they prove no store: "from the bank" raises
 * no doubt but still needs a store nearby.
 */
const PLACES = [
  "(?:the|your) (?:bank|vault|counter|shelf|floor)",
  "there",
  "it",
  "inside",
  "under",
];
/** Signs of coin that is somebody else's, or was until now. */
const OTHERS = anyOf(
  "bandits?|thie(?:f|ves)|goblins?|dead|corpses?|bod(?:y|ies)|dragon|treasure|loot\\w*|reward|hidden",
  "(?:his|her|their|\\p{L}+'s) (?:strongbox|lockbox|savings)|forc\\w+|pr(?:y|ies|ied)|crack\\w*|smash\\w*",
  "break\\w*|broken?|burst\\w*|find|found|discover\\w*|rusty|forgotten|picks? the lock|lockpicks?",
);

type GoldMove = NonNullable<GameMasterTurn["appGoldMove"]>;

const sendsCoin = ([, part]: [HeroView, Loose]): boolean =>
  has(part, "moveGold") || has(part, "gold");

/** Stored gold that the story puts into the hero's pocket, without new coin. */
export function unrecordedGoldMove(
  hero: HeroView,
  update: Loose,
  story: string,
): GoldMove | undefined {
  const { forge: stored } = purseOf(hero);
  if (stored <= 0 || partsOf(hero, update).some(sendsCoin)) return undefined;
  // The stash's own name counts only right after "from ".
  const own = `(?<=from )(?:your|the) ${literally(stash(hero).short)}`;
  const stores = [own, ...STORES];
  const store = new RegExp(`(?<!\\p{L})(?:${stores.join("|")})(?!\\p{L})`, "iu");
  // "You take 10 gold from the duke" is new coin, whatever else stands around it.
  const giver = new RegExp(
    `(?<!\\p{L})from (?!(?:${[...stores, ...PLACES].join("|")})(?!\\p{L}))`,
    "iu",
  );
  const sentences = narrated(story).map(inDigits);
  for (const [index, sentence] of sentences.entries()) {
    const window = `${sentences[index - 1] ?? ""} ${sentence}`;
    const found = MOVED.exec(sentence.replace(AMOUNT, "#"));
    const isDoubted = [UNREAL, OTHERS, PRICED, giver].some((doubt) => doubt.test(window));
    if (!found || isDoubted || !store.test(window)) continue;
    const [amount = "", another] = sentence.match(AMOUNT) ?? [];
    const gp = amount ? toGp(amount) : found.groups?.all && ("all" as const);
    // A second amount leaves open which one moved. With 30 gp stored, a told 50 can't have come
    // from there; "all" needs no such comparison.
    if (another || !gp || (gp !== "all" && gp > stored)) continue;
    return { heroId: idOf(hero), name: hero.character.name, gp };
  }
  return undefined;
}
