import { TW } from "../../tw";
import type { CampaignState } from "../record";
import { key, readRaw, writeRaw } from "./storage";

/** The chapter; when another device made it, the account brings it. */
async function found(id: string, name: string): Promise<string | null> {
  const text = await readRaw(key(id, name));
  if (text !== null || !TW.cloud?.fetchChapters) return text;
  await TW.cloud.fetchChapters(id).catch(() => {});
  return readRaw(key(id, name));
}

async function carry(from: unknown, { campaign, saga }: CampaignState): Promise<void> {
  for (const { name } of saga.archive?.list ?? []) {
    const place = key(campaign.id, name);
    if ((await readRaw(place)) !== null) continue;
    const text = await found(String(from), name);
    if (text !== null) await writeRaw(place, text);
  }
}

let last: Promise<unknown> = Promise.resolve();

/**
 * A copy of a campaign gets the chapters that it lists, from the campaign that it was made of. One
 * copy after the other: the copy of a copy finds them only once that one has its own.
 */
export function carryChapters(from: unknown, state: CampaignState): Promise<void> {
  const next = last.then(() => carry(from, state));
  last = next.catch(() => {});
  return next;
}
