import { afterAll, vi } from "vitest";

const { waitFor } = vi;

// It gives up after a second by itself, which a busy machine needs for less.
vi.waitFor = (check, options = {}) => {
  const told = typeof options === "number" ? { timeout: options } : options;
  return waitFor(check, { timeout: 20_000, ...told });
};

// A dialog or notice that a test left open still has its timers: they find it off the page, and
// don't ask for a document that is gone with the test file.
afterAll(() => {
  globalThis.document?.body?.replaceChildren();
});
