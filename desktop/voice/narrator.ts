/*
 * Hears calls from the service, either as a process of its own or as a worker thread, and posts
 * back an answer under the call's id. `take` chains the calls on `queue`, while a cancellation
 * passes the queue by and raises `cancelled` at once, so that `generate` can drop an unwanted line
 * between its steps. The model is loaded on first need and then shared.
 */
import { cpus } from "node:os";
import { parentPort, workerData } from "node:worker_threads";
import { wordsOf } from "../../page/basics/report";
import type { Speech, SpeechRequest } from "../../page/campaign/neighbours/desktop/records";
import { type Answer, type Call, type Cancelling, DEVICE } from "./messages";
import { openModel, type Say } from "./model";

/* The narrator process: it makes one line after another, and nothing else waits for it. */

/** The line to the service where the platform runs this as a process; else it is a thread. */
interface ProcessPort {
  on(event: "message", listener: (message: { data: Call | Cancelling }) => void): void;
  postMessage(answer: Answer): void;
}

const { parentPort: processPort } = process as { parentPort?: ProcessPort };
const port = processPort ?? parentPort!;
const modelRoot: string = processPort ? process.argv[2] : workerData.modelRoot;

let model: Promise<Say> | undefined;
let cancelled = 0;
let queue: Promise<unknown> = Promise.resolve();

/** The page keeps the other half of the processor, or its dice would stutter. */
const threads = Math.max(1, Math.min(4, Math.floor(cpus().length / 2)));

function load(): Promise<Say> {
  // The promise itself is kept, so a second call joins a load under way; a failed load also stays
  // failed for as long as this process lives.
  model ??= openModel(modelRoot, threads);
  return model;
}

function refuseSilence(samples: Float32Array): void {
  let peak = 0;
  for (const sample of samples) {
    // NaN needs its own check: the peak would become NaN, and `NaN < 1e-6` is false.
    if (!Number.isFinite(sample)) throw new Error("Invalid voice audio");
    peak = Math.max(peak, Math.abs(sample));
  }
  if (peak < 1e-6) throw new Error("Empty voice audio");
}

async function generate({ text, voice, speed, token }: SpeechRequest): Promise<Speech> {
  const isUnwanted = (): boolean => token < cancelled;
  if (isUnwanted()) return { skipped: true };
  const say = await load();
  // A cancellation can arrive during either wait, so the token is compared again after both. With
  // `cancelled` at 7, token 6 is skipped and 7 is read.
  if (isUnwanted()) return { skipped: true };
  const begun = performance.now();
  const { pcm, sr } = await say(text, voice, speed);
  const generationMs = Math.round(performance.now() - begun);
  if (isUnwanted()) return { skipped: true };
  refuseSilence(pcm);
  const memoryMB = Math.round(process.memoryUsage.rss() / 1_048_576);
  return { pcm, sr, device: DEVICE, generationMs, memoryMB };
}

async function answer(call: Call): Promise<Answer> {
  const { id } = call;
  try {
    if (call.type === "gen") return { id, ok: true, ...(await generate(call)) };
    await load();
    return { id, ok: true, device: DEVICE };
  } catch (error) {
    // A failure becomes an answer, so the queue goes on to the next call.
    return { id, ok: false, error: wordsOf(error) };
  }
}

function take(message: Call | Cancelling): void {
  if (message.type === "cancel") cancelled = Math.max(cancelled, message.token);
  else queue = queue.then(async () => port.postMessage(await answer(message)));
}

processPort?.on("message", ({ data }) => take(data));
parentPort?.on("message", take);
