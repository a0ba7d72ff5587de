import { wordsOf } from "../basics/report";
import { workerAddress } from "../kit/worker-address";

/** What is said when a worker can't answer. */
export interface Excuses {
  /** It took longer than a call may. */
  late: string;
  /** It ended, or could not be started. */
  failed: string;
}

interface Waiting {
  resolve(answer: unknown): void;
  reject(error: Error): void;
  patience?: ReturnType<typeof setTimeout> | undefined;
}

interface Reply {
  id: number;
  ok: boolean;
  err?: string;
}

export interface WorkerLine {
  /** Asks the worker; after that time it is given up. */
  ask<Answer>(call: object, patienceMs?: number, handed?: Transferable[]): Promise<Answer>;
  /** Tells it something that has no answer. */
  tell(message: object): void;
  /** Ends the worker; whoever waits for it is told why. */
  end(reason: string): void;
}

/** A line to a worker that answers each call once, by its id. `onEnd` hears that it is gone. */
export function workerLine(script: string, excuses: Excuses, onEnd?: () => void): WorkerLine {
  const address = new URL(script, document.baseURI).href;
  const worker = new Worker(workerAddress(address), { type: "module" });
  const waiting = new Map<number, Waiting>();
  let count = 0;
  let gone = "";

  function end(reason: string): void {
    if (gone) return;
    gone = reason;
    worker.terminate();
    for (const { reject, patience } of waiting.values()) {
      clearTimeout(patience);
      reject(new Error(reason));
    }
    waiting.clear();
    onEnd?.();
  }

  worker.onmessage = ({ data }: MessageEvent<Reply>) => {
    const call = waiting.get(data.id);
    if (!call) return;
    waiting.delete(data.id);
    clearTimeout(call.patience);
    if (data.ok) call.resolve(data);
    else call.reject(new Error(data.err || excuses.failed));
  };
  worker.onerror = ({ message }) => end(message || excuses.failed);
  worker.onmessageerror = () => end(excuses.failed);

  return {
    ask: <Answer>(call: object, patienceMs?: number, handed: Transferable[] = []) =>
      new Promise<Answer>((resolve, reject) => {
        if (gone) throw new Error(gone);
        const id = ++count;
        const patience = patienceMs && setTimeout(end, patienceMs, excuses.late);
        waiting.set(id, {
          resolve: resolve as Waiting["resolve"],
          reject,
          ...(patience && { patience }),
        });
        try {
          worker.postMessage({ ...call, id }, handed);
        } catch (error) {
          end(wordsOf(error));
        }
      }),
    tell(message) {
      if (!gone) worker.postMessage(message);
    },
    end,
  };
}

/** Threads share memory, which browsers allow only on pages that are sealed off from others. */
export function threads(unknown: number): number {
  if (!globalThis.crossOriginIsolated || !globalThis.SharedArrayBuffer) return 1;
  return Math.min(4, Math.max(1, (navigator.hardwareConcurrency || unknown) - 1));
}
