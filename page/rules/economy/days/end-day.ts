import { Refusal } from "../../../basics/refusal";
import { advance, parseTime } from "../../../campaign/figures/clock";
import { journal } from "../../../campaign/figures/journal";
import type { CampaignState } from "../../../campaign/record";
import { settleAll } from "../ventures/settle";

const DAY = 24 * 60;
const MORNING = 8 * 60;

/** Lets the night pass until eight in the morning, then settles the books of every venture. */
export function endDay(state: CampaignState): string[] {
  const now = parseTime(state.meta.time);
  if (now === null) throw new Refusal("Correct the campaign clock first.");
  const lines = advance(state, DAY + MORNING - now);
  const settled = settleAll(state);
  if (settled.length) journal(state, "Daily books settled", settled.join(" · "));
  return [...lines, ...settled];
}
