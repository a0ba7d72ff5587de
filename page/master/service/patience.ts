import { Refusal } from "../../basics/refusal";
import { TW } from "../../tw";
import type { ChatResult, OnText } from "./chat";
import { type Clock, realClock } from "./clock";
import { NO_ANSWER, RECONNECTING } from "./no-answer";
import { ServiceFailure } from "./service-failure";

/** The pauses before the first and the second retry. */
export const RETRY_WAIT: readonly number[] = [2000, 6000];
/** An answer without a new word for this long is given up. */
export const STALL_MS = 120_000;

/** How browsers word a request that never left and an answer that broke off. */
const NO_CONNECTION =
  /failed to fetch|fetch failed|network ?error|load failed|connection was lost|input stream|^terminated$/i;

/** The service tells by its words whether another try could help. */
const FINAL = /today|limit reached|sign in|api key|invalid|unauthor|401|403|abort/i;
const PASSING =
  /\b5\d\d\b|\b429\b|request failed|timed? ?out|network|failed to fetch|fetch failed|ECONNRESET|socket|overloaded|busy|temporarily|unavailable/i;

const messageOf = (error: unknown): string =>
  error instanceof Error ? error.message : String(error);

export function transient(error: unknown): boolean {
  const message = messageOf(error);
  return !FINAL.test(message) && PASSING.test(message);
}

/** One try at an answer, from the request to the last word. */
export type Attempt = (onText: OnText, signal: AbortSignal) => Promise<ChatResult>;

/** One try that is given up once it has been silent for too long. */
async function watched(
  attempt: Attempt,
  signal: AbortSignal,
  onText: OnText,
  clock: Clock,
): Promise<ChatResult> {
  signal.throwIfAborted();
  const end = new AbortController();
  const stop = (): void => end.abort(signal.reason);
  signal.addEventListener("abort", stop, { once: true });

  let heard = clock.now();
  let stalled = false;
  const watch = async (): Promise<void> => {
    for (let left = STALL_MS; left > 0; left = heard + STALL_MS - clock.now()) {
      await clock.wait(left, end.signal);
    }
    stalled = true;
    end.abort();
  };
  watch().catch(() => {}); // The try ended first.

  try {
    return await attempt((piece) => {
      heard = clock.now();
      onText(piece);
    }, end.signal);
  } catch (error) {
    if (stalled) throw new Refusal(NO_ANSWER.stalled);
    const lost = !(error instanceof ServiceFailure) && NO_CONNECTION.test(messageOf(error));
    throw lost ? new Refusal(NO_ANSWER.unreachable) : error;
  } finally {
    signal.removeEventListener("abort", stop);
    end.abort();
  }
}

/**
 * Tries again when a passing failure came before the first word; later it would repeat what
 * the player has read. The one signal ends it all, the pauses between two tries included.
 */
export async function patiently(
  attempt: Attempt,
  signal: AbortSignal,
  onText: OnText = () => {},
  clock: Clock = realClock,
): Promise<ChatResult> {
  for (let tries = 0; ; tries++) {
    let begun = false;
    try {
      const hear: OnText = (piece) => {
        // A model that thinks is at work, and has said nothing yet.
        if (!piece) return;
        begun = true;
        onText(piece);
      };
      return await watched(attempt, signal, hear, clock);
    } catch (error) {
      const pause = RETRY_WAIT[tries];
      if (begun || pause === undefined || !transient(error)) throw error;
      if (tries === 0) {
        TW.ui?.toast(RECONNECTING, "", { ms: 5000 });
      }
      await clock.wait(pause, signal);
    }
  }
}
