import { joined } from "../basics/joined";
import type { CampaignState } from "../campaign/record";
import { TW } from "../tw";
import { fail, failure, owedAnswer } from "./failure";
import { buildMemory } from "./keeper";
import { changed, live, onChange } from "./live";
import { begin, retry, send } from "./moves";
import { caught } from "./nets/members";
import { appliedReceipt, stripReceipts } from "./receipts";
import { giveUpRepairs } from "./recording/repair";
import { applyPending, dismissPending } from "./recording/waiting";
import { canRewrite } from "./replaced";
import { stripNotes } from "./reply/notes";
import { clean, cleanSaved, split } from "./reply/split";
import { systemPrompt } from "./request";
import { rewrite } from "./rewrite";
import { rolls } from "./rolls";
import { config, models, ready, test } from "./service/calls";
import { RETRY_WAIT, STALL_MS } from "./service/patience";
import { abort, leavePage } from "./service/stop";

import { memory, summarize } from "./summary";
import { ownerOf } from "./turns";
import { flushQueue, queueUp } from "./waiting-line";
import { whoseTurn } from "./whose-turn";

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
  applyPending,
  dismissPending,
};
const service = { RETRY_WAIT, STALL_MS, config, ready, test, models, systemPrompt };
const story = { whoseTurn, memory, summarize, buildMemory };

/**
 * The Game Master. Others wrap `send`, so everybody looks the members up when they call them.
 */
export const gm = joined(work, moves, replies, rolls, caught, service, story);

type Parts = typeof gm;

declare module "../campaign/neighbours/services" {
  interface GameMaster extends Parts {}
}

TW.gm = gm;
