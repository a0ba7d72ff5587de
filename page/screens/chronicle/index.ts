/*
 * Puts the chronicle screen together and registers it. `render` sets the journal beside a column
 * of restore points, checkpoints, guide and house rules, each drawn by its own module. Those
 * modules also bring their click tables, which are merged into one for the screen. Importing this
 * module is enough to have it work, since the registration and the listener run on loading.
 */
import { html, type Markup } from "../../basics/markup";
import type { CampaignState } from "../../campaign/record";
import { icon } from "../../kit/icons";
import { PLACES } from "../../kit/places";
import { view } from "../../kit/views";
import { TW } from "../../tw";
import { download } from "../keepsakes/book/download";
import { journal as journalOfFlows } from "../play/notes";
import { play } from "../recap/play";
import { checkpointClicks, checkpoints } from "./checkpoints";
import { fillOpened } from "./folding";
import { guide, guideClicks } from "./guide";
import { houseRules, ruleClicks } from "./house-rules";
import { journal, journalClicks, journalTyping } from "./journal";
import { restoreClicks, restorePoints } from "./restore-points";

/**
 * Drawn only once the story has a turn, as both tell what has been played.
 */
const keepsakes = html`
  <button type="button" class="btn ghost" data-act="recapWhole" title="A narrated slideshow of the story's highlights">${icon("play")}Story recap</button>
  <button type="button" class="btn ghost" data-act="book">${icon("book")}Storybook</button>`;

function render(_root: HTMLElement, state: CampaignState): Markup {
  return html`
    <header class="page-head chronicle-head">
      <h1>Chronicle</h1>
      <div class="head-actions">
        ${state.saga.turns.length > 0 && keepsakes}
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

// `toggle` doesn't bubble, so the document hears it from the boxes only in the capture phase. The
// listener outlasts every redrawing of the screen.
document.addEventListener("toggle", fillOpened, true);

// All the tables share one set of action names: were two to use the same, the one spread later
// would replace the other without notice.
view({
  ...PLACES.chronicle,
  render,
  clicks: {
    // This opens the entry flow from the play screen, not the `journal` that draws the list here.
    // Its button appears only while `TW.flows` is set.
    add: () => journalOfFlows(),
    book: download,
    recapWhole: () => play({ whole: true }),
    ...journalClicks,
    ...checkpointClicks,
    ...restoreClicks,
    ...guideClicks,
    ...ruleClicks,
  },
  typing: journalTyping,
});
