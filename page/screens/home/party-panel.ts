import type { Markup } from "../../basics/markup";
import type { CampaignState } from "../../campaign/record";
import { on } from "../../rules/heroes/model";
import { TW } from "../../tw";
import { firstSteps } from "./getting-started";

/**
 * The heroes side by side. To one who plays alone it offers to bring friends: not beside the
 * first steps, the last of which does the same.
 */
export function partyPanel(state: CampaignState): Markup | false | undefined {
  return (on(state) || !firstSteps(state).length) && TW.party?.panel?.(state);
}
