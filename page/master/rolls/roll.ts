/*
 * Turns a request of a reply into dice and then into a record on that request. A press passes the
 * guards in roll, which marks the request as in the air; make then prepares an attempt, throws,
 * waits for the dice and checks everything again, since the table may have changed meanwhile.
 * Result, spent Inspiration and ammunition are written in one commit, so one undo takes them all
 * back. Refusals travel as RollRefusal and end as a toast in roll.
 */
import type { RollResult } from "../../campaign/figures/rolls";
import { commit } from "../../campaign/live/commit";
import { get } from "../../campaign/live/open";
import type { CampaignState, RollRequest } from "../../campaign/record";
import { itemOf, material } from "../../rules/actions/items";
import { on, withHero } from "../../rules/heroes/model";
import { calledFor } from "../../rules/party/names";
import { TW } from "../../tw";
import { stillCurrent } from "../current";
import { isGuest } from "../guest";
import { replyOf } from "../turns";
import { type Attempt, checkAgain, prepare, RollRefusal } from "./attempt";
import { modeOf } from "./conditions";
import { attackKey } from "./critical";
import { outcomeOf, resultLine } from "./lines";
import { complete, sendWhenDone } from "./sending";
import { sfxInfo } from "./sounds";
import { modeWhy, targetOf, titleOf } from "./wanted";

/** Requests whose dice are in the air. */
const rolling = new Set<string>();

/**
 * The campaign's id is part of the key, so an equal turn id in another campaign is not blocked.
 */
const keyOf = (turnId: string, index: number): string => `${get().campaign.id}:${turnId}:${index}`;

/** True while the dice of a request are in the air: its buttons wait. */
export function isRolling(turnId: string, index: number): boolean {
  return rolling.has(keyOf(turnId, index));
}

function openRoll(turnId: string, index: number): RollRequest | undefined {
  const request = replyOf(turnId)?.rolls?.[index];
  return request?.done ? undefined : request;
}

/** The hero's name where several play, and the request is one hero's. */
const named = ({ request, roller }: Attempt): string =>
  on(get()) && request.hero ? roller.name : "";

/** The name stands before it already: "Ilse Marrow — Ilse: DEX save". */
function titleFor({ request, expression, roller }: Attempt): string {
  const title = titleOf(request, expression);
  const name = `${calledFor(roller.name)}: `;
  return title.startsWith(name) ? title.slice(name.length) : title;
}

function throwDice(attempt: Attempt): RollResult | null {
  const { request, expression, roller, isInspired, isCritical, weapon } = attempt;
  const { expr, adv, dis, damage } = expression;
  const name = named(attempt);
  const title = (isCritical ? "CRITICAL " : "") + titleFor(attempt);
  // Inspiration counts as one more source of advantage: against a request with dis, modeOf gets
  // true twice and the mode is "normal".
  return TW.dice!.roll({
    label: name ? `${name}: ${title}` : title,
    expr,
    mode: modeOf(request.adv || adv || isInspired, request.dis || dis),
    crit: isCritical,
    quiet: true,
    story: true,
    lucky: !damage && TW.dice!.hasLucky(roller.view),
    ...sfxInfo(roller.view, request, expression, weapon),
  });
}

function howRolled({ request, expression, isInspired, isCritical }: Attempt): string {
  const cancels = request.dis || expression.dis;
  const inspired = cancels
    ? ", spent Inspiration to cancel disadvantage"
    : ", advantage (spent Inspiration)";
  const mode = isInspired ? inspired : modeWhy(request, expression);
  return isCritical ? `${mode}, CRITICAL HIT: damage dice doubled` : mode;
}

function record(
  state: CampaignState,
  own: RollRequest,
  attempt: Attempt,
  result: RollResult,
): void {
  const { request, expression, roller, isInspired, hit } = attempt;
  const { expr, atk } = expression;
  const title = titleFor(attempt);
  const told = { hero: named(attempt), title, expr, how: howRolled(attempt) };
  complete(own, result, resultLine(told, result) + outcomeOf(result, targetOf(request)));
  const key = attackKey(expression);
  // A later damage roll looks back at these: the key ties it to its attack, and the time tells
  // whether a critical hit is still fresh.
  Object.assign(own, { rollerId: roller.id, attackKey: key, rolledAt: Date.now() });
  // A critical hit doubles one damage roll; without this mark the next one would be doubled too.
  const followed = hit && replyOf(hit.turn, state)?.rolls?.[hit.index];
  if (followed) followed.criticalUsed = true;
  // The roller need not be the active hero, so the costs go to the sheet found by id.
  withHero(state, roller.id, (hero) => {
    if (isInspired) hero.character.inspiration = false;
    if (atk?.ammo && itemOf(hero, atk.ammo)) {
      material(hero, { itemId: atk.ammo, qty: -1, reason: "Fired", evidence: atk.name });
    }
  });
}

async function make(turnId: string, index: number, wantsInspiration: boolean): Promise<void> {
  const isCurrent = stillCurrent();
  const attempt = prepare(turnId, index, wantsInspiration);
  const result = throwDice(attempt);
  if (!result) return;
  TW.render?.();
  await result.shown;
  // The reply may be undone, or the request answered by a manual roll, while the dice fall; then
  // the result is dropped without a word.
  if (!isCurrent({ turnId }) || !openRoll(turnId, index)) return;
  checkAgain(attempt);
  const { request, expression, roller } = attempt;
  // The request is looked up anew in the state being written. The assertions hold because the
  // check above found it open and nothing has been awaited since.
  const write = (state: CampaignState): void =>
    record(state, replyOf(turnId, state)!.rolls![index]!, attempt, result);
  commit(`Rolled ${request.label || "check"}`, write, { silent: true });
  if (expression.death) TW.flows?.recordDeathSave(result, roller.id);
  sendWhenDone(turnId);
}

/**
 * Rolls what the Game Master asked for, from the sheet of the hero who owes it, and writes the
 * result into the story. The last roll of a reply sends them all.
 */
export async function roll(
  turnId: string,
  index: number,
  { insp = false }: { insp?: boolean } = {},
): Promise<void> {
  if (isGuest()) {
    TW.coop?.roll(turnId, index);
    return;
  }
  if (!openRoll(turnId, index) || isRolling(turnId, index)) return;
  // Kept for the cleanup below: keyOf reads the open campaign, and a key built after a switch
  // would leave this one in the set.
  const key = keyOf(turnId, index);
  rolling.add(key);
  try {
    await make(turnId, index, insp);
  } catch (error) {
    if (!(error instanceof RollRefusal)) throw error;
    TW.ui?.toast(error.message, "bad", { ms: error.ms });
  } finally {
    rolling.delete(key);
    if (openRoll(turnId, index)) TW.render?.();
  }
}

/** Rolls all that a reply asks for, one after the other. */
export async function rollAll(turnId: string): Promise<void> {
  const isCurrent = stillCurrent();
  const count = replyOf(turnId)?.rolls?.length ?? 0;
  // A refused roll has shown its toast and does not end the loop; a reply that is gone does.
  for (let index = 0; index < count && isCurrent({ turnId }); index++) {
    if (openRoll(turnId, index)) await roll(turnId, index);
  }
}
