/*
 * Draws the resources of the holdings as dials, with gold as the last one, and handles their
 * clicks. A resource dial carries its position in the list, which the click turns back into a row
 * to edit. Gold has no row there: its figure comes from the campaign figures, and its click opens
 * the moving of coin instead.
 */
import { html, type Markup } from "../../basics/markup";
import { num } from "../../basics/numbers";
import type { Figures } from "../../campaign/figures/derive";
import { commit } from "../../campaign/live/commit";
import { get } from "../../campaign/live/open";
import type { Holdings, Resource } from "../../campaign/record";
import type { ClickTable } from "../../kit/delegate";
import { editRow, rowByName } from "../../kit/edit-row";
import { form } from "../../kit/forms";
import { icon } from "../../kit/icons";
import { gp, qty } from "../../kit/pieces";
import { type Dial, dials } from "../../kit/shared";
import { newResource } from "../../rules/economy/holdings/editing";
import { changePerDay, type HoldingsInfo } from "../../rules/economy/holdings/figures";
import { moveGold } from "../play/money";

function change(perDay: number): Markup {
  if (!perDay) return html`steady`;
  // A loss gets no sign here, because the negative number brings its own minus.
  const [sign, tone] = perDay > 0 ? ["+", "good"] : ["", "bad"];
  return html`<span class="${tone}">${sign}${qty(perDay)} per day</span>`;
}

export function stores(holdings: Holdings, info: HoldingsInfo, { gold }: Figures): Markup {
  // The position must be that in the full resource list, since the click looks the row up by it.
  // Filtering or sorting before this step would open the wrong resource.
  const resource = ({ key, name, qty: amount, unit }: Resource, at: number): Dial => ({
    label: name,
    figure: qty(amount),
    unit,
    note: change(changePerDay(info, key)),
    press: html`data-act="resource" data-i="${at}"`,
  });
  const coin: Dial = {
    label: "Gold",
    figure: html`<span class="money">${gp(gold)}</span>`,
    note: `+${qty(info.prod.gold ?? 0)} income · −${qty(info.upkeep)} upkeep`,
    // Works are paid with what is stored, and a new hero carries everything.
    press: html`data-act="coin"`,
  };
  return html`
    <section class="stores"><h2 class="eyebrow">Resources<button type="button" class="btn ghost icon-only" data-act="addResource" title="Add resource">${icon("plus")}</button></h2>
      ${dials([...holdings.resources.map(resource), coin])}
    </section>`;
}

const FIELDS = [
  { key: "name", label: "Name", required: true },
  { key: "qty", label: "Amount", type: "number", default: 0 },
  { key: "unit", label: "Unit", default: "loads" },
] as const;

function add(): void {
  form({
    title: "New resource",
    fields: FIELDS,
    onSave(values) {
      // Made before the commit because the title of the step needs its name and amount.
      const resource = newResource(values);
      commit(
        `${resource.name}: ${resource.qty}`,
        ({ holdings }) => void holdings?.resources.push(resource),
      );
    },
  });
}

function edit(at: number): void {
  const find = rowByName(({ holdings }) => holdings?.resources ?? [], at);
  const opened = find(get());
  // Nothing stands at that position any more, so no form opens.
  if (!opened) return;
  const { name, qty: amount } = opened;
  editRow(find, {
    title: `Adjust ${name}`,
    // Falls back to the opened values for whatever is missing from the change: if only the amount
    // of Wood becomes 12, the step reads "Wood: 12".
    step: (changed) => `${changed.name ?? name}: ${num(changed.qty ?? amount)}`,
    fields: FIELDS,
    // The amount is kept apart from the texts so that it is stored as a number. Comparing with
    // undefined lets an amount of 0 through.
    write(resource, { qty: given, ...texts }) {
      Object.assign(resource, texts);
      if (given !== undefined) resource.qty = num(given);
    },
    remove: {
      step: `Removed ${name}`,
      run({ holdings }, resource) {
        const { resources } = holdings!;
        // indexOf compares by identity, so the resource must be the very object from this list,
        // not a copy.
        resources.splice(resources.indexOf(resource), 1);
      },
    },
  });
}

export const storeClicks: ClickTable = {
  addResource: add,
  coin: () => moveGold(),
  resource: ({ i }) => edit(Number(i)),
};
