// @vitest-environment happy-dom
import { expect, test, vi } from "vitest";
import { TW } from "../tw";
import "./attention";

test("the title tells once of replies that came unseen, until the window is looked at", () => {
  document.title = "Story · Lanternfall";
  const focus = vi.spyOn(document, "hasFocus").mockReturnValue(true);
  TW.attention?.();
  expect(document.title).toBe("Story · Lanternfall");

  focus.mockReturnValue(false);
  // The second call finds `TW.unseenReply` already true and leaves the title alone. Otherwise
  // there would be two marks, and the one focus event would take away only the first.
  TW.attention?.();
  TW.attention?.();
  expect([document.title, TW.unseenReply]).toEqual(["✦ Story · Lanternfall", true]);
  window.dispatchEvent(new Event("focus"));
  expect([document.title, TW.unseenReply]).toEqual(["Story · Lanternfall", false]);
});
