/*
 * Draws the fight's initiative order as markup, one row for each combatant. Health, state and
 * buttons of a row are worked out from the campaign, and the moment that the caller passes in
 * decides which button glows. Nothing here changes the fight: the buttons carry an action name and
 * mostly a row id, which the click table in steps.ts answers to. A guest sees the rows without the
 * tools.
 */
import { html, type Markup } from "../../basics/markup";
import { num } from "../../basics/numbers";
import { isDefeated, isFoe } from "../../campaign/figures/combatants";
import { signed } from "../../campaign/figures/skills";
import type { CampaignState, Combatant, Pool } from "../../campaign/record";
import { icon } from "../../kit/icons";
import { type Action, shortName, type TurnRow, type TurnState, turnRows } from "../../kit/shared";
import { parseAtk } from "../../rules/combat/foes";
import { acting, order } from "../../rules/combat/order";
import { view } from "../../rules/heroes/model";
import { guestLock } from "../../rules/party/keyboard";
import type { Moment } from "./moment";

/** Whose hit points count: a hero's stand on the sheet. */
export function healthOf(state: CampaignState, row: Combatant): Pool {
  // The hero at the keyboard is read from the open sheet and any other hero through their own
  // view, so the hit points kept in the row itself count for foes alone.
  if (row.pc) return state.character.hp;
  if (row.hero) return view(state, row.hero).character.hp;
  return { cur: num(row.hp), max: num(row.maxHp) };
}

function stateOf(state: CampaignState, row: Combatant): TurnState {
  // The order of the checks matters: a beaten foe stays "defeated" even on its turn, and a hero at
  // 0 hit points whose turn it is reads "acting", not "down".
  if (isFoe(row) && isDefeated(row)) return "defeated";
  if (acting(state.combat) === row) return "acting";
  return healthOf(state, row).cur <= 0 ? "down" : "";
}

/**
 * The action has to be a key of combatClicks in steps.ts, and the id is what onRow there finds the
 * row by.
 */
const at = (row: Combatant, act: string): Markup => html`data-act="${act}" data-id="${row.id}"`;

/** The hero's own choice glows on the hero's own turn alone. */
const strike = (state: CampaignState, row: Combatant, moment: Moment): Action => ({
  label: html`<i class="die d20"></i>Attack it`,
  press: at(row, "atkFoe"),
  look: moment === "hero acts" ? "outline" : undefined,
  name: `Attack it: ${state.character.name} attacks ${row.name} with a weapon`,
});

function foesAttack(state: CampaignState, row: Combatant, moment: Moment): Markup | false {
  // A foe whose attack line parseAtk cannot read gets no button, and momentOf passes over its
  // attack by the same test.
  if (!isFoe(row) || isDefeated(row) || !parseAtk(row.attack)) return false;
  const { name } = state.character;
  // Rows are compared by identity, so the row drawn has to be the very object that acting returns.
  // Other living foes keep their button too, but without the glow.
  const isNow = moment === "foe attacks" && acting(state.combat) === row;
  return html`<button type="button" class="btn small ${isNow && "ember"}" ${at(row, "foeAtk")} title="The foe's turn: ${row.name} rolls its attack against ${name}"><i class="die d20"></i>Its turn: attacks ${shortName(name)}</button>`;
}

/** Another hero's turn is for their player, who sits at this keyboard too. */
function handOver(state: CampaignState, row: Combatant, moment: Moment): Markup | false {
  // The moment belongs to the acting row, so without the second check each hero and foe in line
  // would offer to be played.
  if (moment !== "hand over" || acting(state.combat) !== row) return false;
  return html`<button type="button" class="btn small ember" ${at(row, "handOver")} title="Switch to ${row.name}">Play ${shortName(row.name)}</button>`;
}

/**
 * The amount field's id is built from the row's id, and withAmount in steps.ts finds it by the
 * same pattern, so both have to change together. Dmg and Heal share that one field.
 */
function tools(state: CampaignState, row: Combatant, moment: Moment): Markup {
  const { name, ac, initBonus, attack, notes } = row;
  const isLiving = isFoe(row) && !isDefeated(row);
  // Empty parts drop out along with their separator: a bonus of 2 without attack or notes leaves
  // just "INIT +2".
  const about = [`INIT ${signed(initBonus)}`, attack, notes].filter(Boolean).join(" · ");
  return html`
    <button type="button" class="text-press turn-about" ${at(row, "setInit")} title="Click to set initiative"><span class="turn-ac">AC ${ac} · </span>${about}</button>
    ${isFoe(row) && html`<button type="button" class="btn ghost icon-only" ${at(row, "rm")} title="Remove" aria-label="Remove ${name}">${icon("trash")}</button>`}
    <input type="number" min="0" inputmode="numeric" placeholder="amt" id="amount-${row.id}" aria-label="Amount for ${name}">
    <button type="button" class="btn small" ${at(row, "hit")} aria-label="Dmg: ${name}">Dmg</button>
    <button type="button" class="btn small" ${at(row, "mend")} aria-label="Heal ${name}">Heal</button>
    ${handOver(state, row, moment)}${foesAttack(state, row, moment)}
    ${isLiving && acting(state.combat) === row && html`<button type="button" class="btn small" ${at(row, "atkFoe")}><i class="die d20"></i>Attack it</button>`}`;
}

function rowOf(state: CampaignState, row: Combatant, moment: Moment): TurnRow {
  const { id, ac, init, conditions } = row;
  const { cur, max } = healthOf(state, row);
  const foe = isFoe(row);
  // A hero's own stand on the sheet.
  const name = foe && conditions.length ? `${row.name} (${conditions.join(", ")})` : row.name;
  // Steers isOpen as well: a defeated foe never reads "acting", so its tools are not opened even
  // when its turn comes up.
  const now = stateOf(state, row);
  return {
    id,
    name,
    ac,
    isFoe: foe,
    initiative: init,
    hp: num(cur),
    maxHp: num(max),
    state: now,
    // They change the fight, which is the host's.
    tools: !guestLock() && tools(state, row, moment),
    // The turn of anybody but the hero at the keyboard is when the player needs these buttons.
    isOpen: now === "acting" && (foe || moment === "hand over"),
    ...(foe && !isDefeated(row) && { action: strike(state, row, moment) }),
  };
}

/**
 * Rows are put in turn order here, whatever their order in the list. The round shows only while a
 * fight is active, so foes gathered beforehand are listed without one. With nobody in line, a hint
 * takes the place of the rows.
 */
export function initiativeOrder(state: CampaignState, moment: Moment): Markup {
  const { active, round, list } = state.combat;
  return html`
    <section class="combat-order">
      <header class="eyebrow"><h2>Initiative order</h2>${active && html`<span class="tag gold">Round ${round}</span>`}
        ${!guestLock() && html`<button type="button" class="btn ghost icon-only" data-act="add" title="Add">${icon("plus")}</button>`}</header>
      ${
        list.length
          ? turnRows(order(list).map((row) => rowOf(state, row, moment)))
          : html`<p class="empty">Nobody is in line yet. Add foes, or let the Game Master begin a fight in the story.</p>`
      }
    </section>`;
}
