import { html, type Markup } from "../../basics/markup";
import type { CampaignState } from "../../campaign/record";
import { empty, qty } from "../../kit/pieces";
import { row } from "../../kit/rows";
import { type Drawer, drawers, drawing } from "../../kit/shared";
import { type ItemRow, itemRows } from "../gear/item-row";
import { beginning } from "../gear/long-list";
import { groupOf, SHOWN } from "./groups";
import { itemLine } from "./item-line";
import { carriedWeight } from "./load";
import { logDrawer } from "./log";
import { ALL, memory } from "./memory";

/** The rows that pass every filter. More was used than there was? That row always shows. */
function found(state: CampaignState): ItemRow[] {
  const { cat, loc, depleted } = memory;
  const wanted = memory.q.trim().toLowerCase();
  return itemRows(state).filter(({ item }) => {
    const { id, name, props, source, category, location, onHand } = item;
    if (onHand === 0 && !depleted) return false;
    if (cat !== ALL && category !== cat) return false;
    if (loc !== ALL && location !== loc) return false;
    return !wanted || `${id} ${name} ${props} ${source}`.toLowerCase().includes(wanted);
  });
}

const PEEK = 4;

function drawerOf(group: (typeof SHOWN)[number], rows: readonly ItemRow[]): Drawer {
  const { key, label } = group;
  const items = rows.map(({ item }) => item);
  const weight = carriedWeight(items);
  const names = items.slice(0, PEEK).map(({ name }) => name);
  const isOwed = items.some(({ onHand }) => onHand < 0);
  const isOpen = !!memory.q.trim() || isOwed || !!memory.open[key];
  const { shown, more } = beginning(key, rows);
  return {
    key: `inv-${key}`,
    title: label,
    count: rows.length,
    picture: drawing(group.drawing),
    peek: names.join(", ") + (items.length > PEEK ? "…" : ""),
    figure:
      weight !== 0 &&
      html`<span title="Carried and equipped weight in this group">${qty(weight)} lb carried</span>`,
    isOpen,
    press: html`data-act="bagDrawer" data-key="${key}" data-open="${String(isOpen)}"`,
    // A closed drawer costs nothing, however full it is.
    body: isOpen && [
      // As one row around all others: a drawer in which nothing changed is left alone as a whole.
      row(`drawer-${key}`, html`<ul class="bag-items">${shown.map(itemLine)}</ul>`),
      more,
    ],
  };
}

const TITLES = html`
  <div class="bag-titles" aria-hidden="true"><span>Item</span><span>Stats</span><span>Category</span><span>Location</span><span>Value</span><span>Weight</span><span>On hand</span></div>`;

/** Everything that the hero holds, in drawers; the log of every change lies in the last one. */
export function chest(state: CampaignState): Markup {
  const byGroup = new Map<string, ItemRow[]>(SHOWN.map(({ key }) => [key, []]));
  for (const one of found(state)) byGroup.get(groupOf(one.item))!.push(one);
  const groups = SHOWN.flatMap((group) => {
    const rows = byGroup.get(group.key)!;
    return rows.length ? [drawerOf(group, rows)] : [];
  });
  return html`
    <div class="bag-chest">
      ${groups.length ? [TITLES, drawers(groups)] : empty("Nothing matches. Try clearing the filters.")}
      ${drawers([logDrawer(state)])}
    </div>`;
}
