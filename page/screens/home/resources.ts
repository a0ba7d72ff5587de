/*
 * Draws the card of limited-use features and Hit Dice. Each feature becomes a row whose uses are
 * pips or, for a large pool, figures between two buttons. Both kinds carry the same attributes, so
 * one click handler can serve them: the feature's index, and whether the press spends or restores.
 */
import { html, type Markup } from "../../basics/markup";
import { num } from "../../basics/numbers";
import type { CampaignState, Feature } from "../../campaign/record";
import { empty } from "../../kit/pieces";
import { plate } from "./card";

/** More than this would be a wall of dots: the figure tells it, as on the sheet. */
const MOST_PIPS = 12;

const press = (feature: number, name: string, isFull: boolean): Markup =>
  html`data-act="pip" data-feature="${feature}" data-full="${isFull && "1"}" aria-label="${name}: ${isFull ? "spend" : "restore"} one"`;

function uses({ name, usesMax, usesLeft }: Feature, feature: number): Markup | Markup[] {
  const most = num(usesMax);
  const left = num(usesLeft);
  // A maximum of 12 still gives pips, 13 gives figures.
  if (most > MOST_PIPS) {
    const button = (isFull: boolean, sign: string): Markup =>
      html`<button type="button" class="btn ghost small" ${press(feature, name, isFull)}>${sign}</button>`;
    return html`${button(true, "−")}${left} / ${most}${button(false, "+")}`;
  }
  return Array.from({ length: Math.max(0, most) }, (_, index) => {
    // With 1 of 3 left, only index 0 is full: the first pip spends, the other two restore.
    const isFull = index < left;
    return html`
      <button type="button" class="pip ${isFull && "full"}" ${press(feature, name, isFull)} title="Click to spend / restore"></button>`;
  });
}

function row(one: Feature, feature: number): Markup | false {
  const { name, recovery, usesMax, usesLeft } = one;
  // No maximum means no limit to count, hence no row. A maximum of 0 does get one, without pips.
  if (usesMax === null || usesMax === undefined) return false;
  return html`
    <li>
      <span class="hub-name"><b>${name}</b><small>${recovery}</small></span>
      <span class="pips" role="group" aria-label="${name}: ${num(usesLeft)} of ${usesMax} left">${uses(one, feature)}</span>
    </li>`;
}

/** What a fight uses up and a rest gives back. */
export function resources({ character, features }: CampaignState): Markup {
  const { hitDice, hitDie } = character;
  // Filtered only after the mapping, so `feature` remains the index in `features` that a press
  // reports.
  const rows = features.map(row).filter(Boolean);
  return plate(
    "Combat resources",
    html`
      ${rows.length ? html`<ul class="list">${rows}</ul>` : empty("No limited-use features")}
      <p class="muted" title="Rolled in a short rest, to win hit points back">Hit Dice ${hitDice.cur}/${hitDice.max} ${hitDie}</p>`,
  );
}
