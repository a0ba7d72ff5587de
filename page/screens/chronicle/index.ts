import { html, type Markup } from "../../basics/markup";
import type { CampaignState } from "../../campaign/record";
import { icon } from "../../kit/icons";
import { PLACES } from "../../kit/places";
import { view } from "../../kit/views";
import { TW } from "../../tw";
import { journal as journalOfFlows } from "../play/notes";
import { checkpointClicks, checkpoints } from "./checkpoints";
import { guide, guideClicks } from "./guide";
import { houseRules, ruleClicks } from "./house-rules";
import { journal, journalClicks, journalTyping } from "./journal";
import { restoreClicks, restorePoints } from "./restore-points";

function render(_root: HTMLElement, state: CampaignState): Markup {
  return html`
    <header class="page-head chronicle-head">
      <h1>Chronicle</h1>
      <div class="head-actions">
        <button type="button" class="btn ghost" data-act="checkpoint">${icon("flame")}Save checkpoint</button>
        ${TW.flows && html`<button type="button" class="btn primary" data-act="add">${icon("plus")}Journal entry</button>`}
      </div>
      <p>Every beat of the story so far, newest first. Checkpoints mark where a session ended.</p>
    </header>
    <div class="chronicle">
      ${journal(state)}
      <div class="chronicle-side">${restorePoints()}${checkpoints(state)}${guide(state)}${houseRules(state)}</div>
    </div>`;
}

view({
  ...PLACES.chronicle,
  render,
  clicks: {
    add: () => journalOfFlows(),
    ...journalClicks,
    ...checkpointClicks,
    ...restoreClicks,
    ...guideClicks,
    ...ruleClicks,
  },
  typing: journalTyping,
});
