/*
 * Draws the gold screen: the heading with its buttons, the dials for purses and totals, the chart,
 * and the searchable table of entries. All figures come from the derived campaign; the screen
 * itself keeps just the search text and the number of rows, in a memory shared with the table.
 * Typing redraws the table alone, while a full drawing ends with watchEnd, so that older rows load
 * as the player scrolls. Clicks go to the money dialogs, the entry form or the table.
 */
import { html, type Markup } from "../../basics/markup";
import { num, round } from "../../basics/numbers";
import { deathRule } from "../../campaign/figures/defaults";
import type { Figures } from "../../campaign/figures/derive";
import { stash } from "../../campaign/figures/money";
import type { CampaignState } from "../../campaign/record";
import type { ClickTable, FieldTable } from "../../kit/delegate";
import { icon } from "../../kit/icons";
import { empty, gp, t } from "../../kit/pieces";
import { PLACES } from "../../kit/places";
import { type Dial, dials } from "../../kit/shared";
import { view } from "../../kit/views";
import { gold as goldOfFlows, moveGold } from "../play/money";
import { chart } from "./chart";
import { editEntry } from "./entry-form";
import { memory, redrawTable, showMore, table, watchEnd } from "./table";

function head({ meta }: CampaignState): Markup {
  return html`
    <header class="page-head trade-head"><h1>Gold ledger</h1>
      <p>Opening gold ${gp(meta.openingGold)} plus every entry below. Contracts promise pay; only the ledger moves coin.</p>
      <button type="button" class="btn ghost" data-act="move">${icon("undo")}Move coin</button>
      <button type="button" class="btn" data-act="spend">${icon("minus")}Spend</button>
      <button type="button" class="btn" data-act="receive">${icon("plus")}Receive</button></header>`;
}

/**
 * Shows where the coin lies: on the hero, in the store and, where it matters, in recovery caches.
 */
function purses(state: CampaignState, { purse, openCaches }: Figures): Dial[] {
  const { carried, forge, cache } = purse;
  // This rule decides both the note under the carried gold and whether the caches are shown even
  // when empty.
  const respawns = deathRule(state) === "respawn";
  const store = stash(state);
  const lost: Dial = {
    label: "In recovery caches",
    figure: html`<span class="${cache > 0 && "warn"}">${gp(cache)}</span>`,
    note: openCaches.length
      ? `${openCaches.length} cache(s) waiting — not counted until reclaimed`
      : "Nothing dropped",
  };
  // The cache dial also appears without the respawn rule as long as a cache is open or holds gold,
  // so coin left there doesn't vanish from sight.
  return [
    {
      label: `Carried on ${state.character.name.split(" ")[0]}`,
      figure: gp(carried),
      note: respawns ? "Drops into a recovery cache on defeat" : "In your pockets and pack",
      isLarge: true,
    },
    { label: store.name, figure: gp(forge), note: store.where, isLarge: true },
    ...(respawns || cache > 0 || openCaches.length ? [lost] : []),
  ];
}

function totals({ meta, ledger }: CampaignState, { gold }: Figures): Dial[] {
  // One sum serves both directions, as the sign turns the unwanted changes negative and Math.max
  // drops them. Changes of +50 and −20 give 50 for sign 1 and 20 for sign −1. Opening gold is no
  // entry and so doesn't count as earned.
  const sum = (sign: 1 | -1): number =>
    round(ledger.reduce((total, { change }) => total + Math.max(0, sign * num(change)), 0));
  return [
    { label: "Current gold", figure: gp(gold), note: meta.goldNote && t(meta.goldNote) },
    { label: "Total earned", figure: gp(sum(1)) },
    { label: "Total spent", figure: gp(sum(-1)) },
    { label: "Transactions", figure: ledger.length, note: `Day 1 → Day ${meta.day}` },
  ];
}

function render(_root: HTMLElement, state: CampaignState, figures: Figures): Markup {
  // The table stands in an element with the id gold-entries, which redrawTable looks up; without
  // that id, searching would change nothing on the page.
  return html`
    ${head(state)}
    <div class="gold-top">
      <div class="gold-figures trade-dials">${dials(purses(state, figures))}${dials(totals(state, figures))}</div>
      <section class="panel"><header><h2 class="eyebrow">Balance over time</h2></header>${chart(figures) || empty("Log a few entries to see the chart")}</section>
    </div>
    <section class="panel"><header class="gold-tools"><h2 class="eyebrow">Every entry</h2>
      <label class="search">${icon("search")}<input type="search" data-field="q" aria-label="Search entries" placeholder="Search entries…" value="${memory().q}"></label></header>
      <div id="gold-entries" class="table-wrap">${table(state)}</div></section>`;
}

const clicks: ClickTable = {
  move: () => moveGold(),
  spend: () => goldOfFlows({ dir: "Expense" }),
  receive: () => goldOfFlows({ dir: "Income" }),
  // The id comes from the data-id of the table row that was clicked.
  edit: ({ id = "" }) => editEntry(id),
  more: showMore,
};

const typing: FieldTable = {
  q(text) {
    // Kept in the memory, the text is put back into the search field when the whole screen is
    // drawn again.
    memory().q = String(text);
    // The field lies outside the part that is redrawn, so it isn't rebuilt while the player types.
    redrawTable();
  },
};

// watchEnd must run after each full drawing, because the button that it observes may be a new
// element.
view({ ...PLACES.ledger, render, clicks, typing, drawn: watchEnd });
