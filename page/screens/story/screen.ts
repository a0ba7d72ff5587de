/*
 * Puts the story screen together from the campaign's state. Whether any turn has been told decides
 * the main column: the tale with its desk, or an opening card with the error alert beside it.
 * Whether the device is a phone decides how the party is shown and if the side margin is drawn at
 * all.
 */
import { html, type Markup } from "../../basics/markup";
import type { Figures } from "../../campaign/figures/derive";
import type { CampaignState } from "../../campaign/record";
import { icon } from "../../kit/icons";
import { isPhone } from "../../kit/phone";
import { row } from "../../kit/rows";
import { gm } from "../../master";
import { desk, errorAlert } from "./desk";
import { draggedHeight } from "./dragged-height";
import { heroesBeside } from "./margin/heroes";
import { hasMargin } from "./margin/room";
import { head } from "./margin/scene-head";
import { side } from "./margin/side";
import { strip } from "./margin/strip";
import { scenePicture } from "./scene/drawing";
import { tale } from "./tale";

/**
 * Stands in for the tale while there are no turns. The begin button is offered only when the Game
 * Master is ready; otherwise the reason takes its place, with a way to the settings.
 */
function beginning(state: CampaignState): Markup {
  const { ok, why } = gm.ready();
  // A campaign can have a journal without any turns: with four entries it is resumed, with three
  // or fewer it begins.
  const words = state.journal.length > 3 ? "Resume the adventure" : "Begin the adventure";
  return html`
    <section class="leaf story-empty">
      <img src="${scenePicture(state)}" alt="" data-drop-on-error>
      <h2>Your story starts here</h2>
      <p class="prose">Type what your character does — the AI Game Master narrates, asks for rolls, and keeps your sheet, gold, items and clock up to date by itself.</p>
      ${
        ok
          ? html`<button type="button" class="btn ember" data-act="begin">${icon("play")}${words}</button>`
          : html`
            <div class="callout">
              <p><b>Your Game Master</b> <span>${why}</span></p>
              <button type="button" class="btn small" data-goto="settings">${icon("user")}Account settings</button>
            </div>`
      }
    </section>`;
}

/**
 * The page tells, the desk below it acts, the margin beside it knows. All stands in the order in
 * which it is read aloud; the layout puts it in its place. On a phone the margin lies in sheets
 * that open from below.
 */
export function storyScreen(state: CampaignState, figures: Figures): Markup {
  const isBegun = state.saga.turns.length > 0;
  // False before the first turn, so the row below is left out; it is also left out when the chosen
  // view gives nothing.
  const party = isBegun && (isPhone() ? strip(state) : heroesBeside(state));
  // `dragged` uses the same height as the tale does for its log, so the class and the fixed height
  // come and go together.
  return html`
    <div class="story-screen ${!isBegun && "fresh"} ${!hasMargin() && "wider"} ${state.combat.active && "fighting"}">
      ${row("story-head", head(state, isBegun))}
      ${party && row("story-party", party)}
      <div class="story-column ${draggedHeight() > 0 && "dragged"}">
        ${isBegun ? [tale(state), desk(state)] : [beginning(state), errorAlert()]}
      </div>
      ${!isPhone() && side(state, figures)}
    </div>`;
}
