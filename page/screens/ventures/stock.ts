/*
 * Draws the stock tab: three buttons that open the stock forms, then a table of the goods or a
 * hint when there are none. Quantities come from onHand and the last change from the stock log,
 * both joined to the goods by their id.
 */
import { html, type Markup } from "../../basics/markup";
import { num, round } from "../../basics/numbers";
import type { CampaignState, Venture, VentureStockRow } from "../../campaign/record";
import { empty, gp, qty } from "../../kit/pieces";
import { onHand } from "../../rules/economy/ventures/logs";

/**
 * A row of 2 bought on Day 4 reads "Day 4: +2 Bought"; goods without a logged change get an empty
 * cell.
 */
const lastChange = (row: VentureStockRow | undefined): string =>
  row ? `Day ${row.day}: ${row.qty > 0 ? "+" : ""}${qty(row.qty)} ${row.reason}` : "";

/**
 * A Map keeps the last pair given for a key, so the log has to run from oldest to newest for the
 * last change to be right. A value of 0 shows as a dash, both for each and in total.
 */
function table(venture: Venture): Markup {
  const have = onHand(venture);
  // The newest row of each of the goods, all in one walk.
  const last = new Map(venture.stockLog.map((row) => [row.stockId, row]));
  return html`
    <div class="table-wrap"><table class="stock-table">
      <thead><tr><th>Item</th><th class="num">On hand</th><th>Unit</th><th class="num">Value each</th><th class="num">Total</th><th>Last change</th></tr></thead>
      <tbody>${venture.stock.map(({ id, name, unit, value }) => {
        const there = have[id] ?? 0;
        return html`
          <tr data-act="stock" data-id="${id}"><td><b>${name}</b> <small>${id}</small></td><td class="num">${qty(there)}</td><td>${unit}</td>
            <td class="num">${num(value) ? gp(value) : "—"}</td><td class="num">${num(value) ? gp(round(there * value)) : "—"}</td>
            <td class="muted">${lastChange(last.get(id))}</td></tr>`;
      })}</tbody></table></div>`;
}

/** What a venture has in store, apart from the heroes' own bags. */
export function stock(_state: CampaignState, venture: Venture): Markup {
  const none = empty(
    'No stock yet. Add goods with "Stock change" or move them from your inventory.',
  );
  // The button and the table rows share the act "stock": the button sends no id and opens an empty
  // form, while a row sends its own and opens the form for those goods.
  return html`
    <div class="row venture-tools"><button type="button" class="btn" data-act="stock">Stock change</button>
      <button type="button" class="btn ghost" data-act="toV">Move from my inventory</button>
      <button type="button" class="btn ghost" data-act="fromV">Take to my inventory</button></div>
    ${venture.stock.length ? table(venture) : none}`;
}
