/*
 * Draws the inventory screen and ties its buttons and fields to what they do. `render` puts the
 * summary, the filters and the item list together from the state and figures it is given. Clicks
 * either open a form or dialog, or change the screen's own choices in `memory` through `redraw`,
 * which then asks for a new drawing.
 */
import { html, type Markup } from "../../basics/markup";
import type { Figures } from "../../campaign/figures/derive";
import type { CampaignState } from "../../campaign/record";
import type { ClickTable, FieldTable } from "../../kit/delegate";
import { icon } from "../../kit/icons";
import { PLACES } from "../../kit/places";
import { view } from "../../kit/views";
import { TW } from "../../tw";
import { showAll } from "../gear/long-list";
import { itemEvent, newItem } from "../play/items";
import { chest } from "./chest";
import { filters } from "./filters";
import { showItem } from "./item-dialog";
import { memory } from "./memory";
import { summary } from "./summary";

function render(_root: HTMLElement, state: CampaignState, figures: Figures): Markup {
  return html`
    <header class="page-head bag-head"><h1>Inventory & materials</h1>
      <p>Quantities are totals of every logged event, so they can't drift. Use <b>Record change</b> for anything gained, used, sold or crafted.</p>
      <button type="button" class="btn" data-act="bagNew">${icon("plus")}New item</button>
      <button type="button" class="btn ember" data-act="bagChange">${icon("bag")}Record change</button></header>
    ${summary(state, figures)}
    <div class="bag">${filters(figures)}${chest(state)}</div>`;
}

/**
 * Merges only the fields it is given, so the other choices stay. While `TW.render` isn't set, the
 * change is kept but nothing is drawn.
 */
const redraw = (change: Partial<typeof memory>): void => {
  Object.assign(memory, change);
  TW.render?.();
};

const clicks: ClickTable = {
  bagNew: () => newItem(),
  bagChange: () => itemEvent(),
  // Both only open the form: the number must not move before it is recorded.
  bagUse: ({ id }) => itemEvent(id, { qty: -1, reason: "Consumed" }),
  bagAdd: ({ id }) => itemEvent(id, { qty: 1, reason: "Purchased" }),
  listAll: showAll,
  bagItem: ({ id = "" }) => showItem(id),
  bagFilter: ({ key = "", value }) => redraw({ [key]: value }),
  bagFilters: () => redraw({ filters: !memory.filters }),
  // The log is filtered by `logQ` and not by `q`, so its drawer still obeys while `q` holds text.
  bagDrawer: ({ key = "", open }) => {
    // What a search opened isn't the player's choice.
    if (!memory.q.trim() || key === "log") {
      // `open` is the drawer's state as text: "true" closes it, anything else opens it. The other
      // drawers are copied along, as `redraw` replaces the whole record.
      redraw({ open: { ...memory.open, [key]: open !== "true" } });
    }
  },
};

const typing: FieldTable = {
  q: (value) => redraw({ q: String(value) }),
  logQ: (value) => redraw({ logQ: String(value) }),
};

const done: FieldTable = {
  depleted: (value) => redraw({ depleted: value === true }),
};

view({
  ...PLACES.inventory,
  render,
  clicks,
  typing,
  done,
});
