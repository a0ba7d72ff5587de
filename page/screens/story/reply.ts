import { isRecord } from "../../basics/data";
import { html, type Markup } from "../../basics/markup";
import type { CampaignState, GameMasterTurn } from "../../campaign/record";
import { icon } from "../../kit/icons";
import { gm } from "../../master";
import { ownSteps } from "../../master/own-steps";
import { TW } from "../../tw";
import { heading } from "./heading";
import { proposals } from "./proposals";
import { words } from "./prose";
import { rollCards } from "./roll-cards";

const speakButton = (id: string): Markup => html`
  <button type="button" class="btn ghost small" data-act="speak" data-t="${id}"
    title="Read this aloud" aria-label="Read this aloud">${icon("play")}</button>`;

/** "newItems" is a word for the Game Master. */
const inWords = (key: string): string => key.replace(/[A-Z]/g, " $&").toLowerCase();

const rewriteButton = html`
  <button type="button" class="btn ghost small" data-act="retry"
    title="Write this reply again" aria-label="Write this reply again">${icon("undo")}</button>`;

/** What reached the sheet; the newest reply's changes can be taken back on the spot. */
function changes({ id, changes = [] }: GameMasterTurn, isNewest: boolean): Markup | false {
  const canUndo = isNewest && ownSteps(id) > 0;
  return (
    changes.length > 0 &&
    html`
      <ul class="changes">
        ${changes.map((line) => html`<li>${line}</li>`)}
        ${canUndo && html`<li><button type="button" class="btn ghost small" data-undo title="Take back what the Game Master changed last">Undo</button></li>`}
      </ul>`
  );
}

/** What the app has refused for good can only be ignored. */
function pending({ id, pending, refused }: GameMasterTurn): Markup | false {
  return (
    isRecord(pending) &&
    html`
      <div class="callout">
        <p><b>${refused ? "Changes not recorded" : "Changes waiting"}</b> <span>${Object.keys(pending).map(inWords).join(", ")}</span></p>
        ${!refused && html`<button type="button" class="btn small primary" data-act="apply" data-t="${id}">Apply</button>`}
        <button type="button" class="btn small ghost" data-act="dismiss" data-t="${id}">Ignore</button>
      </div>`
  );
}

/** The Game Master's turn: the story first, and under it what it did and what it asks. */
export function reply(turn: GameMasterTurn, state: CampaignState, isNewest: boolean): Markup {
  const buttons = [
    TW.voice?.ok && speakButton(turn.id),
    isNewest && gm.canRewrite(turn) && rewriteButton,
  ];
  return html`
    <article class="turn reply">
      ${heading("Game Master", turn, buttons)}
      <div class="story">${words(turn)}</div>
      ${changes(turn, isNewest)}
      ${pending(turn)}
      ${proposals(turn)}
      ${(turn.warnings ?? []).map((warning) => html`<p class="warning">⚠ ${warning}</p>`)}
      ${rollCards(turn, state)}
    </article>`;
}
