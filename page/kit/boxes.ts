/**
 * Fold-out boxes keep the state the player left them in, each screen its own, until the page
 * closes. It is read just before a redraw: the `toggle` event comes too late, and comes for
 * boxes that the screen drew open as well.
 */

/** How each box was drawn: what differs from it is the player's choice. */
const drawnOpen = new WeakMap<HTMLDetailsElement, boolean>();
const memories = new WeakMap<Element, Map<string, boolean>>();

function boxesIn(root: Element): Iterable<HTMLDetailsElement> {
  return root.querySelectorAll("details");
}

/** The box's own word, or its summary without counts, together with the row it stands in. */
function keyOf(box: HTMLDetailsElement, root: Element, screen: string): string {
  const summary = box.querySelector(":scope > summary")?.textContent ?? "";
  const name = box.dataset.box ?? summary.replace(/\([^)]*\)|\d+/g, "");
  const key = name.trim().toLowerCase();
  const around = box.closest("[id]");
  return key && [screen, root.contains(around) ? around?.id : "", key].join("|");
}

export function rememberBoxes(root: Element, screen: string): void {
  for (const box of boxesIn(root)) {
    const drawn = drawnOpen.get(box);
    if (drawn === undefined || drawn === box.open) continue;
    const memory = memories.get(root) ?? new Map<string, boolean>();
    memories.set(root, memory.set(keyOf(box, root, screen), box.open));
  }
}

/** Gives the boxes of new content the state that the player left them in on the page of `root`. */
export function reopenBoxes(content: Element, root: Element, screen: string): void {
  const memory = memories.get(root);
  if (!memory) return;
  for (const box of boxesIn(content)) {
    const key = keyOf(box, content, screen);
    if (key) box.open = memory.get(key) ?? box.open;
  }
}

export function noteBoxes(root: Element): void {
  for (const box of boxesIn(root)) drawnOpen.set(box, box.open);
}
