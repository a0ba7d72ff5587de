import { own } from "../basics/data";
import { report } from "../basics/report";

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

/** A double click is one press: its second half would spend another arrow or spell slot. */
export const once =
  (handler: ClickHandler): ClickHandler =>
  (data, element, event) =>
    event.detail < 2 && handler(data, element, event);

type PageHandler = (value: string, element: HTMLElement) => unknown;

const pageClicks: (readonly [hook: string, handler: PageHandler])[] = [];

function onPageClick(event: Event): void {
  for (const [hook, handler] of pageClicks) {
    const element = hooked<HTMLElement>(document.body, event, hook);
    // On a screen's own button the attribute is one of its details, whatever it is called.
    if (!element || element.hasAttribute("data-act")) continue;
    event.preventDefault();
    // One handler's fault must not take the others along.
    try {
      handler(element.getAttribute(hook)!, element);
    } catch (error) {
      report(error);
    }
  }
}

/**
 * What an element with the hook does when it is pressed, wherever on the page it stands. All of
 * them hear the click before the shell does, also those that come late: a card around the element
 * that leads elsewhere must not take it.
 */
export function pageClick(hook: `data-${string}`, handler: PageHandler): void {
  if (!pageClicks.length) document.body.addEventListener("click", onPageClick);
  pageClicks.push([hook, handler]);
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
