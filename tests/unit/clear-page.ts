import { afterAll } from "vitest";

// A dialog or notice that a test left open still has its timers: they find it off the page, and
// don't ask for a document that is gone with the test file.
afterAll(() => {
  globalThis.document?.body?.replaceChildren();
});
