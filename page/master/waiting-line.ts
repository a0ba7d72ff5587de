import { commit } from "../campaign/live/commit";
import { onChange } from "../campaign/live/events";
import { get } from "../campaign/live/open";
import type { CampaignState } from "../campaign/record";
import { hero } from "../rules/heroes/model";
import { TW } from "../tw";
import { absence } from "./absence";
import type { Answer } from "./asking";
import { askAs } from "./asking-as";
import { live, show, type WaitingMove } from "./live";
import { labelOf, movesOnly, playerTurn } from "./player-turn";
import { openRequest } from "./rolls/requests";
import { postResults, takeLines } from "./rolls/sending";
import { ready } from "./service/chosen";

const MOST_WAITING = 12;
const FULL_LINE = "A few messages are already waiting. Give the Game Master a moment.";

/** Adds a move to the waiting line; false when it was not taken. */
export function queueUp(text: string, heroId: string | null = null, by = ""): boolean {
  const words = movesOnly(text);
  if (!words) return false;
  if (live.queue.length >= MOST_WAITING) {
    TW.ui?.toast(FULL_LINE, "bad");
    return false;
  }
  show({ queue: [...live.queue, { text: words, heroId, by, camp: get().campaign.id }] });
  return true;
}

/** The waiting moves are of the table at which they were typed, and it has ended. */
function dropStrangers(): void {
  const { id } = get().campaign;
  const queue = live.queue.filter(({ camp }) => camp === id);
  if (queue.length < live.queue.length) show({ queue });
}

onChange(dropStrangers);

/** Posts the waiting moves together; the Game Master answers them once, as the first hero. */
function sendTogether(moves: readonly WaitingMove[], withLines: boolean): Answer {
  show({ queue: [], owesAnswer: "" });
  const label = moves.length === 1 ? labelOf(moves[0]!.text) : `${moves.length} moves`;
  const post = (state: CampaignState): void => {
    const lines = withLines ? takeLines(state) : [];
    if (lines.length) postResults(state, lines);
    for (const { text, heroId, by } of moves) {
      state.saga.turns.push(playerTurn(state, text, heroId, by));
    }
  };
  commit(moves.length ? label : "Roll results", post, { silent: true });
  const isHere = (id: string | null): id is string =>
    id !== null && !!hero(get(), id) && !absence(get(), id);
  return askAs(moves.map(({ heroId }) => heroId).find(isHere));
}

/** Sends what waits for the Game Master to finish, unless the story waits for dice first. */
export function flushQueue(): Answer | undefined {
  const { campaign, saga } = get();
  // A typed move may have taken the results along by now.
  const owesAnswer = live.owesAnswer === campaign.id && !!saga.queued?.length;
  const isWaiting = live.queue.length > 0 || owesAnswer;
  if (live.busy || !isWaiting || openRequest() || !ready().ok) return undefined;
  return sendTogether(live.queue, owesAnswer);
}

/** A move that is typed while dice are owed goes past them, and takes along what waits. */
export function sendPast(text: string, heroId: string | null): Answer {
  const move = { text, heroId, by: "", camp: get().campaign.id };
  return sendTogether([...live.queue, move], true);
}
