// @vitest-environment happy-dom
import { expect, it, vi } from "vitest";
import { copy } from "./files";

const BLOCKED = "Copy blocked — select the text and press Ctrl+C";

// The rows are the clipboard itself, the selection copy after a refusal, and both failing.
it.each([
  { clipboard: true, command: false, answer: true, notice: "Name copied" },
  { clipboard: false, command: true, answer: true, notice: "Name copied" },
  { clipboard: false, command: false, answer: false, notice: BLOCKED },
])("copies, or says that it couldn't: $notice", async ({ clipboard, command, answer, notice }) => {
  const writeText = async () => {
    // Thrown in an async function, this is a rejected promise, which `copy` catches because it
    // awaits the call.
    if (!clipboard) throw new Error("Refused");
  };
  vi.stubGlobal("navigator", { clipboard: { writeText } });
  document.execCommand = () => command;
  expect(await copy("Mira", "Name copied")).toBe(answer);
  // Nothing clears the page between rows, so the newest toast is the one to read.
  expect(document.querySelector(".toast:last-child")?.textContent).toBe(notice);
  expect(document.querySelector("textarea")).toBeNull();
});
