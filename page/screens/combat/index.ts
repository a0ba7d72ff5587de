/*
 * Puts the Combat screen together and registers it as a view when the module is imported.
 * Rendering works out the current moment once and passes it to the bar of fight buttons, the
 * initiative order and the hero's deeds, so that all of them point to the same next step. Clicks
 * go to combatClicks by the name in data-act. A guest sees the fight without the controls that run
 * it.
 */
import { html, type Markup } from "../../basics/markup";
import type { CampaignState } from "../../campaign/record";
import { icon } from "../../kit/icons";
import { empty } from "../../kit/pieces";
import { PLACES } from "../../kit/places";
import { view } from "../../kit/views";
import { rowOf } from "../../rules/combat/heroes";
import { eligible, list } from "../../rules/heroes/list";
import { on } from "../../rules/heroes/model";
import { guestLock } from "../../rules/party/keyboard";
import { battleTable } from "../battle-table";
import { deeds } from "./deeds";
import { type Moment, momentOf } from "./moment";
import "./receipts";
import { initiativeOrder } from "./rows";
import { combatClicks } from "./steps";

/**
 * Limits the drawing only. The log in the state stays whole, and the journal is written from that.
 */
const LINES = 14;

/**
 * The act is the name put in data-act. A button whose moment has come is drawn as primary,
 * whatever look it has otherwise.
 */
interface Button {
  act: string;
  label: Markup | string;
  /** The moment that asks for it. */
  at?: Moment;
  /** How it looks at any other. */
  look?: "ghost";
}

function buttons(state: CampaignState): Button[] {
  const { combat } = state;
  if (combat.active) {
    return [
      { act: "prev", label: "Prev", look: "ghost" },
      { act: "next", label: html`Next turn${icon("next")}`, at: "next" },
      { act: "end", label: "End encounter", at: "end", look: "ghost" },
    ];
  }
  // True only for a party in which some eligible hero has no row in the order yet; otherwise the
  // button to add them is left out.
  const missing = on(state) && list(state).some((one) => eligible(one) && !rowOf(combat, one));
  return [
    ...(missing ? [{ act: "addParty", label: "Add the party", look: "ghost" } as const] : []),
    { act: "add", label: html`${icon("plus")}Add foes`, at: "add foes" },
    { act: "rollAll", label: "Roll initiative", look: "ghost" },
    { act: "begin", label: html`${icon("swords")}Begin combat`, at: "begin" },
  ];
}

/**
 * The newest line comes first in the log, so the slice keeps the latest ones.
 */
function battleLog({ combat: { log } }: CampaignState): Markup {
  return html`
    <section class="panel"><header><h2 class="eyebrow">Battle log</h2></header>
      ${
        log.length
          ? html`<ul class="battle-log">${log.slice(0, LINES).map(({ r, text }) => html`<li><small>R${r}</small> ${text}</li>`)}</ul>`
          : empty(
              "Actions you take here are logged and saved to the journal when the encounter ends.",
            )
      }
    </section>`;
}

/**
 * The remove button carries the preset's name, not its position, as the key for the click.
 */
function presets({ enemyPresets }: CampaignState): Markup {
  return html`
    <section class="panel presets"><header><h2 class="eyebrow">Foe presets <small>reusable stat lines</small></h2></header>
      <ul class="list">${enemyPresets.map(
        ({ name, hp, ac, attack }) => html`
          <li class="preset"><span><b>${name}</b> <small>HP ${hp} · AC ${ac} · ${attack}</small></span>
            <button type="button" class="btn ghost icon-only" data-act="rmPreset" data-name="${name}" title="Remove ${name}">${icon("x")}</button></li>`,
      )}</ul>
    </section>`;
}

/**
 * Guests get their own wording, since they have neither the fight buttons nor the turn order in
 * hand.
 */
function about({ combat }: CampaignState): string {
  if (guestLock()) {
    return combat.active
      ? "What you do here is your move in the story. The host and the Game Master keep the order."
      : "The host and the Game Master begin a fight.";
  }
  return combat.active
    ? "Encounter in progress — work down the order, apply damage, hit Next turn."
    : "Set up the encounter: add foes, roll initiative, begin.";
}

function render(_root: HTMLElement, state: CampaignState): Markup {
  const { active } = state.combat;
  const moment = momentOf(state);
  // The fight bar and the presets are left out for guests, while the order, deeds, battle table
  // and log are drawn for everyone.
  return html`
    <header class="page-head combat-head ${active && "fighting-now"}"><h1>Combat</h1><p>${about(state)}</p>
      ${
        !guestLock() &&
        html`<div class="fight-bar">${buttons(state).map(
          ({ act, label, at, look }) =>
            html`<button type="button" class="btn ${at === moment ? "primary" : look}" data-act="${act}">${label}</button>`,
        )}</div>`
      }</header>
    <div class="combat ${state.character.hp.cur <= 0 && "hero-down"}">
      <div class="combat-left">${initiativeOrder(state, moment)}${!guestLock() && presets(state)}</div>
      <div class="combat-right">${deeds(state, moment)}${battleTable.panel(state)}${battleLog(state)}</div>
    </div>`;
}

view({
  ...PLACES.combat,
  render,
  // The battle table gets the root element through this hook, apart from the markup that its panel
  // supplies to render.
  drawn: (root, state) => battleTable.drawn(root, state),
  clicks: combatClicks,
});
