/*
 * Draws the journal newest first, with a search and an editor. The search text and the number of
 * rows to show live in `memory`; typing and "Show older" change them and then redraw the list
 * alone. `matches` picks the entries and `timeline` lays them out: folded into boxes of game time
 * without a search, as a flat list cut to the limit with one. Each row carries its position in the
 * journal, by which `edit` finds it again.
 */
import { html, type Markup } from "../../basics/markup";
import { num } from "../../basics/numbers";
import { counted } from "../../basics/texts";
import { get } from "../../campaign/live/open";
import type { CampaignState, JournalEntry } from "../../campaign/record";
import type { ClickTable, FieldTable } from "../../kit/delegate";
import { draw } from "../../kit/draw";
import { editRow } from "../../kit/edit-row";
import { icon } from "../../kit/icons";
import { vs } from "../../kit/memory";
import { empty, t } from "../../kit/pieces";
import { dayNamed, folded } from "./folding";
import { rowByText } from "./row-by-text";

/**
 * Both the first number of search results and the step by which "Show older" adds more.
 */
const PAGE = 40;

/**
 * Callers write to the object that this returns, so drawing, typing and the button all work on the
 * same values.
 */
const memory = (): { q: string; shown: number } => vs("chronicle", { q: "", shown: PAGE });

interface Found {
  entry: JournalEntry;
  /** Its position in the journal. */
  at: number;
}

function matches({ journal }: CampaignState): Found[] {
  const wanted = memory().q.toLowerCase();
  // The position is taken before the reversal: of three entries the top row has `at` 2, which is
  // its index in the stored journal. `map` has made a new array, so reversing it leaves the
  // journal alone.
  const all = journal.map((entry, at) => ({ entry, at })).reverse();
  if (!wanted) return all;
  // Title and text are searched as one string, without regard to case.
  return all.filter(({ entry: { k, v } }) => `${k} ${v}`.toLowerCase().includes(wanted));
}

/** While searching the day stands in the row itself, since no box around it tells. */
function row({ entry: { k, v, day, time }, at }: Found): Markup {
  return html`
    <div class="beat" data-act="edit" data-i="${at}">
      <p class="beat-time">${num(day) > 0 && html`<span class="beat-day">Day ${day} · </span>${time}`}</p>
      <h2>${t(k)}</h2>
      <p class="beat-text">${t(v)}</p>
    </div>`;
}

function timeline(found: readonly Found[]): Markup {
  const { q, shown } = memory();
  if (!found.length) return empty(q ? "No entries match." : "No journal entries yet.");
  // The limit applies only here; in the folded list, closed boxes keep the drawing small.
  if (q) return html`<div class="beats found">${found.slice(0, shown).map(row)}</div>`;
  // The entry's own day comes first, then one named in its title. If both give 0, `folded` puts it
  // with the older entry next to it.
  const dated = found.map((one) => ({
    day: num(one.entry.day) || dayNamed(one.entry.k),
    body: () => row(one),
  }));
  return html`<div class="beats">${folded(dated, "entry")}</div>`;
}

function list(state: CampaignState): Markup {
  // The count above the list is of all matches, also those beyond the limit.
  const found = matches(state);
  // With 95 matches the button shows at 40 and at 80 rows; at a limit of 120 all are visible and
  // it goes.
  const { q, shown } = memory();
  return html`
    <p class="journal-count" role="status">${counted(found.length, "entry")}</p>
    ${timeline(found)}
    ${
      q &&
      found.length > shown &&
      html`<p class="older"><button type="button" class="btn ghost" data-act="more">Show older</button></p>`
    }`;
}

export function journal(state: CampaignState): Markup {
  return html`
    <section class="leaf journal" aria-label="Journal">
      <label class="search">${icon("search")}<input type="search" data-field="q" aria-label="Search the journal" placeholder="Search the journal… (goblin, Bessa, Day 9)" value="${memory().q}"></label>
      <div id="journal-list">${list(state)}</div>
    </section>`;
}

/** The list alone: the rest of the screen doesn't follow every letter. */
function drawList(): void {
  // The element is missing while another screen is drawn, and then there is nothing to do.
  const root = document.getElementById("journal-list");
  if (root) draw(root, list(get()));
}

function edit(at: number): void {
  // The finder keeps the text of the entry as it is now, so entries added or removed during
  // editing don't lead to the wrong one.
  const find = rowByText(({ journal: rows }) => rows, at);
  editRow(find, {
    title: "Edit journal entry",
    step: "Journal entry updated",
    wide: true,
    fields: [
      { key: "k", label: "Title", full: true },
      { key: "v", label: "Entry", type: "textarea", rows: 8 },
    ],
    remove: {
      step: "Journal entry removed",
      run: ({ journal: rows }, entry) => rows.splice(rows.indexOf(entry), 1),
    },
  });
}

export const journalClicks: ClickTable = {
  edit: ({ i }) => edit(Number(i)),
  more: () => {
    memory().shown += PAGE;
    drawList();
  },
};

export const journalTyping: FieldTable = {
  q: (text) => {
    // A new search starts again at the first page, however far the last one had been extended.
    Object.assign(memory(), { q: String(text), shown: PAGE });
    drawList();
  },
};
