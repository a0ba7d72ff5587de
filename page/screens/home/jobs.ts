/*
 * Draws the card of open contracts, or a line of advice when there are none. The hook to the
 * contracts screen is looked up once and shared by the rows and the "All" button, so either all of
 * them lead there or none does.
 */
import { html, type Markup } from "../../basics/markup";
import { jobWord } from "../../campaign/figures/defaults";
import type { Figures } from "../../campaign/figures/derive";
import type { CampaignState, Contract } from "../../campaign/record";
import { empty, gp, t, tag } from "../../kit/pieces";
import { plate } from "./card";
import { button, type Hook, toScreen } from "./press";

function job({ id, client, objective, status, dueDay, pay }: Contract, hook: Hook): Markup {
  // Missing parts drop out before the joining: without a due day and pay, only the id and client
  // remain.
  const about = [id, client, dueDay && `due Day ${dueDay}`, pay && gp(pay)];
  const body = html`
    <span class="hub-name">${tag(status)}<b>${t(objective)}</b></span>
    <small>${about.filter(Boolean).join(" · ")}</small>`;
  return hook
    ? html`<button type="button" class="card hub-job" ${hook}>${body}</button>`
    : html`<div class="card hub-job">${body}</div>`;
}

/** What the hero has taken on. */
export function jobs(state: CampaignState, { activeContracts }: Figures): Markup | false {
  const { many, lower } = jobWord(state);
  const board = toScreen("contracts");
  const none =
    many === "Contracts"
      ? "No open contracts — check the town for work."
      : `No open ${lower} — ask around town for work.`;
  // Without the "contracts" module the answer is false, and the Hub skips the card.
  return (
    state.campaign.modules.includes("contracts") &&
    plate(
      `Open ${lower}`,
      activeContracts.length ? activeContracts.map((one) => job(one, board)) : empty(none),
      button("All", board, "ghost small"),
    )
  );
}
