import { HelperGone, useHelper } from "../campaign/heavy";
import script from "../campaign/heavy/worker?worker&url";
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

/** Begun with the first work for it: most visits to the page have none. */
function startWorker(): (name: string, given: unknown[]) => Promise<unknown> {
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

let ask: ReturnType<typeof startWorker> | undefined;

if (globalThis.Worker) {
  useHelper(async (name, given) => {
    try {
      ask ??= startWorker();
    } catch {
      throw new HelperGone();
    }
    return ask(name, given);
  });
}
