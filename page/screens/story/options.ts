import { html } from "../../basics/markup";
import type { CampaignState } from "../../campaign/record";
import { prefs } from "../../campaign/saves/preferences";
import type { Action } from "../../kit/shared";
import { gm } from "../../master";

/** The newest reply waits for dice. */
export function owesRoll({ saga }: CampaignState): boolean {
  const owing = gm.openRequest();
  return !!owing && owing.id === saga.turns.at(-1)?.id;
}

/** The moves that the Game Master suggests, while they are still open. */
export function optionsOf(state: CampaignState): readonly string[] {
  const last = state.saga.turns.at(-1);
  const isOpen = !gm.busy && prefs.get().ai.suggestions && !owesRoll(state);
  return (isOpen && last?.role === "gm" && last.options) || [];
}

/** The suggestions as buttons of the desk. */
export function choices(state: CampaignState): Action[] {
  return optionsOf(state).map((label, index) => ({
    label,
    press: html`data-act="opt" data-i="${index}"`,
  }));
}
