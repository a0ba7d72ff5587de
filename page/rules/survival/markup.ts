/*
 * Draws a hero's food and water reserves as two meters, wraps them in the header's chip, and draws
 * the switch for the settings. The figures come from needs, which has already brought them to
 * between 0 and 100. Nothing here changes the state.
 */
import { html, type Markup, nothing } from "../../basics/markup";
import type { HeroView } from "../../campaign/record";
import { hasNeeds, needs } from "./needs";
import { SUPPLIES, type Supply } from "./supplies";

/** The first bound that the figure doesn't pass colours it. */
const WARNINGS: readonly (readonly [most: number, color: string])[] = [
  [10, "#ff8c79"],
  [25, "#ffd479"],
];

function meter(supply: Supply, reserve: number): Markup {
  const { name } = SUPPLIES[supply];
  // Rounding comes before the colour is chosen, so that both agree: 25.4 shows as 25% and is
  // coloured as 25.
  const figure = Math.round(reserve);
  // The bounds must stay in rising order: 8 is under both, and the first match makes it the
  // stronger warning. Above 25 there is no colour.
  const color = WARNINGS.find(([most]) => figure <= most)?.[1];
  return html`<span class="survival-meter">${name}
    <b class="num"${color && html` style="color:${color}"`}>${figure}%</b>
    <meter min="0" max="100" low="25" high="60" optimum="100" value="${figure}"
      aria-label="${name} reserves"></meter></span>`;
}

export function meters(s: HeroView): Markup {
  const { food, water } = needs(s);
  return html`<span class="survival-meters">${meter("food", food)}${meter("water", water)}</span>`;
}

/** The chip in the page's header; it opens the supplies. */
export function header(s: HeroView): Markup {
  if (!hasNeeds(s)) return nothing;
  return html`<button type="button" class="chip survival-chip" data-survival-open
    title="Survival needs for ${s.character.name} — higher is better">${meters(s)}</button>`;
}

/** The campaign's switch, a line of the settings. */
export function settings(s: HeroView): Markup {
  // This line is drawn with the module off too, or there would be no way to turn it on here.
  return html`
    <label class="setting">
      <span>
        <b>Hunger &amp; thirst</b>
        <small>Optional for this campaign. Food and water meters appear beside the hero. Uses game time, never real time. Turning it off pauses needs without deleting them.</small>
      </span>
      <input type="checkbox" data-field="survival"${hasNeeds(s) && html` checked`}>
    </label>`;
}
