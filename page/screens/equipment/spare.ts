/*
 * Lists the gear that is with the hero, not in use and wearable, each piece as a button that
 * equips it. The filtered rows are kept through remembered, while the long-list helper decides how
 * many are shown at first. The goal named on each button follows the same suggest and sure rules
 * that quickEquip applies at the click.
 */
import { html, type Markup } from "../../basics/markup";
import { remembered } from "../../campaign/live/open";
import type { CampaignState } from "../../campaign/record";
import { row } from "../../kit/rows";
import { RARITIES, rarityClass } from "../../kit/shared";
import { withYou } from "../../rules/actions/with-you";
import { suggest, sure } from "../../rules/gear/placing";
import { slot } from "../../rules/gear/slots";
import { amount, described, type ItemRow, itemRows, picture } from "../gear/item-row";
import { beginning } from "../gear/long-list";

/** Its own words say that it works when it is worn. */
const WEARABLE = /attun|while.*?(?:wear|worn|carry)|when (?:worn|equipped)|\bworn\b|equip/i;

/**
 * One sign is enough: a suggested slot, an open question about the slot, or telling words in the
 * description.
 */
const isWearable = ({ item }: ItemRow): boolean =>
  !!suggest(item) || !!item.askSlot || WEARABLE.test(item.props);

/** What lies in the bag and could be worn or held. */
const spareRows = (state: CampaignState): readonly ItemRow[] =>
  remembered(state, "spare gear", () => {
    // Ids from all slots go in a Set, so an item that fills more than one slot is still checked
    // once.
    const used = new Set(Object.values(state.character.equipped));
    return itemRows(state).filter(
      (one) =>
        one.item.onHand > 0 && !used.has(one.item.id) && withYou(one.item) && isWearable(one),
    );
  });

function line(one: ItemRow): Markup {
  const { item, rarity } = one;
  // Unless the rules are sure and the slot has a label, the button says that the player chooses.
  const place = sure(item) && slot(suggest(item))?.label;
  return row(
    `spare-${item.id}`,
    html`
      <button type="button" class="gear-line ${rarityClass(rarity)}" data-act="gearWear" data-id="${item.id}" title="${described(item)}">
        ${picture(one)}<span class="gear-words"><b>${item.name}</b><small>${amount(item)} · ${item.location}</small></span>
        <span class="gear-goal">Equip → ${place || "you choose the slot"}</span></button>`,
  );
}

export function spare(state: CampaignState): Markup {
  const rows = spareRows(state);
  const { shown, more } = beginning("spare", rows);
  // Drops the last rarity and skips the first, as the sentence below already names common. A list
  // of a, b, c, d would leave b and c.
  const [, ...rare] = RARITIES.slice(0, -1);
  const words = rare.map((one) => html`, <span class="rarity ${rarityClass(one)}">${one}</span>`);
  return html`
    <section class="panel gear-spare">
      <h2 class="eyebrow">Gear you could equip <small>(${rows.length})</small></h2>
      ${rows.length ? [row("spare-gear", html`<div class="gear-lines">${shown.map(line)}</div>`), more] : html`<p class="muted">No other wearable gear right now.</p>`}
      <p class="faint">Everything else you own is on the <a href="#/inventory" data-goto="inventory">Inventory</a> screen. Frame colours show rarity: common${words}.</p>
    </section>`;
}
