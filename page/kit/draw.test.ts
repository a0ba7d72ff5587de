// @vitest-environment happy-dom
import { expect, it } from "vitest";
import { html, type Markup } from "../basics/markup";
import { draw } from "./draw";
import { row } from "./rows";

const button = (act: string): Markup => html`<button data-act="${act}">${act}</button>`;

// In the first case `go` moves behind a new paragraph and another button, and the focus must
// follow it. In the second it is gone, and `stop`, now in its place, must not inherit the focus:
// Enter would then press something else.
it.each([
  ["stays on what it was on", html`<p>News</p><div>${button("stop")}${button("go")}</div>`, "go"],
  ["never falls on another button", html`<div>${button("stop")}</div>`, undefined],
])("the focus %s", (_name, next, focused) => {
  const root = document.createElement("main");
  // Without a tabindex, `main` could not hold the focus itself once the focused button is gone.
  // `contains` below also counts the root as inside itself.
  root.tabIndex = -1;
  document.body.replaceChildren(root);
  draw(root, html`<div>${button("go")}${button("rest")}</div>`);
  root.querySelector("button")!.focus();
  draw(root, next);
  expect(root.contains(document.activeElement)).toBe(true);
  expect((document.activeElement as HTMLElement).dataset.act).toBe(focused);
});

/**
 * Rows within rows: each page is a row named by its index, each word a row in it, so a word can
 * change pages while both pages stay.
 */
const pages = (...all: string[][]): Markup => {
  const line = (word: string): Markup => row(word, html`<p>${word}</p>`);
  return html`${all.map((words, index) => row(`page-${index}`, html`<div>${words.map(line)}</div>`))}`;
};

it("keeps the rows of other rows, also those that move on to the next page", () => {
  const root = document.createElement("main");
  document.body.replaceChildren(root);
  draw(root, pages(["a", "b", "c"], ["d", "e"]));
  // The elements of the first drawing, by id. The markup gives the paragraphs none, so this relies
  // on `row` to set a distinct one for each word.
  const rows = new Map([...root.querySelectorAll("p")].map((one) => [one.id, one]));
  draw(root, pages(["b", "c", "d"], ["e", "f"]));
  const now = [...root.querySelectorAll("p")];
  expect(now.map((one) => one.textContent)).toEqual(["b", "c", "d", "e", "f"]);
  // Identity counts here, not looks: `d` has moved from the second page to the first and must
  // still be the same element. Only `f` is new, hence the one false.
  expect(now.map((one) => one === rows.get(one.id))).toEqual([true, true, true, true, false]);
});

// Each inner list is one drawing and names the places that show the face. The cases add places,
// drop them, and swap one for another between drawings.
it.each([
  [
    ["list", "card"],
    ["list", "strip", "card"],
  ],
  [["card"], ["strip", "card"], ["list", "card"]],
  [["strip"], ["list"], ["strip", "list"]],
])("shows a row in every place where it stands: %j, then %j", (...drawings) => {
  const root = document.createElement("main");
  document.body.replaceChildren(root);
  const face = row("face", html`<span><i>Ilse</i></span>`);
  for (const shown of drawings) {
    // Each place is a row itself: one that is left alone keeps its face.
    const place = (name: string): Markup =>
      row(name, html`<section>${shown.includes(name) && html`<b>${face}</b>`}</section>`);
    draw(root, html`${["list", "strip", "card"].map(place)}`);
    const texts = [...root.querySelectorAll("i")].map((one) => one.textContent);
    // One name for each place shown: `["strip", "card"]` expects two, so a copy left empty or left
    // behind fails.
    expect(texts).toEqual(shown.map(() => "Ilse"));
  }
});

it("a row that is shown once more elsewhere stays where it was", () => {
  const root = document.createElement("main");
  document.body.replaceChildren(root);
  const face = row("face", html`<b>Wenna</b>`);
  const party = row("party", html`<ul><li>${face}</li></ul>`);
  // The face stands in the party alone, then also in a paragraph, twice over with different words.
  // The list must keep its copy each time the second one comes or goes.
  for (const call of ["", html`<p>${face} is down</p>`, "", html`<p>${face} rolls</p>`]) {
    draw(root, html`${party}${call}`);
    expect(root.querySelector("li")!.textContent).toBe("Wenna");
    expect(root.querySelector("p")?.textContent ?? "").toMatch(call ? /^Wenna / : /^$/);
  }
});
