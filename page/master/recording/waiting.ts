import { toldOf } from "../../basics/refusal";
import { commit } from "../../campaign/live/commit";
import { TW } from "../../tw";
import { asGuest } from "../guest";
import { replyOf } from "../turns";
import { AppliedBefore, applyWaiting } from "./landing";

const AGAIN = "These changes were already applied once — skipped so nothing counts twice.";

/** The Apply button under a reply whose changes wait. */
export function applyPending(turnId: string): void {
  if (asGuest("apply-pending", { turnId })) return;
  const turn = replyOf(turnId);
  if (!turn) return;
  try {
    applyWaiting(turn, "story changes");
  } catch (error) {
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
      turn.warnings = [...(turn.warnings ?? []), ignore];
    },
    { silent: true },
  );
}
