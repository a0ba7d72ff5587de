/*
 * Shows one item in a dialog: its picture, stock, stats and history, with buttons for what can be
 * done to it. `showItem` looks the item up in the current state and builds the card once, so the
 * card tells of the moment it was opened. Most buttons pass the item's id to a form; asking the
 * Game Master is the one change made here, through `commit`.
 */
import { gearArt } from "../../art/gear";
import { html, type Markup } from "../../basics/markup";
import { num, round } from "../../basics/numbers";
import { derive } from "../../campaign/figures/derive";
import { queueLine } from "../../campaign/figures/queued-lines";
import { commit } from "../../campaign/live/commit";
import { get } from "../../campaign/live/open";
import type { CampaignState, MaterialEvent } from "../../campaign/record";
import { type ModalAction, modal } from "../../kit/dialogs";
import { toast } from "../../kit/notices";
import { gp, qty, tag } from "../../kit/pieces";
import { dials, drawing, foldOut, rarityClass } from "../../kit/shared";
import { weightOf } from "../../rules/gear/weights";
import { type ItemRow, itemRows } from "../gear/item-row";
import { itemEvent } from "../play/items";
import { editItem, moveItem, reserveItem } from "./forms";
import { gained } from "./log";

/** The newest rows of a long history; the totals count all of it. */
const MOST_EVENTS = 400;

/**
 * Adds the changes up in the order given, so each row tells the stock after its event: +5, -2 and
 * +1 give totals of 5, 3 and 4. The events must therefore be complete and run from the oldest to
 * the newest.
 */
function history(events: readonly MaterialEvent[]): Markup {
  let total = 0;
  const rows = events.map(({ id, day, reason, qty: change, project, evidence }) => {
    // Rounded at each step, so that sums such as 0.1 + 0.2 don't show a tail of digits.
    total = round(total + num(change), 3);
    const notes = [project, evidence].filter(Boolean).join(" · ");
    return html`
      <tr><td class="faint">${id}</td><td>${day}</td><td>${reason}</td><td class="num">${gained(change)}</td><td class="num">${qty(total)}</td><td>${notes}</td></tr>`;
  });
  if (!rows.length) return html`<p class="muted">No events</p>`;
  // The rows are cut after the totals are made. Of 450 events the first 50 are left out, but the
  // first row shown already has them in its total.
  return html`
    <div class="table-wrap"><table>
      <thead><tr><th>Event</th><th>Day</th><th>Reason</th><th class="num">Change</th><th class="num">Total</th><th>Project / notes</th></tr></thead>
      <tbody>${rows.slice(-MOST_EVENTS)}</tbody></table></div>`;
}

/**
 * Parts that don't apply are false and drop out before the joining, so an item without a value
 * begins with its weight. A guessed weight of 2 reads "Weight ≈ 2 lb each (estimated)".
 */
function smallPrint({ item }: ItemRow): string {
  const { value, weightGuess, statsFrom } = item;
  const weight = `${weightGuess ? "≈ " : ""}${round(weightOf(item))} lb each${weightGuess ? " (estimated)" : ""}`;
  return [
    num(value) > 0 && `Value ${gp(value)}`,
    `Weight ${weight}`,
    statsFrom === "guess" && "stats inferred from the name",
  ]
    .filter(Boolean)
    .join(" · ");
}

function card(state: CampaignState, row: ItemRow): Markup {
  const { item, rarity } = row;
  const { id, category, location, status, onHand, unit, reserved, available, desc, props } = item;
  // Filtering keeps the order of the log, on which the running totals in `history` depend.
  const events = state.materialLog.filter(({ itemId }) => itemId === id);
  const picture = gearArt.render(item, "detail", drawing(row.drawing));
  return html`
    <div class="item-card ${rarityClass(rarity)}">
      <p class="item-tags">${[id, category || "Other", location || "—", status].map((word) => !!word && tag(word, "muted"))}
        <span class="tag item-rarity">${rarity}</span></p>
      ${!!gearArt.resolve(item) && html`<figure>${picture}<figcaption>Representative item artwork</figcaption></figure>`}
      ${dials([
        { label: "On hand", figure: qty(onHand), unit },
        { label: "Reserved", figure: qty(reserved) },
        { label: "Available", figure: qty(available) },
      ])}
      <p class="prose">${desc || "No description yet — the Game Master is asked to add one, or use Edit details."}</p>
      ${props && html`<div class="item-stats"><small>Stats</small><b>${props}</b></div>`}
      <p class="muted">${smallPrint(row)}${item.source && html`<br>Source: ${item.source}`}</p>
      ${foldOut({ key: "history", title: `History (${events.length} ${events.length === 1 ? "event" : "events"})`, body: history(events) })}
    </div>`;
}

/**
 * Puts the request among the campaign's queued lines instead of sending it at once. The id stands
 * beside the name in it, so items of the same name can be told apart.
 */
function askMaster(id: string, name: string): void {
  const line = `Please give full details for ${id} ${name} in your next update (upsert items: props with game stats, desc, rarity, value, weight).`;
  commit(`Asked the GM about ${name}`, (state) => queueLine(state, line), { silent: true });
  toast("The Game Master will fill it in with the next reply", "good");
}

/** Everything about one item, and what can be done with it. */
export function showItem(id: string): void {
  const state = get();
  const row = itemRows(state).find(({ item }) => item.id === id);
  // An id that no row has ends here, without a dialog.
  if (!row) return;
  const { name } = row.item;
  // Made in any case, but put among the buttons only once the story has a turn.
  const ask: ModalAction = { label: "Ask the GM", left: true, onClick: () => askMaster(id, name) };
  modal({
    title: name,
    wide: true,
    body: card(state, row),
    actions: [
      { label: "Edit details", left: true, onClick: () => void editItem(id) },
      ...(state.saga.turns.length ? [ask] : []),
      { label: "Move…", onClick: () => void moveItem(id) },
      { label: "Reserve…", onClick: () => void reserveItem(id, derive(state).onHand[id] ?? 0) },
      { label: "Close" },
      { label: "Record change", primary: true, onClick: () => void itemEvent(id) },
    ],
  });
}
