/*
 * Draws the checkbox for taking turns and stores its answer on the party. The box shows only where
 * the party has two or more heroes that the Game Master does not play, and not for a guest at a
 * friend's table.
 */
import { html, type Markup } from "../../basics/markup";
import { commit } from "../../campaign/live/commit";
import type { CampaignState } from "../../campaign/record";
import type { FieldTable } from "../../kit/delegate";
import { list } from "../../rules/heroes/list";
import { on } from "../../rules/heroes/model";
import { TW } from "../../tw";

/** With a dog that the Game Master plays, one player is still alone. */
export const isShared = (state: CampaignState): boolean =>
  on(state) && list(state).filter(({ gm }) => !gm).length > 1;

/** Who takes turns, while the party is kept here. */
export function takeTurns(state: CampaignState): Markup | false {
  const isTicked = state.party?.takeTurns && html` checked`;
  return (
    isShared(state) &&
    TW.coop?.role !== "guest" &&
    html`
    <label class="check" title="After each Game Master reply, the next hero who is here gets the keyboard">
      <input type="checkbox" data-turns data-field="takeTurns"${isTicked}>Take turns
    </label>`
  );
}

export const turnFields: FieldTable = {
  takeTurns: (value) => {
    const label = value ? "Taking turns" : "Free play (switch heroes yourself)";
    // A state without a party is left as it is, and anything but a real `true` is stored as false.
    commit(label, ({ party }) => {
      if (party) party.takeTurns = value === true;
    });
  },
};
