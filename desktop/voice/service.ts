/*
 * Starts a narrator when a request first needs one, and matches its answers to the requests by id.
 * `generate` lines requests up on `queue` and makes sure of the model through `load`; both send
 * through `ask`, which notes the promise in `waiting` under a time limit. `take` settles it when
 * the answer comes. Timeouts, exits and other breakdowns go through `fail` to `stop`, which
 * rejects what is waiting and clears the state, so that a later request begins with a new process.
 */
import { runs } from "../../page/basics/runs";
import type { Speech, SpeechRequest } from "../../page/campaign/neighbours/desktop/records";
import { type Answer, type Call, type Cancelling, DEVICE, isRequest, isToken } from "./messages";
import { DEFAULTS, type Narrator, type VoiceSettings } from "./settings";

/** Turns lines of the story into sound, in a process of its own. */
export interface VoiceService {
  load(): Promise<{ device: string }>;
  generate(request: SpeechRequest): Promise<Speech>;
  /** Skips every line whose token is lower. */
  cancel(token: number): void;
  /** Ends the process; the next line starts it again. */
  stop(reason?: string): void;
  diagnostics(): Record<string, unknown>;
}

interface Waiting {
  type: Call["type"];
  resolve(answer: Speech): void;
  reject(error: Error): void;
  patience: NodeJS.Timeout;
}

const STOPPED = "Voice engine stopped";
const GIVEN_UP =
  "Lifelike voices stopped after repeated failures. Restart the app to retry, or choose the Windows voice.";
/** So many failures without a good line between them, and the process isn't started again. */
const MOST_FAILURES = 2;

export function createVoiceService(settings: Partial<VoiceSettings> = {}): VoiceService {
  const all = { ...DEFAULTS, ...settings };
  const { workerFile, modelRoot, WorkerClass, idleMs, loadMs, generationMs, onFailure } = all;
  const { spawn = (file, workerData) => new WorkerClass(file, { workerData }) } = all;

  const figures = { completed: 0, lastFailure: "", peakMemoryMB: 0, failures: 0 };
  const waiting = new Map<number, Waiting>();
  const epochs = runs();
  let narrator: Narrator | undefined;
  let loading: Promise<{ device: string }> | undefined;
  let isLoaded = false;
  let lastId = 0;
  let cancelled = 0;
  let queue: Promise<unknown> = Promise.resolve();
  let idle: NodeJS.Timeout | undefined;

  function stop(reason = STOPPED): void {
    clearTimeout(idle);
    epochs.end();
    const ended = narrator;
    // Let go of before `terminate`: an exit told during that call would otherwise pass
    // `whileCurrent` and count as a failure.
    narrator = undefined;
    loading = undefined;
    isLoaded = false;
    cancelled = 0;
    ended?.terminate();
    for (const { reject, patience } of waiting.values()) {
      clearTimeout(patience);
      reject(new Error(reason));
    }
    waiting.clear();
  }

  function fail(reason: string): void {
    figures.failures++;
    figures.lastFailure = reason;
    try {
      onFailure?.(reason);
    } catch {
      // Whoever notes it must not keep the process alive.
    }
    stop(reason);
  }

  function restSoon(): void {
    clearTimeout(idle);
    if (!narrator || waiting.size) return;
    // `unref` keeps this timer from holding the program open; the last argument becomes the reason
    // given to `stop`.
    idle = setTimeout(stop, idleMs, "Idle voice engine released").unref();
  }

  function take(answer: Answer): void {
    const call = waiting.get(answer.id);
    if (!call) return;
    waiting.delete(answer.id);
    clearTimeout(call.patience);
    if (answer.ok) {
      figures.completed++;
      // A load or a skipped line doesn't clear the count, or a model that loads and then breaks on
      // its first line would be started again without end.
      if (call.type === "gen" && answer.pcm) figures.failures = 0;
      figures.peakMemoryMB = Math.max(figures.peakMemoryMB, answer.memoryMB ?? 0);
      call.resolve(answer);
    } else {
      const error = answer.error || "Voice request failed";
      call.reject(new Error(error));
      // Without a model the process is of no use, so it is ended; a line that fails costs that
      // line alone.
      if (call.type === "load") fail(`Voice model failed to load: ${error}`);
      else figures.lastFailure = error;
    }
    restSoon();
  }

  function start(): Narrator {
    if (figures.failures >= MOST_FAILURES) throw new Error(GIVEN_UP);
    let started: Narrator;
    try {
      started = spawn(workerFile, { modelRoot });
    } catch {
      const reason = "Voice process could not start";
      fail(reason);
      // The caller's promise isn't in `waiting` yet, so `stop` can't reject it; this throw does,
      // from inside the promise that `ask` makes.
      throw new Error(reason);
    }
    // What a process says that has been replaced concerns nobody.
    const whileCurrent =
      <Given>(listener: (given: Given) => void) =>
      (given: Given): void => {
        if (narrator === started) listener(given);
      };
    started.on("message", whileCurrent(take));
    const broke = (): void => fail("Voice process error");
    const ended = (code: number): void => fail(`Voice process exited (${code})`);
    started.on("error", whileCurrent(broke));
    started.on("exit", whileCurrent(ended));
    return started;
  }

  function post(message: Call | Cancelling): void {
    try {
      narrator?.postMessage(message);
    } catch {
      fail("Voice process unavailable");
    }
  }

  const ask = (call: { type: "load" } | ({ type: "gen" } & SpeechRequest)): Promise<Speech> =>
    new Promise((resolve, reject) => {
      narrator ??= start();
      clearTimeout(idle);
      const id = ++lastId;
      const limit = call.type === "load" ? loadMs : generationMs;
      const patience = setTimeout(fail, limit, "Voice process timed out");
      // Noted before the post: if that throws, `stop` looks here for the promise to reject.
      waiting.set(id, { type: call.type, resolve, reject, patience });
      post({ id, ...call });
    });

  function load(): Promise<{ device: string }> {
    if (isLoaded) {
      restSoon();
      return Promise.resolve({ device: DEVICE });
    }
    if (loading) return loading;
    const mine = ask({ type: "load" }).then(
      () => {
        // After a `stop`, `loading` is empty or belongs to a newer process, and an old answer must
        // not mark that one as loaded.
        if (loading === mine) isLoaded = true;
        return { device: DEVICE };
      },
      (error) => {
        if (loading === mine) loading = undefined;
        throw error;
      },
    );
    loading = mine;
    return mine;
  }

  async function generate(request: SpeechRequest): Promise<Speech> {
    if (!isRequest(request)) throw new Error("Invalid speech request");
    // Taken when the line is asked for, so that a `stop` in the meantime also ends lines still in
    // the queue.
    const epoch = epochs.now();
    // One at a time, so that the limit counts for this line and not for those before it.
    const job = queue.then(async () => {
      if (!epoch.current) throw new Error(STOPPED);
      if (request.token < cancelled) return { skipped: true };
      await load();
      // Loading can take long, and a cancellation may have come meanwhile.
      if (request.token < cancelled) return { skipped: true };
      return ask({ type: "gen", ...request });
    });
    // The queue swallows the failure so that the next line still runs; the caller gets it through
    // `job`.
    queue = job.catch(() => {});
    return job;
  }

  return {
    load,
    generate,
    cancel(token) {
      if (!isToken(token)) return;
      // Between two stops the bound only rises: after 7, a late 3 changes nothing.
      cancelled = Math.max(cancelled, token);
      post({ type: "cancel", token });
    },
    stop,
    // `pending` counts calls sent and not yet answered; lines still in the queue aren't in it.
    diagnostics: () => ({
      running: !!narrator,
      pending: waiting.size,
      ...figures,
      unavailable: figures.failures >= MOST_FAILURES,
    }),
  };
}
