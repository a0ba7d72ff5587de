import { clone } from "../../basics/data";
import { Refusal } from "../../basics/refusal";
import { makeOpen } from "../live/commit";
import { emit } from "../live/events";
import { clearUndo } from "../live/undo";
import { migrate } from "../migrate";
import type { CampaignState } from "../record";
import { webStore } from "../saves/browser-store";
import type { Merge } from "../saves/guard";
import { campaignKey } from "../saves/keys";
import { store } from "../saves/storage";
import { addEntry, entryOf, newCampaignId, refreshEntry, saveLibrary } from "./library";
import { campaignJSON, isOnScreen } from "./lifecycle";

/** Replaces a stored campaign with a newer copy, without asking the player anything. */
export function writeCampaign(id: string, state: CampaignState, merge?: Merge): void {
  if (!entryOf(id)) throw new Refusal("No such campaign.");
  const next = migrate(clone(state));
  next.campaign.id = id;
  if (isOnScreen(id)) {
    clearUndo();
    makeOpen(next, "replace");
    return;
  }
  store.setItem(campaignKey(id), JSON.stringify(next), merge);
  refreshEntry(next);
  saveLibrary();
  emit("library");
}

/**
 * The same for work that took a while: it replaces only the text it began with, which
 * `campaignJSON` gave. False when anybody has written since; nothing is changed then.
 */
export async function replaceCampaign(
  id: string,
  state: CampaignState,
  expected: string | null,
): Promise<boolean> {
  if (campaignJSON(id) !== expected) return false;
  const leaveTheirs = (): null => null;
  writeCampaign(id, state, leaveTheirs);
  return (await webStore.landed?.(campaignKey(id))) ?? true;
}

/** Adds a campaign without opening it; it keeps its permanent id. */
export function addCampaignQuiet(state: CampaignState, suffix = ""): string {
  const next = migrate(clone(state));
  const { campaign } = next;
  if (suffix) campaign.name = `${campaign.name || "Campaign"}${suffix}`;
  campaign.id = newCampaignId(campaign.name);
  store.setItem(campaignKey(campaign.id), JSON.stringify(next));
  addEntry(next);
  saveLibrary();
  emit("library");
  return campaign.id;
}
