import { html, type Markup } from "../../basics/markup";
import type { CampaignState } from "../../campaign/record";
import { icon } from "../../kit/icons";
import { isPhone } from "../../kit/phone";
import { shortName } from "../../kit/shared";
import { gm } from "../../master";
import { on } from "../../rules/heroes/model";
import { TW } from "../../tw";
import { narratorLine } from "../../voice/shown/narrator";
import { talkButton, talkStatus } from "../../voice/shown/talk";
import { memory } from "./memory";
import { owesRoll } from "./options";

/** On a touch screen the line of keys would only fill the box, and in a narrow one it has no room. */
const hasKeys = (): boolean => !isPhone() && !matchMedia("(pointer: coarse)").matches;

function placeholder(state: CampaignState): string {
  if (owesRoll(state)) return "Roll the dice above first — or type to do something else…";
  const name = state.character.name.trim();
  // The starter's "Your hero" has no first name.
  const called = name.startsWith("Your ") ? name : shortName(name);
  const question = on(state) ? `What does ${called} do?` : "What do you do?";
  return hasKeys() ? `${question} (Enter to send · Shift+Enter for a new line)` : question;
}

/** Where the player writes what the hero does. */
export function composer(state: CampaignState): Markup {
  const { busy, error } = gm;
  // The embers glow where the player is to act first.
  const isNext = !busy && !error && !owesRoll(state);
  const hint = placeholder(state);
  return html`
    <div class="composer">
      <button type="button" class="btn ghost more-moves" popovertarget="quickMoves" aria-label="More moves">${icon("plus")}</button>
      <textarea id="storyIn" rows="2" data-field="draft" aria-label="Your move" placeholder="${hint}">\n${memory.draft}</textarea>
      ${talkButton()}
      <button type="button" class="btn ${isNext && "ember"}" data-act="send">${icon("play")}<span>${busy ? "Send next" : "Send"}</span></button>
    </div>`;
}

/** Dice rolled elsewhere wait for the next message. */
function queuedLines({ saga }: CampaignState): Markup | false {
  const lines = saga.queued ?? [];
  return (
    lines.length > 0 &&
    html`<p class="queued">${icon("dice")}<span>The GM will see: ${lines.join(" · ")}</span></p>`
  );
}

/** What comes and goes shares one line on the page's foot, so that nothing makes room for it. */
export function asides(state: CampaignState): Markup {
  const { coop } = TW;
  return html`
    <div class="asides">
      ${coop?.role && html`<div data-typing-drafts hidden title="What the others at your table are typing"></div>`}
      ${talkStatus()}
      ${narratorLine()}
      ${queuedLines(state)}
    </div>`;
}

export const CONTINUE = "Continue";
const REST = "Rest for an hour";
const QUICK = ["Look around", "Talk to someone nearby", "Check my gear", REST, CONTINUE];

/** On a phone they lie behind the "+", and go back there once one is chosen. */
export function putMovesAway(): void {
  document.getElementById("quickMoves")?.hidePopover?.();
}

export function quickRow({ combat }: CampaignState): Markup {
  const off = gm.busy && html` disabled`;
  const moves = QUICK.filter((words) => words !== REST || !combat.active);
  return html`
    <div class="quick" id="quickMoves" popover>
      <button type="button" class="btn small ghost roll-a-check" data-act="rollPick"${off}>${icon("dice")}Roll a check…</button>
      ${moves.map((words) => html`<button type="button" class="btn small ghost" data-act="quick" data-q="${words}"${off}>${words}</button>`)}
    </div>`;
}
