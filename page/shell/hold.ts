import { toast } from "../kit/notices";
import { isWhole } from "../kit/whole";

/**
 * What the first part of the program answers alone: the way to another screen, the window that
 * signs in, the page's own size, and the alert about the missing part. Nothing here may lead to a
 * module of `page/later.ts`.
 */
const AT_ONCE =
  "[data-goto], [data-pgroup], [data-skip-content], [data-full-screen], .sign-in *, [data-alert=rest], [data-alert-sheet]";

const PRESSABLE = "button, a, label, summary, input, [role=button], [data-act]";

interface Press {
  event: MouseEvent;
  /** What the player pressed, and how it looked: a redraw may have made something else of it. */
  element: Element;
  look: string;
}

const held: Press[] = [];

function hold(event: MouseEvent): void {
  if (isWhole() || !(event.target instanceof Element)) return;
  // The nearest one counts: a card that leads to a screen may hold a button of a later dialog.
  const element = event.target.closest(`${PRESSABLE}, ${AT_ONCE}`);
  if (!element || element.matches(AT_ONCE)) return;
  event.preventDefault();
  event.stopImmediatePropagation();
  // Who presses again only wonders whether the first press was heard.
  if (held.some((press) => press.element === element)) return;
  held.push({ event, element, look: element.outerHTML });
  element.setAttribute("aria-busy", "true");
}

/** Presses that come before the whole program is here wait for it: none is lost. */
export function holdPresses(): void {
  window.addEventListener("click", hold, true);
}

/** Presses again what was held, in its order. */
export function letPressesGo(): void {
  window.removeEventListener("click", hold, true);
  for (const { event, element, look } of held.splice(0)) {
    element.removeAttribute("aria-busy");
    const target = event.target as Element;
    if (target.isConnected && element.outerHTML === look) {
      target.dispatchEvent(new MouseEvent("click", event));
    } else toast("The page has changed just now: please press again.");
  }
}
