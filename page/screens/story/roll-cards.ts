import { html, type Markup } from "../../basics/markup";
import type { CampaignState, GameMasterTurn, RollRequest } from "../../campaign/record";
import { icon } from "../../kit/icons";
import { gm } from "../../master";
import { type RollExpression, targetOf, titleOf } from "../../master/rolls/wanted";
import { byName } from "../../rules/party/names";

/** One request as its card shows it: the hero filled in, and the dice that the sheet gives. */
interface Asked {
  turnId: string;
  index: number;
  request: RollRequest;
  expression: RollExpression;
  /** Why nobody can roll it now. */
  whyNot: string;
}

/** An old save may hold a request that nobody can read: its card says so, and the story stands. */
function expressionOf(request: RollRequest): RollExpression {
  try {
    return gm.rollExpr(request);
  } catch {
    return { expr: "", note: "" };
  }
}

function total({ total, nat }: RollRequest): Markup {
  const sign = nat === 20 ? " ★" : nat === 1 ? " ✕" : "";
  return html`<b class="total">${total}${sign}</b>`;
}

function buttons({ turnId, index, request, expression }: Asked, state: CampaignState): Markup {
  const roller = (request.hero && byName(state, request.hero)?.view) || state;
  const isRolling = gm.isRolling(turnId, index);
  const button = (action: string, look: string, words: Markup, title = ""): Markup => html`
    <button type="button" class="btn ${look}" data-act="${action}" data-t="${turnId}" data-i="${index}"
      ${title && html` title="${title}"`}${isRolling && html` disabled`}>${words}</button>`;
  const inspired = "Spend your Inspiration: roll with advantage";
  return html`
    ${gm.canInspire(request, expression, roller) && button("rollInsp", "ghost", html`✦ Inspiration`, inspired)}
    ${button("roll", "ember", isRolling ? html`Rolling…` : html`${icon("dice")}Roll`)}`;
}

function answer(asked: Asked, state: CampaignState): Markup {
  if (asked.request.done) return total(asked.request);
  return asked.whyNot ? html`<small>${asked.whyNot}</small>` : buttons(asked, state);
}

function card(asked: Asked, state: CampaignState): Markup {
  const { request, expression } = asked;
  const { hero, spotted, done } = request;
  const target = targetOf(request);
  const details = [
    expression.expr,
    gm.modeWhy(request, expression).replace(/^, /, " · "),
    target !== null && ` · DC ${target}`,
    spotted && " · asked for in the story",
  ];
  return html`
    <div class="roll-card ${done && "done"}">
      <p><b>${titleOf(request, expression)}</b>${hero && html`<span> — ${hero} ·</span>`} <small>${details}</small></p>
      ${answer(asked, state)}
    </div>`;
}

/** The rolls that a reply asks for, until their results have gone to the Game Master. */
export function rollCards(turn: GameMasterTurn, state: CampaignState): Markup | false {
  const { id, rolls = [], rollsSent } = turn;
  if (!rolls.length || rollsSent) return false;
  const asked = rolls.map((roll, index) => {
    const request = gm.reqFor(state, turn, roll);
    const whyNot = gm.whyNotRolled(state, turn, roll);
    return { turnId: id, index, request, expression: expressionOf(request), whyNot };
  });
  // A move may have taken them along already.
  const hasNews = rolls.some(({ done, told }) => done && !told);
  return html`
    <div class="roll-cards">
      ${asked.map((one) => card(one, state))}
      ${hasNews && html`<button type="button" class="btn small ghost" data-act="sendRolls" data-t="${id}">Send results now</button>`}
    </div>`;
}
