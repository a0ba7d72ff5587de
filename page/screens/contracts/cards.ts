/*
 * Turns one contract into markup, either as a full card or as a line that folds open. Both shapes
 * share the same row key and the same buttons, and take their wording for reward and due date from
 * words.ts. Nothing here changes the campaign: a button only carries an action name, the
 * contract's id and sometimes a target status, which the click table of the contracts screen
 * reads.
 */
import { html, type Markup } from "../../basics/markup";
import { num } from "../../basics/numbers";
import { statusTone } from "../../campaign/figures/tones";
import type { CampaignState, Contract } from "../../campaign/record";
import { t, tag } from "../../kit/pieces";
import { row } from "../../kit/rows";
import { type Action, actionButton, foldOut } from "../../kit/shared";
import { isQuest } from "../../rules/economy/contracts/board";
import { dueText, isAdventurous, isDue, rewardOf } from "./words";

const LONGEST_NOTES = 260;
const LATEST_FINDS = 3;

/**
 * One entry of the log; NonNullable is needed because a contract may have no log at all.
 */
type Find = NonNullable<Contract["log"]>[number];

/**
 * The entry's own t is renamed to text, since t is already the imported helper that renders it.
 */
const find = ({ day, t: text }: Find): Markup =>
  html`<p class="find"><small>Day ${day}</small> ${t(text)}</p>`;

/**
 * The newest entries stand last in the log, so the slice counts from the end. With 5 notes the
 * card shows the last 3 and adds a fold-out titled "All 5 notes"; with 3 or fewer there is no
 * fold-out.
 */
function finds({ id, log = [] }: Contract): Markup | false {
  if (!log.length) return false;
  const all = { key: `questlog:${id}`, title: `All ${log.length} notes`, body: log.map(find) };
  return html`
    <div class="finds"><h4 class="unseen">What you've found</h4>${log.slice(-LATEST_FINDS).map(find)}
      ${log.length > LATEST_FINDS && foldOut(all)}</div>`;
}

function terms(state: CampaignState, contract: Contract): Markup {
  const { client, pay, project } = contract;
  const reward = rewardOf(contract);
  // Parts that don't apply are false or empty and are filtered out first, so that the separator
  // below goes only between parts that are really shown. A pay of -40 marks the reward as a loss.
  const parts = [
    client && html`<b>${client}</b>`,
    reward && html`<b class="${num(pay) < 0 ? "loss" : "gain"}">${reward}</b>`,
    isQuest(contract) && !reward && "Reward not confirmed yet",
    dueText(state, contract),
    isQuest(contract) && project && t(project),
  ].filter(Boolean);
  return html`<p class="contract-terms">${parts.map((part, index) => html`${index > 0 && " · "}${part}`)}</p>`;
}

function actions(state: CampaignState, contract: Contract): Markup {
  const { id, status } = contract;
  // The target status is written to the button only when one is given; "edit" and "deliver" go
  // without it.
  const button = (label: string, act: string, look?: Action["look"], to = ""): Markup =>
    actionButton(
      {
        label,
        look,
        press: html`data-act="${act}" data-id="${id}"${to && html` data-to="${to}"`}`,
      },
      "small",
    );
  const deliver = isAdventurous(state) ? "Complete & collect" : "Deliver & get paid";
  // Filled is only what can't wait.
  const look = isDue(state, contract) ? "primary" : "outline";
  // The tone decides which buttons appear: "info" can be accepted or declined, "warn" can be
  // delivered or failed, and every other tone leaves just Edit.
  const tone = statusTone(status);
  return html`
    <div class="row">
      ${tone === "info" && html`${button("Accept", "status", undefined, "Accepted")}${button("Decline", "status", "ghost", "Declined")}`}
      ${tone === "warn" && html`${button(deliver, "deliver", look)}${button("Failed", "status", "ghost", "Failed")}`}
      ${button("Edit", "edit", "ghost")}</div>`;
}

function notesOf({ notes = "" }: Contract): Markup | false {
  // Notes of 300 characters are cut to the first 260 plus an ellipsis; exactly 260 stay whole.
  const text = notes.length > LONGEST_NOTES ? `${notes.slice(0, LONGEST_NOTES)}…` : notes;
  return !!text && html`<p class="faint">${t(text)}</p>`;
}

/** An offer, or work to do. */
export function card(state: CampaignState, contract: Contract): Markup {
  const { id, status, objective } = contract;
  return row(
    `contract-${id}`,
    html`
      <article class="contract ${statusTone(status)}">
        <header><small>${id}</small>${tag(status)}</header>
        <h3>${t(objective)}</h3>
        ${terms(state, contract)}${finds(contract)}${notesOf(contract)}${actions(state, contract)}
      </article>`,
  );
}

/** What is over: one line, which opens. */
export function done(state: CampaignState, contract: Contract): Markup {
  const { id, status, objective, client, project, summary, log = [], notes } = contract;
  // The contract's own day comes first and the receipt's day is the fallback. If neither is there,
  // the summary line leaves the day out.
  const day = contract.doneDay ?? contract.deliveryReceipt?.day;
  const word = isQuest(contract) && statusTone(status) === "good" ? "Done" : status;
  return row(
    `contract-${id}`,
    html`
      <details class="contract-done" data-box="quest:${id}">
        <summary><b>${t(objective)}</b><small>${word}${!!day && ` · Day ${day}`}</small><span>${rewardOf(contract)}</span></summary>
        ${summary && html`<p><b>How it ended:</b> ${t(summary)}</p>`}
        <p class="muted">${[id, client, project].filter(Boolean).join(" · ")}</p>
        ${log.map(find)}${notes && html`<p>${t(notes)}</p>`}
        ${actions(state, contract)}
      </details>`,
  );
}
