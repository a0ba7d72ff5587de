import { queueLine } from "../../campaign/figures/queued-lines";
import type { DiceOutcome } from "../../campaign/figures/rolls";
import { commit } from "../../campaign/live/commit";
import { get } from "../../campaign/live/open";
import type { CampaignState, GameMasterTurn, RollRequest } from "../../campaign/record";
import { askAfter } from "../asking-as";
import { asGuest } from "../guest";
import { live } from "../live";
import { MADE, RESULTS } from "../tags";
import { moment, ownerOf, replyOf } from "../turns";
import { canStillRoll, latestReply } from "./requests";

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

function takeQueued({ saga }: CampaignState): string[] {
  const { queued = [] } = saga;
  saga.queued = [];
  return queued;
}

/** Takes all that waits for the next message to the Game Master. */
export function takeLines(state: CampaignState): string[] {
  const reply = latestReply(state);
  return [...takeQueued(state), ...(reply ? takeResults(reply) : [])];
}

/** Results in the story: the Game Master is asked about them, or only gets to know. */
export function postResults(state: CampaignState, lines: readonly string[], isAsked = true): void {
  const text = `${isAsked ? RESULTS : MADE} ${lines.join(" · ")}`;
  state.saga.turns.push({ ...moment(state), role: "roll", text });
}

/**
 * Results that fall while the Game Master is writing: in the story now, they would stand before
 * a reply that doesn't know them. They go out as soon as it is there.
 */
export function holdResults(state: CampaignState, lines: readonly string[]): void {
  for (const line of lines) queueLine(state, line);
  live.owesAnswer = state.campaign.id;
}

/** Sends a reply's results so far; what is still open then stays unrolled. */
export function sendRolls(turnId: string): Promise<GameMasterTurn | null> | undefined {
  if (asGuest("send-rolls", { turnId })) return undefined;
  const reply = replyOf(turnId);
  if (reply?.rollsSent || !reply?.rolls?.some(isNews)) return undefined;
  const send = (state: CampaignState): void => {
    const sent = replyOf(turnId, state)!;
    const results = takeResults(sent);
    sent.rollsSent = true;
    if (live.busy) holdResults(state, results);
    else postResults(state, [...takeQueued(state), ...results]);
  };
  commit("Roll results", send, { silent: true });
  return live.busy ? undefined : askAfter(ownerOf(get(), reply));
}

/** Sends a reply's results as soon as none of its rolls is left that can be made. */
export function sendWhenDone(turnId: string): void {
  const reply = replyOf(turnId);
  if (reply && !canStillRoll(get(), reply)) void sendRolls(turnId);
}
