/*
 * Draws the attacks panel, with a hint in place of the list when there is nothing to show. The
 * gear rules supply the rows, their order and whether a weapon is in hand or elsewhere. The
 * buttons of a row carry the attack's index, and the click handlers use it to find the attack
 * again.
 */
import { html, type Markup } from "../../basics/markup";
import { signed } from "../../campaign/figures/skills";
import type { ListedAttack } from "../../campaign/neighbours";
import type { CampaignState } from "../../campaign/record";
import { icon } from "../../kit/icons";
import { t } from "../../kit/pieces";
import { dieShape } from "../../kit/shared";
import { equipment } from "../../rules/gear";

function row({ a, i, here, where, inHand }: ListedAttack, isFirst: boolean): Markup {
  const { name, bonus, damage, notes } = a;
  // False and blank parts drop out, so the dots stand only between things that are said, and the
  // small line is left off when nothing remains.
  const about = [inHand && "in hand", !here && `not with you — ${where}`, notes].filter(Boolean);
  // The handlers look this up in character.attacks, so it must be the attack's place there and not
  // the row's position on screen.
  const at = html`data-i="${i}"`;
  return html`
    <li class="blow ${!here && "elsewhere"}">
      <button type="button" class="text-press edit-words" data-act="editAtk" ${at} title="Edit ${name}">
        <b>${name}${icon("edit")}</b>${about.length > 0 && html`<small>${t(about.join(" · "))}</small>`}</button>
      <button type="button" class="btn small ${isFirst && here && "outline"}" data-act="atk" ${at} aria-label="Hit ${signed(bonus)} with ${name}">Hit <b>${signed(bonus)}</b></button>
      <button type="button" class="btn small" data-act="dmgRoll" ${at} aria-label="${damage} damage of ${name}">${dieShape(damage)}${damage}</button>
      <button type="button" class="btn small ghost" data-act="critRoll" ${at} aria-label="Crit of ${name}">Crit</button>
    </li>`;
}

export function attacks(state: CampaignState): Markup {
  const rows = equipment.attackList(state);
  return html`
    <section class="panel"><header><h2 class="eyebrow">Attacks <button type="button" class="btn ghost icon-only" data-act="addAtk" title="Add attack">${icon("plus")}</button></h2></header>
      ${rows.length > 0 && html`<ul class="list attack-list">${rows.map((one, index) => row(one, index === 0))}</ul>`}
      ${rows.length === 0 && html`<p class="muted">No attacks yet. Wear a weapon, or add one by hand.</p>`}
    </section>`;
}
