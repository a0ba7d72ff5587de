import { get } from "../campaign/live/open";
import { activeId } from "../rules/heroes/model";

/** The open campaign and the hero at the keyboard as one word; empty before a campaign is loaded. */
export function owner(): string {
  const state = get();
  return state.campaign ? `${state.campaign.id} ${activeId(state)}` : "";
}
