import type { GameMasterTurn } from "../../campaign/record";
import { split } from "../reply/split";
import type { ChatResult } from "../service/chat";
import { withoutTags } from "../tags";
import { replyOf } from "../turns";
import { draftOf, newReply } from "./draft";
import { land } from "./landing";
import { readBlock } from "./reading";

const NO_STORY = "(The Game Master gave no narration.)";

/** How a reply came: for whom, at what cost and how fast. */
export type Arrival = Pick<GameMasterTurn, "heroId" | "ms" | "firstMs"> & Omit<ChatResult, "text">;

/** Makes a finished reply the story's next turn, and its update one step on the sheet. */
export function record(text: string, arrival: Arrival): GameMasterTurn | undefined {
  const { narration, block } = split(text);
  const draft = draftOf(newReply(withoutTags(narration) || NO_STORY, arrival));
  draft.usage = arrival.usage;
  readBlock(draft, block);
  land(draft);
  return replyOf(draft.turn.id);
}
