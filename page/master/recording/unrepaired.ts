import type { CampaignState, GameMasterTurn } from "../../campaign/record";
import { type Draft, draftOf } from "./draft";
import { REFUSED } from "./refusal";

export const GARBLED = "The Game Master’s update was garbled — asking it to resend…";
const LOST =
  "The Game Master’s update was garbled and could not be repaired, so your sheet did not change. Tell the GM what changed, or edit it on the sheet.";
export const STILL_REFUSED =
  "The app could not record these changes, so your sheet did not change. Tell the GM what changed, or edit it on the sheet.";

/** Whether the reply's update is still to be asked for again. */
export const needsRepair = ({ badBlock, warnings = [] }: GameMasterTurn): boolean =>
  !!badBlock || warnings.includes(REFUSED);

/** The reply as if its update had never had a fault. */
export function afresh({
  badBlock: _,
  refused: __,
  warnings = [],
  ...turn
}: GameMasterTurn): Draft {
  const lasting = warnings.filter((warning) => warning !== GARBLED && warning !== REFUSED);
  return draftOf({ ...turn, warnings: lasting });
}

/** The reply whose update stays as it was: what was refused can only be ignored. */
export function unrepaired(turn: GameMasterTurn): Draft {
  const draft = afresh(turn);
  if (turn.refused) draft.turn.refused = turn.refused;
  draft.turn.warnings.push(turn.badBlock ? LOST : STILL_REFUSED);
  return draft;
}

/** A repair ended with the page that waited for it: no reply promises another. */
export function giveUpRepairs({ saga }: CampaignState): void {
  for (const [place, turn] of saga.turns.entries()) {
    if (turn.role === "gm" && needsRepair(turn)) saga.turns[place] = unrepaired(turn).turn;
  }
}
