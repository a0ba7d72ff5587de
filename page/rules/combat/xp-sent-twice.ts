import type { Loose } from "../../basics/data";
import { num } from "../../basics/numbers";
import { folded } from "../../basics/texts";
import { textOf } from "../../campaign/figures/collections";
import type { CampaignState, EncounterReceipt, HeroView } from "../../campaign/record";
import { campaignOf, idOf } from "../heroes/model";

const BEATEN =
  /\b(?:defeat|sl[ae]y|slain|slew|kill|beat|vanquish|dispatch|overc[ao]me|victor|won|winning|surviv|combat\b|encounter\b)/;
/** What was earned beside the fight, whatever it was worth. */
const OTHER_DEED =
  /\b(?:without|instead|avoid|spare|sparing|captur|persuad|talk|trick|free|rescu|sav(?:e|ed|ing)\b|loot|find|found|discover)/;

/** "Wolves" are told of a "Wolf". */
const stem = (word: string): string => word.replace(/(?:ves|s)$/, "");

const wordsOf = (text: string): string[] => folded(text).match(/\p{L}{3,}/gu) ?? [];

function tellsOf(activity: string, { foes }: EncounterReceipt): boolean {
  const text = folded(activity);
  if (!BEATEN.test(text) || OTHER_DEED.test(text)) return false;
  const told = wordsOf(activity).map(stem);
  return foes.some(
    ({ name, status }) =>
      status === "defeated" &&
      wordsOf(name).some((word) => told.some((one) => one.length > 2 && word.startsWith(one))),
  );
}

/** What each got, or what all of them shared. */
function isItsSum({ credited, overrideTotal, foes }: EncounterReceipt, sum: number): boolean {
  const beaten = foes.filter(({ status }) => status === "defeated");
  const total = overrideTotal ?? beaten.reduce((all, { xp }) => all + num(xp), 0);
  return sum === credited || sum === total;
}

/** The fight was over before this reply was asked for, or with the one before it. */
function hasJustEnded({ saga }: CampaignState, { after }: EncounterReceipt): boolean {
  const place = saga.turns.findIndex(({ id }) => id === after);
  if (place < 0 && after !== "") return false;
  return saga.turns.slice(place + 1).filter(({ role }) => role === "gm").length < 2;
}

/**
 * The fight whose XP this hero has already, when the Game Master sends it once more: the same
 * sum for the same foes, right after the end.
 */
export function awardedFor(hero: HeroView, award: Loose): EncounterReceipt | undefined {
  const state = campaignOf(hero);
  const fight = state.encounters?.at(-1);
  const { charXP, smithXP, track, trackXP, activity, desc } = award;
  const sum = num(charXP);
  if (!fight?.credited || !sum || num(smithXP) || track || trackXP) return undefined;
  const hasFought = fight.participants.some(({ id }) => id === idOf(hero));
  const isRepeated =
    hasFought &&
    isItsSum(fight, sum) &&
    hasJustEnded(state, fight) &&
    tellsOf(textOf(activity) || textOf(desc), fight);
  return isRepeated ? fight : undefined;
}
