import { dialogKeys } from "./dialogs";
import { closeWithEscape, closeWithPress } from "./menus";
import { forgetRow } from "./rows";

/**
 * Enter presses once, however long it is held: the next thing it would press may be the
 * "Delete" of the question that it has just opened.
 */
function pressOnce(event: KeyboardEvent): void {
  const isHeld = event.repeat && event.key === "Enter";
  if (!isHeld || event.target instanceof HTMLTextAreaElement) return;
  event.preventDefault();
  event.stopImmediatePropagation();
}

/** Elements that act as buttons answer the keys that real buttons answer. */
function pressWithKeys(event: KeyboardEvent): void {
  if (event.key !== "Enter" && event.key !== " ") return;
  const element = event.target;
  if (!(element instanceof HTMLElement) || !element.matches('[role="button"][data-act]')) return;
  event.preventDefault();
  element.click();
}

function skipToScreen(event: Event): void {
  if (!(event.target instanceof Element) || !event.target.closest("[data-skip-content]")) return;
  event.preventDefault();
  document.getElementById("view")?.focus();
}

/** What the kit hears on the whole page, from the moment it is loaded. */
export function listen(): void {
  document.addEventListener("keydown", pressOnce, true);
  document.addEventListener("keydown", dialogKeys, true);
  document.addEventListener("keydown", closeWithEscape, true);
  document.addEventListener("click", closeWithPress, true);
  document.addEventListener("keydown", pressWithKeys);
  document.addEventListener("click", skipToScreen);
  document.addEventListener(
    "input",
    (event) => forgetRow(event.target instanceof Element ? event.target : null),
    true,
  );
}
