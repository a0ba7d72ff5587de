/*
 * Checks that heavy work still gets done when its worker never answers.
 */
import { afterEach, expect, test, vi } from "vitest";
import { heavy } from "../campaign/heavy";

afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

test("work whose helper never arrives is done in the page", async () => {
  vi.useFakeTimers();
  const terminate = vi.fn();
  vi.stubGlobal("location", new URL("https://game.example/"));
  vi.stubGlobal(
    "Worker",
    class {
      /**
       * Swallows every message, so the work can only end through the time limit.
       */
      postMessage = (): void => {};
      terminate = terminate;
    },
  );
  // Imported after the stubs, because loading it sets up the worker.
  await import("./helper");
  const survey = heavy("survey", "no campaign");
  await vi.advanceTimersByTimeAsync(60_000);
  expect(await survey).toBeFalsy();
  expect(terminate).toHaveBeenCalledOnce();
});
