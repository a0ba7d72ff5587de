import { html, type Markup } from "../basics/markup";
import { draw } from "./draw";
import { findFocus } from "./focus";
import { refuse, toast } from "./notices";
import { owner } from "./owner";
import { withoutChanges } from "./quiet";

export interface ModalAction {
  label: string;
  /** The main button of the row. */
  primary?: boolean;
  /** A button style in place of both: "danger", "ember". */
  cls?: string;
  /** Stands at the left end of the row. */
  left?: boolean;
  /** Exactly false keeps the dialog open, and so does a refusal that is thrown. */
  onClick?(root: HTMLElement): unknown;
}

export interface ModalOptions {
  title: string;
  body: Markup;
  actions?: readonly ModalAction[];
  wide?: boolean;
  onMount?(root: HTMLElement, close: () => void): void;
  onClose?(): void;
  /** False for a dialog that doesn't edit the open campaign. */
  guard?: boolean;
  /** False keeps a long form open when a thumb lands beside it. */
  tapOutside?: boolean;
}

export interface Dialog {
  /** The backdrop, which holds the whole dialog. */
  el: HTMLElement;
  close(): void;
}

const CHANGED = "The campaign or active hero changed. Reopen this dialog before making changes.";
const FOCUS_MS = 40;
const BACKDROP = "modal-back";

const opened = new WeakMap<Element, Dialog>();
/** What had the focus when each dialog opened. */
const openers = new WeakMap<Element, Element | null>();

export function modal(options: ModalOptions): Dialog {
  const { actions = [], guard = true, tapOutside = true } = options;
  const el = document.createElement("div");
  el.className = BACKDROP;
  openers.set(el, document.activeElement);
  document.body.append(el);
  draw(el, frame(options));
  describe(el);
  const close = (): void => {
    const onTop = topmost()?.el === el;
    if (!opened.delete(el)) return;
    clearTimeout(focusing);
    options.onClose?.();
    withoutChanges(() => el.remove());
    if (onTop) giveFocusBack(el);
  };
  const dialog = { el, close };
  opened.set(el, dialog);
  if (guard) guardOwner(dialog);
  if (tapOutside) closeOutside(dialog);
  for (const button of el.querySelectorAll<HTMLElement>(".actions [data-i]")) {
    button.addEventListener("click", () => act(dialog, actions[Number(button.dataset.i)]));
  }
  const focusing = setTimeout(() => focusFirst(el), FOCUS_MS);
  options.onMount?.(el, close);
  return dialog;
}

function frame({ title, body, actions = [], wide }: ModalOptions): Markup {
  const id = `mt_${Math.random().toString(36).slice(2, 8).padEnd(6, "0")}`;
  const buttons = actions.map(({ label, primary, cls, left }, index) => {
    const style = cls ?? (primary ? "primary" : "ghost");
    return html`<button type="button" class="btn ${style} ${left && "left"}" data-i="${index}">${label}</button>`;
  });
  return html`
    <dialog class="modal panel ${wide && "wide"}" open aria-modal="true" aria-labelledby="${id}">
      <h2 id="${id}">${title}</h2>
      <div class="modal-body">${body}</div>
      <div class="actions">${buttons}</div>
    </dialog>`;
}

/** What a dialog begins with is heard as it opens: the focus lies on a button far behind it. */
function describe(el: HTMLElement): void {
  const words = el.querySelector(".modal-body > p:not(form ~ *)");
  if (!words) return;
  words.id ||= `${el.querySelector("h2")!.id}_words`;
  el.querySelector("dialog")!.setAttribute("aria-describedby", words.id);
}

function act(dialog: Dialog, action: ModalAction | undefined): void {
  try {
    if (action?.onClick?.(dialog.el) !== false) dialog.close();
  } catch (error) {
    refuse(error, "The action could not be completed.");
  }
}

/** A dialog opened for one campaign and hero never acts on another. */
function guardOwner({ el, close }: Dialog): void {
  const before = owner();
  if (!before) return;
  const check = (event: Event): void => {
    if (owner() === before) return;
    event.preventDefault();
    event.stopImmediatePropagation();
    toast(CHANGED, "bad");
    close();
  };
  el.addEventListener("click", check, true);
  el.addEventListener("change", check, true);
}

/**
 * The press must begin on the backdrop as well as end there: text that is selected past the
 * dialog's edge ends outside. Closing on the press itself would let a finger's click fall
 * through to the page below.
 */
function closeOutside({ el, close }: Dialog): void {
  let pressed = false;
  el.addEventListener("pointerdown", (event) => {
    pressed = event.target === el;
  });
  el.addEventListener("click", (event) => {
    // The second half of the double click that opened the dialog isn't meant for it.
    if (pressed && event.target === el && event.detail < 2) close();
  });
}

/** An opener in a dialog that has closed since leads on to that dialog's own. */
function giveFocusBack(closed: Element): void {
  let to = openers.get(closed);
  while (to && !to.isConnected) to = openers.get(to.closest(`.${BACKDROP}`) ?? to);
  // The page stays where it was read, also when the opener has scrolled out of view.
  if (to instanceof HTMLElement) to.focus({ preventScroll: true });
  const below = topmost();
  if (below) focusFirst(below.el);
  else findFocus();
}

function focusFirst(el: HTMLElement): void {
  // Taken off the page without being closed.
  if (!el.isConnected) return;
  if (topmost()?.el !== el || el.contains(document.activeElement)) return;
  // Of a choice, the chosen one: the arrow keys go on from there.
  const fields = el.querySelectorAll<HTMLElement>(
    "input:not([type=radio]:not(:checked)), select, textarea",
  );
  const first = [...fields].find(canTakeFocus);
  const buttons = el.querySelectorAll<HTMLElement>(".actions button");
  (first ?? buttons[buttons.length - 1])?.focus();
}

const FOCUSABLE =
  "button, [href], input, select, textarea, summary, [tabindex]:not([tabindex='-1'])";

function canTakeFocus(element: Element): boolean {
  return !element.matches(":disabled") && element.checkVisibility({ visibilityProperty: true });
}

/** Of a choice, Tab stops at the chosen one alone: the others are for the arrow keys. */
function isPassedOver(element: Element, el: Element): boolean {
  if (!(element instanceof HTMLInputElement) || element.type !== "radio") return false;
  const group = el.querySelectorAll(`[type=radio][name="${CSS.escape(element.name)}"]:checked`);
  return group.length > 0 && !element.checked;
}

/** The dialog that hears the keys: the last backdrop in the page, whoever opened it. */
function topmost(): Dialog | undefined {
  const backdrops = document.getElementsByClassName(BACKDROP);
  return opened.get(backdrops[backdrops.length - 1]!);
}

function keepFocusInside({ el }: Dialog, event: KeyboardEvent): void {
  const all = [...el.querySelectorAll<HTMLElement>(FOCUSABLE)].filter(canTakeFocus);
  const stops = all.filter((element) => !isPassedOver(element, el));
  const [from, to] = event.shiftKey ? [stops[0], stops.at(-1)] : [stops.at(-1), stops[0]];
  const inside = el.contains(document.activeElement);
  if (!to || (inside && document.activeElement !== from)) return;
  event.preventDefault();
  to.focus();
}

/** Escape closes the topmost dialog, Tab stays inside it. */
export function dialogKeys(event: KeyboardEvent): void {
  const dialog = event.isComposing ? undefined : topmost();
  if (!dialog) return;
  if (event.key === "Tab") keepFocusInside(dialog, event);
  if (event.key !== "Escape") return;
  event.preventDefault();
  event.stopImmediatePropagation();
  dialog.close();
}

/** True for the labelled button, false for every other way out. */
export function confirm(
  title: string,
  text: string,
  label = "Confirm",
  cls?: string,
): Promise<boolean> {
  return new Promise((answer) => {
    modal({
      title,
      body: html`<p class="prose">${text}</p>`,
      actions: [{ label: "Cancel" }, { label, primary: true, cls, onClick: () => answer(true) }],
      onClose: () => answer(false),
    });
  });
}
