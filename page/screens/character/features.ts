/*
 * Draws two panels of the sheet: the features with their uses, and the hero's story with the
 * switch for travelling. Feature buttons carry the feature's index in the campaign's features
 * list, which the click handlers use to edit it or to spend and restore a use. Parts that do not
 * apply are given as false, which the templates leave out.
 */
import { html, type Markup } from "../../basics/markup";
import { num } from "../../basics/numbers";
import { isRemote } from "../../campaign/live/guest-view";
import type { CampaignState, Feature } from "../../campaign/record";
import { icon } from "../../kit/icons";
import { t } from "../../kit/pieces";
import { switchChip } from "../../kit/shared";
import { profileOf } from "../../rules/heroes/profile";

/** More than this would be a wall of dots: the figure tells it. */
const MOST_PIPS = 12;

function uses({ name, usesMax, usesLeft }: Feature, place: number): Markup | false {
  // A feature without a limit has nothing to count, so no figure is drawn for it.
  if (usesMax === null || num(usesMax) <= 0) return false;
  const left = num(usesLeft);
  const at = html`data-act="pip" data-i="${place}"`;
  // Twelve uses are still drawn as pips, thirteen become a figure with two buttons. Both share the
  // pip handler, which spends when k is below what is left: with 8 of 20 left, the minus sends 0
  // and spends, the plus sends 8 and restores.
  if (num(usesMax) > MOST_PIPS) {
    return html`
      <span class="uses"><button type="button" class="btn ghost small" ${at} data-k="0" aria-label="Spend a use of ${name}">−</button>${left} / ${usesMax}<button type="button" class="btn ghost small" ${at} data-k="${left}" aria-label="Restore a use of ${name}">+</button></span>`;
  }
  // The full pips come first: with 3 of 5 left, places 0, 1 and 2 are full. The place in the row
  // is also the k that the handler compares.
  const pips = Array.from({ length: num(usesMax) }, (_, k) => k < left);
  return html`
    <span class="uses" role="group" aria-label="${left} of ${usesMax} uses of ${name}">${pips.map(
      (isLeft, k) =>
        html`<button type="button" class="pip ${isLeft && "full"}" ${at} data-k="${k}" aria-label="${isLeft ? "Spend" : "Restore"} a use"></button>`,
    )}</span>`;
}

/**
 * The index comes from mapping the whole list, so filtering or sorting before the map would make
 * the buttons point at other features.
 */
function feature(one: Feature, place: number): Markup {
  const { name, type, recovery, effect, notes } = one;
  return html`
    <li class="trait">
      <h3><button type="button" class="text-press edit-words" data-act="editFeat" data-i="${place}" title="Edit ${name}">${name}${icon("edit")}</button>
        ${uses(one, place)}<small>${[type, recovery].filter(Boolean).join(" · ")}</small></h3>
      <p>${t(effect)}</p>${notes && html`<p class="muted">${t(notes)}</p>`}
    </li>`;
}

export function features({ features: all }: CampaignState): Markup {
  return html`
    <section class="panel"><header><h2 class="eyebrow">Features &amp; abilities <button type="button" class="btn ghost small" data-act="addFeat">${icon("plus")}Add</button></h2></header>
      <ul class="list">${all.map(feature)}</ul>
    </section>`;
}

function travels({ character: { name, keepHere } }: CampaignState): Markup {
  // Tells what holds now and what a click would change, so the wording has to follow
  // toggleTravels, which removes keepHere to let the hero go.
  const words = keepHere
    ? `${name} stays here: nobody can bring a copy into another campaign or a friend's game. Click to let them travel.`
    : `A copy of ${name} can be brought into your other campaigns (My heroes) or a friend's game. Click to keep them in this campaign only.`;
  const label = keepHere ? "Kept in this campaign" : "Can travel";
  return html`<div class="travels">${switchChip({ label, isOn: !!keepHere, press: html`data-act="keepHere"` })}<p>${words}</p></div>`;
}

/** Who the hero is, and at its foot what is rarely wanted. */
export function appearance(state: CampaignState): Markup {
  // The goal lives on the character and not in the profile, so it is added last and shown as one
  // more entry. Entries without text are skipped below.
  const told = Object.entries({ ...profileOf(state), Goal: state.character.goal });
  // The travel switch is left out when isRemote says so.
  return html`
    <section class="panel sheet-story"><header><h2 class="eyebrow">Appearance &amp; story</h2></header>
      <dl>${told.map(([heading, text]) => text && html`<dt>${t(heading)}</dt><dd>${t(text)}</dd>`)}</dl>
      ${!isRemote() && travels(state)}
      <button type="button" class="btn ghost small" data-class-repair>Correct class</button>
    </section>`;
}
