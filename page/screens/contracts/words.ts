/*
 * Words a contract's reward and due date for the cards, and decides whether the campaign speaks of
 * contracts or adventures. All of it is worked out from the values passed in, so cards and forms
 * agree as long as both ask here.
 */
import { html, type Markup } from "../../basics/markup";
import { num } from "../../basics/numbers";
import { jobWord } from "../../campaign/figures/defaults";
import { isActive } from "../../campaign/figures/tones";
import type { CampaignState, Contract } from "../../campaign/record";
import { gp } from "../../kit/pieces";

/** Jobs for clients, or adventures: the board's own word decides how it speaks. */
export const isAdventurous = (state: CampaignState): boolean => jobWord(state).many !== "Contracts";

/** What was promised: "80 gp + a favour". */
export function rewardOf({ pay, reward }: Contract): string {
  // A pay of 0 leaves just the reward's words, and with neither the result is an empty string,
  // which callers treat as "no reward".
  return [num(pay) !== 0 && gp(pay), reward].filter(Boolean).join(" + ");
}

/** Today or before. */
export const isDue = ({ meta }: CampaignState, { dueDay, status }: Contract): boolean =>
  !!dueDay && isActive(status) && dueDay <= meta.day;

export function dueText(state: CampaignState, contract: Contract): Markup | false {
  const { dueDay, status } = contract;
  if (!dueDay) return false;
  // On day 12, a due day of 10 gives -2 and reads as overdue, 12 gives 0 and is due today, and 15
  // reads "3d left".
  const left = dueDay - state.meta.day;
  // This has to come before the comparisons, or a finished contract with a past date would be
  // called overdue.
  if (!isActive(status)) return html`Due Day ${dueDay}`;
  if (left < 0) return html`<span class="bad">Overdue (Day ${dueDay})</span>`;
  if (left === 0) return html`<span class="warn">Due today</span>`;
  return html`Due Day ${dueDay} · ${left}d left`;
}
