import { isRecord, type Loose, listOf } from "../../basics/data";
import { num } from "../../basics/numbers";
import { textOf } from "../../campaign/figures/collections";
import type { GameMasterPlan, HeroView, SitePlan, StoryThread } from "../../campaign/record";
import { campaignOf } from "../../rules/heroes/model";

/** Any value as one line of text, no longer than so many characters. */
export function words(value: unknown, most = 400): string {
  return textOf(value).replace(/\s+/g, " ").trim().slice(0, most);
}

/** The texts of a site plan and of a thread, and how long each may be. */
export const SITE_TEXTS = { goal: 400, boss: 400, treasure: 400, secret: 600, remaining: 600 };
export const THREAD_TEXTS = { title: 120, kind: 40, secret: 800, next: 400 };

const textsOf = <Key extends string>(row: Loose, lengths: Record<Key, number>) =>
  Object.fromEntries(
    Object.entries<number>(lengths).map(([key, most]) => [key, words(row[key], most)]),
  ) as Record<Key, string>;

/** At a friend's table only the place and whether it is done have come along. */
const siteOf = (row: Loose): SitePlan => ({
  place: words(row.place, 80),
  areas: num(row.areas),
  ...textsOf(row, SITE_TEXTS),
  done: !!row.done,
  day: num(row.day),
});

const threadOf = (row: Loose): StoryThread => ({
  id: words(row.id, 20),
  ...textsOf(row, THREAD_TEXTS),
  clues: listOf(row.clues).map((clue) => words(clue, 200)),
  status: row.status === "done" ? "done" : "active",
});

const isShaped = ({ sites, threads, purposes }: GameMasterPlan): boolean =>
  Array.isArray(sites) && Array.isArray(threads) && isRecord(purposes);

/** The plan of a save, made what its types promise. Every way in calls it. */
export function ensure(state: HeroView): GameMasterPlan {
  const campaign = campaignOf(state);
  const stored: Loose = isRecord(campaign.gmPlan) ? campaign.gmPlan : {};
  const purposes = isRecord(stored.purposes) ? Object.entries(stored.purposes) : [];
  campaign.gmPlan = {
    sites: listOf(stored.sites).filter(isRecord).map(siteOf),
    threads: listOf(stored.threads).filter(isRecord).map(threadOf),
    purposes: Object.fromEntries(purposes.map(([key, purpose]) => [key, words(purpose)])),
  };
  return campaign.gmPlan;
}

const NONE: GameMasterPlan = { sites: [], threads: [], purposes: {} };

/** The plan to read: reading changes no campaign. */
export function planOf({ gmPlan }: HeroView): GameMasterPlan {
  return gmPlan && isShaped(gmPlan) ? gmPlan : NONE;
}
