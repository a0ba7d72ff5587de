// @vitest-environment happy-dom
import { expect, test } from "vitest";
import { shortcutKey } from "./shortcuts";

// Radio buttons, checkboxes and sliders have no typing of their own to take back, so there the
// shortcut goes to the campaign.
test.each([
  ["radio", true],
  ["checkbox", true],
  ["range", true],
  ["text", false],
  ["number", false],
])("Ctrl+Z in a field of type %s takes a step back: %s", (type, isStep) => {
  const field = document.createElement("input");
  field.type = type;
  document.body.replaceChildren(field);
  field.focus();
  // Unless the event is cancelable, preventDefault has no effect and defaultPrevented stays false.
  const press = new KeyboardEvent("keydown", { key: "z", ctrlKey: true, cancelable: true });
  shortcutKey(press);
  expect(press.defaultPrevented).toBe(isStep);
});
