import { Refusal, toldOf } from "../../basics/refusal";
import { get } from "../../campaign/live/open";
import type { AppliedUpdate, GameMasterTurn } from "../../campaign/record";
import { activeId, hero } from "../../rules/heroes/model";
import { ownerOf } from "../turns";

export const REFUSED =
  "The app could not record these changes as they came — asking the Game Master to send them again…";

/** The same changes again: nothing of them may count twice. */
export class AppliedBefore extends Refusal {
  constructor(updateId: string, { at }: AppliedUpdate) {
    const when = at ? new Date(at).toLocaleString() : "an earlier turn";
    const what = `this update (${updateId}) was already applied on ${when}`;
    super(`${what} — skipped so nothing counts twice`);
  }
}

/** Whether the Game Master can mend the changes; else it is the players' to do something. */
export function isMendable(turn: GameMasterTurn, error: unknown): error is Refusal {
  const state = get();
  const owner = ownerOf(state, turn);
  const isHere = !owner || owner === activeId(state) || !!hero(state, owner);
  return isHere && error instanceof Refusal && !(error instanceof AppliedBefore);
}

/** Notes on a turn, in place, why its changes wait. */
export function noteRefusal(turn: GameMasterTurn, error: unknown, mendable = REFUSED): void {
  turn.warnings ??= [];
  if (isMendable(turn, error)) {
    turn.refused = error.message;
    turn.warnings.push(mendable);
    return;
  }
  const reason = toldOf(error, "the app could not work with these changes");
  turn.warnings.push(`Update not applied: ${reason}`);
}
