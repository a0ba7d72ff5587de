// @vitest-environment happy-dom
import { expect, it, vi } from "vitest";
import { html } from "../basics/markup";
import { pageClick } from "../kit/delegate";
import { draw } from "../kit/draw";
import { awaitRest, isWhole, whenWhole } from "../kit/whole";
import { TW } from "../tw";
import { fetchRest, rest } from "./rest";

/**
 * Fails loudly if the selector finds nothing.
 */
const press = (selector: string): void => document.querySelector<HTMLElement>(selector)!.click();

it("keeps every press for a module that is still on its way, and asks for it until it is here", async () => {
  vi.useFakeTimers();
  const done: string[] = [];
  TW.render = vi.fn();
  // As the shell, which leaves a click to the button on its card.
  addEventListener("click", ({ defaultPrevented }) => defaultPrevented || done.push("the card"));
  draw(
    document.body,
    html`
      <button id="heal" data-late="heal"><i></i></button><button id="rest" data-late="rest"></button>
      <button id="gone" data-late="gone"></button>
      <div id="map" data-goto="map"><button id="face" data-late="face"></button></div>`,
  );
  // The first attempt to fetch fails as if offline; the second brings the handler for `data-late`.
  const lines = [
    () => Promise.reject(new Error("offline")),
    async () => pageClick("data-late", (deed) => done.push(deed)),
  ];
  vi.spyOn(console, "error").mockImplementation(() => {});
  awaitRest();
  fetchRest(() => lines.shift()!());
  whenWhole(() => done.push("a key"));

  // A press on the icon counts for its button, so the one on `#heal` right after it is a repeat
  // and is dropped. `#face` is held although its card leads to a screen; the card itself answers
  // at once.
  for (const id of ["#rest", "#heal i", "#heal", "#gone", "#face", "#map"]) press(id);
  expect(done).toEqual(["the card"]);
  // Whatever a redraw has made of the button by then, it isn't what was pressed.
  document.querySelector<HTMLElement>("#gone")!.dataset.late = "another";

  // After one second the first attempt has failed and the next is still to come; five more are
  // enough for it.
  await vi.advanceTimersByTimeAsync(1000);
  expect([rest.isMissing, isWhole()]).toEqual([true, false]);
  await vi.advanceTimersByTimeAsync(5000);
  expect([rest.isMissing, isWhole()]).toEqual([false, true]);
  // Held presses run in their order, "heal" once, and the waiting key after them. "gone" is absent
  // because its button's markup has changed, which brings the toast instead.
  expect(done).toEqual(["the card", "rest", "heal", "face", "a key"]);
  expect(document.querySelector(".toast")?.textContent).toContain("press again");
  // With everything here, a press goes straight to its handler.
  press("#heal");
  expect(done.at(-1)).toBe("heal");
});
