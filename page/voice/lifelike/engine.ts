import { wordsOf } from "../../basics/report";
import { runs } from "../../basics/runs";
import type { Speech, SpeechRequest } from "../../campaign/neighbours/desktop/records";
import { VERSION } from "../../campaign/release";
import { native } from "../../campaign/saves/native";
import { prefs } from "../../campaign/saves/preferences";
import { TW } from "../../tw";
import { hasVoiceModel, modelsAddress } from "../shown/models";
import { tell } from "../shown/narrator";
import { threads, type WorkerLine, workerLine } from "../worker-line";

/* Where the lifelike voices are made: beside the page, or in a process of the desktop program. */

/** The desktop program makes them in full precision. */
const desktop = () => native()?.voice;

export const engine = {
  /** What makes the voices; empty until they are loaded. */
  device: "",
  /** They can't be made here, until somebody starts them over. */
  broken: false,
  lastError: "",
  lastStatus: "",
};

const FAILED_KEY = "tw.voice.liteFailed";
const GPU_MS = 12_000;
const LOAD_MS = 60_000;
/** A phone may have to fetch the model first. */
const PHONE_MS = 240_000;
const WARM_UP_MS = 2500;

export function report(message: string, error?: unknown): void {
  engine.lastStatus = message;
  if (error) engine.lastError = wordsOf(error);
  tell(message, error ? wordsOf(error) : "");
}

/** A phone that could not make the voices doesn't try again before the next release. */
export function failedHere(): boolean {
  try {
    return TW.lightDevice === true && localStorage.getItem(FAILED_KEY) === VERSION;
  } catch {
    return false;
  }
}

export function markFailed(): void {
  engine.broken = true;
  if (!TW.lightDevice) return;
  try {
    localStorage.setItem(FAILED_KEY, VERSION);
  } catch {}
}

export const available = (): boolean =>
  !engine.broken &&
  hasVoiceModel() &&
  !failedHere() &&
  "WebAssembly" in globalThis &&
  "Worker" in globalThis;

const loads = runs();
let readiness: Promise<{ device: string }> | undefined;
let line: WorkerLine | undefined;

function forget(): void {
  readiness = undefined;
  line = undefined;
  engine.device = "";
}

async function start(gpu: boolean): Promise<{ device: string }> {
  const mine = loads.now();
  const lite = TW.lightDevice === true;
  const excuses = { late: "voice timed out", failed: "voice worker failed" };
  const opened = workerLine("voices/speech.js", excuses, () => {
    if (line !== opened) return;
    line = undefined;
    // One that never got ready is followed by the next attempt, within the same load.
    if (engine.device) forget();
  });
  line = opened;
  const patience = (gpu && GPU_MS) || (lite && PHONE_MS) || LOAD_MS;
  const call = { type: "load", vendor: modelsAddress(), threads: threads(2), gpu, lite };
  try {
    const { device } = await opened.ask<{ device: string }>(call, patience);
    if (!mine.current) throw new Error("Voice loading cancelled");
    return { device };
  } catch (error) {
    // What others wait for by now is another worker.
    if (line === opened) line = undefined;
    opened.end(wordsOf(error));
    throw error;
  }
}

async function startAnywhere(): Promise<{ device: string }> {
  const mine = loads.begin();
  if (prefs.get().voiceGpu && !TW.lightDevice) {
    try {
      return await start(true);
    } catch (error) {
      if (!mine.current) throw error;
      report("Graphics-card voice startup failed; starting the bundled CPU voice…", error);
    }
  }
  try {
    return await start(false);
  } catch (error) {
    if (!mine.current) throw error;
    if (TW.lightDevice) markFailed();
    const reason = wordsOf(error);
    const sentence = TW.lightDevice
      ? `Lifelike voices can't run on this device yet (${reason}), so the Game Master uses your device's own voice.`
      : `Could not load the bundled voice engine: ${reason}`;
    report(sentence, error);
    throw error;
  }
}

/** Loads the voices once; whoever asks meanwhile waits for the same. */
export function load(): Promise<{ device: string }> {
  if (readiness) return readiness;
  const loading = (desktop()?.load() ?? startAnywhere()).then(
    (ready) => {
      if (readiness === loading) Object.assign(engine, { device: ready.device, lastError: "" });
      return ready;
    },
    (error) => {
      if (readiness === loading) readiness = undefined;
      throw error;
    },
  );
  readiness = loading;
  return loading;
}

export async function generate(request: SpeechRequest): Promise<Speech> {
  await load();
  const speech = await (desktop()?.generate(request) ??
    line!.ask<Speech>({ type: "gen", ...request }));
  if (speech.device) engine.device = speech.device;
  return speech;
}

/** What was asked for with a lower token is no longer wanted. */
export function cancelBelow(token: number): void {
  desktop()?.cancel(token);
  line?.tell({ type: "cancel", token });
}

export function reset(): void {
  loads.end();
  const open = line;
  forget();
  engine.broken = false;
  open?.end("reset");
}

export function warm(): void {
  if (available() && !readiness) load().catch(() => {});
}

/** So that the first reply doesn't wait for the model. */
export function warmUpSoon(): void {
  setTimeout(() => {
    const { voiceEngine, readAloud, voiceAuto } = prefs.get();
    if (voiceEngine !== "classic" && (readAloud || voiceAuto)) warm();
  }, WARM_UP_MS);
}
