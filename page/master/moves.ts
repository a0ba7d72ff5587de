import { commit } from "../campaign/live/commit";
import { get } from "../campaign/live/open";
import type { CampaignState } from "../campaign/record";
import { activeId, on } from "../rules/heroes/model";
import { isPlayedElsewhere } from "../rules/party/keyboard";
import { TW } from "../tw";
import { absence } from "./absence";
import { type Answer, ask } from "./asking";
import { askAfter } from "./asking-as";
import { obstacle, refuse } from "./failure";
import { asGuest, isGuest } from "./guest";
import { live, show } from "./live";
import { labelOf, movesOnly, playerTurn } from "./player-turn";
import { replaceable } from "./replaced";
import { takeLines } from "./rolls/sending";
import { GO_ON } from "./service/body";
import { MADE } from "./tags";
import { isMove, moment } from "./turns";
import { queueUp, sendPast } from "./waiting-line";
import { owesDice } from "./whose-turn";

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
    const told = `${MADE} ${lines.join(" · ")}`;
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
  const refusal = live.busy ? absence(state) : obstacle();
  if (refusal) {
    refuse(refusal);
    return undefined;
  }
  const speaker = on(state) ? activeId(state) : null;
  if (live.busy) return queueUp(words, speaker) ? Promise.resolve(null) : undefined;
  // The move would take the dice from a friend who is about to throw them.
  const isFriendsRoll = owesDice((id) => id !== speaker && isPlayedElsewhere(id));
  if (isFriendsRoll && !live.queue.some(({ by }) => !by)) {
    return queueUp(words, speaker) ? Promise.resolve(null) : undefined;
  }
  // They waited for dice that nobody rolls: what the player does instead comes first.
  if (live.queue.length) return sendPast(words, speaker);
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
  const refusal = live.pause || absence(state);
  if (refusal) {
    refuse(refusal);
    return undefined;
  }
  const isNew = !state.saga.turns.length;
  const text = isNew ? startMessage(state) : GO_ON.content;
  commit(
    isNew ? "Story begins" : "Continue",
    (campaign) => {
      campaign.saga.turns.push({ ...moment(campaign), role: "player", text, system: true });
    },
    { silent: true },
  );
  return ask();
}

/** Asks again with the story as it stands, or for the reply that was to be written again. */
export function retry(): Answer {
  if (asGuest("retry") || live.busy) return Promise.resolve(null);
  const replaces = live.failure?.replaces;
  const newest = replaceable();
  show({ failure: null });
  const { turns } = get().saga;
  return askAfter(
    turns.findLast(isMove)?.heroId,
    replaces === newest?.turn.id ? newest : undefined,
  );
}
