import { Refusal, toldOf } from "../basics/refusal";
import { commit } from "../campaign/live/commit";
import { get } from "../campaign/live/open";
import type { GameMasterTurn } from "../campaign/record";
import { prefs } from "../campaign/saves/preferences";
import { flushSave } from "../campaign/saves/saves";
import { activeId } from "../rules/heroes/model";
import { TW } from "../tw";
import { type Answer, askWith } from "./asking";
import { stillCurrent } from "./current";
import { fail, obstacle, refuse } from "./failure";
import { handOff } from "./hand-off";
import { live, show } from "./live";
import { noteStep } from "./own-steps";
import { newReply } from "./recording/draft";
import { record } from "./recording/record";
import { repair } from "./recording/repair";
import { needsRepair } from "./recording/unrepaired";
import { type Replaced, readBefore, takeAway } from "./replaced";
import { split } from "./reply/split";
import { storyRequest } from "./request";
import { openRequest } from "./rolls/requests";
import { call } from "./service/calls";
import { CUT_OFF, LEFT, NO_ANSWER } from "./service/no-answer";
import { isLeaving, stoppable } from "./service/stop";

import { maybeSummarize } from "./summary";
import { withoutTags } from "./tags";
import { replyOf } from "./turns";

const SLOW_MS = 10_000;
const ROLL_MS = 600;
const LEAST_KEPT = 40;

/** One reply, from the question to its place in the story. */
interface Asked {
  campaignId: string;
  /** Whose reply it will be, whoever is at the keyboard when it comes. */
  heroId: string;
  signal: AbortSignal;
  isCurrent: ReturnType<typeof stillCurrent>;
  /** The reply that stays until this one is there. */
  replaced: Replaced | undefined;
  heard: string;
  began: number;
  firstMs?: number;
}

const since = ({ began }: Asked): number => Math.round(performance.now() - began);

function hear(asked: Asked, piece: string): void {
  if (!piece) return;
  asked.firstMs ??= since(asked);
  asked.heard += piece;
  // In another campaign its words would tell a story that isn't there.
  show({ stream: asked.isCurrent() ? asked.heard : "" });
}

async function replyTo(asked: Asked): Promise<GameMasterTurn | undefined> {
  const { signal, heroId, replaced } = asked;
  const request = replaced ? readBefore(replaced, storyRequest) : storyRequest();
  const answer = await call(request, signal, (piece) => hear(asked, piece));
  if (!asked.isCurrent()) return undefined;
  if (replaced && !takeAway(replaced)) throw new Refusal(NO_ANSWER.kept);
  const { firstMs } = asked;
  const { text, ...told } = answer;
  const turn = record(text, { ...told, heroId, ms: since(asked), firstMs });
  if (!turn || !needsRepair(turn)) return turn;
  show({ stream: "" });
  await repair(turn, signal);
  return asked.isCurrent() ? replyOf(turn.id) : undefined;
}

/** The words that came before the line broke are the players' to keep; no update of theirs is. */
function keepPart(asked: Asked): void {
  const { narration } = split(asked.heard);
  // A whole reply is worth more than the part of another.
  if (asked.replaced || narration.length <= LEAST_KEPT) return;
  const usage = { in: 0, out: 0 };
  const { heroId } = asked;
  const told = { heroId, usage, ms: since(asked), warnings: [CUT_OFF], partial: true };
  const turn = newReply(withoutTags(narration), told);
  commit("Game Master replied (cut off)", ({ saga }) => saga.turns.push(turn), { silent: true });
  noteStep(turn.id);
}

/**
 * By the player, or by the browser when the page is being left: the words that were read until then
 * would be kept without what they change on the sheet.
 */
const wasStopped = ({ signal }: Asked, error: unknown): boolean =>
  signal.aborted || isLeaving() || (!(error instanceof Refusal) && /abort/i.test(String(error)));

function failed(asked: Asked, error: unknown): void {
  if (!asked.isCurrent()) return;
  const replaces = asked.replaced?.turn.id;
  if (wasStopped(asked, error)) {
    fail(NO_ANSWER.stopped, { replaces });
    return;
  }
  fail(toldOf(error, NO_ANSWER.fault), { replaces });
  keepPart(asked);
}

function missed({ campaignId }: Asked): void {
  fail(NO_ANSWER.missed, { camp: campaignId });
  TW.ui?.toast(LEFT, "bad", { ms: 7000 });
}

function rollSoon({ id, rolls }: GameMasterTurn, { isCurrent }: Asked): void {
  const isWanted = (): boolean => prefs.get().ai.autoRoll && !live.busy && isCurrent();
  if (!rolls?.length || !prefs.get().ai.autoRoll) return;
  setTimeout(() => {
    if (isWanted() && openRequest()?.id === id) void TW.gm?.rollAll(id);
  }, ROLL_MS);
}

/**
 * Asks the Game Master for the story's next turn, or for another in the place of its newest, one
 * request at a time. The question and whose reply it will be are settled before the first wait.
 */
export async function ask(replaced?: Replaced): Answer {
  const refusal = obstacle();
  if (refusal) {
    refuse(refusal);
    return null;
  }
  if (live.busy) return null;
  const asked: Asked = {
    campaignId: get().campaign.id,
    heroId: replaced?.turn.heroId || activeId(get()),
    signal: stoppable(),
    isCurrent: stillCurrent(),
    replaced,
    heard: "",
    began: performance.now(),
  };
  show({ busy: true, stream: "", failure: null, slowHint: false });
  // Once the question is out and the move on screen: later the writing would hold up the answer.
  setTimeout(flushSave);
  const slow = setTimeout(() => !asked.heard && show({ slowHint: true }), SLOW_MS);
  let turn: GameMasterTurn | undefined;
  try {
    turn = await replyTo(asked);
  } catch (error) {
    failed(asked, error);
  } finally {
    clearTimeout(slow);
    show({ busy: false, stream: "", slowHint: false });
  }
  // After the hand-off, or the waiting moves would be answered for the wrong hero.
  setTimeout(() => TW.gm?.flushQueue());
  if (!asked.isCurrent()) {
    if (!asked.signal.aborted) missed(asked);
    return null;
  }
  if (!turn) return null;
  void maybeSummarize();
  TW.attention?.();
  handOff(turn);
  rollSoon(turn, asked);
  return turn;
}

askWith(ask);
