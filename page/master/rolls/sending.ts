import type { DiceOutcome } from "../../campaign/figures/rolls";
import { commit } from "../../campaign/live/commit";
import type { CampaignState, GameMasterTurn, RollRequest } from "../../campaign/record";
import { ask } from "../ask";
import { asGuest } from "../guest";
import { moment, replyOf } from "../turns";
import { latestReply } from "./requests";

/** Writes a result onto the request that it answers. */
export function complete(request: RollRequest, result: DiceOutcome, line: string): void {
  const { total, natural: nat, mode } = result;
  Object.assign(request, { done: true, total, nat, mode, line });
}

const isNews = ({ done, told }: RollRequest): boolean => done && !told;

/** Takes a reply's results that stand in no message yet: each is told once. */
function takeResults(reply: GameMasterTurn): string[] {
  const { rolls = [], rollsSent } = reply;
  const news = rollsSent ? [] : rolls.filter(isNews);
  for (const request of news) request.told = true;
  if (news.length && rolls.every(({ done }) => done)) reply.rollsSent = true;
  return news.map(({ line = "" }) => line);
}

/** Takes all that waits for the next message to the Game Master. */
export function takeLines(state: CampaignState): string[] {
  const { queued = [] } = state.saga;
  state.saga.queued = [];
  const reply = latestReply(state);
  return reply ? [...queued, ...takeResults(reply)] : queued;
}

export function postResults(state: CampaignState, lines: readonly string[]): void {
  const text = `[ROLL RESULTS] ${lines.join(" · ")}`;
  state.saga.turns.push({ ...moment(state), role: "roll", text });
}

/** Sends a reply's results so far; what is still open then stays unrolled. */
export function sendRolls(turnId: string): Promise<GameMasterTurn | null> | undefined {
  if (asGuest("send-rolls", { turnId })) return undefined;
  const reply = replyOf(turnId);
  if (reply?.rollsSent || !reply?.rolls?.some(isNews)) return undefined;
  const send = (state: CampaignState): void => {
    const sent = replyOf(turnId, state)!;
    postResults(state, takeResults(sent));
    sent.rollsSent = true;
  };
  commit("Roll results", send, { silent: true });
  return ask();
}

/** Sends a reply's results as soon as none of its rolls is left. */
export function sendWhenDone(turnId: string): void {
  if (replyOf(turnId)?.rolls?.every(({ done }) => done)) void sendRolls(turnId);
}
