import { Refusal } from "../../basics/refusal";
import { advance, restEnd, restIssue } from "../../campaign/figures/clock";
import { endConditions, isDead } from "../../campaign/figures/conditions";
import { mod } from "../../campaign/figures/skills";
import type { CampaignState, HeroSheet, HeroView } from "../../campaign/record";
import { campaignOf } from "../heroes/model";
import { hitDieSides } from "../levels/rewards";
import { rest as restoreSlots } from "../spells/resting";
import { revive } from "./life";

const SHORT_REST = 60;
const LONG_REST = 8 * 60;

interface Rest {
  /** 0 leaves the clock alone: when several heroes rest together, it moves once. */
  minutes?: number;
}

export interface ShortRest extends Rest {
  diceSpent?: number;
  /** What the spent Hit Dice healed. */
  healed?: number;
}

export interface LongRest extends Rest {
  /** The campaign minute at which the rest ends. */
  completedAt?: number;
  ate?: boolean;
}

function passTime(s: HeroView, minutes: number): void {
  if (minutes !== 0) advance(campaignOf(s), minutes);
}

function refill({ features }: HeroView, recovery: RegExp): void {
  for (const feature of features) {
    if (feature.usesMax && recovery.test(feature.recovery)) feature.usesLeft = feature.usesMax;
  }
}

function mostHealed(hero: HeroSheet, dice: number): number {
  const sides = hitDieSides(hero);
  return sides && dice * Math.max(0, sides + mod(hero.abilities.CON));
}

/** What the hero heals with in the quiet of a short rest, or right after one. */
export function spendHitDice(s: HeroView, { diceSpent = 0, healed = 0 }: ShortRest): void {
  const { character } = s;
  const { hp, hitDice } = character;
  if (!Number.isInteger(diceSpent) || diceSpent < 0 || diceSpent > hitDice.cur) {
    throw new Refusal("Short rest needs whole, available Hit Dice.");
  }
  if (!Number.isFinite(healed) || healed < 0 || healed > mostHealed(character, diceSpent)) {
    throw new Refusal("Short-rest healing exceeds the spent Hit Dice.");
  }
  if (isDead(s)) throw new Refusal("A dead hero cannot take a short rest.");
  hp.cur = Math.min(hp.max, hp.cur + healed);
  hitDice.cur -= diceSpent;
  revive(s);
}

export function shortRest(s: HeroView, rest: ShortRest = {}): void {
  spendHitDice(s, rest);
  refill(s, /short/i);
  restoreSlots(s, "short");
  passTime(s, rest.minutes ?? SHORT_REST);
}

const SHORT_REST_TOLD = "Short rest — ";

/** The line that tells of a short rest in the tale; by it the hero's Hit Dice are offered. */
export const shortRestTold = (healed: number): string =>
  `${SHORT_REST_TOLD}short-rest abilities and pact slots back${healed ? `, +${healed} HP` : ""}`;

/** Whether the newest reply told of a short rest that can still heal the hero at the keyboard. */
export function canHealByRest(s: CampaignState): boolean {
  const { hp, hitDice } = s.character;
  const reply = s.saga.turns.findLast((turn) => turn.role === "gm");
  const hasRested = reply?.changes?.some((line) => line.startsWith(SHORT_REST_TOLD));
  return !!hasRested && !isDead(s) && hp.cur < hp.max && hitDice.cur > 0;
}

export function longRest(
  s: HeroView,
  { minutes = LONG_REST, completedAt, ate = true }: LongRest = {},
): void {
  const { character } = s;
  const { hp, hitDice, exhaustion = 0 } = character;
  const end = completedAt ?? restEnd(s, minutes);
  const issue = restIssue(s, minutes, end);
  if (issue) throw new Refusal(issue);
  hp.cur = hp.max;
  character.tempHp = 0;
  revive(s);
  endConditions(character, /unconscious|prone/i);
  hitDice.cur = Math.min(hitDice.max, hitDice.cur + Math.max(1, Math.floor(hitDice.max / 2)));
  refill(s, /short|long|rest/i);
  if (ate && exhaustion > 0) character.exhaustion = exhaustion - 1;
  restoreSlots(s, "long");
  passTime(s, minutes);
  character.lastLongRestEnd = end;
}
