/*
 * Shows the material log as a drawer with a search field and a table, the newest event first. The
 * typed filter lies in `memory.logQ`; `matching` picks the events for it, and `beginning` decides
 * how many of these are shown. The table is built only while the drawer is open, so a closed one
 * costs no search.
 */
import { html, type Markup } from "../../basics/markup";
import { derive } from "../../campaign/figures/derive";
import type { CampaignState, MaterialEvent } from "../../campaign/record";
import { empty, qty } from "../../kit/pieces";
import { row } from "../../kit/rows";
import { type Drawer, drawing } from "../../kit/shared";
import { beginning } from "../gear/long-list";
import { memory } from "./memory";

const MOST_ROWS = 400;

/** What each event is searched in. Events never change, but the names of their items may. */
const texts = new WeakMap<MaterialEvent, { name: string; text: string }>();

function textOf(event: MaterialEvent, name: string): string {
  const known = texts.get(event);
  // A kept text holds only for the name it was made with. Without this comparison, a renamed item
  // would still be found by its old name.
  if (known?.name === name) return known.text;
  const { id, itemId, reason, project, evidence } = event;
  // The filter is matched as one piece against this order of fields: "rope sold" finds an event
  // whose name ends in "Rope" and whose reason begins with "Sold". Absent fields join as empty
  // texts.
  const text = [id, itemId, name, reason, project, evidence].join(" ").toLowerCase();
  texts.set(event, { name, text });
  return text;
}

type Named = readonly [event: MaterialEvent, name: string];

/** The newest events that hold the filter's text. */
export function matching(state: CampaignState, filter: string, most = MOST_ROWS): Named[] {
  const { itemName } = derive(state);
  const wanted = filter.trim().toLowerCase();
  const names = new Map<string, string>();
  // Many events share an item, so each name is looked up once per search.
  const nameOf = (id: string): string => {
    const known = names.get(id) ?? itemName(id);
    names.set(id, known);
    return known;
  };
  const found: Named[] = [];
  // Goes from the end, where the newest events lie. The limit counts hits and not events looked
  // at, so a rare word may lead through the whole log.
  for (let at = state.materialLog.length - 1; at >= 0 && found.length < most; at--) {
    const event = state.materialLog[at]!;
    const name = nameOf(event.itemId);
    if (!wanted || textOf(event, name).includes(wanted)) found.push([event, name]);
  }
  return found;
}

/**
 * A change of 0 gets no plus, but has the look of a gain.
 */
export const gained = (change: number): Markup =>
  html`<b class="${change < 0 ? "bad" : "good"}">${change > 0 && "+"}${qty(change)}</b>`;

const line = ([event, name]: Named): Markup =>
  row(
    `event-${event.id}`,
    html`
      <tr><td class="faint">${event.id}</td><td>${event.day}</td><td>${name} <small>${event.itemId}</small></td>
        <td>${event.reason}</td><td class="num">${gained(event.qty)}</td><td>${event.project}</td><td>${event.evidence}</td></tr>`,
  );

function table(state: CampaignState): Markup {
  const found = matching(state, memory.logQ);
  if (!found.length) return empty("No events");
  const { shown, more } = beginning("log", found);
  return html`
    <div class="table-wrap"><table class="bag-log">
      <thead><tr><th>Event</th><th>Day</th><th>Item</th><th>Reason</th><th class="num">Qty</th><th>Project</th><th>Notes</th></tr></thead>
      <tbody>${shown.map(line)}</tbody></table></div>${more}`;
}

/** Every change of a quantity, from which all quantities come. */
export function logDrawer(state: CampaignState): Drawer {
  // A drawer that was never touched has no entry and counts as closed.
  const isOpen = !!memory.open.log;
  return {
    key: "inv-log",
    title: "Material log",
    picture: drawing("scroll"),
    figure: `${qty(state.materialLog.length)} events`,
    peek: "every quantity change",
    isOpen,
    press: html`data-act="bagDrawer" data-key="log" data-open="${String(isOpen)}"`,
    body:
      isOpen &&
      html`
        <input type="search" data-field="logQ" value="${memory.logQ}" placeholder="Filter by item, reason, project…" aria-label="Filter the material log">
        ${table(state)}`,
  };
}
