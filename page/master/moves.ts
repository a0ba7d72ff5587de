import { commit } from "../campaign/live/commit";
import { get } from "../campaign/live/open";
import type { CampaignState } from "../campaign/record";
import { activeId, on } from "../rules/party/model";
import { TW } from "../tw";
import { absence } from "./absence";
import { type Answer, ask } from "./ask";
import { ready } from "./calls";
import { fail } from "./failure";
import { asGuest, isGuest } from "./guest";
import { live, show } from "./live";
import { labelOf, movesOnly, playerTurn } from "./player-turn";
import { openRequest } from "./rolls/requests";
import { takeLines } from "./rolls/sending";
import { isMove, moment } from "./turns";
import { queueUp } from "./waiting-line";

const WAIT_AND_SEE = "(I wait and see what happens next.)";
/** A story that is further on is taken up again, not opened. */
const OPENING_ENTRIES = 3;

/** At a friend's table the words go to the host's app, which answers in its story. */
function sayAsGuest(text: string): Answer {
  TW.coop?.say(text);
  return Promise.resolve(null);
}

/** Brings a move into the story, after the rolls and casts that were made outside it. */
function post(state: CampaignState, text: string): void {
  const { turns } = state.saga;
  const lines = takeLines(state);
  if (lines.length) {
    const told = `[ROLLS MADE IN THE APP] ${lines.join(" · ")}`;
    turns.push({ ...moment(state), role: "roll", text: told });
  }
  const turn = playerTurn(state, text, activeId(state));
  const last = turns.at(-1);
  // The same words again after a failure only ask again.
  const isSaid = last && isMove(last) && last.text === text && last.heroId === turn.heroId;
  if (!isSaid) turns.push(turn);
}

/**
 * The player's move. Gives nothing when it was not taken: whoever calls keeps the words then,
 * and finds the reason in a notice or in `error`.
 */
export function send(text: string): Answer | undefined {
  const words = movesOnly(text);
  if (!words) return undefined;
  if (isGuest()) return sayAsGuest(words);
  const state = get();
  const isWaiting = live.busy || (live.queue.length > 0 && openRequest() !== null);
  const refusal = absence(state) || (isWaiting ? "" : ready().why);
  if (refusal) {
    fail(refusal);
    return undefined;
  }
  if (isWaiting) {
    const isTaken = queueUp(words, on(state) ? activeId(state) : null);
    return isTaken ? Promise.resolve(null) : undefined;
  }
  commit(labelOf(words), (campaign) => post(campaign, words), { silent: true });
  return ask();
}

function startMessage({ journal, meta }: CampaignState): string {
  const opening =
    journal.length > OPENING_ENTRIES
      ? "Resume the campaign from where the brief says it stands"
      : "Open the campaign";
  const { location, day, time, situation } = meta;
  const standing = situation ? ` (${situation})` : "";
  return `[START] ${opening}: set the scene at ${location || "the starting location"} on Day ${day}, ${time}${standing}. Remind me briefly of what matters right now, then hand the moment to me with options.`;
}

/** Begins the tale, or has the Game Master go on with it. */
export function begin(): Answer | undefined {
  if (isGuest()) return sayAsGuest(WAIT_AND_SEE);
  if (live.busy) return undefined;
  const state = get();
  const refusal = absence(state);
  if (refusal) {
    fail(refusal);
    return undefined;
  }
  const isNew = !state.saga.turns.length;
  const text = isNew ? startMessage(state) : "[CONTINUE] Continue the scene.";
  commit(
    isNew ? "Story begins" : "Continue",
    (campaign) => {
      campaign.saga.turns.push({ ...moment(campaign), role: "player", text, system: true });
    },
    { silent: true },
  );
  return ask();
}

/** Asks again with the story as it stands. */
export function retry(): Answer {
  if (asGuest("retry") || live.busy) return Promise.resolve(null);
  show({ failure: null });
  return ask();
}
