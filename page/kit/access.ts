import { rowOf } from "./rows";

/** Eight characters that are always the same for the same text. */
function fingerprint(text: string): string {
  let sum = 7;
  for (const character of text) sum = (sum * 31 + character.charCodeAt(0)) % 2_821_109_907_456;
  return sum.toString(36).padStart(8, "0");
}

const scopes = new WeakMap<Element, string>();

/** A word of the root's own, so that equal labels of a screen and a dialog don't meet. */
function scopeOf(root: Element): string {
  const scope = scopes.get(root) ?? Math.random().toString(36).slice(2);
  scopes.set(root, scope);
  return scope;
}

/** Ids must not change from one drawing to the next: a field with another id is another field. */
function nameField(field: Element, scope: string, taken: Set<string>): void {
  const label = field.querySelector("label");
  const control = field.querySelector("input, select, textarea");
  if (!label || !control || label.htmlFor || label.contains(control)) return;
  const words = `${scope} ${rowOf(field)} ${label.textContent}`;
  for (let count = 1; !control.id; count++) {
    const id = `tw-field-${fingerprint(`${words} ${count}`)}`;
    if (!taken.has(id)) control.id = id;
  }
  taken.add(control.id);
  label.htmlFor = control.id;
}

/** The line that helps with a field is heard with its control. */
function describeField(field: Element): void {
  const control = field.querySelector("input, select, textarea");
  const help = field.querySelector(":scope > .help");
  if (!control?.id || !help || control.hasAttribute("aria-describedby")) return;
  help.id ||= `${control.id}_help`;
  control.setAttribute("aria-describedby", help.id);
}

function makeOperable(element: Element): void {
  if (!element.hasAttribute("tabindex")) element.setAttribute("tabindex", "0");
  if (!element.hasAttribute("role")) element.setAttribute("role", "button");
  const named = element.matches("[aria-label], [aria-labelledby]") || element.textContent?.trim();
  const title = element.getAttribute("title");
  if (title && !named) element.setAttribute("aria-label", title);
}

/** As `a11y`, on content that is about to be drawn into the root. */
export function completeControls(content: Element, root: Element): void {
  const taken = new Set<string>();
  for (const field of content.querySelectorAll(".field")) {
    nameField(field, scopeOf(root), taken);
    describeField(field);
  }
  const plain = "[data-act]:not(button, input, select, summary, textarea, a)";
  for (const element of content.querySelectorAll(plain)) makeOperable(element);
}

/**
 * Ties each field's label to its control and makes clickable elements work from the keyboard.
 * `draw` and `modal` do it for all that they show.
 */
export function a11y(root: Element): void {
  completeControls(root, root);
}
