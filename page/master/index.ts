import { joined } from "../basics/joined";
import type { GameMaster } from "../campaign/neighbours";
import type { CampaignState } from "../campaign/record";
import { TW } from "../tw";
import { fail, failure, owedAnswer } from "./failure";
import { changed, live, onChange } from "./live";
import { begin, retry, send } from "./moves";
import { movesOnly } from "./player-turn";
import { appliedReceipt, stripReceipts } from "./receipts";
import { giveUpRepairs } from "./recording/unrepaired";
import { canRewrite } from "./replaced";
import { stripNotes } from "./reply/notes";
import { clean, cleanSaved, split } from "./reply/split";
import { rewrite } from "./rewrite";
import { rolls } from "./rolls";
import { config, ready } from "./service/chosen";
import { abort, leavePage } from "./service/stop";

import { memory } from "./story-so-far";
import { ownerOf } from "./turns";
import { flushQueue, queueUp } from "./waiting-line";
import { owesDice, whoseTurn } from "./whose-turn";
// The check of a save that is opened reads its brief too.
import "./brief";

/** The Game Master at work, as everybody reads it. */
const work = {
  get busy() {
    return live.busy;
  },
  get stream() {
    return live.stream;
  },
  get error() {
    return failure();
  },
  get slowHint() {
    return live.slowHint;
  },
  get queue() {
    return live.queue;
  },
  get voiceHandoff() {
    return live.voiceHandoff;
  },
  onChange,
  /** A guest's app shows the host's Game Master. */
  remoteStream(busy: unknown, stream: unknown, error: unknown): void {
    Object.assign(live, { busy: !!busy, stream: String(stream ?? ""), failure: null });
    if (error) fail(String(error));
    else changed();
  },
};

const moves = {
  send,
  movesOnly,
  queueUp,
  flushQueue,
  begin,
  retry,
  rewrite,
  canRewrite,
  /** Whether Try again has something to ask for. */
  owesAnswer: () => !!owedAnswer() || !!live.failure?.replaces,
  abort,
  leavePage,
};
const replies = {
  split,
  clean,
  /** Cleans the replies of a save that is being opened, in place. */
  cleanSaved(state: CampaignState): CampaignState {
    if (!live.busy) giveUpRepairs(state);
    return cleanSaved(state);
  },
  stripNotes,
  stripReceipts,
  appliedReceipt,
  ownerOf,
};
const story = { config, ready, whoseTurn, owesDice, memory };

const first = joined(work, moves, replies, rolls, story);

type First = typeof first;

declare module "../campaign/neighbours/services" {
  // Open: `answering.ts` adds what only a turn needs.
  interface GameMaster extends First {}
}

/**
 * The Game Master. Others wrap `send`, so everybody looks the members up when they call them.
 */
export const gm = first as GameMaster;

TW.gm = gm;
