import type { CampaignState } from "../../campaign/record";

/** The name of the campaign's built-in skill track, in a campaign that has one. */
export function builtInTrack({ campaign, progression }: CampaignState): string | false {
  return progression.smithLevels.length > 0 && (campaign.labels.track || "Smithing");
}
