/*
 * Draws the rows over the story: in a fight those who take turns, with the one acting in front,
 * else the party, or false when there is none. Heroes and foes are brought into one row shape by
 * fighter, whose press asks for the hero's sheet or, for a foe, the sheet of what is known.
 */
import { html, type Markup } from "../../../basics/markup";
import { num } from "../../../basics/numbers";
import type { CampaignState, Combatant } from "../../../campaign/record";
import { type HeroRow, heroRows } from "../../../kit/shared";
import { heroOf } from "../../../master/combatant";
import { acting, order } from "../../../rules/combat/order";
import { takesTurns } from "../../../rules/combat/turns";
import { on } from "../../../rules/heroes/model";
import { glanceOf, glances } from "../../party/glance";

const FOE = "#b5483c";

const opensHero = (id: string): Markup => html`data-act="heroSheet" data-id="${id}"`;

function fighter(state: CampaignState, one: Combatant, isActing: boolean): HeroRow {
  const turn = { state: isActing ? "playing" : "waiting" } as const;
  const entry = heroOf(state, one);
  // The turn is spread last so that its state wins over one that the glance may bring.
  if (entry) return { hero: { ...glanceOf(entry), ...turn }, press: opensHero(entry.id) };
  const { id, name, ac, conditions } = one;
  const life = { hp: num(one.hp), maxHp: num(one.maxHp) };
  // Neutral values for what a hero's row needs and a combatant without a hero doesn't have.
  const nobodys = { player: "", kin: "", place: "", isGuided: true, inspiration: false };
  return {
    hero: { id, name, ac, conditions, color: FOE, ...life, ...nobodys, ...turn },
    press: html`data-act="knownSheet"`,
    isFoe: true,
  };
}

/** Who still takes turns, from the one acting on. */
function fighters(state: CampaignState): HeroRow[] {
  const { combat } = state;
  const current = acting(combat);
  const all = order(combat.list);
  const at = current ? all.indexOf(current) : 0;
  // With A, B, C, D and C acting, the place is 2 and the row reads C, D, A, B. The one acting
  // stays even when takesTurns says no. It has to be an object of this list, since a place of -1
  // would move the last one to the front.
  return [...all.slice(at), ...all.slice(0, at)]
    .filter((one) => one === current || takesTurns(state, one))
    .map((one) => fighter(state, one, one === current));
}

/** Over the story of a phone: the party, in a fight the order of battle. */
export function strip(state: CampaignState): Markup | false {
  const { active, list } = state.combat;
  if (active && list.length) {
    return html`<section class="story-party" aria-label="The order of battle">${heroRows(fighters(state))}</section>`;
  }
  // A fight with an empty list ends up here too and shows the party.
  if (!on(state)) return false;
  const rows = glances(state).map((hero) => ({ hero, press: opensHero(hero.id) }));
  return html`<section class="story-party" aria-label="The party">${heroRows(rows)}</section>`;
}
