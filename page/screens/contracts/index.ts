/*
 * Draws the contracts board and connects its buttons to the forms. Each render sorts the contracts
 * into columns by the tone of their status, takes the dial figures from them and lets cards.ts
 * draw the rows. What the player has opened or ticked lives in a small view memory apart from the
 * campaign record, so handlers that change it ask for a redraw themselves. Changes to contracts go
 * through forms.ts.
 */
import { html, type Markup } from "../../basics/markup";
import { num, round } from "../../basics/numbers";
import { jobWord } from "../../campaign/figures/defaults";
import { isActive, type StatusTone, statusTone } from "../../campaign/figures/tones";
import type { CampaignState, Contract } from "../../campaign/record";
import type { ClickTable, FieldTable } from "../../kit/delegate";
import { icon } from "../../kit/icons";
import { vs } from "../../kit/memory";
import { empty, gp } from "../../kit/pieces";
import { PLACES } from "../../kit/places";
import { dials, indexTabs } from "../../kit/shared";
import { view } from "../../kit/views";
import "../../rules/economy/contracts";
import { COLS, earned } from "../../rules/economy/contracts/board";
import { TW } from "../../tw";
import { card, done } from "./cards";
import { deliver, editContract, newContract, setStatus } from "./forms";
import { isAdventurous } from "./words";

interface Memory {
  expired: boolean;
  /** The column that a phone shows. */
  column: StatusTone;
  /** Whether the older finished ones are listed too. */
  older: boolean;
}

/**
 * The starting view: expired ones hidden, the "warn" column in front on a phone, and older
 * finished ones folded away.
 */
const memory = (): Memory =>
  vs<Memory>("contracts", { expired: false, column: "warn", older: false });

/** So many finished ones lie open. */
const LATEST = 9;

/**
 * The adventurous wording uses the campaign's own word for its jobs; otherwise the heading is
 * fixed. The checkbox is drawn from the memory, so it stays right after a redraw.
 */
function head(state: CampaignState): Markup {
  const { many, one, lower } = jobWord(state);
  const tells = isAdventurous(state);
  return html`
    <header class="page-head trade-head"><h1>${tells ? many : "Contracts & quests"}</h1>
      <p>${
        tells
          ? `Take on ${lower}, see them through and collect the reward. Finishing one logs the gold and XP for you.`
          : "Accept work, deliver it and get paid. Delivering logs the gold and XP for you."
      }</p>
      <label class="check"><input type="checkbox" data-field="expired"${memory().expired && html` checked`}>Show expired</label>
      <button type="button" class="btn icon-on-phone" data-act="new">${icon("plus")}New ${one}</button></header>`;
}

function column(state: CampaignState, tone: StatusTone, rows: readonly Contract[]): Markup {
  // The "good" and "muted" columns hold what is over and go on to the short form below; all other
  // tones get full cards.
  if (tone !== "good" && tone !== "muted") {
    return html`${rows.map((contract) => card(state, contract))}`;
  }
  // The number left out: 14 finished rows with a limit of 9 leave 5 behind the button, and 6 rows
  // leave none. Once older ones are asked for it is 0, so the slice takes everything and the
  // button goes.
  const older = memory().older ? 0 : Math.max(0, rows.length - LATEST);
  return html`
    ${rows.slice(0, rows.length - older).map((one) => done(state, one))}
    ${older > 0 && html`<button type="button" class="btn ghost" data-act="older">${older} older ones</button>`}`;
}

function render(_root: HTMLElement, state: CampaignState): Markup {
  const { expired, column: shown } = memory();
  // The "muted" column exists only while expired ones are shown. Rows are reversed so that the
  // last added stands first; toReversed returns a new array and leaves the campaign's own order
  // alone.
  const columns = COLS.filter(({ tone }) => tone !== "muted" || expired).map((one) => ({
    ...one,
    rows: state.contracts.filter(({ status }) => statusTone(status) === one.tone).toReversed(),
  }));
  // Ask only for tones whose column is surely there: "muted" may have been filtered out above, and
  // the lookup would then fail on undefined.
  const count = (tone: StatusTone): number => columns.find((one) => one.tone === tone)!.rows.length;
  const open = state.contracts.filter(({ status }) => isActive(status));
  // Purchases have negative pay and count as 0 instead of lowering the sum: 80, -30 and 20 give
  // 100.
  const promised = open.reduce((sum, { pay }) => sum + Math.max(0, num(pay)), 0);
  return html`
    ${head(state)}
    <div class="trade-dials">${dials([
      { label: "Active", figure: count("warn"), isLarge: true },
      { label: "Open offers", figure: count("info") },
      { label: "Pipeline value", figure: gp(round(promised)) },
      { label: `Earned from ${jobWord(state).lower}`, figure: gp(earned(state)) },
    ])}</div>
    <div class="board-tabs">${indexTabs(
      "Columns",
      columns.map(({ tone, title, rows }) => ({
        label: `${title.split(" ")[0]} ${rows.length}`,
        isOn: tone === shown,
        press: html`data-act="column" data-tone="${tone}"`,
      })),
    )}</div>
    <div class="board">${columns.map(
      ({ tone, title, hint, rows }) => html`
        <section class="board-column ${tone} ${tone === shown && "shown"}"><h2 class="eyebrow">${title} <small>${rows.length}</small></h2>
          ${rows.length ? column(state, tone, rows) : empty(hint)}</section>`,
    )}</div>`;
}

/**
 * The keys must match the data-act names in the markup, and the arguments are that button's data
 * attributes. Missing ids fall back to an empty string.
 */
const clicks: ClickTable = {
  new: newContract,
  edit: ({ id = "" }) => editContract(id),
  deliver: ({ id = "" }) => deliver(id),
  status: ({ id = "", to = "" }) => setStatus(id, to),
  older() {
    memory().older = true;
    TW.render?.();
  },
  // The cast checks nothing at run time; the value comes from the tone that the tab buttons carry.
  column({ tone = "warn" }) {
    memory().column = tone as StatusTone;
    TW.render?.();
  },
};

const fields: FieldTable = {
  expired(isOn) {
    memory().expired = isOn === true;
    TW.render?.();
  },
};

// Here done is the table of field handlers, not the card function of that name imported above.
view({ ...PLACES.contracts, render, clicks, done: fields });
