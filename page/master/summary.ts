import { commit } from "../campaign/live/commit";
import { get } from "../campaign/live/open";
import { stillCurrent } from "./current";
import { askKeeper } from "./keeper";
import { stripReceipts } from "./receipts";
import { splitWhole } from "./reply/split";
import { recentTurns } from "./request";
import { call } from "./service/calls";
import type { ChatRequest, ChatResult } from "./service/chat";
import { config } from "./service/chosen";
import { memory, withoutBlocks } from "./story-so-far";
import { countTokens, isAppsOwn, lineOf, played, turnCount } from "./turns";

const FEWEST_TURNS = 10;
const PIECE_LENGTH = 14_000;
const LONGEST_EVENTS = 20_000;
/** After a summary that failed, the story goes on for so many turns before the next try. */
const PAUSE_TURNS = 6;

const SYSTEM =
  "You keep the campaign chronicle for a tabletop roleplaying game. Merge the previous summary and the new events into one updated summary (max 250 words). Keep names, places, promises, debts, open threads, important items and how people feel about the hero. Past tense, no headings.";

/** The next turns to fold in: only what was really read counts as summarised. */
function nextPiece(end: number): { from: number; to: number; text: string } {
  const { turns, summarizedUpTo: from } = get().saga;
  const told = new Set(played(turns));
  const lines: string[] = [];
  let length = 0;
  let to = from;
  for (const turn of turns.slice(from, end)) {
    if (length >= PIECE_LENGTH) break;
    to += 1;
    if (isAppsOwn(turn) || !told.has(turn)) continue;
    const line = lineOf(turn);
    lines.push(line);
    length += line.length + 1;
  }
  return { from, to, text: lines.join("\n") };
}

const request = (summary: string, events: string): ChatRequest => ({
  system: SYSTEM,
  messages: [
    {
      role: "user",
      content: `PREVIOUS SUMMARY:\n${summary || "(none)"}\n\nNEW EVENTS:\n${events.slice(0, LONGEST_EVENTS)}`,
    },
  ],
  maxTokens: 450,
  temperature: 0.3,
});

interface Written {
  written: string;
  usage: ChatResult["usage"];
}

/** A summary that shrinks so far has forgotten people, and deserves a second try. */
const LEAST_SHARE = 0.5;
/** A short one may well be written anew. */
const LONG = 400;

async function write(before: string, events: string, signal: AbortSignal): Promise<Written> {
  const tries: Written[] = [];
  const isForgetful = ({ written }: Written): boolean =>
    before.length > LONG && written.length < before.length * LEAST_SHARE;
  do {
    const { text, usage } = await call(request(before, events), signal);
    // None of it is a note to itself, though a busy evening may sound like one.
    tries.push({ written: stripReceipts(withoutBlocks(splitWhole(text).narration)), usage });
  } while (tries.length < 2 && isForgetful(tries[0]!));
  const [longest] = tries.toSorted((one, other) => other.written.length - one.written.length);
  const sum = (side: "in" | "out"): number =>
    tries.reduce((all, { usage }) => all + usage[side], 0);
  return { written: longest!.written, usage: { in: sum("in"), out: sum("out") } };
}

/** Campaigns whose summary is being written. */
const inFlight = new Set<string>();
/** How many turns the whole story must hold before a campaign's next try. */
const waits = new Map<string, number>();

async function summarizeTo(end: number): Promise<void> {
  const state = get();
  const { id } = state.campaign;
  const { summary } = state.saga;
  const next = turnCount(state) + PAUSE_TURNS;
  const piece = nextPiece(end);
  const isOpen = stillCurrent();
  // An undo, a corrected reply and a chapter that left the save all change what stands there.
  const isCurrent = (): boolean => {
    const { from, text } = nextPiece(end);
    const isSame = from === piece.from && text === piece.text;
    return isSame && isOpen() && get().saga.summary === summary;
  };
  // Nobody waits for these requests, so that nobody stops them.
  const { signal } = new AbortController();

  await askKeeper(piece.text, signal, isCurrent).catch(() => 0);
  try {
    const { written, usage } = await write(memory(state), piece.text, signal);
    if (!isCurrent()) return;
    if (!written) {
      waits.set(id, next);
      return;
    }
    commit(
      "Story summary updated",
      ({ saga }) => {
        saga.summary = written;
        saga.summarizedUpTo = piece.to;
        countTokens(saga, usage);
      },
      { silent: true, noUndo: true },
    );
  } catch {
    waits.set(id, next);
  }
}

/** Folds turns that have left the Game Master's sight into the running summary, a piece a time. */
export async function maybeSummarize(force = false): Promise<void> {
  const state = get();
  const { id } = state.campaign;
  const { turns, summarizedUpTo } = state.saga;
  const end = turns.length - recentTurns();
  const isDue = end - summarizedUpTo >= FEWEST_TURNS && turnCount(state) >= (waits.get(id) ?? 0);
  // The practice Game Master would leave a canned scene as the story's memory.
  if (config().kind === "demo" || end <= summarizedUpTo || !(isDue || force)) return;
  if (inFlight.has(id)) return;
  inFlight.add(id);
  try {
    await summarizeTo(end);
  } finally {
    inFlight.delete(id);
  }
}

export function summarize(): Promise<void> {
  return maybeSummarize(true);
}
