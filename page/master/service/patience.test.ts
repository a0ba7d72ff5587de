/*
 * Drives the retry loop with fake timers, so that pauses of seconds and silences of minutes pass
 * at once. Each test hands in an attempt that fails, speaks or stays silent, then moves the time
 * to just before and just onto a limit. The abort controller and the toast are renewed before each
 * test.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { TW } from "../../tw";
import { type Attempt, patiently, transient } from "./patience";
import { ServiceFailure } from "./service-failure";

const toast = vi.fn();
let stop: AbortController;

beforeEach(() => {
  vi.useFakeTimers();
  toast.mockClear();
  TW.ui = { toast } as never;
  stop = new AbortController();
});
afterEach(() => {
  vi.useRealTimers();
  delete TW.ui;
});

const answer = { text: "Yes.", usage: { in: 1, out: 1 } };
/**
 * The word "busy" in the message makes this worth a retry; the status is not consulted.
 */
const busy = new ServiceFailure("The Game Master is busy.", 429, "");

/** Never ends by itself, as a request to a silent service. */
const silence: Attempt = (_onText, signal) =>
  new Promise((_resolve, reject) => {
    signal.addEventListener("abort", () => reject(signal.reason));
  });

test("a passing failure before the first word is tried twice more, and told once", async () => {
  const attempt = vi.fn<Attempt>().mockRejectedValue(busy);
  const asked = patiently(attempt, stop.signal);
  // The expectation is attached before time moves, so the rejection already has a handler when it
  // comes.
  const failed = expect(asked).rejects.toBe(busy);
  await vi.advanceTimersByTimeAsync(1999);
  expect(attempt).toHaveBeenCalledTimes(1);
  await vi.advanceTimersByTimeAsync(1);
  expect(attempt).toHaveBeenCalledTimes(2);
  await vi.advanceTimersByTimeAsync(6000);
  await failed;
  expect(attempt).toHaveBeenCalledTimes(3);
  expect(toast).toHaveBeenCalledTimes(1);
});

test("once words have come, a lost connection is told and not tried again", async () => {
  const attempt = vi.fn<Attempt>(async (onText) => {
    onText("The door ");
    // The message this becomes speaks of a network problem, which counts as passing. Only the word
    // already heard prevents another try.
    throw new TypeError("terminated");
  });
  await expect(patiently(attempt, stop.signal)).rejects.toThrow(/a network problem/);
  expect(attempt).toHaveBeenCalledTimes(1);
});

test("an answer that falls silent is given up after two minutes without a word", async () => {
  const attempt: Attempt = async (onText, signal) => {
    setTimeout(() => onText("The door "), 100_000);
    return silence(onText, signal);
  };
  const failed = expect(patiently(attempt, stop.signal)).rejects.toThrow(/went quiet/);
  // The word at 100,000 ms moves the limit to 220,000. The first wait ends at 120,000 and a second
  // one covers the 100,000 ms left.
  await vi.advanceTimersByTimeAsync(219_999);
  expect(vi.getTimerCount()).toBe(1);
  await vi.advanceTimersByTimeAsync(1);
  await failed;
  expect(vi.getTimerCount()).toBe(0);
});

test("one stop ends the request while it asks and while it waits for the next try", async () => {
  const asking = patiently(silence, stop.signal);
  const attempt = vi.fn<Attempt>().mockRejectedValueOnce(busy).mockResolvedValue(answer);
  const waiting = patiently(attempt, stop.signal);
  const ended = [asking, waiting].map((request) =>
    expect(request).rejects.toMatchObject({ name: "AbortError" }),
  );
  // After one second the second request is still in its pause of 2000 ms, so the stop must end
  // that pause too.
  await vi.advanceTimersByTimeAsync(1000);
  stop.abort();
  await Promise.all(ended);
  await vi.advanceTimersByTimeAsync(10_000);
  expect(attempt).toHaveBeenCalledTimes(1);
});

// Final words win over passing ones: "503: limit reached" fits both lists and is not retried.
// "5021" is no status, since the pattern wants exactly three digits standing alone.
test.each([
  ["The Lanternfall Game Master answered 502. Try again in a moment.", true],
  ["The Game Master is temporarily unavailable.", true],
  ["The request timed out", true],
  ["503: limit reached", false],
  ["Please sign in again (Settings → Account).", false],
  ["The operation was aborted", false],
  ["Room 5021 is locked", false],
])("%s — worth another try: %s", (message, worth) => {
  expect(transient(new Error(message))).toBe(worth);
});
