import { isRecord, type Loose, listOf } from "../../basics/data";
import { num } from "../../basics/numbers";
import { folded, sameName } from "../../basics/texts";
import { textOf } from "../../campaign/figures/collections";
import { isDefeated, isFoe } from "../../campaign/figures/combatants";
import { foeXP } from "../../campaign/figures/foes";
import type { CampaignState, Combatant, EncounterReceipt, HeroView } from "../../campaign/record";
import { campaignOf, idOf } from "../heroes/model";
import { TOLD } from "../keys/entries";

const BEATEN =
  /\b(?:defeat|sl[ae]y|slain|slew|kill|beat|vanquish|dispatch|overc[ao]me|victor|won|winning|surviv|combat\b|encounter\b)/;
/** What was earned beside the fight, whatever it was worth. */
const OTHER_DEED =
  /\b(?:without|instead|avoid|spare|sparing|captur|persuad|talk|trick|free|rescu|sav(?:e|ed|ing)\b|loot|find|found|discover)/;

/** "Wolves" are told of a "Wolf". */
const stem = (word: string): string => word.replace(/(?:ves|s)$/, "");

const tellsOfVictory = (activity: string): boolean =>
  BEATEN.test(folded(activity)) && !OTHER_DEED.test(folded(activity));

/** What comes in one breath with the end of a fight needn't name its foes. */
const tellsOfEnd = (activity: string): boolean =>
  sameName(activity, TOLD) || tellsOfVictory(activity);

const wordsOf = (text: string): string[] => folded(text).match(/\p{L}{3,}/gu) ?? [];

function tellsOf(activity: string, { foes }: EncounterReceipt): boolean {
  if (!tellsOfVictory(activity)) return false;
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

/** An award for the hero alone, not for one of their skills. */
const pointsOf = ({ charXP, smithXP, track, trackXP }: Loose): number =>
  num(smithXP) || track || trackXP ? 0 : num(charXP);

/**
 * Whether the award is the XP of the fight that the same update ends, whose receipt is still to
 * come: the sum of its foes, of the fallen, or a hero's share of either.
 */
export function comesWithEnd(hero: HeroView, award: Loose, { combat: said }: Loose): boolean {
  const { combat } = campaignOf(hero);
  const sum = pointsOf(award);
  if (!combat.active || !isRecord(said) || !said.end || said.xp === false || !sum) return false;
  const foes = combat.list.filter(isFoe);
  const named = listOf(said.defeated).map(textOf);
  const fallen = foes.filter((foe) => isDefeated(foe) || named.some((name) => isOne(foe, name)));
  const heroes = Math.max(1, combat.participants?.length ?? 1);
  const sums = [foes, fallen].map((all) => all.reduce((xp, foe) => xp + num(foeXP(foe)), 0));
  const shares = sums.map((total) => Math.floor(total / heroes));
  return tellsOfEnd(textOf(award.activity)) && [...sums, ...shares].includes(sum);
}

const isOne = ({ id, name }: Combatant, said: string): boolean =>
  sameName(id, said) || sameName(name, said);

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
  const sum = pointsOf(award);
  if (!fight?.credited || !sum) return undefined;
  const activity = textOf(award.activity) || textOf(award.desc);
  // Each hero's own changes come after the fight that the same update has ended.
  const isItsEnd = state.saga.turns.at(-1)?.id === fight.after;
  const hasFought = fight.participants.some(({ id }) => id === idOf(hero));
  const isRepeated =
    hasFought &&
    isItsSum(fight, sum) &&
    hasJustEnded(state, fight) &&
    (isItsEnd ? tellsOfEnd(activity) : tellsOf(activity, fight));
  return isRepeated ? fight : undefined;
}
