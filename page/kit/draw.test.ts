// @vitest-environment happy-dom
import { expect, it } from "vitest";
import { html, type Markup } from "../basics/markup";
import { draw } from "./draw";

const button = (act: string): Markup => html`<button data-act="${act}">${act}</button>`;

it.each([
  ["stays on what it was on", html`<p>News</p><div>${button("stop")}${button("go")}</div>`, "go"],
  ["never falls on another button", html`<div>${button("stop")}</div>`, undefined],
])("the focus %s", (_name, next, focused) => {
  const root = document.createElement("main");
  root.tabIndex = -1;
  document.body.replaceChildren(root);
  draw(root, html`<div>${button("go")}${button("rest")}</div>`);
  root.querySelector("button")!.focus();
  draw(root, next);
  expect(root.contains(document.activeElement)).toBe(true);
  expect((document.activeElement as HTMLElement).dataset.act).toBe(focused);
});
