import { html, type Markup } from "../../basics/markup";
import type { CampaignState } from "../../campaign/record";
import { prefs } from "../../campaign/saves/preferences";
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

export function options(state: CampaignState): Markup | false {
  const button = (words: string, index: number): Markup =>
    html`<button type="button" class="btn" data-act="opt" data-i="${index}">${words}</button>`;
  const open = optionsOf(state);
  return open.length > 0 && html`<div class="options">${open.map(button)}</div>`;
}
