import { Refusal } from "../../basics/refusal";
import { get } from "../../campaign/live/open";
import type { CampaignState, RollRequest } from "../../campaign/record";
import { list, type PartyEntry } from "../../rules/heroes/list";
import { byName } from "../../rules/party/names";
import { TW } from "../../tw";
import { ownerOf, replyOf } from "../turns";
import { damageKey, damageWeapon, type Hit, isCritical, pendingHit } from "./critical";
import { rollExpr } from "./expression";
import type { Weapon } from "./improvised";
import { heroWithId, reqFor } from "./requests";
import { canInspire, type RollExpression } from "./wanted";
import { weaponIssue } from "./weapon";

/** Why a roll isn't made, or doesn't count: the player reads it for so long. */
export class RollRefusal extends Refusal {
  readonly ms?: number;
  constructor(message: string, ms?: number) {
    super(message);
    this.ms = ms;
  }
}

/** One roll of a request, from the checks before it to its place in the story. */
export interface Attempt {
  request: RollRequest;
  expression: RollExpression;
  roller: PartyEntry;
  isInspired: boolean;
  /** What a damage roll strikes with. */
  weapon?: Weapon;
  /** The attack that a damage roll follows. */
  hit: Hit | null;
  /** That attack, when it was a critical hit. */
  earned: Hit | null;
  isCritical: boolean;
}

function rollerOf(state: CampaignState, { hero }: RollRequest): PartyEntry {
  const found = hero ? byName(state, hero) : list(state).find(({ active }) => active);
  if (!found) throw new RollRefusal(`No current hero matches the requested roller: ${hero}`);
  const { name, away, present, location } = found;
  if (away) throw new RollRefusal(`${name} is away from the table.`);
  if (!present) throw new RollRefusal(`${name} is at ${location}, not in this scene.`);
  return found;
}

/** Reads the request against the sheet as it is now, and refuses what can't be rolled. */
export function prepare(turnId: string, index: number, wantsInspiration: boolean): Attempt {
  const state = get();
  const turn = replyOf(turnId)!;
  const owner = ownerOf(state, turn);
  if (owner && !heroWithId(state, owner)) {
    throw new RollRefusal("The hero who owns this roll is no longer in the party.");
  }
  const request = reqFor(state, turn, turn.rolls![index]!);
  const expression = rollExpr(request);
  const { expr, error } = expression;
  if (error) throw new RollRefusal(error, 6000);
  if (!TW.dice?.valid(expr)) {
    throw new RollRefusal(
      `The Game Master asked for dice the app can't read ("${expr}") — use "Roll a check…" instead.`,
      6000,
    );
  }
  const roller = rollerOf(state, request);
  const issue = weaponIssue(roller, expression);
  if (issue) throw new RollRefusal(issue, 7000);
  const weapon = damageWeapon(roller.view, request, expression);
  const key = damageKey(expression, weapon);
  const hit = key ? pendingHit(state, roller.id, key) : null;
  const earned = hit && isCritical(hit) ? hit : null;
  return {
    request,
    expression,
    roller,
    isInspired: wantsInspiration && canInspire(request, expression, roller.view),
    weapon,
    hit,
    earned,
    isCritical: !!key && (!!request.crit || !!earned),
  };
}

/** Whether it is still the hero's latest attack of its kind, and no damage has drawn on it. */
function isUnused({ turn, index, roll }: Hit, heroId: string): boolean {
  const latest = pendingHit(get(), heroId, roll.attackKey ?? "");
  return latest?.turn === turn && latest.index === index && !latest.roll.criticalUsed;
}

/** The dice have landed: much can have changed while they rolled. */
export function checkAgain(attempt: Attempt): void {
  const { expression, isInspired, earned } = attempt;
  const roller = heroWithId(get(), attempt.roller.id);
  if (!roller) {
    throw new RollRefusal(
      "The rolling hero left the party before the dice finished; the result was not applied.",
    );
  }
  if (roller.away || !roller.present) {
    throw new RollRefusal(
      `${roller.name} is no longer available in this scene. This roll was not applied.`,
    );
  }
  const isSpent = isInspired && !roller.view.character.inspiration;
  const issue = isSpent
    ? "Inspiration was already spent while these dice rolled."
    : weaponIssue(roller, expression);
  if (issue) throw new RollRefusal(`${issue} This result was not applied.`, 7000);
  if (earned && !isUnused(earned, roller.id)) {
    throw new RollRefusal(
      "That critical hit was already resolved or changed. This damage result was not applied.",
    );
  }
}
