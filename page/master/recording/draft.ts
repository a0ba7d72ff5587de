import type { Loose } from "../../basics/data";
import { get } from "../../campaign/live/open";
import type { GameMasterTurn } from "../../campaign/record";
import type { ChatResult } from "../service/chat";
import { moment } from "../turns";

type Lists = "options" | "rolls" | "changes" | "warnings";
export type Reply = GameMasterTurn & Required<Pick<GameMasterTurn, Lists>>;

/** A reply on its way into the story: every step mends it, and then it lands as a whole. */
export interface Draft {
  /** A copy: the story's own turn changes only when the draft lands. */
  turn: Reply;
  /** The update block as the Game Master sent it; empty without one, and when it is garbled. */
  update: Loose;
  /** What is to reach the sheet. */
  changes: Loose;
  /** Tokens of the reply, while the story has not counted them yet. */
  usage?: ChatResult["usage"];
}

export function draftOf(turn: GameMasterTurn, changes: Loose = {}): Draft {
  const { options = [], rolls = [], changes: made = [], warnings = [] } = turn;
  const lists = { options, rolls, changes: [...made], warnings: [...warnings] };
  return { turn: { ...turn, ...lists }, update: {}, changes };
}

/** A new turn of the Game Master's for the open campaign. */
export function newReply(text: string, told: Partial<GameMasterTurn>): Reply {
  const lists = { options: [], rolls: [], changes: [], warnings: [] };
  return { ...moment(get()), role: "gm", text, ...lists, ...told };
}
