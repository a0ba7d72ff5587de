/*
 * Picks the story's summary, its key moments and its latest scene out of the campaign, each
 * clipped to a fixed length.
 */
import { clipped } from "../../../basics/texts";
import { untag } from "../../../campaign/figures/guide";
import type { CampaignState } from "../../../campaign/record";
import { TW } from "../../../tw";

/* What happened, as much of it as a comic has pages for. */

const MOST_MOMENTS = 16;

/** Titles of entries that keep the books. */
const BOOKKEEPING =
  /^(?:Moved |Day \d+ ends|Reviewed equipment|Current state|Current checkpoint|Resource|Material|Progression|Rewards|XP and|Capability)|: (?:Carried|Stored|Equipped) →|checkpoint/i;
const AMOUNT = /\b\d+(?:\.\d+)? ?(?:gp|lb|XP)\b/i;
/**
 * A text of 100 characters may hold 6 digits; with 7 it counts as a receipt.
 */
const MOST_DIGITS = 0.06;

function isReceipt(text: string): boolean {
  const digits = text.match(/\d/g)?.length ?? 0;
  return digits > text.length * MOST_DIGITS || AMOUNT.test(text);
}

export const summary = (state: CampaignState): string => clipped(TW.gm?.memory(state), 2500);

export function keyMoments({ journal }: CampaignState): string {
  // Filters before it cuts, so the last 16 are all moments and bookkeeping takes no place among
  // them.
  return journal
    .filter(({ k, v }) => k && !BOOKKEEPING.test(k) && !isReceipt(v ?? ""))
    .slice(-MOST_MOMENTS)
    .map(({ k, v }) => `- ${clipped(k, 60)}: ${clipped(v, 170)}`)
    .join("\n");
}

export function latest({ saga }: CampaignState): string {
  // Without a turn of the gm there is no text, and the section drops out of the prompt.
  return clipped(untag(saga.turns.findLast(({ role }) => role === "gm")?.text), 500);
}
