import { html, type Markup } from "../../basics/markup";
import { derive, type LedgerRow } from "../../campaign/figures/derive";
import { get } from "../../campaign/live/open";
import type { CampaignState } from "../../campaign/record";
import { draw } from "../../kit/draw";
import { vs } from "../../kit/memory";
import { empty, gp, t } from "../../kit/pieces";
import { row as kept } from "../../kit/rows";
import { ledgerLines, moneyChange } from "../../kit/shared";

/** So many rows are drawn at first, and so many more whenever the player comes to their end. */
const STEP = 40;

interface Memory {
  q: string;
  rows: number;
}

export const memory = (): Memory => vs<Memory>("ledger", { q: "", rows: STEP });

/** What an entry is searched in; it is made anew for every drawing of the figures. */
const texts = new WeakMap<LedgerRow, string>();

function textOf(entry: LedgerRow): string {
  const known = texts.get(entry);
  if (known !== undefined) return known;
  const { id, category, desc, relatedId, notes } = entry;
  const text = [id, category, desc, relatedId, notes].join(" ").toLowerCase();
  texts.set(entry, text);
  return text;
}

/** The entries that hold the text, newest first. */
export function matching(ledger: readonly LedgerRow[], q: string): readonly LedgerRow[] {
  const wanted = q.toLowerCase();
  return (wanted ? ledger.filter((entry) => textOf(entry).includes(wanted)) : ledger).toReversed();
}

export function table(state: CampaignState): Markup {
  const { q, rows } = memory();
  const found = matching(derive(state).ledger, q);
  if (!found.length) return empty(q ? "No entries match." : "No entries yet.");
  return html`
    <table class="ledger gold-table">
      <thead><tr><th>Event</th><th>Day</th><th>Category</th><th>Description</th><th class="num">Change</th><th class="num">Balance</th><th>Notes</th></tr></thead>
      <tbody>${ledgerLines(found.slice(0, rows)).map(({ row, opensDay }) => {
        const { id, day, category, desc, change, balance, relatedId, notes } = row;
        return kept(
          `gold-${id}`,
          html`
            <tr class="${opensDay && "opens-day"}" data-act="edit" data-id="${id}">
              <td class="faint">${id}</td><td class="day">${opensDay && day}</td><td>${category}</td><td><b>${t(desc)}</b></td>
              <td class="num">${moneyChange(change)}</td><td class="num muted">${gp(balance)}</td><td>${[relatedId, notes].filter(Boolean).join(" · ")}</td></tr>`,
        );
      })}</tbody></table>
    ${found.length > rows && html`<button type="button" class="btn ghost gold-more" data-act="more">Show older entries</button>`}`;
}

/** The table alone: the rest of the screen doesn't follow every letter. */
export function redrawTable(): void {
  const root = document.getElementById("gold-entries");
  if (!root) return;
  draw(root, table(get()));
  watchEnd(root);
}

export function showMore(): void {
  memory().rows += 2 * STEP;
  redrawTable();
}

const atEnd = new IntersectionObserver(
  (seen) => {
    if (seen.some(({ isIntersecting }) => isIntersecting)) showMore();
  },
  { rootMargin: "400px" },
);

/** Brings the next rows when the player comes to the end of those that are drawn. */
export function watchEnd(root: HTMLElement): void {
  atEnd.disconnect();
  const end = root.querySelector(".gold-more");
  if (end) atEnd.observe(end);
}
