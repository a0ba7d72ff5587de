import type { Ask } from "../basics/serve";
import { HelperGone } from "../campaign/heavy";
import { workerAddress } from "./worker-address";

interface Answer {
  number: number;
  result?: unknown;
  fault?: string;
}

interface Waiting {
  resolve(result: unknown): void;
  reject(error: Error): void;
}

/** On a bad line its script may never arrive, and a sync would wait for it for ever. */
const PATIENCE_MS = 30_000;

function startWorker(script: string): Ask {
  const waiting = new Map<number, Waiting>();
  const worker = new Worker(workerAddress(script), { type: "module" });
  let count = 0;
  let isGone = false;
  const giveUp = (): void => {
    isGone = true;
    worker.terminate();
    for (const { reject } of waiting.values()) reject(new HelperGone());
    waiting.clear();
  };
  const patience = setTimeout(giveUp, PATIENCE_MS);
  worker.onmessage = ({ data }: MessageEvent<Answer>) => {
    clearTimeout(patience);
    const order = waiting.get(data.number);
    waiting.delete(data.number);
    if (data.fault === undefined) order?.resolve(data.result);
    else order?.reject(new Error(data.fault));
  };
  // Its script could not be had, or the device has no room for it.
  worker.onerror = giveUp;
  return (name, given) =>
    new Promise((resolve, reject) => {
      if (isGone) throw new HelperGone();
      const number = ++count;
      waiting.set(number, { resolve, reject });
      worker.postMessage({ number, name, given });
    });
}

/** A place beside the page's own thread, begun with the first work for it: most visits have none. */
export function workerOf(script: string): Ask | undefined {
  if (!globalThis.Worker) return undefined;
  let ask: Ask | undefined;
  return async (name, given) => {
    try {
      ask ??= startWorker(script);
    } catch {
      throw new HelperGone();
    }
    return ask(name, given);
  };
}
