import { SKILLS } from "../../campaign/figures/skills";
import { anyOf, narrated } from "./sentences";

/*
 * What is claimed and isn't so: a change that never reached the sheet, and a roll that the app's
 * dice never made.
 */

const DONE =
  "appl(?:ied|ying)|updat(?:ed|ing)|record(?:ed|ing)|sav(?:ed|ing)|add(?:ed|ing)|chang(?:ed|ing)|correct(?:ed|ing)|set up";
const SHEET =
  "sheets?|inventor(?:y|ies)|journals?|progressions?|xp|skill tracks?|tracks?|tabs?|quest logs?|campaign guide";
const RECORDS = `${SHEET}|levels?|milestones?|gold|skills?|records?|campaign|contracts?|quests?|crew|ventures?|map|memory`;
const I_HAVE = `(?<!\\p{L})i(?:'ve| have|'m| am)?(?: (?:now|just|also|already))* (?:${DONE})`;
/** So many words at most. */
const upTo = (most: number): string => `(?:[^\\s.]+ ){0,${most}}?`;
const CLAIMS = [
  `${I_HAVE} (?!my |his |her )${upTo(12)}(?:your|the|this|that|to|in|on|it) ${upTo(3)}(?:${RECORDS})(?!\\p{L})`,
  `${I_HAVE} (?:you )?\\d+ (?:xp|gold|gp)(?!\\p{L})`,
  `(?<!\\p{L})your ${upTo(2)}(?:${SHEET}|gold|quests?) (?:(?:has|have) (?:now |just )?been|(?:is|are) now) (?:${DONE}|set)`,
  `(?<!\\p{L})(?:(?:has|have) been|(?:is|are) now) (?:${DONE}|set) (?:to|in|on) your ${upTo(2)}(?:${SHEET})(?!\\p{L})`,
].map((sign) => new RegExp(sign, "iu"));

/** Whether a reply says in words that it changed the sheet; only the Game Master says "I" there. */
export function claimsChange(story: string): boolean {
  return narrated(story).some((sentence) => CLAIMS.some((sign) => sign.test(sentence)));
}

/** "a natural 17", "17 + 5 = 22" */
const NUMBER = "(?:an? )?(?:nat(?:ural)? )?\\d{1,2}(?: ?[+=-] ?\\d{1,2})*";
const CHECK = `(?:${Object.keys(SKILLS).join("|")}|check|save|saving throw|roll|attack|initiative)`;
const FOR = `(?:on|for|to|against) (?:(?:my|the|an?) )?(?:[a-z]+ )?${CHECK}`;
/** "I rolled 3 barrels away" counts things: after a result the sentence ends or says for what. */
const ENDS = `(?= ?(?:$|[.,!?;:)=+-](?! ?\\d))| (?:and|so|i|we|plus|total|in total|altogether|which|but|again|damage|to hit|with (?:dis)?advantage|${FOR}|${CHECK})(?!\\p{L}))`;
const ROLLED = [
  `(?:^|[.,;:!?(] ?|(?<!\\p{L})(?:i|we|and|just|'ve|have) )(?:just )?rolled ${NUMBER}${ENDS}`,
  `(?<!\\p{L})rolls? (?:of|was|is) ${NUMBER}${ENDS}`,
  `^(?:my )?${CHECK}(?: check| save| roll)?(?: is| was|:) ${NUMBER}${ENDS}`,
  "(?<!\\p{L})nat ?(?:20|1)(?!\\d)",
  `(?<!\\p{L})natural ?(?:20|1)${ENDS}`,
  `(?:^|(?<!\\p{L})got an? )(?:nat(?:ural)? )?\\d{1,2} ${FOR}(?!\\p{L})`,
].map((sign) => new RegExp(sign, "iu"));
const OTHERS = anyOf("if|unless|would|could|need|hope|he|she|they");

/** Whether the player's words report a roll that the app's dice never made. */
export function claimsRoll(text: string): boolean {
  return narrated(text).some(
    (sentence) => !OTHERS.test(sentence) && ROLLED.some((sign) => sign.test(sentence)),
  );
}
