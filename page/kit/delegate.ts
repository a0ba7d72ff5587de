import { own } from "../basics/data";

/** The element's `data-` attributes by name, without their first word. */
export type Hooks = Record<string, string | undefined>;

export type ClickHandler = (data: Hooks, element: HTMLElement, event: MouseEvent) => unknown;
export type ClickTable = Readonly<Record<string, ClickHandler>>;

type Control = HTMLInputElement | HTMLSelectElement | HTMLTextAreaElement;
/** A tick box gives true or false, a number box or slider its number or null, any other its text. */
export type Given = string | number | boolean | null;
export type FieldHandler = (value: Given, data: Hooks, control: Control) => unknown;
export type FieldTable = Readonly<Record<string, FieldHandler>>;

/** The nearest element with the hook: whatever it says, no element further out is asked. */
function hooked<Found extends HTMLElement>(
  root: HTMLElement,
  event: Event,
  hook: string,
): Found | null {
  const found = event.target instanceof Element ? event.target.closest<Found>(`[${hook}]`) : null;
  return found && root.contains(found) ? found : null;
}

/** Routes every click in the root by its `data-act`; a later call replaces the table. */
export function delegate(root: HTMLElement, handlers: ClickTable): void {
  root.onclick = (event) => {
    const element = hooked(root, event, "data-act");
    const handler = element && own(handlers, element.dataset.act ?? "");
    if (!handler) return;
    event.preventDefault();
    handler({ ...element.dataset }, element, event);
  };
}

/**
 * What an element with the hook does when it is pressed, wherever on the page it stands. A module
 * says so while it loads, so before the shell: a card around the element that leads elsewhere
 * doesn't hear the click.
 */
export function pageClick(
  hook: `data-${string}`,
  handler: (value: string, element: HTMLElement) => unknown,
): void {
  document.body.addEventListener("click", (event) => {
    const element = hooked<HTMLElement>(document.body, event, hook);
    if (!element) return;
    event.preventDefault();
    handler(element.getAttribute(hook)!, element);
  });
}

function given(control: Control): Given {
  if (!(control instanceof HTMLInputElement)) return control.value;
  if (control.type === "checkbox") return control.checked;
  if (control.type !== "number" && control.type !== "range") return control.value;
  return control.value === "" ? null : control.valueAsNumber;
}

/**
 * Routes what is typed and chosen in the root by its `data-field`: `typing` hears every letter
 * and every step of a slider, `done` the finished value. A later call replaces both tables.
 */
export function fields(root: HTMLElement, typing: FieldTable, done: FieldTable): void {
  const route = (handlers: FieldTable) => (event: Event) => {
    const control = hooked<Control>(root, event, "data-field");
    const handler = control && own(handlers, control.dataset.field ?? "");
    handler?.(given(control!), { ...control!.dataset }, control!);
  };
  root.oninput = route(typing);
  root.onchange = route(done);
}
