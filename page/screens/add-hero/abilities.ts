/*
 * Draws the six ability scores of a hero in the making and the buttons that rearrange them. The
 * values are dealt out along `order`, the strongest ability first; a guest who chose to roll has
 * no values yet and sees ranks instead. The buttons only name their act, and the dialog changes
 * the `Making` and draws this panel again.
 */
import { html, type Markup } from "../../basics/markup";
import { ABILITIES, mod, signed } from "../../campaign/figures/skills";
import type { Ability } from "../../campaign/record";
import { SPECIES } from "../../rules/creation/species";
import { type Making, scores } from "./form";

const PLACES = ["highest", "2nd", "3rd", "4th", "5th", "lowest"];

function explanation({ form, options }: Making, isRoll: boolean): string {
  if (!isRoll) return `The standard array (15, 14, 13, 12, 10, 8), suggested for a ${form.cls}.`;
  return options.guest
    ? "The host’s app rolls 4d6 (drop the lowest) for each score when you join, so nobody can reroll; you choose where your highest roll goes, then the next."
    : "Rolled 4d6, dropping the lowest die, for each score.";
}

/** The six scores as they will be; two presses exchange two of them. */
export function abilityPanel(making: Making): Markup {
  // Drawing can change `making`: `scores` makes the first roll when there is none and keeps it
  // there, so later draws show the same dice.
  const { form, options, order, picked } = making;
  const { species, cls, method } = form;
  const isRoll = method === "roll";
  // Only the host rolls for a guest.
  const values = isRoll && options.guest ? undefined : scores(making);
  const { bonus } = SPECIES[species];
  const figure = (ability: Ability): Markup => {
    if (!values) {
      // The first ability in `order` has index 0 and reads "#1, highest roll".
      const place = order.indexOf(ability);
      return html`<b>#${place + 1}</b><small>${PLACES[place]} roll</small>`;
    }
    // The species bonus is added for show only: a placed 15 with a bonus of 1 reads 16, while
    // `addHero` passes on the bare 15 and sets `applySpecies`.
    const score = values[ability] + (bonus[ability] ?? 0);
    return html`<b>${score}</b><small>${signed(mod(score))}</small>`;
  };
  const cell = (ability: Ability): Markup => html`
    <button type="button" class="score-cell" data-act="swap" data-ability="${ability}" aria-pressed="${String(picked === ability)}">
      <span>${ability}</span>${figure(ability)}${bonus[ability] && html`<small class="faint">+${bonus[ability]} ${species}</small>`}
    </button>`;
  return html`
    <section>
      <h3>Ability scores</h3>
      <div class="score-cells">${ABILITIES.map(cell)}</div>
      <p class="muted">Click two scores to swap them. ${explanation(making, isRoll)}${Object.keys(bonus).length > 0 && `  Includes the ${species} bonus.`}</p>
      <div class="row">
        ${isRoll && values && html`<button type="button" class="btn small" data-act="rollAgain">Roll again</button>`}
        <button type="button" class="btn small" data-act="suggest">Suggested for ${cls}</button>
      </div>
    </section>`;
}
