/*
 * Shows the goods that sellers own as a table and lets the player add, change or remove a line
 * through a form. Lines have no id: the table passes a line's position to editStock, which copies
 * the line as it stood. From then on the line is found by comparing it with that copy, because the
 * list may change while the form is open. Saving writes only the fields the player changed.
 */
import { html, type Markup } from "../../basics/markup";
import { Refusal } from "../../basics/refusal";
import { commit } from "../../campaign/live/commit";
import { get } from "../../campaign/live/open";
import type { CampaignState, SellerStock } from "../../campaign/record";
import { form } from "../../kit/forms";
import { icon } from "../../kit/icons";
import { empty, gp, qty, t } from "../../kit/pieces";

export function stockPanel({ story }: CampaignState): Markup {
  return html`
    <section class="panel stock">
      <h2 class="eyebrow">Seller stock <small>seller-owned — not your inventory</small>
        <button type="button" class="btn ghost small" data-act="stock" title="New stock line" aria-label="New stock line">${icon("plus")}</button>
      </h2>
      ${story.sellerStock.length ? table(story.sellerStock) : empty("Nobody’s goods are listed yet.")}
    </section>`;
}

/**
 * map hands each line its position as well, and line() writes that into data-index. The lines must
 * therefore come in the order of story.sellerStock, neither sorted nor filtered.
 */
const table = (lines: readonly SellerStock[]): Markup => html`
  <div class="table-wrap"><table>
    <thead><tr><th>Seller</th><th>Item</th><th>Qty</th><th>Price</th><th>Notes</th></tr></thead>
    <tbody>${lines.map(line)}</tbody>
  </table></div>`;

function line(
  { seller, item, qty: count, price, unit, notes }: SellerStock,
  index: number,
): Markup {
  // Only null means that no quantity is known; a 0 still goes through qty. An unknown quantity
  // with the unit "item" shows just "item".
  const amount = [count === null ? "" : qty(count), unit].filter(Boolean).join(" ");
  return html`
    <tr><td>${seller}</td>
      <td><button type="button" data-act="stock" data-index="${index}"><b>${item}</b></button></td>
      <td>${amount}</td><td>${gp(price ?? 0)}</td><td>${t(notes)}</td></tr>`;
}

/**
 * Comparing as JSON depends on the order of the keys, which a structured clone keeps.
 */
const sameLine = (one: SellerStock, other: SellerStock): boolean =>
  JSON.stringify(one) === JSON.stringify(other);

/** The line that was opened: a purchase may have changed its figures since. */
function lineIn({ story }: CampaignState, opened: SellerStock): SellerStock {
  const { sellerStock: lines } = story;
  // The exact match comes first because a seller may have two lines of the same item, say Rope at
  // 3 and Rope at 5. Item and seller alone would find the first of them.
  const found =
    lines.find((one) => sameLine(one, opened)) ??
    lines.find(({ item, seller }) => item === opened.item && seller === opened.seller);
  if (!found) throw new Refusal("This stock line is no longer there.");
  return found;
}

/** Edits the goods of a trader; without an index, a new line. */
export function editStock(index?: number): void {
  const { sellerStock: lines } = get().story;
  const known = index === undefined ? undefined : lines[index];
  if (index !== undefined && !known) return;
  // The copy keeps the values the form started from. A reference to the live line would change
  // along with it, and onSave couldn't tell the player's edits from others.
  const opened = known && structuredClone(known);
  form({
    title: opened ? `Edit ${opened.item}` : "New stock line",
    value: opened ?? { unit: "item" },
    fields: [
      {
        key: "seller",
        label: "Seller",
        required: true,
        options: [...new Set(lines.map(({ seller }) => seller))],
      },
      { key: "item", label: "Item", required: true },
      { key: "qty", label: "Quantity", type: "number" },
      { key: "price", label: "Price each (gp)", type: "number", step: 0.01 },
      { key: "unit", label: "Unit" },
      { key: "notes", label: "Notes", full: true },
    ],
    onSave({ seller, item, qty: count, price, unit, notes }) {
      const edited = { seller, item, qty: count, price, unit, notes } as SellerStock;
      if (!opened) {
        commit("Seller stock updated", ({ story }) => void story.sellerStock.push(edited));
        return;
      }
      // A purchase may have lowered the quantity while the form was open.
      const changes = Object.entries(edited).filter(
        ([key, value]) => value !== opened[key as keyof SellerStock],
      );
      // The result isn't used: a line that is gone throws the Refusal here, before a commit is
      // begun.
      lineIn(get(), opened);
      // The line is looked up again in the state being changed. If the quantity went from null to
      // 3 and the player set only the price to 0.5, just the price is assigned and the 3 stays.
      commit("Seller stock updated", (state) => {
        Object.assign(lineIn(state, opened), Object.fromEntries(changes));
      });
    },
    ...(opened && {
      onDelete: () => {
        commit("Stock line removed", (state) => {
          const { sellerStock: now } = state.story;
          // lineIn returns the element of this very array, so indexOf finds it by identity,
          // wherever it has moved to.
          now.splice(now.indexOf(lineIn(state, opened)), 1);
        });
      },
    }),
  });
}
