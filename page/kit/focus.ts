export function focusedIn(root: Element): HTMLElement | undefined {
  const focused = document.activeElement;
  const isInside = focused !== root && root.contains(focused);
  return isInside && focused instanceof HTMLElement ? focused : undefined;
}

/** The keys go on from the screen, and a screen reader says its name; a dialog keeps them. */
export function focusScreen(): void {
  if (document.querySelector(".modal-back")) return;
  document.getElementById("view")?.focus({ preventScroll: true });
}

/** From the top of the page, where lost focus goes, it would take dozens of keys to come back. */
export function findFocus(): void {
  if (document.activeElement === document.body) focusScreen();
}

/** What finds an element by what it does; what it is like just now changes with its press. */
function purposeOf({ id, attributes }: Element): string {
  const hooks = [...attributes].filter(({ name, value }) => {
    const isState = value === "true" || value === "false";
    return id ? name === "data-act" : name.startsWith("data-") && !isState;
  });
  const named = hooks.map(({ name, value }) => `[${name}=${JSON.stringify(value)}]`);
  return (id && `#${CSS.escape(id)}`) + named.join("");
}

/** The element and all around it, up to the root. */
function around(element: Element, root: HTMLElement): HTMLElement[] {
  const all: HTMLElement[] = [];
  for (let at = element.parentElement; at && at !== root; at = at.parentElement) all.push(at);
  return [...all, root];
}

/** True once it has the focus; what is no control takes it from a script alone. */
function takes(element: HTMLElement): boolean {
  if (!element.matches("button, input, select, textarea, a, summary, [tabindex]")) {
    element.tabIndex = -1;
  }
  element.focus({ preventScroll: true });
  return document.activeElement === element;
}

/**
 * Runs what changes the root's content. The morph may make another button of the one that was
 * pressed, and a key held a moment too long would press that one as well: the focus goes on to
 * the element that does the same, or else to what stood around it, never to the top of the page.
 */
export function keepingFocus(
  root: HTMLElement,
  focused: HTMLElement | undefined,
  work: () => void,
): void {
  const purpose = focused && purposeOf(focused);
  const places = focused ? around(focused, root) : [];
  work();
  const now = document.activeElement;
  // A button that rests now would lose the focus a moment later.
  const isSame = !focused?.matches(":disabled") && (!purpose || now?.matches(purpose));
  if (!focused || (now === focused ? isSame : root.contains(now))) return;
  focused.blur();
  const same = purpose && root.querySelector<HTMLElement>(`${purpose}:not(:disabled)`);
  if (!same || !takes(same)) {
    places.find((place) => root.contains(place) && takes(place));
    return;
  }
  // A text that is drawn anew would be written on from its first letter.
  if (same instanceof HTMLTextAreaElement && focused instanceof HTMLTextAreaElement) {
    same.setSelectionRange(focused.selectionStart, focused.selectionEnd);
  }
}
