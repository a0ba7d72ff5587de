/*
 * Draws the row of venture cards from which the player picks the open one. A card shows either the
 * venture's own treasury or whose gold it uses, and below that whether it is closed, has something
 * to settle, or what it nets per day. A click sends the venture's id to the page's sel handler.
 */
import { html, type Markup } from "../../basics/markup";
import type { CampaignState, Venture } from "../../campaign/record";
import { gp } from "../../kit/pieces";
import { type Drawing, drawing } from "../../kit/shared";
import { treasury } from "../../rules/economy/ventures/logs";
import { dailyNet, owed, paid } from "../../rules/economy/ventures/owed";
import { ownerName } from "../../rules/economy/ventures/owner";
import { list } from "../../rules/economy/ventures/records";

/**
 * A kind without a picture here gets the scroll.
 */
const PICTURES = new Map<string, Drawing>([
  ["Forge", "hammer"],
  ["Shop", "container"],
  ["Guild", "light"],
  ["Town", "coins"],
  ["Base", "shield"],
  ["Tavern", "drink"],
  ["Farm", "food"],
  ["Mine", "material"],
  ["Caravan", "vehicle"],
  ["Crew", "kit"],
]);

/** Whose money it is: "Ilse Marrow's gold", "your gold". */
export function sharedGold(state: CampaignState, venture: Venture): string {
  // An empty owner name means that the gold is the player's own.
  const owner = ownerName(state, venture);
  return owner ? `${owner}'s gold` : "your gold";
}

/** What waits to be settled; only this is amber on the shelf. */
function due(state: CampaignState, venture: Venture): Markup {
  const { days } = owed(state, venture);
  // Closed wins over anything unsettled. Only an explicit false closes a venture; one without the
  // field counts as active.
  if (venture.active === false) return html`closed`;
  // Module accruals keep the amber mark even when the count of open days is 0.
  if (!days && !venture.moduleAccruals.length) {
    return html`${gp(dailyNet(venture), { sign: true })}/day`;
  }
  return html`<b class="warn">${days}d unsettled</b>`;
}

function card(state: CampaignState, venture: Venture, isOpen: boolean): Markup {
  const { id, name, kind, active, books } = venture;
  const money =
    books === "shared"
      ? html`<span class="venture-owner">uses ${sharedGold(state, venture)}</span>`
      : html`<b>${gp(treasury(venture))}</b>`;
  return html`
    <button type="button" class="press-plate venture-card ${active === false && "closed"}" aria-pressed="${String(isOpen)}" data-act="sel" data-id="${id}">
      ${drawing(PICTURES.get(kind) ?? "scroll")}
      <span><b>${name}</b><small>${kind} · ${paid(venture).length} crew</small></span>
      <span class="venture-money">${money}<small>${due(state, venture)}</small></span>
    </button>`;
}

/** All ventures with their purses, while one book lies open. */
export function shelf(state: CampaignState, open: Venture): Markup {
  // The open card is found by object identity, so the venture passed in must be one of the objects
  // that list returns and not a copy.
  return html`
    <div class="venture-shelf" role="group" aria-label="Your ventures">${list(state).map(
      (venture) => card(state, venture, venture === open),
    )}</div>`;
}
