import { html, type Markup } from "../../basics/markup";
import type { Figures, StockedItem } from "../../campaign/figures/derive";
import { icon } from "../../kit/icons";
import { switchChips } from "../../kit/shared";
import { ALL, memory } from "./memory";

type Field = "category" | "location";

/** Every place or category that something is in, in the order in which they come. */
const valuesOf = (items: readonly StockedItem[], field: Field): string[] => [
  ALL,
  ...new Set(items.filter(({ onHand }) => onHand !== 0).map((item) => item[field])),
];

/** The search and the filters: a rail at the left, on a phone a button that unfolds them. */
export function filters({ items }: Figures): Markup {
  const chips = (label: string, field: Field, key: "loc" | "cat"): Markup => html`
    <h2 class="eyebrow">${label}</h2>
    ${switchChips(
      label,
      valuesOf(items, field).map((value) => ({
        label: value || (key === "cat" ? "Other" : "—"),
        isOn: memory[key] === value,
        press: html`data-act="bagFilter" data-key="${key}" data-value="${value}"`,
      })),
    )}`;
  return html`
    <div class="bag-rail">
      <label class="search">${icon("search")}<input type="search" data-field="q" value="${memory.q}" placeholder="Search items, properties…" aria-label="Search items"></label>
      <button type="button" class="btn ${memory.filters && "on"}" data-act="bagFilters" aria-expanded="${String(memory.filters)}">Filter</button>
      <div class="bag-filters ${memory.filters && "open"}">
        <label class="check"><input type="checkbox" data-field="depleted"${memory.depleted && html` checked`}> Show used-up</label>
        ${chips("Location", "location", "loc")}
        ${chips("Category", "category", "cat")}
      </div>
    </div>`;
}
