import { modelsAddress } from "../shown/models";
import { talking } from "../shown/talk";
import { threads, type WorkerLine, workerLine } from "../worker-line";
import type { Samples } from "./microphone";

/* Understands speech on this device: no word of it leaves the page. */

const LOAD_MS = 180_000;
const TEXT_MS = 90_000;
const IDLE_MS = 180_000;
const EXCUSES = {
  late: "Voice recognition timed out. Try Talk again.",
  failed: "Voice recognition worker failed. Try Talk again.",
};

let line: WorkerLine | undefined;
let loading: Promise<WorkerLine> | undefined;
let ready = false;
let idle: ReturnType<typeof setTimeout> | undefined;

export const isReady = (): boolean => ready;

/** The model takes a good part of the memory: it goes when nobody has talked for a while. */
function restSoon(): void {
  clearTimeout(idle);
  idle = setTimeout(() => {
    if (talking.state === "off") line?.end("Voice recognition was stopped. Try Talk again.");
    else restSoon();
  }, IDLE_MS);
}

async function start(): Promise<WorkerLine> {
  const opened = workerLine("voices/hearing.js", EXCUSES, () => {
    if (line !== opened) return;
    clearTimeout(idle);
    line = undefined;
    loading = undefined;
    ready = false;
  });
  line = opened;
  try {
    await opened.ask({ type: "load", vendor: modelsAddress(), threads: threads(4) }, LOAD_MS);
  } catch (error) {
    opened.end("Voice recognition could not load.");
    throw error;
  }
  ready = true;
  restSoon();
  return opened;
}

export function load(): Promise<WorkerLine> {
  loading ??= start().catch((error) => {
    loading = undefined;
    throw error;
  });
  return loading;
}

/** What was said; the samples are handed over and gone afterwards. */
export async function transcribe(audio: Samples): Promise<string> {
  const open = await load();
  clearTimeout(idle);
  try {
    const call = { type: "text", audio };
    const { text } = await open.ask<{ text?: string }>(call, TEXT_MS, [audio.buffer]);
    return text ?? "";
  } finally {
    if (ready) restSoon();
  }
}
