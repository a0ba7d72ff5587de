// @vitest-environment happy-dom
import { expect, test } from "vitest";
import { html } from "../basics/markup";
import { draw } from "./draw";
import "./ui";

/**
 * The second box is open from the start and has no `data-menu`. It is the control: nothing in the
 * table below may close it.
 */
const menu = html`
  <details data-menu><summary>Ilse</summary><button id="inside">Stats</button></details>
  <details open><summary>Notes</summary></details><p id="beside">The tide is out.</p>`;

const press = (id: string): void => document.getElementById(id)!.click();
const pressEscape = (): void => {
  document.body.dispatchEvent(new KeyboardEvent("keydown", { key: "Escape", bubbles: true }));
};

test.each<[name: string, act: (root: HTMLElement) => void, isOpen: boolean]>([
  ["a press in it", () => press("inside"), true],
  ["a press elsewhere", () => press("beside"), false],
  ["Escape", pressEscape, false],
  ["the same screen, drawn anew", (root) => draw(root, menu, { screen: "story" }), true],
  [
    "another screen and the way back",
    (root) => {
      // The menu leaves the page here, so the next draw makes a new one from markup without
      // `open`, and it comes back closed.
      draw(root, html`<p>The Hub</p>`, { screen: "home" });
      draw(root, menu, { screen: "story" });
    },
    false,
  ],
])("after %s", (_name, act, isOpen) => {
  const root = document.createElement("main");
  document.body.replaceChildren(root);
  draw(root, menu, { screen: "story" });
  // Opened on the element, not in the markup: in the case that draws the same screen anew, the
  // markup still says closed, and the open state has to outlast it.
  root.querySelector("details")!.open = true;
  act(root);
  const [first, other] = root.querySelectorAll("details");
  expect([first!.open, other!.open]).toEqual([isOpen, true]);
});
