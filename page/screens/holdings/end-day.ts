import { html, type Markup } from "../../basics/markup";
import { commit } from "../../campaign/live/commit";
import { get } from "../../campaign/live/open";
import type { ClickTable } from "../../kit/delegate";
import { icon } from "../../kit/icons";
import { refuse, toast } from "../../kit/notices";
import { endDay } from "../../rules/economy/days/end-day";

const SHOWN_MS = 5000;
const SHOWN_LINES = 4;

export const endDayButton = (look: string): Markup =>
  html`<button type="button" class="btn ${look}" data-act="endDay">${icon("moon")}End day</button>`;

/** The whole night is one step, and its notice tells what the night brought. */
function pass(): void {
  try {
    const lines = commit(`Day ${get().meta.day} ended`, endDay, { silent: true });
    // At a friend's table the host's app ends the day, or nobody does.
    if (!lines) return;
    const told = lines.slice(0, SHOWN_LINES).join(" · ") || "A quiet day.";
    toast(told, "good", { undo: true, ms: SHOWN_MS });
  } catch (error) {
    refuse(error, "The day could not be ended.");
  }
}

export const endDayClicks: ClickTable = { endDay: pass };
