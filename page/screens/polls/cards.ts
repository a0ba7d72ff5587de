/*
 * Draws the polls as markup from the shared list and the unsent drafts, and changes neither. The
 * way in is body, which picks between a hint to sign in, a loading line, an error, an empty notice
 * and the cards. Each card holds either the voting form or the results. Buttons and forms carry
 * the poll's id in data attributes, by which the listeners in presses.ts know what was pressed.
 */
import { html, type Markup } from "../../basics/markup";
import { counted } from "../../basics/texts";
import { icon } from "../../kit/icons";
import { bar, empty } from "../../kit/pieces";
import { pickPlates } from "../../kit/shared/picks";
import { draftOf } from "./drafts";
import { canSee, isUnanswered, type Poll, polls } from "./list";

function voteForm(poll: Poll): Markup {
  const { id, question, options, mine } = poll;
  // A draft goes before the vote already cast, so a redraw keeps what the player has picked. The
  // choice is an index, and 0 is the first option, which is why it is compared with undefined
  // below.
  const { choice, suggestion = "" } = draftOf(poll);
  return html`
    <form class="vote" data-poll="${id}">
      ${pickPlates({
        label: question,
        field: html`data-choice`,
        plates: options.map((title, index) => ({ value: String(index), title })),
        chosen: choice === undefined ? [] : [String(choice)],
        width: "100%",
      })}
      <textarea rows="2" maxlength="300" aria-label="A suggestion to change the idea (optional)" placeholder="A suggestion to change the idea (optional)">${suggestion}</textarea>
      <div class="row">
        <button type="submit" class="btn ${mine ? "" : "ember"}">${mine ? "Change my vote" : "Vote"}</button>
        ${mine && html`<button type="button" class="btn ghost" data-poll-cancel="${id}">Cancel</button>`}
      </div>
    </form>`;
}

function results({ options, counts = [], total, mine }: Poll): Markup {
  const row = (option: string, index: number): Markup => {
    const isMine = mine?.choice === index;
    // An option without a count shows 0. The bar gets a share of the total: 3 of 4 votes give
    // 0.75, and with no votes it gets 0 instead of a division by zero.
    const count = counts[index] ?? 0;
    return html`
      <li class="${isMine && "mine"}"><span>${option}${isMine && " (your vote)"}</span><b>${count}</b>${bar(total ? count / total : 0)}</li>`;
  };
  return html`<ul class="results">${options.map(row)}</ul><p class="faint">${counted(total, "vote")}</p>`;
}

function suggested({ suggestions = [], options }: Poll): Markup | false {
  if (!suggestions.length) return false;
  return html`
    <div class="suggested"><h4>Suggestions</h4>${suggestions.map(
      ({ name, choice, text }) =>
        html`<p><b>${name}</b> <span class="muted">(${options[choice]})</span> ${text}</p>`,
    )}</div>`;
}

function card(poll: Poll): Markup {
  const { id, question, details, author, createdAt, closed, mine, counts, changing } = poll;
  const isWaiting = isUnanswered(poll);
  // A closed poll never shows the form, even if the player was just changing a vote.
  const isForm = !closed && (!mine || changing);
  // Closed is tested first, so a poll that ended after the player voted reads "Closed".
  const state = closed ? "Closed" : mine ? "You voted" : "Needs your vote";
  return html`
    <article class="poll ${isWaiting && "waiting"} ${closed && "closed"}">
      <header><h3>${question}</h3><span class="poll-state">${state}</span></header>
      ${details && html`<p class="poll-idea">${details}</p>`}
      <p class="faint">Asked by ${author || "the team"} · ${new Date(createdAt).toLocaleDateString()}</p>
      ${isForm ? voteForm(poll) : counts && results(poll)}
      ${suggested(poll)}
      <div class="row">
        ${!isForm && mine && !closed && html`<button type="button" class="btn small" data-poll-change="${id}">Change my vote</button>`}
        ${polls.owner && !closed && html`<button type="button" class="btn ghost small" data-poll-close="${id}">Close this poll</button>`}
      </div>
    </article>`;
}

/** All that stands in a box of polls, wherever one is shown. */
export function body(): Markup {
  const { list, owner, error, fetched } = polls;
  if (!canSee()) return html`<p>Sign in to see the testers' polls and vote on ideas.</p>`;
  const post =
    owner && html`<button type="button" class="btn" data-poll-new>${icon("plus")}New poll</button>`;
  // Shown just until the first good answer or the first error; after an error the code goes on, so
  // that the message can be seen.
  if (!fetched && !error) return html`${post}<p role="status">Loading the polls…</p>`;
  const none =
    "No polls yet. When an idea affects everyone, the team asks here and you get a red bell on Settings.";
  // A failed fetch leaves the last good list in place, so an error can stand above older cards.
  // The empty notice needs a fetch without error, as a failure does not prove that there are no
  // polls.
  return html`
    ${post}${error && html`<p class="warn" role="status">${error}</p>`}
    ${list.length > 0 ? html`<div class="polls">${list.map(card)}</div>` : !error && empty(none)}`;
}
