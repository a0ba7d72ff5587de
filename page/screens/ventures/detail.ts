/*
 * Draws the open venture in full: its heading and tags, four dials with its key figures, and the
 * tabs with the page of the chosen one. The chosen tab comes from the shared ventures memory, and
 * a click on another tab changes it there before the screen is drawn again. Everything is worked
 * out from the state on each drawing, so nothing here has to be kept in step with the books.
 */
import { html, type Markup } from "../../basics/markup";
import { counted } from "../../basics/texts";
import { signed } from "../../campaign/figures/skills";
import type { CampaignState, Venture } from "../../campaign/record";
import { icon } from "../../kit/icons";
import { gp, t, tag } from "../../kit/pieces";
import { dials, indexTabs } from "../../kit/shared";
import { onHand, treasury } from "../../rules/economy/ventures/logs";
import { dailyNet, owed, paid, wagesPerDay } from "../../rules/economy/ventures/owed";
import { stockValue } from "../../rules/economy/ventures/stock";
import { books } from "./books";
import { crew } from "./crew";
import { memory, type Tab } from "./memory";
import { sharedGold } from "./shelf";
import { stock } from "./stock";

/**
 * The Record type makes the compiler ask for a page for each Tab. The labels in detail are a
 * separate list, so a new tab has to be added there too or it can't be reached.
 */
const PAGES: Readonly<Record<Tab, (state: CampaignState, venture: Venture) => Markup>> = {
  crew,
  stock,
  books,
};

/**
 * Without a link this gives an empty string, which detail filters out of the tags. Holdings of the
 * type base read "Base screen"; another type, or no holdings, reads "Town screen".
 */
function screenOf({ campaign, holdings }: CampaignState, { link }: Venture): string {
  const names = {
    business: campaign.labels.business || "Business",
    guild: "Guild",
    holdings: holdings?.type === "base" ? "Base" : "Town",
  };
  return link ? `${names[link]} screen` : "";
}

function figures(state: CampaignState, venture: Venture): Markup {
  const { days, net } = owed(state, venture);
  const perDay = dailyNet(venture);
  // Module accruals alone are enough to make the books due, even when no day is open.
  const isDue = days > 0 || venture.moduleAccruals.length > 0;
  // With shared books there is no treasury to show, so the dial names whose gold is used. That is
  // text and not a sum, which is why it isn't set large.
  const isShared = venture.books === "shared";
  return dials([
    {
      label: isShared ? "Money" : "Treasury",
      figure: isShared ? sharedGold(state, venture) : gp(treasury(venture)),
      note: isShared ? "Wages & sales use the owner’s stored gold" : "Its own coin",
      isLarge: !isShared,
    },
    {
      label: "Crew",
      figure: paid(venture).length,
      note: `${gp(wagesPerDay(venture))} wages a day`,
    },
    {
      label: "Net per day",
      figure: html`<span class="${perDay < 0 ? "bad" : "good"}">${signed(perDay)}</span>`,
      unit: "gp",
      note: isDue
        ? html`<span class="warn">${counted(days, "day")} to settle: ${signed(net)} gp</span>`
        : `Settled through Day ${venture.paidThrough}`,
    },
    {
      label: "Stock value",
      figure: gp(stockValue(venture)),
      note: `${venture.stock.length} kinds of goods`,
    },
  ]);
}

/** One venture with its crew, its stock and its books. */
export function detail(state: CampaignState, venture: Venture): Markup {
  const { name, kind, tie, location, notes } = venture;
  const { tab } = memory();
  // Counts goods with something left, not rows: with 5, 0 and 2 on hand the tab reads "Stock (2)",
  // while the note on the stock dial says 3 kinds of goods.
  const have = Object.values(onHand(venture)).filter((qty) => qty > 0).length;
  const words: readonly (readonly [Tab, string])[] = [
    ["crew", `Crew (${paid(venture).length})`],
    ["stock", `Stock (${have})`],
    ["books", "Books"],
  ];
  const tags = [kind, tie || "Owned", location, screenOf(state, venture)].filter(Boolean);
  return html`
    <section class="venture" aria-label="${name}">
      <header><h2>${name}</h2><span class="venture-tags">${tags.map((word) => tag(word, "muted"))}</span>
        <button type="button" class="btn ghost" data-act="edit">${icon("edit")}Edit</button></header>
      ${notes && html`<p class="muted">${t(notes)}</p>`}
      <div class="trade-dials">${figures(state, venture)}</div>
      <div>${indexTabs(
        "Books of the venture",
        words.map(([id, label]) => ({
          label,
          isOn: id === tab,
          press: html`data-act="tab" data-tab="${id}"`,
        })),
      )}
      <div class="panel venture-page">${PAGES[tab](state, venture)}</div></div>
    </section>`;
}
