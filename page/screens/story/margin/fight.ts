/*
 * Draws the order of battle as a card with the round and a line for each combatant, or gives false
 * when no fight is on or nobody is in it. The one acting is picked once and compared by identity
 * while the lines are drawn, so order has to hand back the same objects that acting chooses from.
 */
import { html, type Markup } from "../../../basics/markup";
import { num } from "../../../basics/numbers";
import type { CampaignState, Combatant } from "../../../campaign/record";
import { type Points, points, pointsBar, unseen } from "../../../kit/shared";
import { heroOf } from "../../../master/combatant";
import { acting, order } from "../../../rules/combat/order";

function row(state: CampaignState, one: Combatant, isActing: boolean): Markup {
  const hero = heroOf(state, one);
  // Hit points of a hero come from the character in its view; the combatant's own hp and maxHp
  // count only when no hero is found.
  const { cur, max } = hero?.view.character.hp ?? { cur: one.hp, max: one.maxHp };
  const life: Points = { hp: num(cur), maxHp: num(max) };
  // Entries that don't apply are false and drop out before joining: an acting hero at 0 hit points
  // gets "ally acting down".
  const look = [hero ? "ally" : "foe", isActing && "acting", life.hp <= 0 && "down"];
  return html`
    <li class="${look.filter(Boolean).join(" ")}"${isActing && html` aria-current="true"`}>
      <small>${unseen("Initiative")}${one.init ?? "—"}</small><b>${one.name}</b>${points(life)}${pointsBar(life)}
    </li>`;
}

/** The order of battle, while there is one. */
export function fight(state: CampaignState): Markup | false {
  const { combat } = state;
  if (!combat.active || !combat.list.length) return false;
  const current = acting(combat);
  return html`
    <section class="fight-card">
      <header>
        <h2>Combat <small>· round ${combat.round}</small></h2>
        <button type="button" class="btn small ghost" data-goto="combat">Open Combat</button>
      </header>
      <ol>${order(combat.list).map((one) => row(state, one, one === current))}</ol>
    </section>`;
}
