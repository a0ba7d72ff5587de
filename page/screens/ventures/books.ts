/*
 * Draws the books of one venture: the buttons for settling and for money in or out, the newest
 * entries, and what each day costs or brings. The figures come from the economy rules, and nothing
 * is changed here. The buttons only carry `data-act` names, and an id where a certain daily line
 * is meant, for a handler elsewhere to act on.
 */
import { html, type Markup } from "../../basics/markup";
import { counted } from "../../basics/texts";
import { signed } from "../../campaign/figures/skills";
import type { CampaignState, Venture } from "../../campaign/record";
import { icon } from "../../kit/icons";
import { empty, gp, t } from "../../kit/pieces";
import { actionButton, ledgerLines, moneyChange } from "../../kit/shared";
import { dailyNet, owed, paid, wagesPerDay } from "../../rules/economy/ventures/owed";
import { bookEntries } from "../../rules/economy/ventures/owner";

const MOST_ROWS = 40;

function entries(state: CampaignState, venture: Venture): Markup {
  // Entries are stored oldest first: of 50, the last 40 are taken and number 50 is shown on top.
  // `slice` makes a new array, so `reverse` does not disturb the stored order.
  const newest = bookEntries(state, venture).slice(-MOST_ROWS).reverse();
  if (!newest.length) return empty("No entries yet.");
  // In shared books every entry begins with the venture's name, which stands above.
  const own = `${venture.name}: `;
  // In the books of "The Forge", "The Forge: Rent" is shown as "Rent"; a text that does not begin
  // so is shown whole.
  const told = (desc: string): string => (desc.startsWith(own) ? desc.slice(own.length) : desc);
  return html`
    <table class="ledger">
      <thead><tr><th>Day</th><th>Entry</th><th class="num">gp</th></tr></thead>
      <tbody>${ledgerLines(newest).map(
        ({ row, opensDay }) => html`
          <tr class="${opensDay && "opens-day"}"><td class="day">${opensDay && row.day}</td>
            <td>${t(told(row.desc))} <small>${row.category}</small></td><td class="num">${moneyChange(row.change)}</td></tr>`,
      )}</tbody></table>`;
}

/**
 * A loss of 5 is passed as -5 and printed as "−5" with a true minus sign, which is why the number
 * is negated first. Zero and gains go through `signed`.
 */
const sum = (change: number): Markup =>
  html`<b class="${change < 0 ? "loss" : ""}">${change < 0 ? `−${-change}` : signed(change)}</b>`;

/**
 * Wages and the net are worked out, so they are flat rows, while a daily line is a button that
 * carries its id. The button below has the same act without an id, for a new line. Lines that have
 * ended stay in the venture's data but are left out here, and the wages row goes when nobody is
 * paid.
 */
function everyDay(state: CampaignState, venture: Venture): Markup {
  const crew = paid(venture).length;
  // This sum is shown only when the venture has module accruals, and it is worded as not yet paid
  // or received.
  const { pending } = owed(state, venture);
  const lines = venture.daily.filter(({ ended }) => !ended);
  return html`
    <h3 class="eyebrow">Every day</h3>
    <ul class="daily-lines">
      ${crew > 0 && html`<li class="flat"><span>Wages <small>(${crew} crew)</small></span>${sum(-wagesPerDay(venture))}</li>`}
      ${lines.map(
        ({ id, name, change }) =>
          html`<li><button type="button" data-act="daily" data-id="${id}"><span>${name}</span>${sum(change)}</button></li>`,
      )}
      <li class="flat net"><span>Net per day</span>${sum(dailyNet(venture))}</li>
    </ul>
    <button type="button" class="btn ghost" data-act="daily">${icon("plus")}Add a daily line</button>
    ${venture.moduleAccruals.length > 0 && html`<p><b>Unpaid / uncollected entries: ${gp(pending)} net. Not paid or received yet.</b></p>`}
    <p class="muted">Settled through Day ${venture.paidThrough}. Wages and daily lines are paid when you press Settle${state.holdings && " or end the day"}.</p>`;
}

/** The newest entries at the left; at the right what the moment asks for, and every day brings. */
export function books(state: CampaignState, venture: Venture): Markup {
  // With no day owed the button still stands, plain and labelled "Settle up"; from one day on it
  // names the count and takes the ember look.
  const { days } = owed(state, venture);
  return html`
    <div class="venture-books">
      <div class="row">
        ${actionButton({
          label: days ? `Settle ${counted(days, "day")}` : "Settle up",
          look: days ? "ember" : undefined,
          press: html`data-act="settle"`,
        })}
        ${actionButton({ label: "Money in / out", press: html`data-act="money"` })}
      </div>
      <div class="venture-entries">${entries(state, venture)}</div>
      <aside>${everyDay(state, venture)}</aside>
    </div>`;
}
