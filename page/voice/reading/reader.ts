import type { Run } from "../../basics/runs";
import { onChange } from "../../campaign/live/events";
import { isRemote } from "../../campaign/live/guest-view";
import { get } from "../../campaign/live/open";
import type { GameMasterTurn } from "../../campaign/record";
import { prefs } from "../../campaign/saves/preferences";
import { TW } from "../../tw";
import { mode } from "../mode/state";
import { goOn } from "../mode/turns";
import { canSpeak } from "../shown/narrator";
import { unsaid } from "../words/boundary";
import { isLifelike, narrate, speakByItself, stop } from "./aloud";
import type { Narration } from "./narration";

/* Reads each new reply of the Game Master, from its first whole sentence on. */

interface Reading {
  campaign: string;
  /** Ends with any stop and any newer speech. */
  run: Run;
  narration: Narration;
  said: string;
  /** It answers what the player said, so it is read in any case. */
  isAnswer: boolean;
  isOver: boolean;
}

/** A reply that comes back with its campaign after this time is an old one. */
const FRESH_MS = 15_000;
/** Words come faster than anybody speaks: one look shows all that came since the last. */
const FRAME_MS = 16;
const LAST_WORDS_MS = 10_000;
const ROLL = "Say roll when you are ready.";

let reading: Reading | undefined;
let isWriting = false;
/** The reply that was read last: none is read twice by itself. */
let lastRead = "";
let isLooking = false;

const campaignId = (): string => get().campaign.id;

const canRead = (isAnswer: boolean): boolean =>
  (canSpeak() || isLifelike()) && (isAnswer || prefs.get().readAloud);

function begin(): void {
  const isAnswer = mode.expect;
  reading = undefined;
  if (!canRead(isAnswer)) return;
  const narration = narrate({
    isAsked: false,
    isWhole: false,
    onDone: isAnswer ? goOn : undefined,
  });
  const { run } = narration;
  reading = { campaign: campaignId(), run, narration, said: "", isAnswer, isOver: false };
  if (isAnswer) mode.expect = false;
}

function silence(one: Reading): void {
  if (one.run.current) stop();
  one.isOver = true;
}

/** Says what can be said of the reply by now. */
function feed(one: Reading, story: string, isWhole: boolean): void {
  if (one.isOver) return;
  const isWanted = one.isAnswer || prefs.get().readAloud;
  if (!one.run.current || one.campaign !== campaignId() || !isWanted) {
    silence(one);
    return;
  }
  // The choices are buttons on the screen.
  const { text } = TW.gm!.splitOptions(story, !isWhole);
  const pieces = unsaid(text, one.said, isWhole);
  if (!pieces) {
    if (isWhole) silence(one);
    return;
  }
  for (const piece of pieces) {
    one.narration.push(piece);
    one.said += piece;
  }
}

function look(): void {
  isLooking = false;
  const { gm } = TW;
  if (reading && gm?.busy) feed(reading, gm.split(gm.stream).narration, false);
}

/** Not with the page's frames: who looks elsewhere still listens. */
function lookSoon(): void {
  if (isLooking || !reading || reading.isOver) return;
  isLooking = true;
  setTimeout(look, FRAME_MS);
}

/** The newest turn, when it is a reply that nobody has heard. */
function unread(): GameMasterTurn | undefined {
  const turn = get().saga.turns.at(-1);
  return turn?.role === "gm" && turn.id !== lastRead ? turn : undefined;
}

const owesRoll = ({ rolls }: GameMasterTurn): boolean => !!rolls?.some(({ done }) => !done);

function finish(one: Reading, turn: GameMasterTurn): void {
  lastRead = turn.id;
  feed(one, turn.text, true);
  if (one.isOver) return;
  if (one.isAnswer && owesRoll(turn)) one.narration.push(ROLL);
  one.narration.finish();
}

/** On a friend's screen the finished reply may come later than its last word. */
let awaited: { one: Reading; patience: ReturnType<typeof setTimeout> } | undefined;

function stopWaiting(isInVain: boolean): void {
  if (!awaited) return;
  const { one, patience } = awaited;
  awaited = undefined;
  clearTimeout(patience);
  if (isInVain) silence(one);
}

function meetAwaited(): void {
  const turn = awaited && unread();
  if (!awaited || !turn) return;
  const { one } = awaited;
  stopWaiting(false);
  finish(one, turn);
}

function awaitReply(one: Reading): void {
  stopWaiting(true);
  awaited = { one, patience: setTimeout(stopWaiting, LAST_WORDS_MS, true) };
}

function readWhole(): void {
  const turn = unread();
  const isAnswer = mode.expect;
  if (!turn || !canRead(isAnswer) || Date.now() - (turn.at ?? 0) > FRESH_MS) return;
  lastRead = turn.id;
  if (isAnswer) mode.expect = false;
  const roll = isAnswer && owesRoll(turn) ? ` … ${ROLL}` : "";
  speakByItself(turn.text + roll, isAnswer ? goOn : undefined);
}

function end(one: Reading): void {
  const turn = unread();
  const hasFailed = !!TW.gm?.error;
  if (turn && !hasFailed) finish(one, turn);
  else if (isRemote() && !hasFailed) awaitReply(one);
  else {
    // What a failed reply left behind is read when its button is pressed.
    lastRead = turn?.id ?? lastRead;
    silence(one);
  }
}

function onMaster(): void {
  if (TW.gm?.busy) {
    if (!isWriting) {
      stopWaiting(true);
      begin();
    }
    isWriting = true;
    lookSoon();
    return;
  }
  const one = isWriting ? reading : undefined;
  isWriting = false;
  reading = undefined;
  if (one) end(one);
  else readWhole();
}

TW.gm?.onChange(onMaster);
onChange(meetAwaited);
