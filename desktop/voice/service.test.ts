/*
 * Checks `createVoiceService` with fake narrators in place of real processes and with a fake
 * clock. `service` keeps the narrators it spawns in `started` and the reasons of failures in
 * `failures`; a test sends requests, lets the narrator answer, break or stay silent, then looks at
 * the promises and at `diagnostics`. `settled` has to run between a `generate` and its answer,
 * because a line reaches the narrator only after the promises before it have run.
 */
import { EventEmitter } from "node:events";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import type { SpeechRequest } from "../../page/campaign/neighbours/desktop/records";
import type { Answer, Call, Cancelling } from "./messages";
import { createVoiceService } from "./service";

const MINUTE = 60_000;
const SAMPLES = { pcm: new Float32Array([0.5]), sr: 24_000, device: "native-cpu" };

/** A process that hears everything and answers when the test says so. */
class Narrator extends EventEmitter {
  heard: (Call | Cancelling)[] = [];
  isEnded = false;
  postMessage(message: Call | Cancelling): void {
    this.heard.push(message);
  }
  terminate(): void {
    this.isEnded = true;
    // Emitted while the service is still ending the process. It has let go of this narrator by
    // then, so the exit isn't counted as a failure.
    this.emit("exit", 1);
  }
  /** Answers what came last, and lets the service take it in. */
  async answer(given: Partial<Answer> & object = {}): Promise<void> {
    // Cancellations carry no id and get no answer, so they are passed over.
    const [{ id }] = this.heard.filter((message) => "id" in message).slice(-1) as [Call];
    this.emit("message", { id, ok: true, ...given });
    await settled();
  }
}

const settled = () => vi.advanceTimersByTimeAsync(0);
const line = (change: Partial<SpeechRequest> = {}): SpeechRequest => ({
  text: "The door opens.",
  voice: "af_heart",
  speed: 1,
  token: 5,
  ...change,
});

let started: Narrator[];
let failures: string[];
const newest = (): Narrator => started.at(-1)!;

const service = () =>
  createVoiceService({
    spawn: () => {
      const narrator = new Narrator();
      started.push(narrator);
      return narrator;
    },
    onFailure: (reason) => void failures.push(reason),
  });

/** What becomes of a promise, as text; nobody else need catch it. */
const fate = (promise: Promise<unknown>): Promise<unknown> =>
  promise.catch(({ message }) => message);

beforeEach(() => {
  vi.useFakeTimers();
  started = [];
  failures = [];
});
afterEach(() => void vi.useRealTimers());

test("one process reads line after line, and what is no longer wanted is skipped", async () => {
  const voice = service();
  const lines = [5, 6, 7].map((token) => voice.generate(line({ token })));
  await settled();
  // Comes while the model loads for token 5. After the load, 5 and 6 are below 7 and are skipped
  // without reaching the narrator, so it hears one "gen", and `completed` counts the load and that
  // line.
  voice.cancel(7);
  await newest().answer();
  expect(await lines[0]).toEqual({ skipped: true });
  expect(await lines[1]).toEqual({ skipped: true });
  await newest().answer({ ...SAMPLES, memoryMB: 900 });
  expect(await lines[2]).toMatchObject(SAMPLES);
  expect(newest().heard.map(({ type }) => type)).toEqual(["load", "cancel", "gen"]);
  expect(voice.diagnostics()).toEqual({
    running: true,
    pending: 0,
    completed: 2,
    lastFailure: "",
    peakMemoryMB: 900,
    failures: 0,
    unavailable: false,
  });
});

test.each<[string, Partial<SpeechRequest>]>([
  ["too long a text", { text: "a".repeat(1001) }],
  ["a text that is none", { text: 12 as never }],
  ["an unknown kind of voice", { voice: "cf_heart" }],
  ["a path as voice", { voice: "af_heart/../../x" }],
  ["too slow", { speed: 0.4 }],
  ["too fast", { speed: 2.1 }],
  ["a token below zero", { token: -1 }],
  ["half a token", { token: 1.5 }],
])("refuses %s without a process", async (_name, change) => {
  // The request is checked before it joins the queue, so a bad one starts nothing.
  expect(await fate(service().generate(line(change)))).toBe("Invalid speech request");
  expect(started).toEqual([]);
});

test("ends the process when nobody has spoken for five minutes", async () => {
  const voice = service();
  const ready = voice.load();
  await newest().answer();
  expect(await ready).toEqual({ device: "native-cpu" });
  await vi.advanceTimersByTimeAsync(4 * MINUTE);
  // Loading what is loaded sends nothing but starts the five minutes anew, so the process outlives
  // minute 8 and ends at minute 9.
  await voice.load();
  await vi.advanceTimersByTimeAsync(4 * MINUTE);
  expect(voice.diagnostics()).toMatchObject({ running: true });
  await vi.advanceTimersByTimeAsync(MINUTE);
  expect(voice.diagnostics()).toMatchObject({ running: false, failures: 0 });
  void fate(voice.load());
  expect(started).toHaveLength(2);
  expect(newest().heard).toMatchObject([{ type: "load" }]);
});

test("gives up after two failures, and a good line between them counts", async () => {
  const voice = service();
  const late = fate(voice.load());
  await vi.advanceTimersByTimeAsync(3 * MINUTE);
  expect(await late).toBe("Voice process timed out");

  const first = fate(voice.generate(line()));
  const behind = fate(voice.generate(line()));
  await settled();
  await newest().answer();
  await newest().answer(SAMPLES);
  expect(await first).toMatchObject(SAMPLES);
  // The samples set the count from 1 back to 0; without that, the exit below would be the second
  // failure and no process would be started after it.
  expect(voice.diagnostics()).toMatchObject({ failures: 0 });

  // A line that can't be said costs that line; the next fault ends the process.
  await newest().answer({ ok: false, error: "Empty voice audio" });
  expect(await behind).toBe("Empty voice audio");
  const lost = [1, 2].map(() => fate(voice.generate(line())));
  await settled();
  // The first line was with the narrator and gets the exit as its reason. The second still stood
  // in the queue, so it finds its epoch over and is told that the engine stopped.
  newest().emit("exit", 9);
  expect(await Promise.all(lost)).toEqual(["Voice process exited (9)", "Voice engine stopped"]);

  const unread = fate(voice.load());
  await newest().answer({ ok: false, error: "no such file" });
  expect(await unread).toBe("no such file");
  expect(started.every(({ isEnded }, index) => isEnded || index === 1)).toBe(true);
  // The exit and the failed load make two, so no fourth narrator is started.
  expect(await fate(voice.generate(line()))).toMatch(/^Lifelike voices stopped after repeated/);
  expect(voice.diagnostics()).toMatchObject({ running: false, failures: 2, unavailable: true });
  expect(failures).toEqual([
    "Voice process timed out",
    "Voice process exited (9)",
    "Voice model failed to load: no such file",
  ]);
});

test("says so when the process can't be started or reached", async () => {
  const refused = createVoiceService({
    spawn: () => {
      throw new Error("no such program");
    },
    // A failing log must not hide the true reason from whoever asked for the voice.
    onFailure: () => {
      throw new Error("the log is full");
    },
  });
  expect(await fate(refused.load())).toBe("Voice process could not start");

  const voice = service();
  const ready = voice.load();
  await newest().answer();
  await ready;
  // The call is already noted as waiting when the post throws, so the failure can reject it.
  newest().postMessage = () => {
    throw new Error("gone");
  };
  expect(await fate(voice.generate(line()))).toBe("Voice process unavailable");
});

test("stops at once, and hears nothing more of the old process", async () => {
  const voice = service();
  const said = fate(voice.generate(line()));
  const waiting = fate(voice.generate(line()));
  await settled();
  const old = newest();
  voice.stop();
  expect(await Promise.all([said, waiting])).toEqual([
    "Voice engine stopped",
    "Voice engine stopped",
  ]);
  void fate(voice.load());
  // The service listens to a process only as long as it is the current one, so this late error
  // leaves the new one running.
  old.emit("error", "late");
  expect(voice.diagnostics()).toMatchObject({ running: true, failures: 0 });
  expect(failures).toEqual([]);
});
