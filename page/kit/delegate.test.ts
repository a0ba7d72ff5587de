// @vitest-environment happy-dom
import { beforeEach, expect, it, vi } from "vitest";
import { html } from "../basics/markup";
import { delegate, fields, once, pageClick } from "./delegate";
import { draw } from "./draw";

const root = document.createElement("div");
// Clicks bubble from the root to `document.body`, where `pageClick` listens, so the root has to
// stand in the page.
document.body.append(root);

// The root itself outlives each test, and so do the click and field tables on it: a test must set
// the ones it relies on.
beforeEach(() => {
  draw(
    root,
    html`<div data-act="outer"><button data-act="buy" data-item-id="EQ-001"><i>+</i></button><b data-act="constructor">?</b></div>
      <input type="checkbox" data-field="rests"><input type="number" data-field="price" value="4">`,
  );
});

const press = (selector: string) => root.querySelector<HTMLElement>(selector)!.click();

// A press on `i` climbs to the `buy` button and stops there, so `outer` stays silent. The `b`
// names an act that every plain object inherits: it must find no handler, nor fall through to
// `outer`.
it("gives a click to the nearest action alone, and to the newest table", () => {
  const [old, outer, buy] = [vi.fn(), vi.fn(), vi.fn()];
  delegate(root, { buy: old });
  delegate(root, { outer, buy });
  press("i");
  press("b");
  expect(buy.mock.calls[0]?.[0]).toEqual({ act: "buy", itemId: "EQ-001" });
  expect([old, outer, buy].map((handler) => handler.mock.calls.length)).toEqual([0, 0, 1]);
});

it("spends nothing twice on a double click", () => {
  const shoot = vi.fn();
  delegate(root, { buy: once(shoot) });
  const click = (detail: number) => new MouseEvent("click", { bubbles: true, detail });
  // The details 1, 2, 1 stand for a double click and then a new press: `once` drops only the 2,
  // which leaves two calls.
  for (const half of [1, 2, 1]) root.querySelector("i")!.dispatchEvent(click(half));
  expect(shoot).toHaveBeenCalledTimes(2);
});

it("reads each control by its kind", () => {
  const given: unknown[] = [];
  const take = (value: unknown) => given.push(value);
  // `rests` is missing from the typing table, so ticking the box is heard once, when the change is
  // done.
  fields(root, { price: take }, { rests: take, price: take });
  press("[type=checkbox]");
  const price = root.querySelector<HTMLInputElement>("[type=number]")!;
  // An emptied number box gives null, not NaN or 0.
  price.value = "";
  price.dispatchEvent(new Event("input", { bubbles: true }));
  price.value = "7";
  price.dispatchEvent(new Event("change", { bubbles: true }));
  expect(given).toEqual([true, null, 7]);
});

it("takes no button of a screen for a hook of the whole page", () => {
  const hook = vi.fn();
  pageClick("data-item-id", hook);
  // This button also has `data-act`, so the page's hook passes over it; the one drawn next has
  // none and is heard.
  press("i");
  draw(root, html`<button data-item-id="EQ-002"></button>`);
  press("button");
  expect(hook.mock.calls.map(([value]) => value)).toEqual(["EQ-002"]);
});
