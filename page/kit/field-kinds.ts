import { html, type Markup, nothing } from "../basics/markup";
import { pickPlates } from "./shared/picks";

/** "plates" is a select of a few, each with a line of text; "check" is a tick box. */
export type FieldKind = "text" | "number" | "textarea" | "select" | "datalist" | "plates" | "check";
export type Option =
  | string
  | number
  | {
      value: string | number;
      label: string;
      /** Under the label of a plate. */
      note?: string;
    };

export interface FormField {
  /** The record key that the field reads and writes. */
  key: string;
  label: string;
  type?: FieldKind;
  /** What a select offers, and what any one-line box suggests. */
  options?: readonly Option[];
  required?: boolean;
  /** The starting value when the record has none. */
  default?: string | number | boolean;
  /** Spans the whole row; text areas always do. */
  full?: boolean;
  /** Folded away until it is wanted. */
  rare?: boolean;
  /** Of a number box; any step is allowed without it. */
  step?: number;
  /** A number box with a most has buttons for one less and one more, from 0 on. */
  most?: number;
  /** A tick box that can't be changed. */
  isOff?: boolean;
  placeholder?: string;
  help?: string;
  /** Visible lines of a text area. */
  rows?: number;
  /** A text area in monospaced letters. */
  code?: boolean;
}

export type Control = HTMLInputElement | HTMLSelectElement | HTMLTextAreaElement;

interface Kind {
  draw(field: FormField, id: string, value: string): Markup;
  read(control: Control): string | number | boolean | null;
  /** The words stand in the control, not over it. */
  hasLabel?: true;
}

const labelled = (option: Option): { value: string; label: string; note?: string } =>
  typeof option === "object"
    ? { ...option, value: String(option.value) }
    : { value: String(option), label: String(option) };

const hint = ({ placeholder }: FormField): Markup =>
  placeholder === undefined ? nothing : html` placeholder="${placeholder}"`;

/** A one-line box; its suggestions may be ignored. */
function box(field: FormField, id: string, value: string, type: Markup): Markup {
  const suggestions = field.options?.map(labelled);
  return html`<input id="${id}" ${type}${hint(field)} value="${value}" autocomplete="off"
    ${suggestions && html`list="${id}_l"`}>${
      suggestions &&
      html`<datalist id="${id}_l">${suggestions.map((one) => html`<option value="${one.value}">`)}</datalist>`
    }`;
}

const readText = (control: Control): string => control.value.trim();

const stepButton = (id: string, step: -1 | 1): Markup => html`
  <button type="button" data-step="${step}" data-for="${id}" aria-label="${step < 0 ? "One less" : "One more"}">${step < 0 ? "−" : "+"}</button>`;

function numberBox(field: FormField, id: string, value: string): Markup {
  const { step = "any", most } = field;
  if (most === undefined) return box(field, id, value, html`type="number" step="${step}"`);
  const type = html`type="number" step="${step}" min="0" max="${most}"`;
  return html`
    <div class="stepped">${stepButton(id, -1)}${box(field, id, value, type)}${stepButton(id, 1)}</div>`;
}

/** What the buttons beside a number box do. */
export function stepNumbers(root: HTMLElement): void {
  root.addEventListener("click", ({ target }) => {
    const button = target instanceof Element && target.closest<HTMLElement>("[data-step]");
    const number = button && root.querySelector<HTMLInputElement>(`#${button.dataset.for}`);
    if (!number) return;
    const { min, max, value } = number;
    const next = Number(value) + Number(button.dataset.step);
    number.value = String(Math.min(Number(max), Math.max(Number(min), next)));
    number.dispatchEvent(new Event("input", { bubbles: true }));
  });
}

function readNumber(control: Control): number | null {
  // A box that holds letters gives empty text, which must not pass for an empty box.
  if (control.validity.badInput) return Number.NaN;
  return control.value.trim() === "" ? null : Number(control.value);
}

const TEXT: Kind = {
  draw: (field, id, value) => box(field, id, value, html`type="text"`),
  read: readText,
};

const KINDS: Record<FieldKind, Kind> = {
  text: TEXT,
  datalist: TEXT,
  number: { draw: numberBox, read: readNumber },
  textarea: {
    // The first line break after the tag is not part of the text.
    draw: (field, id, value) =>
      html`<textarea id="${id}" rows="${field.rows ?? 4}"${hint(field)}${field.code && html` class="code"`}>\n${value}</textarea>`,
    read: readText,
  },
  select: {
    draw: ({ options = [] }, id, value) =>
      html`<select id="${id}">${options
        .map(labelled)
        .map(
          (one) =>
            html`<option value="${one.value}"${one.value === value && html` selected`}>${one.label}</option>`,
        )}</select>`,
    read: readText,
  },
  plates: {
    draw: ({ label, options = [] }, id, value) =>
      html`<div id="${id}" tabindex="-1">${pickPlates({
        label,
        field: nothing,
        chosen: [value],
        plates: options.map(labelled).map(({ label: title, ...plate }) => ({ ...plate, title })),
      })}</div>`,
    read: (group) => group.querySelector<HTMLInputElement>("input:checked")?.value ?? "",
  },
  check: {
    draw: ({ label, isOff }, id, value) =>
      html`<label class="check"><input type="checkbox" id="${id}"${value === "true" && html` checked`}${isOff && html` disabled`}>${label}</label>`,
    read: (control) => control instanceof HTMLInputElement && control.checked,
    hasLabel: true,
  },
};

export const kindOf = (field: FormField): Kind => KINDS[field.type ?? "text"] ?? TEXT;
