import { deathRule } from "../../campaign/figures/defaults";
import type { CampaignState } from "../../campaign/record";
import { on } from "../../rules/party/model";
import type { UpdateName } from "../../rules/update/table";
import { TW } from "../../tw";

/** Rules of what a campaign doesn't have would only take the Game Master's attention. */
const HAS = {
  hunger: ({ campaign }: CampaignState) => campaign.modules.includes("survival"),
  respawn: (state: CampaignState) => deathRule(state) === "respawn",
  party: on,
  /** A fight whose end is still to be settled. */
  unsettled: ({ encounters = [] }: CampaignState) => encounters.some(({ pending }) => pending),
  /** People who work for the heroes. */
  crew: ({ campaign }: CampaignState) => !!TW.ventures || campaign.modules.includes("guild"),
} as const;

export type Subject = keyof typeof HAS;

export const campaignHas = (state: CampaignState, subject: Subject | undefined): boolean =>
  !subject || HAS[subject](state);

/** The keys that speak of one of them alone. */
export const SUBJECT_OF: Partial<Record<UpdateName, Subject>> = {
  survival: "hunger",
  defeat: "respawn",
  give: "party",
  settleCombat: "unsettled",
};
