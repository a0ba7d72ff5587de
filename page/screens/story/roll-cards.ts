import { html, type Markup } from "../../basics/markup";
import { type Judged, judge } from "../../campaign/figures/outcomes";
import type { CampaignState, GameMasterTurn, RollRequest } from "../../campaign/record";
import { icon } from "../../kit/icons";
import { type Action, actionButton, owedRoll } from "../../kit/shared";
import { gm } from "../../master";
import { asksDamage, type RollExpression, targetOf, titleOf } from "../../master/rolls/wanted";
import { on } from "../../rules/heroes/model";
import { isPlayedElsewhere } from "../../rules/party/keyboard";
import { byName } from "../../rules/party/names";
import { TW } from "../../tw";

/** One request as its card shows it: the hero filled in, and the dice that the sheet gives. */
interface Asked {
  turnId: string;
  index: number;
  request: RollRequest;
  expression: RollExpression;
  /** Why nobody can roll it now. */
  whyNot: string;
  /** Damage of an attack that has missed: nobody needs it. */
  isResting: boolean;
  /** At a table of friends somebody else throws these dice. */
  isOthers: boolean;
}

/** An old save may hold a request that nobody can read: its card says so, and the story stands. */
function expressionOf(request: RollRequest): RollExpression {
  try {
    return gm.rollExpr(request);
  } catch {
    return { expr: "", note: "" };
  }
}

const isAttack = (request: RollRequest, { atk, spellAttack }: RollExpression): boolean =>
  !asksDamage(request) && !!(request.attack || atk || spellAttack);

function judgedOf(request: RollRequest, expression: RollExpression): Judged {
  const { total = 0, nat: natural } = request;
  return { total, natural, target: targetOf(request), attack: isAttack(request, expression) };
}

const hasMissed = ({ request, expression }: Asked): boolean =>
  request.done && judge(judgedOf(request, expression)).word === "miss";

const isOthers = ({ hero }: RollRequest, state: CampaignState): boolean =>
  on(state) && isPlayedElsewhere(byName(state, hero ?? "")?.id);

function read(turn: GameMasterTurn, state: CampaignState): Asked[] {
  const all: Asked[] = [];
  for (const [index, roll] of (turn.rolls ?? []).entries()) {
    const request = gm.reqFor(state, turn, roll);
    const expression = expressionOf(request);
    const attack = all.findLast(
      (one) => one.request.hero === request.hero && isAttack(one.request, one.expression),
    );
    all.push({
      turnId: turn.id,
      index,
      request,
      expression,
      whyNot: gm.whyNotRolled(state, turn, roll),
      isResting: !request.done && asksDamage(request) && !!attack && hasMissed(attack),
      isOthers: isOthers(request, state),
    });
  }
  return all;
}

const isOpen = ({ request, whyNot, isResting }: Asked): boolean =>
  !request.done && !whyNot && !isResting;

function buttons(asked: Asked, state: CampaignState, isNext: boolean): Action[] {
  const { turnId, index, request, expression } = asked;
  const roller = (request.hero && byName(state, request.hero)?.view) || state;
  const disabled = gm.isRolling(turnId, index);
  const of = html`data-t="${turnId}" data-i="${index}"`;
  const inspired: Action = {
    label: html`✦<span> Inspiration</span>`,
    look: "ghost",
    press: html`data-act="rollInsp" ${of} title="Spend your Inspiration: roll with advantage"`,
    disabled,
  };
  const roll: Action = {
    label: disabled ? "Rolling…" : html`${icon("dice")}Roll`,
    press: html`data-act="roll" ${of}`,
    ...(isNext && { look: "ember" }),
    disabled,
  };
  return gm.canInspire(request, expression, roller) ? [inspired, roll] : [roll];
}

/** "Perception", where the Game Master's own words don't name it: "Spot the trap". */
function kindOfRoll(request: RollRequest, expression: RollExpression): string {
  const { note } = expression;
  const { skill, save, ability } = request;
  const title = titleOf(request, expression).toLowerCase();
  const [first = ""] = note.toLowerCase().split(/\W/);
  const isNamed = title.includes(first) || (!!save && title.includes("save"));
  return (skill || save || ability) && !isNamed ? `${note} · ` : "";
}

function card(asked: Asked, state: CampaignState, isNext: boolean): Markup {
  const { request, expression, whyNot, isOthers } = asked;
  const { hero, spotted, done } = request;
  const target = targetOf(request);
  const details = [
    hero && `${hero} · `,
    kindOfRoll(request, expression),
    expression.expr,
    gm.modeWhy(request, expression).replace(/^, /, " · "),
    target !== null && ` · DC ${target}`,
    spotted && " · asked for in the story",
    !done && whyNot && ` ${whyNot}`,
  ];
  return owedRoll({
    what: titleOf(request, expression),
    details: details.filter(Boolean).join("").trim(),
    isNext,
    ...(done && { result: judgedOf(request, expression) }),
    // The host may roll for a friend who is away; a guest for nobody else.
    ...(!whyNot &&
      !(isOthers && TW.coop?.role === "guest") && { actions: buttons(asked, state, isNext) }),
  });
}

/** The rolls that a reply asks for, until their results have gone to the Game Master. */
export function rollCards(turn: GameMasterTurn, state: CampaignState): Markup | false {
  const { id, rolls = [], rollsSent } = turn;
  if (!rolls.length || rollsSent) return false;
  const asked = read(turn, state);
  const open = asked.filter(isOpen);
  // One thing glows at a time, and only what this player is to do.
  const next = open.find((one) => !one.isOthers);
  // A move may have taken them along already.
  const hasNews = rolls.some(({ done, told }) => done && !told);
  const send: Action = {
    label: "Send results now",
    press: html`data-act="sendRolls" data-t="${id}"`,
    look: open.length ? "ghost" : "ember",
  };
  return html`${asked.map((one) => card(one, state, one === next))}${hasNews && actionButton(send)}`;
}
