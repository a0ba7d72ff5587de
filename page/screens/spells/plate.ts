/*
 * Draws the spellcasting plate from figures worked out beforehand: save DC, attack bonus and a row
 * of pips for each level that has slots. It changes nothing itself; its buttons carry an action
 * name, and each pip also its level and place, for the click table to act on.
 */
import { html, type Markup } from "../../basics/markup";
import { num } from "../../basics/numbers";
import { signed } from "../../campaign/figures/skills";
import type { CastingFigures } from "../../campaign/neighbours";
import type { CampaignState } from "../../campaign/record";
import { lanternWindow } from "../../kit/shared";
import { activeId } from "../../rules/heroes/model";
import { ORD } from "../../rules/spells/slots";
import { TW } from "../../tw";
import { glance } from "../party/glance";

/** One lantern for each slot of a level: those that are left burn. */
function pips(level: number, most: number, used: number): Markup {
  // More slots can be marked used than the hero has; 3 used of 2 counts as none left, not -1.
  const left = Math.max(0, most - used);
  // Pips burn from the left: 4 slots with 1 used light places 0 to 2. `turnPip` tells lit from
  // spent by the same comparison, so the two must change together.
  const pip = (_: unknown, place: number): Markup => html`
    <button type="button" class="pip ${place < left && "full"}" data-act="spellPip" data-slot="${level}" data-k="${place}"
      title="Click to spend / restore" aria-label="${ORD(level)}-level slot ${place + 1}: ${place < left ? "free" : "spent"}"></button>`;
  return html`
    <li><b>${ORD(level)}</b><span role="group" aria-label="${ORD(level)}-level slots">${Array.from({ length: most }, pip)}</span></li>`;
}

/** What the hero casts with, in the place where their hit points stand on the sheet. */
export function spellPlate(state: CampaignState, figures: CastingFigures): Markup {
  const { ability, dc, attack, slots, used } = figures;
  const hero = glance(state, activeId(state));
  // When there is no glance of the active hero, the name comes from the character and the colour
  // is a fixed one.
  const { name, color } = hero ?? { name: state.character.name, color: "#c8aa6e" };
  const portrait = TW.portrait?.svg(state.character);
  // `Object.entries` turns the levels into strings, hence the `Number` when the pips are drawn.
  const levels = Object.entries(slots).filter(([, most]) => most > 0);
  return html`
    <section class="hero-plate spell-plate" style="--hero: ${color}" aria-label="Spellcasting of ${name}">
      <div class="plate-top">
        ${lanternWindow({ name, color, ...(portrait && { portrait }) })}
        <div class="spell-dc"><span>Spell save DC</span><b>${dc}</b><small>8 + proficiency + ${ability}</small></div>
        <button type="button" class="btn spell-attack" data-act="spellHit" title="Click to roll"><span>Spell attack</span><b>${signed(attack)}</b></button>
      </div>
      <div><h2 class="unseen">Spell slots</h2><small aria-hidden="true">Spell slots</small>
        ${
          levels.length
            ? html`<ul class="slot-pips">${levels.map(([level, most]) => pips(Number(level), most, num(used[level])))}</ul>`
            : html`<p class="muted">No slots yet (cantrips only)</p>`
        }</div>
    </section>`;
}
