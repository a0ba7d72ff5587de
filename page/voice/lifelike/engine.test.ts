// @vitest-environment happy-dom
import { beforeEach, expect, test, vi } from "vitest";
import { insertDisk } from "../../../tests/fixtures/disk";
import { VERSION } from "../../campaign/release";
import { prefs } from "../../campaign/saves/preferences";
import { TW } from "../../tw";

type Call = { id: number; type: string; gpu?: boolean };

/** A worker that answers as the test says; nothing when it keeps silent. */
class Ears {
  /**
   * Lists the workers in the order they were made, so a test can tell a second attempt from the
   * first.
   */
  static all: Ears[] = [];
  static answer: (call: Call) => object | undefined = () => ({ ok: true, device: "wasm" });
  onmessage?: (event: { data: object }) => void;
  onerror?: (event: { message: string }) => void;
  calls: Call[] = [];
  isGone = false;
  constructor() {
    Ears.all.push(this);
  }
  /**
   * Answers in a microtask, after the caller has finished sending, as a real worker also answers
   * later. Without an answer the call stays open until the test raises an error or resets.
   */
  postMessage(call: Call): void {
    this.calls.push(call);
    const answer = Ears.answer(call);
    if (answer) queueMicrotask(() => this.onmessage?.({ data: { id: call.id, ...answer } }));
  }
  terminate(): void {
    this.isGone = true;
  }
}
vi.stubGlobal("Worker", Ears);
vi.stubGlobal("TW_VOICE_MODEL", true);
/**
 * Imported here and not at the top, because static imports run before the stubs above are in
 * place.
 */
const { available, engine, failedHere, generate, load, reset } = await import("./engine");

const ready = () => ({ ok: true, device: "wasm" });
const refused = () => ({ ok: false, err: "no room" });

beforeEach(() => {
  insertDisk();
  localStorage.clear();
  // The engine's state outlives a test, so an open line or a loaded device has to go before the
  // next one.
  reset();
  TW.lightDevice = false;
  prefs.set({ voiceGpu: true });
  Ears.all = [];
  Ears.answer = ready;
});

const asked = (): unknown[] => Ears.all.flatMap(({ calls }) => calls.map(({ gpu }) => gpu));

// Two callers share one load: the first worker is asked for the graphics card and ended, the
// second for the processor and kept.
test("the processor takes over from a graphics card that fails", async () => {
  Ears.answer = ({ gpu }) => (gpu ? refused() : ready());
  const both = await Promise.all([load(), load()]);
  expect(both).toEqual([{ device: "wasm" }, { device: "wasm" }]);
  expect(asked()).toEqual([true, false]);
  expect(Ears.all.map(({ isGone }) => isGone)).toEqual([true, false]);
});

test("it also does when the graphics card takes the worker along", async () => {
  Ears.answer = ({ gpu }) => (gpu ? undefined : ready());
  const loading = load();
  Ears.all[0]!.onerror!({ message: "device lost" });
  // The second attempt belongs to the same load, so whoever asks after the failure still gets the
  // first promise.
  expect(load()).toBe(loading);
  await loading;
  expect([engine.device, Ears.all.length]).toEqual(["wasm", 2]);
});

test("a computer that fails tries again; a phone waits for the next release", async () => {
  Ears.answer = refused;
  await expect(load()).rejects.toThrow("no room");
  expect([available(), failedHere()]).toEqual([true, false]);
  TW.lightDevice = true;
  await expect(load()).rejects.toThrow("no room");
  expect([available(), failedHere()]).toEqual([false, true]);
  // Starting over clears the broken mark but not the stored release, so the phone stays
  // unavailable until that differs from the current one.
  reset();
  expect(available()).toBe(false);
  localStorage.setItem("tw.voice.liteFailed", `${VERSION}-older`);
  expect(available()).toBe(true);
});

// The first worker keeps silent, so the load is still open when reset ends it. A load that is no
// longer current must not go on to the processor or mark anything as broken.
test("who starts over hears nothing more of the load before", async () => {
  Ears.answer = () => undefined;
  const first = load();
  reset();
  await expect(first).rejects.toThrow("reset");
  expect([engine.device, engine.broken]).toEqual(["", false]);
  Ears.answer = ready;
  expect(await load()).toEqual({ device: "wasm" });
  expect(engine.device).toBe("wasm");
});

test("a worker that breaks down takes its lines with it, and the next line begins anew", async () => {
  await load();
  Ears.answer = () => undefined;
  const request = { text: "Hear me.", voice: "af_heart", speed: 1, token: 1 };
  const lost = generate(request);
  // generate waits for load before it sends, so the line isn't there at once; the two calls are
  // the load and the line.
  await vi.waitFor(() => expect(Ears.all[0]!.calls).toHaveLength(2));
  Ears.all[0]!.onerror!({ message: "out of memory" });
  await expect(lost).rejects.toThrow("out of memory");
  Ears.answer = ready;
  await generate(request);
  // The breakdown of a loaded worker also forgets the finished load, so this line opens a second
  // worker.
  expect(Ears.all).toHaveLength(2);
});
