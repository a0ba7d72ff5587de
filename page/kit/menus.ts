/** Boxes that lie over the page as a menu does: only one that the player looks at stays open. */
const OPEN = "details[data-menu][open]";

/** Closes the menus in the root, except the one around the element. */
export function closeMenus(root: ParentNode, around?: Element | null): boolean {
  const open = [...root.querySelectorAll<HTMLDetailsElement>(OPEN)];
  const others = open.filter((menu) => !around || !menu.contains(around));
  for (const menu of others) menu.open = false;
  return others.length > 0;
}

export function closeWithPress({ target }: Event): void {
  closeMenus(document, target instanceof Element ? target : null);
}

/** Escape closes a menu first; what had the focus in it gives it to what opens it again. */
export function closeWithEscape(event: KeyboardEvent): void {
  if (event.key !== "Escape" || event.isComposing) return;
  const opener = document.activeElement?.closest(OPEN)?.querySelector("summary");
  if (!closeMenus(document)) return;
  event.stopImmediatePropagation();
  opener?.focus({ preventScroll: true });
}
