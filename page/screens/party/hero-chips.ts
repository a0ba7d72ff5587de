/*
 * Draws a row of chips for choosing who plays and handles the presses on them. A chip carries one
 * of two hooks: data-party-back for a hero who is away, data-hero for the others. Importing the
 * module registers the handlers for both, with no call needed. A return changes the absence and
 * the keyboard in one step.
 */
import { html, type Markup, nothing } from "../../basics/markup";
import { commit } from "../../campaign/live/commit";
import type { CampaignState } from "../../campaign/record";
import { pageClick } from "../../kit/delegate";
import { refuse } from "../../kit/notices";
import { setAway } from "../../rules/party/away";
import { guestLock, switchTo, switchUI } from "../../rules/party/keyboard";
import { label, list, type PartyEntry } from "../../rules/party/list";
import { on } from "../../rules/party/model";

function hint(entry: PartyEntry): string {
  if (entry.away) return `${label(entry)} is away — click when they're back`;
  return entry.active ? `${label(entry)} is playing` : `Switch to ${label(entry)}`;
}

function chip(entry: PartyEntry): Markup {
  const { id, name, color, active, away } = entry;
  // "Ash Holt" gives the word "Ash" and the letter "A". A blank name gives an empty word, and the
  // letter falls back to "?".
  const [word = "?"] = name.trim().split(/\s+/);
  const [letter = "?"] = word;
  // Under the guest lock every chip but the active one looks locked.
  const look = [active && "on", away && "away", !active && guestLock() && "locked"];
  return html`
    <button type="button" class="who-chip ${look.filter(Boolean).join(" ")}" style="--hero:${color}"
      ${away ? html`data-party-back="${id}"` : html`data-hero="${id}"`} title="${hint(entry)}" aria-pressed="${String(active)}">
      <i aria-hidden="true">${letter}</i><span>${word}${away && html` <small>away</small>`}</span>
    </button>`;
}

/** Who is at the keyboard, and who else may have it. */
export function chips(state: CampaignState): Markup {
  if (!on(state)) return nothing;
  return html`<div class="who-plays" role="group" aria-label="Who is playing">${list(state).map(chip)}</div>`;
}

/** The player who comes back has the keyboard. */
function comeBack(id: string): void {
  // A guest's press ends here without a message and without a step.
  if (guestLock()) return;
  try {
    // Made as one step, so a single undo takes back both the return and the switch.
    commit("Player back", (state) => {
      setAway(state, id, false);
      switchTo(state, id);
    });
  } catch (error) {
    refuse(error, "The hero could not come back.");
  }
}

pageClick("data-hero", switchUI);
pageClick("data-party-back", comeBack);
