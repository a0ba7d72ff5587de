/*
 * Registers the holdings screen, draws it and gathers its clicks. Each drawing works out the
 * derived figures once and shares them between the header, the dials and the stores, while the
 * other panels read the record itself. The buttons name their action in the markup, and the merged
 * click table at the end must hold a handler under the same name. Details are edited through a
 * form that flattens the nested stats.
 */
import { html, type Markup } from "../../basics/markup";
import type { Figures } from "../../campaign/figures/derive";
import { get } from "../../campaign/live/open";
import type { CampaignState, Holdings } from "../../campaign/record";
import { editRow } from "../../kit/edit-row";
import { icon } from "../../kit/icons";
import { bar, empty, gp, qty } from "../../kit/pieces";
import { PLACES } from "../../kit/places";
import { dials } from "../../kit/shared";
import { view } from "../../kit/views";
import { changeHoldings } from "../../rules/economy/holdings/editing";
import { type HoldingsInfo, holdingsInfo, isBase } from "../../rules/economy/holdings/figures";
import { TW } from "../../tw";
import { moveGold } from "../play/money";
import { buildingClicks } from "./building";
import { buildings, toBuild } from "./buildings";
import { endDayButton, endDayClicks } from "./end-day";
import { storeClicks, stores } from "./stores";
import { underWay } from "./under-way";

/**
 * Counts log entries, not calendar days: several entries for one day each use up a place.
 */
const RECENT_DAYS = 8;

function head({ meta }: CampaignState, holdings: Holdings, info: HoldingsInfo): Markup {
  const kind = isBase(holdings) ? "Guild base" : "Settlement";
  const about = [info.tierName, kind, `Day ${meta.day}`, `upkeep ${gp(info.upkeep)}/day`];
  return html`
    <header class="page-head works-head"><h1>${holdings.name}</h1><p>${about.join(" · ")}</p>
      <button type="button" class="btn ghost" data-act="details" aria-label="Details">${icon("edit")}<span>Details</span></button>
      <button type="button" class="btn ghost" data-act="custom" aria-label="Custom building">${icon("plus")}<span>Custom building</span></button>
      ${endDayButton("ember")}</header>`;
}

function people(holdings: Holdings, { people: all, housing, stats }: HoldingsInfo): Markup {
  // With 30 places and 24 people the bar gets 0.8 and the note says 6 spaces free. At 30 people or
  // more the note changes to "Full". Without housing the bar gets 0, which avoids a division by
  // zero.
  const free = housing - all;
  // The bar takes a share of one, so a value of 65 is passed on as 0.65.
  const stat = (label: string, value: number) => ({
    label,
    figure: qty(value),
    unit: "/ 100",
    note: bar(value / 100),
  });
  return dials([
    {
      label: isBase(holdings) ? "Members housed" : "Population",
      figure: qty(all),
      unit: `/ ${qty(housing)}`,
      note: html`${bar(housing ? all / housing : 0)}${free > 0 ? `${qty(free)} spaces free` : "Full — build housing"}`,
      isLarge: true,
    },
    stat("Prosperity", stats.prosperity),
    stat("Safety", stats.safety),
    stat("Morale", stats.morale),
  ]);
}

function construction({ projects }: Holdings): Markup {
  // Projects in another status stay in the record but are not drawn. What is left of a project
  // after id and name goes on as a whole, and the shared display takes the days done and required
  // from it.
  const active = projects.filter(({ status }) => status === "Building");
  return html`
    <section class="panel"><h2 class="eyebrow">Under construction</h2>
      ${
        active.length
          ? html`<ul class="works">${active.map(({ id, name, ...days }) =>
              underWay({ title: name, ...days, notes: [`${id} · finishes as days end`] }),
            )}</ul>`
          : empty("No construction. Pick something to build below.")
      }
    </section>`;
}

/**
 * Takes entries from the front of the log and keeps their order, so the log has to hold the newest
 * first for these to be the recent ones.
 */
function recentDays({ log }: Holdings): Markup {
  return html`
    <section class="panel"><h2 class="eyebrow">Recent days</h2>
      ${
        log.length
          ? html`<ul class="timeline recent-days">${log
              .slice(0, RECENT_DAYS)
              .map(({ day, text }) => html`<li><b>Day ${day}</b> ${text}</li>`)}</ul>`
          : empty("Press End day to run the first day.")
      }
    </section>`;
}

function render(_root: HTMLElement, state: CampaignState, figures: Figures): Markup {
  const { holdings } = state;
  // Leaves before any figures are derived, so the panels below can count on holdings being there.
  // The crew panel is optional as well: if nothing has set it up, its place stays empty.
  if (!holdings) return empty("No holdings yet.");
  const info = holdingsInfo(state);
  const crew = isBase(holdings) ? "Hired hands" : "Merchants & hired hands";
  return html`
    ${head(state, holdings, info)}
    ${people(holdings, info)}
    <div class="works-columns">
      <div>${stores(holdings, info, figures)}${buildings(holdings)}${toBuild(state, holdings)}</div>
      <div>${construction(holdings)}${recentDays(holdings)}${TW.ventures?.crewPanel?.(state, "holdings", crew)}</div>
    </div>`;
}

const TYPES = [
  { value: "town", label: "Town / settlement" },
  { value: "base", label: "Guild base / stronghold" },
];

function editDetails(): void {
  // Read only to word the title at opening; the row to edit is found by the function passed to
  // editRow.
  const { holdings: seen } = get();
  editRow(({ holdings }) => holdings, {
    title: seen && isBase(seen) ? "Base details" : "Settlement details",
    step: "Holdings updated",
    fields: [
      { key: "name", label: "Name", required: true },
      { key: "type", label: "Type", type: "select", options: TYPES },
      { key: "population", label: "Population", type: "number" },
      { key: "prosperity", label: "Prosperity (base, 0–100)", type: "number" },
      { key: "safety", label: "Safety (base, 0–100)", type: "number" },
      { key: "morale", label: "Morale (base, 0–100)", type: "number" },
      { key: "renown", label: "Renown (base, 0–100)", type: "number" },
    ],
    // The stats lie one level deeper in the record. Spreading them puts prosperity, safety, morale
    // and renown under the keys that the fields use.
    value: ({ name, type, population, stats }) => ({ name, type, population, ...stats }),
    write: changeHoldings,
  });
}

// Runs on import, so loading the module is what registers the screen. In the click table a later
// spread replaces an earlier entry of the same name, so action names have to differ between the
// parts.
view({
  ...PLACES.holdings,
  render,
  clicks: {
    details: editDetails,
    // Wrapped so that moveGold receives no arguments from the click.
    storeCoin: () => moveGold(),
    ...buildingClicks,
    ...storeClicks,
    ...endDayClicks,
  },
});
