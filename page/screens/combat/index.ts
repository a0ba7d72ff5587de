import { html, type Markup } from "../../basics/markup";
import { isDefeated, isFoe } from "../../campaign/figures/combatants";
import type { CampaignState } from "../../campaign/record";
import { icon } from "../../kit/icons";
import { empty } from "../../kit/pieces";
import { view } from "../../kit/views";
import { parseAtk } from "../../rules/combat/foes";
import { rowOf } from "../../rules/combat/heroes";
import { acting } from "../../rules/combat/order";
import { eligible, list } from "../../rules/party/list";
import { on } from "../../rules/party/model";
import { TW } from "../../tw";
import { deeds } from "./deeds";
import "./receipts";
import { initiativeOrder } from "./rows";
import { combatClicks } from "./steps";

const LINES = 14;

interface Button {
  act: string;
  label: Markup | string;
  look: string;
}

/** One button is what the moment asks for. */
function buttons(state: CampaignState): Button[] {
  const { combat } = state;
  if (combat.active) {
    const current = acting(combat);
    // On the hero's own turn it would invite a beginner to skip it; a foe has its own button.
    const isIdle = !current?.pc && !(current && isFoe(current) && parseAtk(current.attack));
    const foes = combat.list.filter(isFoe);
    // The experience comes with the end, which nobody looks for in a plain row of buttons.
    const isWon = foes.length > 0 && foes.every(isDefeated);
    return [
      { act: "prev", label: "Prev", look: "ghost" },
      {
        act: "next",
        label: html`Next turn${icon("next")}`,
        look: isIdle && !isWon ? "primary" : "",
      },
      { act: "end", label: "End encounter", look: isWon ? "primary" : "ghost" },
    ];
  }
  const hasFoes = combat.list.some(isFoe);
  const missing = on(state) && list(state).some((one) => eligible(one) && !rowOf(combat, one));
  return [
    ...(missing ? [{ act: "addParty", label: "Add the party", look: "ghost" }] : []),
    { act: "add", label: html`${icon("plus")}Add foes`, look: hasFoes ? "" : "primary" },
    { act: "rollAll", label: "Roll initiative", look: "ghost" },
    { act: "begin", label: html`${icon("swords")}Begin combat`, look: hasFoes ? "primary" : "" },
  ];
}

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

function render(_root: HTMLElement, state: CampaignState): Markup {
  const { active } = state.combat;
  const about = active
    ? "Encounter in progress — work down the order, apply damage, hit Next turn."
    : "Set up the encounter: add foes, roll initiative, begin.";
  return html`
    <header class="page-head combat-head ${active && "fighting-now"}"><h1>Combat</h1><p>${about}</p>
      <div class="fight-bar">${buttons(state).map(
        ({ act, label, look }) =>
          html`<button type="button" class="btn ${look}" data-act="${act}">${label}</button>`,
      )}</div></header>
    <div class="combat ${state.character.hp.cur <= 0 && "hero-down"}">
      <div class="combat-left">${initiativeOrder(state)}${presets(state)}</div>
      <div class="combat-right">${deeds(state)}${TW.battleTable?.panel(state)}${battleLog(state)}</div>
    </div>`;
}

view({
  id: "combat",
  module: "combat",
  label: "Combat",
  icon: "swords",
  order: 3,
  render,
  drawn: (root, state) => TW.battleTable?.drawn(root, state),
  clicks: combatClicks,
});
