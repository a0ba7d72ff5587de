import { type Refusal, toldOf } from "../../basics/refusal";
import { commit } from "../../campaign/live/commit";
import type { CampaignState } from "../../campaign/record";
import { TW } from "../../tw";
import { asGuest } from "../guest";
import { replyOf } from "../turns";
import { applyWaiting } from "./landing";
import { AppliedBefore, isMendable, noteRefusal, REFUSED } from "./refusal";
import { repair } from "./repair";

const AGAIN = "These changes were already applied once — skipped so nothing counts twice.";

/** The same button would be refused for ever: the Game Master sends the changes again. */
function askAgain(turnId: string, refusal: Refusal): void {
  const note = (state: CampaignState): void => noteRefusal(replyOf(turnId, state)!, refusal);
  commit("GM update refused", note, { silent: true });
  TW.ui?.toast(REFUSED);
  // Another reply may be under way, and Stop is for that one.
  void repair(replyOf(turnId)!, new AbortController().signal, true);
}

/** The Apply button under a reply whose changes wait. */
export function applyPending(turnId: string): void {
  if (asGuest("apply-pending", { turnId })) return;
  const turn = replyOf(turnId);
  if (!turn) return;
  try {
    applyWaiting(turn, "story changes");
  } catch (error) {
    if (isMendable(turn, error)) {
      askAgain(turnId, error);
      return;
    }
    const refused =
      error instanceof AppliedBefore
        ? AGAIN
        : toldOf(error, "The app could not work with these changes.");
    TW.ui?.toast(refused, "bad");
  }
}

/** The Ignore button. */
export function dismissPending(turnId: string): void {
  if (asGuest("dismiss-pending", { turnId })) return;
  const ignore = "You chose not to apply these changes.";
  if (!replyOf(turnId)?.pending) return;
  commit(
    "Ignored GM changes",
    (state) => {
      const turn = replyOf(turnId, state)!;
      delete turn.pending;
      delete turn.refused;
      turn.warnings = [...(turn.warnings ?? []), ignore];
    },
    { silent: true },
  );
}
