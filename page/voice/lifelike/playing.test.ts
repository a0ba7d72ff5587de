// @vitest-environment happy-dom
import { beforeEach, expect, test, vi } from "vitest";
import { play } from "../../../tests/fixtures/game-master";
import { prefs } from "../../campaign/saves/preferences";
import "../../kit/ui";
import { TW } from "../../tw";

type Call = { id: number; type: string; text?: string; token?: number };

/** The lines that were made, and how the worker answers. */
let made: string[] = [];
/**
 * Spread last over the default reply, so a test can turn any call into a failure.
 */
let answer: (call: Call) => object = () => ({});
const SPEECH = { ok: true, device: "wasm", sr: 24_000 };

class Maker {
  onmessage?: (event: { data: object }) => void;
  postMessage(call: Call): void {
    if (call.type === "cancel") return;
    if (call.text) made.push(call.text);
    // 240 samples at 24,000 a second last 0.01 seconds, the duration that Part reports.
    const data = { ...SPEECH, pcm: new Float32Array(240).fill(0.1), id: call.id, ...answer(call) };
    queueMicrotask(() => this.onmessage?.({ data }));
  }
  terminate(): void {}
}

/** Any part of an audio graph. */
class Part {
  gain = { value: 1 };
  state = "running";
  currentTime = 0;
  sampleRate = 24_000;
  duration = 0.01;
  onended?: () => void;
  connect = (to: unknown): unknown => to;
  disconnect(): void {}
  copyToChannel(): void {}
  /**
   * An echo writes more samples than this array holds; a typed array ignores writes beyond its
   * end.
   */
  createBuffer = () => ({ getChannelData: () => new Float32Array(1) });
  resume = async () => {};
  suspend = async () => {};
  start(): void {
    setTimeout(() => this.onended?.());
  }
  stop(): void {}
}
/**
 * The effect chains take their context from the master gain, so this node has to keep the one it
 * was given.
 */
class Gain extends Part {
  context: unknown;
  constructor(context: unknown) {
    super();
    this.context = context;
  }
}
for (const name of ["AudioContext", "AudioBuffer", "AudioBufferSourceNode"]) {
  vi.stubGlobal(name, Part);
}
for (const name of ["BiquadFilterNode", "ConvolverNode", "DynamicsCompressorNode"]) {
  vi.stubGlobal(name, Part);
}
vi.stubGlobal("GainNode", Gain);
vi.stubGlobal("Worker", Maker);
vi.stubGlobal("TW_VOICE_MODEL", true);

/** What the device's own voice was given to read. */
let own: string[] = [];
class Utterance {
  text: string;
  onend?: () => void;
  constructor(text: string) {
    this.text = text;
  }
}
vi.stubGlobal("SpeechSynthesisUtterance", Utterance);
vi.stubGlobal("speechSynthesis", {
  getVoices: () => [{ name: "David", lang: "en-US", localService: true }],
  speak(one: Utterance) {
    own.push(one.text);
    queueMicrotask(() => one.onend?.());
  },
  cancel() {},
});
// Loaded dynamically, because a static import would run before the globals above are stubbed.
await import("..");

const STORY =
  "The lantern by the old gate still burned. “Who lit it?” asks Tam. Nobody knows. ".repeat(2);

beforeEach(() => {
  play();
  // The modules are loaded once, so what one test leaves in them would reach the next.
  TW.neuralVoice!.reset();
  prefs.set({ voiceEngine: "lifelike", voicePack: "storyteller", voiceCast: true });
  answer = () => ({});
  made = [];
  own = [];
});

const read = (): Promise<void> =>
  new Promise((resolve) => TW.voice!.speak(STORY, undefined, resolve));
const status = (): unknown => TW.neuralVoice!.lastTiming?.status;

test("every line is made once and in order", async () => {
  await read();
  // The split by speaker drops the quotation marks and the spaces between lines. Joined again with
  // single spaces, a lost, doubled or misplaced line changes the string.
  expect(made.join(" ")).toBe(STORY.replace(/[“”]/g, "").trim());
  expect([own, status()]).toEqual([[], "finished"]);
});

test("the device's own voice goes on where a line fails", async () => {
  answer = ({ text }) => (text === "Who lit it?" ? { ok: false, err: "no room" } : {});
  await read();
  // The first line has sounded, so turn is 1 and the rest starts with the line that failed. The
  // anchor proves that the first line isn't read again.
  expect(own.join(" ")).toMatch(/^Who lit it\? asks Tam\. Nobody knows\./);
  expect(status()).toBe("system fallback");
});

test("it reads everything when the voices can't be loaded", async () => {
  answer = ({ type }) => (type === "load" ? { ok: false, err: "no room" } : {});
  await read();
  // Nothing has sounded, so turn is 0 and the raw text is handed over instead of the split lines.
  expect(own.join(" ")).toBe(STORY.replace(/[“”]/g, "").trim());
  expect(document.querySelector(".toast.bad")?.textContent).toContain("Lifelike voices couldn't");
});

test("a stop ends it without another word", async () => {
  const done = vi.fn();
  TW.voice!.speak(STORY, undefined, done);
  TW.voice!.stop();
  // The fakes answer in microtasks and timers without delay, so 50 ms is time enough for a stray
  // callback to show.
  await new Promise((resolve) => setTimeout(resolve, 50));
  expect(done).not.toHaveBeenCalled();
  expect([own, status()]).toEqual([[], "stopped"]);
});
