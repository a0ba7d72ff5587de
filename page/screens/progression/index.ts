/*
 * Puts the progression screen together and registers it as a view. Rendering takes the campaign
 * state and the figures derived from it and hands them to the level road, the skill tracks and the
 * award journal. The clicks and typing of the journal are joined to the screen's own here.
 */
import { html, type Markup } from "../../basics/markup";
import type { Figures } from "../../campaign/figures/derive";
import type { CampaignState } from "../../campaign/record";
import { icon } from "../../kit/icons";
import { PLACES } from "../../kit/places";
import { row } from "../../kit/rows";
import { view } from "../../kit/views";
import { xp } from "../play/notes";
import { awardJournal, journalClicks, journalTyping } from "./award-journal";
import { characterLevels } from "./levels";
import { trackForm } from "./track-form";
import { builtInLevels, builtInTrack, skillTrack, trackLabel } from "./tracks";

/**
 * Each optional part brings its own leading semicolon, so leaving one out keeps the sentence
 * whole. Without built-in levels and with the tracks Fishing and Cooking, the middle reads ";
 * Fishing, Cooking level up from their own XP". With no tracks the joined names are empty and the
 * part falls away.
 */
function about(state: CampaignState): string {
  const label = trackLabel(state).toLowerCase();
  const names = state.progression.tracks.map(({ name }) => name).join(", ");
  return [
    "Each level shows what it gives you. Adventures earn character XP",
    builtInLevels(state).length > 0 && `; ${label} achievements earn ${label} XP`,
    names && `; ${names} level up from their own XP`,
    ". Every total is the sum of the award journal.",
  ]
    .filter(Boolean)
    .join("");
}

function render(_root: HTMLElement, state: CampaignState, figures: Figures): Markup {
  return html`
    <header class="page-head progression-head"><h1>Progression</h1><p>${about(state)}</p>
      <button type="button" class="btn ghost" data-act="addTrack" title="Level up another skill, like Fishing">${icon("plus")}Add a skill track</button>
      <button type="button" class="btn" data-act="award">${icon("star")}Award XP</button></header>
    <div class="progression">
      ${row("levels", characterLevels(state, figures))}
      <div class="progression-side">${builtInTrack(state, figures)}${figures.tracks.map(skillTrack)}</div>
      ${row("awards", awardJournal(state))}
    </div>`;
}

view({
  ...PLACES.progression,
  render,
  clicks: {
    // Called through a wrapper, so the click's data doesn't land in the form's parameters.
    addTrack: () => trackForm(),
    award: () => xp(),
    editTrack: ({ track }) => trackForm(undefined, track),
    ...journalClicks,
  },
  typing: journalTyping,
});
