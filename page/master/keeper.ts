import { Refusal } from "../basics/refusal";
import { commit } from "../campaign/live/commit";
import { get } from "../campaign/live/open";
import type { Turn } from "../campaign/record";
import { keeperRequest, parseKeeper } from "../rules/world/keeper";
import { remember } from "../rules/world/remember";
import { stillCurrent } from "./current";
import { isGuest } from "./guest";
import { call } from "./service/calls";
import { config } from "./service/chosen";
import { stoppable } from "./service/stop";
import { countTokens, isAppsOwn, lineOf, played } from "./turns";

const PIECE_LENGTH = 11_000;

/**
 * Lets the world-memory keeper read a part of the story; gives the number of lines that the
 * memory gained. What it found is dropped when the story isn't the same any more.
 */
export async function askKeeper(
  excerpt: string,
  signal: AbortSignal,
  isCurrent: () => boolean,
): Promise<number> {
  const { text, usage } = await call(keeperRequest(get(), excerpt), signal);
  const entries = parseKeeper(text);
  if (!entries.length || !isCurrent()) return 0;
  const lines = commit(
    "World memory updated",
    (state) => {
      countTokens(state.saga, usage);
      return remember(state, entries, "keeper");
    },
    { silent: true, noUndo: true },
  );
  return lines?.length ?? 0;
}

/** The story in pieces that the keeper reads one after the other. */
function piecesOf(turns: readonly Turn[]): string[] {
  const pieces: string[] = [];
  for (const turn of played(turns)) {
    if (isAppsOwn(turn)) continue;
    const line = `${lineOf(turn)}\n`.slice(0, PIECE_LENGTH);
    const last = pieces.at(-1);
    if (last === undefined || last.length + line.length > PIECE_LENGTH) pieces.push(line);
    else pieces[pieces.length - 1] = last + line;
  }
  return pieces;
}

/**
 * Reads the whole saved story for the world memory, for a campaign that is older than it.
 * Gives the number of lines gained; what was found before a failure stays.
 */
export async function buildMemory(
  progress?: (done: number, total: number) => void,
): Promise<number> {
  if (isGuest()) {
    throw new Refusal("Only the host can build the world memory: it lives in their campaign.");
  }
  if (config().kind === "demo") {
    throw new Refusal("Connect a Game Master first: the Practice GM cannot read the story.");
  }
  const signal = stoppable();
  const isCurrent = stillCurrent();
  const pieces = piecesOf(get().saga.turns);
  let gained = 0;
  for (const [done, piece] of pieces.entries()) {
    progress?.(done, pieces.length);
    gained += await askKeeper(piece, signal, isCurrent);
    if (!isCurrent()) return gained;
  }
  progress?.(pieces.length, pieces.length);
  return gained;
}
