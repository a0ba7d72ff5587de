import { html, type Markup } from "../../basics/markup";
import type { CampaignState } from "../../campaign/record";
import { icon } from "../../kit/icons";
import { gm } from "../../master";
import { on } from "../../rules/party/model";
import { TW } from "../../tw";
import { memory } from "./memory";
import { owesRoll } from "./options";

/** On a touch screen the line of keys would only fill the box. */
const hasKeys = (): boolean => !matchMedia("(pointer: coarse)").matches;

function placeholder(state: CampaignState): string {
  if (owesRoll(state)) return "Roll the dice above first — or type to do something else…";
  const name = state.character.name.trim();
  // The starter's "Your hero" has no first name.
  const called = name.startsWith("Your ") ? name : name.split(/\s/)[0];
  const question = on(state) ? `What does ${called} do?` : "What do you do?";
  return hasKeys() ? `${question} (Enter to send · Shift+Enter for a new line)` : question;
}

const stopButton = html`
  <button type="button" class="btn danger" data-act="stop" title="Stop the Game Master's reply">Stop</button>`;

/** Where the player writes what the hero does, and what goes along with it. */
export function composer(state: CampaignState): Markup {
  const { busy, error } = gm;
  // The embers glow where the player is to act first.
  const isNext = !busy && !error && !owesRoll(state);
  const { coop, voiceMode, voicePacks } = TW;
  const hint = placeholder(state);
  return html`
    <div class="composer">
      <textarea id="storyIn" rows="2" data-field="draft" aria-label="Your move" placeholder="${hint}">\n${memory.draft}</textarea>
      ${voiceMode?.button()}
      ${busy && coop?.role !== "guest" && stopButton}
      <button type="button" class="btn ${isNext && "ember"}" data-act="send">${icon("play")}<span>${busy ? "Send next" : "Send"}</span></button>
    </div>
    ${coop?.role && html`<div data-typing-drafts hidden title="What the others at your table are typing"></div>`}
    ${voiceMode?.status()}
    ${voicePacks && html`<p class="faint" data-voice-status aria-live="polite">${voicePacks.message}</p>`}`;
}

/** Dice rolled elsewhere wait for the next message. */
export function queuedLines({ saga }: CampaignState): Markup | false {
  const lines = saga.queued ?? [];
  return (
    lines.length > 0 &&
    html`<p class="queued">${icon("dice")}<span>The GM will see: ${lines.join(" · ")}</span></p>`
  );
}

export const CONTINUE = "Continue";
const QUICK = [
  "Look around",
  "Talk to someone nearby",
  "Check my gear",
  "Rest for an hour",
  CONTINUE,
];

export function quickRow(): Markup {
  const off = gm.busy && html` disabled`;
  return html`
    <div class="quick">
      <button type="button" class="btn small" data-act="rollPick"${off}>${icon("dice")}Roll a check…</button>
      ${QUICK.map((words) => html`<button type="button" class="btn small ghost" data-act="quick" data-q="${words}"${off}>${words}</button>`)}
    </div>`;
}
