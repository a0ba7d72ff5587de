import { html, type Markup } from "../../basics/markup";
import { clamp, num } from "../../basics/numbers";
import type { CampaignState, Feature } from "../../campaign/record";
import { empty } from "../../kit/pieces";
import { plate } from "./card";

/** One wrong number from a save or the Game Master must not fill the page. */
const MOST_PIPS = 100;

function pip(feature: number, name: string, isFull: boolean): Markup {
  const look = html`class="pip ${isFull && "full"}"`;
  return html`
    <button type="button" ${look} data-act="pip" data-feature="${feature}" data-full="${isFull && "1"}"
      title="Click to spend / restore" aria-label="${name}: ${isFull ? "spend" : "restore"} one"></button>`;
}

function row({ name, recovery, usesMax, usesLeft }: Feature, feature: number): Markup | false {
  if (usesMax === null || usesMax === undefined) return false;
  const pips = Array.from({ length: clamp(num(usesMax), 0, MOST_PIPS) }, (_, index) =>
    pip(feature, name, index < num(usesLeft)),
  );
  return html`
    <li>
      <span class="hub-name"><b>${name}</b><small>${recovery}</small></span>
      <span class="pips" role="group" aria-label="${name}: ${num(usesLeft)} of ${usesMax} left">${pips}</span>
    </li>`;
}

/** What a fight uses up and a rest gives back. */
export function resources({ character, features }: CampaignState): Markup {
  const { hitDice, hitDie } = character;
  const rows = features.map(row).filter(Boolean);
  return plate(
    "Combat resources",
    html`
      ${rows.length ? html`<ul class="list">${rows}</ul>` : empty("No limited-use features")}
      <p class="muted" title="Rolled in a short rest, to win hit points back">Hit Dice ${hitDice.cur}/${hitDice.max} ${hitDie}</p>`,
  );
}
