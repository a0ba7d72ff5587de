/*
 * Lists what the hero holds, a card for each item with the buttons for its attack. `wielding`
 * pairs each held item with what `attackFor` finds for it, and `rolls` draws the Hit and Damage
 * buttons where there is an attack. A weapon without one gets a warning instead, and a shield gets
 * neither. The buttons carry the item's id, not the attack.
 */
import { html, type Markup } from "../../basics/markup";
import { signed } from "../../campaign/figures/skills";
import type { Attack, CampaignState } from "../../campaign/record";
import { tag } from "../../kit/pieces";
import { actionButton, dieShape, rarityClass } from "../../kit/shared";
import { attackFor } from "../../rules/gear/attack-rows";
import { classify } from "../../rules/gear/classify";
import { isTwoHanded } from "../../rules/gear/equip";
import { strikeOf } from "../attack/strike";
import { type ItemRow, picture } from "../gear/item-row";
import { worn } from "./worn";

/**
 * The order is that of the cards, and it decides which attack comes first and gets the ember look.
 */
const HELD = ["mainHand", "offHand", "ranged"] as const;

/** Both rolls of an attack; the first weapon's "Hit" is what a fight asks for. */
function rolls(state: CampaignState, id: string, attack: Attack, isFirst: boolean): Markup {
  const { options, issue } = strikeOf(state, attack);
  const { bonus, damage, type } = attack;
  // An issue replaces the whole explanation. Otherwise the roll and its reason are joined by a
  // dot, and a missing reason leaves no dot behind.
  const why = issue || [`Rolls ${options.expr}`, options.why].filter(Boolean).join(" · ");
  return html`
    <div class="wielded-rolls">
      ${actionButton({
        label: `Hit ${signed(bonus)}`,
        name: `Hit ${signed(bonus)} with ${attack.name}. ${why}`,
        press: html`data-act="gearHit" data-id="${id}"`,
        ...(isFirst && { look: "ember" }),
      })}
      ${actionButton({
        label: html`${dieShape(damage)}${`${damage} ${type}`.trim()}`,
        press: html`data-act="gearDamage" data-id="${id}"`,
      })}
    </div>`;
}

/** A shield strikes nobody, and lacks nothing. */
const isWeapon = ({ item }: ItemRow): boolean => classify(item).kind === "weapon";

/** What the hero has in hand, with its attacks. */
export function wielding(state: CampaignState): Markup {
  // An empty slot becomes an empty list, which `flatMap` drops, so no card is drawn for it.
  const held = HELD.flatMap((slot) => worn(state, slot) ?? []);
  const rows = held.map((row) => ({ row, attack: attackFor(state, row.item) }));
  // The pair itself is kept, since `card` compares by identity. With a shield in the off hand and
  // a bow as the only attack, the bow is first.
  const first = rows.find(({ attack }) => attack);
  const card = (one: (typeof rows)[number]): Markup => {
    const { row, attack } = one;
    const { item, rarity } = row;
    return html`
      <li class="${rarityClass(rarity)}">
        ${picture(row)}
        <div class="gear-words"><b>${item.name}</b> ${isTwoHanded(item) && tag("Two-handed", "muted")}
          ${item.props && html`<small>${item.props}</small>`}
          ${!attack && isWeapon(row) && html`<small class="warn">No attack set up for this weapon yet — add one under Sheet → Attacks.</small>`}</div>
        ${attack && rolls(state, item.id, attack, one === first)}
      </li>`;
  };
  return html`
    <section class="panel gear-held"><h2 class="eyebrow">Wielding</h2>
      ${
        rows.length
          ? html`<ul class="gear-list">${rows.map(card)}</ul>`
          : html`<p class="muted">Empty-handed. Click Main hand to draw a weapon.</p>`
      }
    </section>`;
}
