/*
 * Shows the workshop's assets, recipes and rules, and opens the forms that change the first two.
 * The drawing functions read the campaign state and mark cards, rows and buttons with data-act;
 * editAsset and editRecipe answer those acts. Both hand their fields and wording to one shared
 * edit, which changes an existing record when it has an id and adds a new one when it has none.
 * New records enter the state only inside commit.
 */
import { html, type Markup } from "../../basics/markup";
import { num } from "../../basics/numbers";
import { nextRecordId } from "../../campaign/figures/ids";
import { commit } from "../../campaign/live/commit";
import type { CampaignState } from "../../campaign/record";
import { editRow } from "../../kit/edit-row";
import type { FormField } from "../../kit/fields";
import { form } from "../../kit/forms";
import { icon } from "../../kit/icons";
import { gp, t, tag } from "../../kit/pieces";
import { remove } from "../../rules/update/records";

/* What the workshop owns and knows: its assets, its recipes, its rules. */

const add = (act: string): Markup =>
  html`<button type="button" class="btn small" data-act="${act}">${icon("plus")}Add</button>`;

/**
 * The cards and the Add button share one act; only the cards carry an id, and its absence means a
 * new asset. A cost of 0 is left out.
 */
export function assets({ forge }: CampaignState): Markup {
  return html`
    <div class="cards">${forge.map(
      ({ id, name, status, effect, type, quality, cost }) => html`
        <button type="button" class="press-plate asset" data-act="editAsset" data-id="${id}"><span class="asset-head"><b>${name}</b>${tag(status)}</span>
          ${effect && html`<span>${t(effect)}</span>`}
          <small>${id} ${type && tag(type, "muted")} ${quality} ${num(cost) !== 0 && gp(cost)}</small></button>`,
    )}</div>${add("editAsset")}`;
}

/**
 * The price is tested against null and undefined by name, so that a recipe sold for 0 still shows
 * its price; a plain truth test would take 0 for no price.
 */
export function recipeBook({ recipes, supplies }: CampaignState): Markup {
  return html`
    <div class="table-wrap"><table>
      <thead><tr><th>ID</th><th>Recipe</th><th class="num">Iron</th><th class="num">Coal</th><th class="num">Handles</th><th class="num">Hours</th><th class="num">Price</th><th class="num">XP</th><th>Notes</th></tr></thead>
      <tbody>${recipes.map(
        ({ id, name, iron, charcoal, handles, hours, price, xp, notes }) => html`
          <tr data-act="editRecipe" data-id="${id}"><td class="faint">${id}</td><td><b>${name}</b></td><td class="num">${iron}</td><td class="num">${charcoal}</td><td class="num">${handles}</td>
            <td class="num">${hours}</td><td class="num">${price !== null && price !== undefined && gp(price)}</td><td class="num">${xp}</td><td>${t(notes)}</td></tr>`,
      )}</tbody></table></div>
    ${supplies.length > 0 && html`<p class="muted">${supplies.map(({ name, price, unit }) => `${name} ${price} gp/${unit}`).join(" · ")}</p>`}
    ${add("editRecipe")}`;
}

/**
 * A repair's XP is shown even when it is 0, and left out only when it is undefined. The heading
 * for repairs goes when there are none.
 */
export function craftRules({ craftRules: rules, repairs }: CampaignState): Markup {
  return html`
    ${rules.map((rule) => html`<p>${t(rule)}</p>`)}
    ${
      repairs.length > 0 &&
      html`<h3>Repairs</h3><ul class="list">${repairs.map(
        ({ name, hoursMin, hoursMax, priceMin, priceMax, xp }) =>
          html`<li><b>${name}</b><span class="muted">${hoursMin}–${hoursMax} hr · ${priceMin}–${priceMax} gp${xp !== undefined && ` · ${xp} XP`}</span></li>`,
      )}</ul>`
    }`;
}

/**
 * The keys become the record's own field names, as a saved form is spread into the row. satisfies
 * checks the shape while as const keeps the exact keys and options in the type.
 */
const ASSET_FIELDS = [
  { key: "name", label: "Asset / worker", required: true },
  { key: "type", label: "Type", options: ["Building", "Equipment", "Upgrade", "Worker"] },
  {
    key: "status",
    label: "Status",
    options: ["Planned", "Building", "Owned", "Operational", "Damaged", "Retired"],
  },
  { key: "quality", label: "Level / quality" },
  { key: "cost", label: "Cost (gp)", type: "number" },
  { key: "upkeep", label: "Upkeep (gp/day)", type: "number" },
  { key: "effect", label: "Effect / capacity", type: "textarea" },
  { key: "notes", label: "Requirements / notes", type: "textarea" },
] as const satisfies readonly FormField[];

/**
 * The keys match what recipeBook reads from a recipe, so renaming one here would leave its column
 * empty for newly saved rows.
 */
const RECIPE_FIELDS = [
  { key: "name", label: "Recipe", required: true, full: true },
  { key: "iron", label: "Iron (lb)", type: "number" },
  { key: "charcoal", label: "Charcoal (lb)", type: "number" },
  { key: "handles", label: "Handles", type: "number" },
  { key: "hours", label: "Hours", type: "number" },
  { key: "price", label: "Sale price (gp)", type: "number" },
  { key: "xp", label: "Smithing XP", type: "number" },
  { key: "notes", label: "Notes", full: true },
] as const satisfies readonly FormField[];

/** Adds a record to one of the workshop's books, or edits the one of that id. */
function edit(
  {
    collection,
    noun,
    newTitle,
    prefix,
    fields,
    fresh,
  }: {
    /**
     * Names both the array in the state and the collection that ids are counted in and rows are
     * removed from, so it has to be a key of the state.
     */
    collection: "forge" | "recipes";
    noun: string;
    newTitle: string;
    prefix: string;
    fields: readonly FormField[];
    fresh: object;
  },
  name: string,
  id: string,
): void {
  // An empty string means a new record. An id that matches no row still takes this branch, so it
  // never adds one.
  if (id) {
    // Gets a way to find the row rather than the row itself, so the lookup can be made on
    // whichever state is handed in. The removal likewise works on the state it is given.
    editRow<{ id: string }, readonly FormField[]>(
      (state) => state[collection].find((row) => row.id === id),
      {
        title: `Edit ${name}`,
        wide: true,
        step: `${noun} updated`,
        fields,
        remove: { step: `Removed ${name}`, run: (now) => remove(now, collection, id) },
      },
    );
    return;
  }
  form({
    title: newTitle,
    wide: true,
    fields,
    value: fresh,
    // Nothing touches the campaign until the form is saved; closing it leaves no half-made record
    // behind.
    onSave: (values) => {
      commit(`${noun} added`, (now) => {
        // The id is worked out inside the commit, from the very state that the row is pushed to.
        // It stands after the spread, as does the name made a string, so neither can be overridden
        // by the form's values.
        const row = {
          ...values,
          name: String(values.name),
          id: nextRecordId(now, collection, prefix),
        };
        now[collection].push(row);
      });
    },
  });
}

/**
 * Without an id the form starts as a planned upgrade; with one, fresh goes unused and the stored
 * row is shown.
 */
export function editAsset({ forge }: CampaignState, id = ""): void {
  // Serves only the wording of the title and of the removal. An unknown id gives an empty name
  // here.
  const name = forge.find((asset) => asset.id === id)?.name ?? "";
  const fresh = { type: "Upgrade", status: "Planned" };
  // as const keeps "forge" a literal; as a plain string it wouldn't fit the two collections that
  // edit accepts.
  const what = {
    collection: "forge",
    noun: "Asset",
    newTitle: "New forge asset",
    prefix: "FG",
  } as const;
  edit({ ...what, fields: ASSET_FIELDS, fresh }, name, id);
}

export function editRecipe({ recipes }: CampaignState, id = ""): void {
  const name = recipes.find((recipe) => recipe.id === id)?.name ?? "";
  // Starting values for a new recipe, each of which can be changed in the form before it is saved.
  const fresh = { iron: 1, charcoal: 1, handles: 0, hours: 2, price: 1, xp: 5 };
  const what = {
    collection: "recipes",
    noun: "Recipe",
    newTitle: "New recipe",
    prefix: "R",
  } as const;
  edit({ ...what, fields: RECIPE_FIELDS, fresh }, name, id);
}
