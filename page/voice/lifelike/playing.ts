import { wordsOf } from "../../basics/report";
import type { Run } from "../../basics/runs";
import type { Speech } from "../../campaign/neighbours/desktop/records";
import { isDesktop } from "../../campaign/release";
import { prefs } from "../../campaign/saves/preferences";
import { toast } from "../../kit/notices";
import { TW } from "../../tw";
import type { Lifelike, Pack } from "../packs/packs";
import { fallSilent, speakUp } from "../reading/aside";
import type { Narration } from "../reading/narration";
import { sys } from "../reading/system";
import { knownGender } from "../speakers/cast";
import { newContext, parts } from "../speakers/parts";
import { cancelBelow, engine, generate, load, markFailed, report } from "./engine";
import { type Job, jobOf } from "./jobs";
import { allEnded, anyEnded, count, silence, sound } from "./sounding";
import { closeStage, openStage, type Stage } from "./stage";
import { type Timing, timing } from "./timing";

/* Lifelike narration: the lines of a text are made ahead, and sound one after another. */

export interface Performance {
  pack: Pack & { kv: Lifelike };
  run: Run;
  /** The number of its run: what it asks of the engine is cancelled by it. */
  token: number;
  /** The text is there as a whole; otherwise it is still written. */
  isWhole: boolean;
  onDone(): void;
  /** Has the device's own voices read the rest. */
  fallBack(text: string): void;
  stop(): void;
}

const LOAD_MS = 190_000;
const WAKE_MS = 8000;
const LINE_MS = 250_000;
const EXCUSE_MS = 350;
/** Lines that are asked for at once, and seconds that may lie ready. */
const AHEAD = 3;
const AHEAD_SECONDS = 20;

let preparing: Run | undefined;

/** What the test report tells of the last narration. */
export const last: {
  timing?: Timing;
  audio?: { samples: number; rate: number; generationMs: number | null };
} = {};

export const isPerforming = (): boolean => !!preparing?.current || count() > 0;

export function stopPerforming(): void {
  const { timing: clock } = last;
  if (clock && ["preparing", "playing"].includes(clock.status)) clock.status = "stopped";
  preparing = undefined;
  silence();
  closeStage();
}

async function within<Result>(work: Promise<Result>, ms: number): Promise<Result> {
  let timer: ReturnType<typeof setTimeout> | undefined;
  const late = new Promise<never>((_, reject) => {
    timer = setTimeout(() => reject(new Error("voice timed out")), ms);
  });
  try {
    return await Promise.race([work, late]);
  } finally {
    clearTimeout(timer);
  }
}

const NO_SOUND = {
  light:
    "The sound did not start. Tap the screen once, check the volume and that silent mode is off.",
  other: "The audio output did not start. Check the output device and the volume.",
};

async function awake({ context }: Stage): Promise<void> {
  // Before the page's first press browsers let it wait for ever.
  if (context.state !== "running") await within(context.resume(), WAKE_MS).catch(() => {});
  if (context.state !== "running") throw new Error(NO_SOUND[TW.lightDevice ? "light" : "other"]);
}

/** Waits for the voices. Who pressed for them is told why nothing is heard, and when nothing will be. */
async function loaded({ run, isWhole }: Performance): Promise<void> {
  const words = "Warming up the voices… (a few seconds, only after the app opens)";
  const excuse = (): unknown => run.current && toast(words, "good", { ms: 5000 });
  const timer = isWhole && !engine.device ? setTimeout(excuse, EXCUSE_MS) : undefined;
  try {
    await within(load(), LOAD_MS);
  } catch (error) {
    if (isWhole && run.current) {
      markFailed();
      const other = isDesktop ? "the Windows voice" : "your device's own voice";
      const where = TW.lightDevice
        ? "can't run on this device yet"
        : "couldn't start on this computer";
      toast(`Lifelike voices ${where} — using ${other} instead.`, "bad", { ms: 7000 });
    }
    throw error;
  } finally {
    clearTimeout(timer);
  }
}

export function perform(wanted: Performance): Narration {
  const { pack, run, token, isWhole, onDone, fallBack, stop } = wanted;
  const clock = timing(isWhole ? "replay" : "stream");
  last.timing = clock.record;
  preparing = run;
  const stage = openStage();
  const speakers = newContext();
  const jobs: Job[] = [];
  let turn = 0;
  let raw = "";
  let isOver = false;
  let wake = (): void => {};

  /** The line whose turn it is and those after it are made meanwhile. */
  function askAhead(): void {
    for (const job of jobs.slice(turn, turn + AHEAD)) {
      const { text, voice, speed } = job;
      job.speech ??= generate({ text, voice, speed, token });
      // Who waits for it hears of its failure; until then nobody does.
      job.speech.catch(() => {});
    }
  }

  /** The line whose turn it is, once there is one; nothing after the last. */
  async function nextJob(): Promise<Job | undefined> {
    while (turn >= jobs.length && !isOver) {
      await new Promise<void>((resolve) => {
        wake = resolve;
      });
    }
    return jobs[turn];
  }

  function begin(job: Job, speech: Speech, due: number): number {
    const { currentTime } = stage.context;
    if (!count()) speakUp(pack.id);
    const { start, next } = sound(stage, job, speech, due, () => run.current && fallSilent());
    clock.noteLine(start, due, currentTime);
    const { pcm, sr = 0, generationMs = null } = speech;
    last.audio = { samples: pcm!.length, rate: sr, generationMs };
    return next;
  }

  /** Has all lines sound in their turn. */
  async function soundAll(): Promise<void> {
    const { context } = stage;
    let due = context.currentTime + 0.05;
    for (let job = await nextJob(); job && run.current; job = await nextJob()) {
      while (due - context.currentTime > AHEAD_SECONDS && count()) await anyEnded();
      if (!run.current) return;
      askAhead();
      const speech = await within(job.speech!, LINE_MS);
      if (!run.current) return;
      if (!speech.pcm?.length) throw new Error("No speech audio returned");
      due = begin(job, speech, due);
      // Its samples are free once they have sounded.
      delete job.speech;
      turn++;
      askAhead();
      report(isWhole ? "Playing story narration." : "Reading the Story as it arrives…");
    }
  }

  function end(status: Timing["status"]): void {
    preparing = undefined;
    clock.record.status = status;
  }

  async function play(): Promise<void> {
    report(isWhole ? "Preparing story narration…" : "Preparing the narrator…");
    await loaded(wanted);
    if (!run.current) return;
    await awake(stage);
    if (isWhole) report("Creating the spoken reply…");
    await soundAll();
    await allEnded();
    if (!run.current) return;
    end("finished");
    closeStage();
    report("Story narration finished.");
    onDone();
  }

  /** What sounds already ends first; the device's own voices go on from there. */
  async function readRest(error: unknown): Promise<void> {
    report(`Live narration failed; trying ${sys()} voice…`, error);
    cancelBelow(token + 1);
    await allEnded();
    if (!run.current) return;
    end("system fallback");
    const rest = jobs.slice(turn).map(({ text }) => text);
    fallBack(turn ? rest.join(" ") : raw);
  }

  play().catch((error) => {
    if (!run.current) return undefined;
    if (isWhole) return readRest(error);
    stop();
    end("failed");
    const retry = "Press the reply’s play button to retry.";
    report(`Story voice stopped: ${wordsOf(error)}. ${retry}`, error);
    return undefined;
  });

  return {
    push(text) {
      if (isOver || !run.current) return;
      if (text.trim()) clock.noteText();
      raw += text;
      const lines = parts(text, prefs.get().voiceCast, speakers, knownGender);
      jobs.push(...lines.map((line) => jobOf(line, pack.kv, isWhole)));
      askAhead();
      wake();
    },
    finish() {
      isOver = true;
      wake();
    },
  };
}
