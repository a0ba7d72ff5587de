/*
 * Checks how often `painter` draws, with timers and animation frames both run by a fake clock. The
 * stubbed `requestAnimationFrame` is a timeout of one frame, so advancing the clock moves frames
 * and pauses alike.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { type Next, painter } from "./painter";

const FRAME_MS = 1000 / 144;

beforeEach(() => {
  vi.useFakeTimers();
  vi.stubGlobal("requestAnimationFrame", (run: (now: number) => void) =>
    setTimeout(() => run(Date.now()), FRAME_MS),
  );
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

/** Pictures drawn within a second after three calls at once. */
function pictures(next: Next, seconds = 1): number {
  const paint = vi.fn(() => next);
  const wake = painter(paint);
  for (const _ of "123") wake();
  vi.advanceTimersByTime(1000 * seconds);
  return paint.mock.calls.length;
}

test("nothing is drawn while nothing changes, and firelight at most thirty times a second", () => {
  expect(pictures("never", 60)).toBe(1);
  // A pause of 30 ms and a frame of about 7 ms make 37 ms a picture, so about 27 a second.
  expect(pictures("later")).toBeGreaterThan(20);
  expect(pictures("later")).toBeLessThanOrEqual(30);
  expect(pictures("now")).toBeGreaterThan(100);
});

test("a change is drawn at once, and the fire isn't drawn twice for it", () => {
  const paint = vi.fn((): Next => "later");
  const wake = painter(paint);
  for (let count = 0; count < 10; count++) {
    wake();
    vi.advanceTimersByTime(FRAME_MS + 1);
  }
  expect(paint).toHaveBeenCalledTimes(10);
  vi.advanceTimersByTime(1000);
  // Ten so far, and at most thirty in the second that follows.
  expect(paint.mock.calls.length).toBeLessThanOrEqual(40);
});
