export function focusedIn(root: Element): HTMLElement | undefined {
  const focused = document.activeElement;
  const isInside = focused !== root && root.contains(focused);
  return isInside && focused instanceof HTMLElement ? focused : undefined;
}

/** What finds an element by what it does. */
function purposeOf(element: Element): string {
  const hooks = element.getAttributeNames().filter((name) => name.startsWith("data-"));
  return hooks.map((name) => `[${name}=${JSON.stringify(element.getAttribute(name))}]`).join("");
}

/**
 * Runs what changes the root's content. The morph may make another button of the one that was
 * pressed, and a key held a moment too long would press that one as well: the focus goes on to
 * the element that does the same, or else to the root, never to the top of the page.
 */
export function keepingFocus(
  root: HTMLElement,
  focused: HTMLElement | undefined,
  work: () => void,
): void {
  const purpose = focused && purposeOf(focused);
  work();
  const now = document.activeElement;
  if (!focused || (now === focused ? !purpose || now.matches(purpose) : root.contains(now))) return;
  focused.blur();
  const same = purpose && root.querySelector<HTMLElement>(purpose);
  (same || root).focus({ preventScroll: true });
  // A text that is drawn anew would be written on from its first letter.
  if (same instanceof HTMLTextAreaElement && focused instanceof HTMLTextAreaElement) {
    same.setSelectionRange(focused.selectionStart, focused.selectionEnd);
  }
}
