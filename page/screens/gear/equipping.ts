import { toldOf } from "../../basics/refusal";
import { commit } from "../../campaign/live/commit";
import type { CampaignState } from "../../campaign/record";
import { toast } from "../../kit/notices";
import { equip } from "../../rules/gear/equip";

const SHOWN_MS = 6000;

/** One step of the open campaign that the rules may refuse; the player reads why. */
export function tryStep(label: string, step: (state: CampaignState) => unknown): boolean {
  try {
    let done = false;
    commit(label, (state) => {
      step(state);
      done = true;
    });
    return done;
  } catch (error) {
    toast(toldOf(error, "This change could not be made."), "bad", { ms: SHOWN_MS });
    return false;
  }
}

/** Puts an item in a slot of the hero at the keyboard, or empties it; true when it did. */
export const tryEquip = (label: string, slot: string, itemId: string | null): boolean =>
  tryStep(label, (state) => equip(state, slot, itemId));
