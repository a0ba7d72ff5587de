/*
 * Switches to another campaign after a warning to a host whose friends would lose their game.
 * Answers false when the host declines, and otherwise whatever switchCampaign gives.
 */
import { switchCampaign } from "../campaign/library/lifecycle";
import { get } from "../campaign/live/open";
import { webStore } from "../campaign/saves/browser-store";
import { campaignKey } from "../campaign/saves/keys";
import { confirm } from "../kit/dialogs";
import { TW } from "../tw";

/** Opens another campaign; a host with friends at the table is asked first. */
export async function openCampaign(id: string): Promise<boolean> {
  const { coop } = TW;
  const { campaign } = get();
  const hasFriends = coop?.role === "host" && coop.guests.size > 0;
  // Choosing the campaign that is already open ends nobody's game, so it needs no question.
  if (hasFriends && id !== campaign.id) {
    const text = `You're hosting "${campaign.name}" with friends. Opening another campaign ends that game for them (they go back to their own campaigns).`;
    const label = "Switch and end the game";
    if (!(await confirm("End the game with your friends?", text, label))) return false;
  }
  // Awaited so that bringing the save has finished or failed before the switch starts; a failure
  // doesn't stop the switch.
  await webStore.bring?.(campaignKey(id)).catch(() => {});
  return switchCampaign(id);
}

declare module "../tw" {
  interface Modules {
    openCampaign(id: string): Promise<boolean>;
  }
}

TW.openCampaign = openCampaign;
