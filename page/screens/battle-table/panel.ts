/*
 * Builds the markup around the battle table: the host with its canvas, the camera buttons and the
 * line of distances. The picked id is shared state: a pick on the table or by key changes it, and
 * the line is drawn anew from it.
 */
import { html, type Markup } from "../../basics/markup";
import { isFoe } from "../../campaign/figures/combatants";
import type { CampaignState, Combatant } from "../../campaign/record";
import { type IconName, icon } from "../../kit/icons";
import { vs } from "../../kit/memory";
import { order } from "../../rules/combat/order";
import { feetBetween, layout } from "../../rules/combat/squares";
import type { Look } from "./view";

/** Whose distances are shown. */
export const picked = vs("tabletop", { id: "" });

/**
 * The first word of each goes into data-table-look; it must be a key of the camera's steps, or the
 * button does nothing.
 */
const LOOKS: readonly (readonly [Look, IconName, string])[] = [
  ["top", "map", "Look from above"],
  ["in", "plus", "Closer"],
  ["out", "minus", "Further"],
];

interface Distance {
  one: Combatant;
  feet: number;
}

/** Everybody else, the nearest first. */
function distances(list: readonly Combatant[], from: Combatant): Distance[] {
  const squares = layout(list);
  // People are compared as objects, so the one measured from must come from this very list.
  return list
    .filter((one) => one !== from)
    .map((one) => ({ one, feet: feetBetween(squares.get(from.id)!, squares.get(one.id)!) }))
    .sort((a, b) => a.feet - b.feet);
}

export function distanceLine(state: CampaignState): Markup {
  const list = order(state.combat.list);
  const from = list.find(({ id }) => id === picked.id);
  // Also the case when the picked combatant has left the list.
  if (!from) {
    return html`<span class="hint">Pick a miniature to see how far everyone is. Drag a miniature to move it; drag the table to look around.</span>`;
  }
  return html`<b>${from.name}</b> ${distances(list, from).map(
    ({ one, feet }) =>
      html`<span class="${isFoe(one) && "foe"}">${one.name} <b>${feet}</b> ft</span> `,
  )}`;
}

/**
 * The table is drawn into .tt-host, and .tt-dist is sought within the host's parent, so both must
 * stay in this section. Where drawing fails, that parent is removed, and the whole section with
 * it.
 */
export function panelOf(state: CampaignState): Markup {
  return html`
    <section class="battle-table" id="battle-table">
      <div class="tt-host" role="application" tabindex="0"
        aria-label="The fighters' miniatures on their squares: Space takes up the next one, the arrow keys move it"><canvas class="tt-canvas"></canvas></div>
      <header><h2 class="eyebrow">The table</h2>
        ${LOOKS.map(
          ([look, picture, title]) =>
            html`<button type="button" class="btn icon-only" data-table-look="${look}" title="${title}" aria-label="${title}">${icon(picture)}</button>`,
        )}</header>
      <p class="tt-dist" tabindex="0" aria-live="polite" aria-atomic="true">${distanceLine(state)}</p>
    </section>`;
}
