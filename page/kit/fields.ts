import type { Loose } from "../basics/data";
import { html, type Markup, nothing } from "../basics/markup";

export type FieldKind = "text" | "number" | "textarea" | "select" | "datalist";
export type Option = string | number | { value: string | number; label: string };

export interface FormField {
  /** The record key that the field reads and writes. */
  key: string;
  label: string;
  type?: FieldKind;
  /** What a select offers, and what any one-line box suggests. */
  options?: readonly Option[];
  required?: boolean;
  /** The starting value when the record has none. */
  default?: string | number;
  /** Spans the whole row; text areas always do. */
  full?: boolean;
  /** Of a number box; any step is allowed without it. */
  step?: number;
  placeholder?: string;
  help?: string;
  /** Visible lines of a text area. */
  rows?: number;
  /** A text area in monospaced letters. */
  code?: boolean;
}

type Control = HTMLInputElement | HTMLSelectElement | HTMLTextAreaElement;

interface Kind {
  draw(field: FormField, id: string, value: string): Markup;
  read(control: Control): string | number | null;
}

const labelled = (option: Option): { value: string; label: string } =>
  typeof option === "object"
    ? { value: String(option.value), label: option.label }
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
  number: {
    draw: (field, id, value) =>
      box(field, id, value, html`type="number" step="${field.step ?? "any"}"`),
    read: readNumber,
  },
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
};

const kindOf = (field: FormField): Kind => KINDS[field.type ?? "text"] ?? TEXT;

export const fieldId = (key: string): string => `f_${key.replace(/\W/g, "_")}`;

/** One block of a form: label, control, the line for its error, and its help. */
export function fieldBlock(field: FormField, record: Loose): Markup {
  const id = fieldId(field.key);
  const value = String(record[field.key] ?? field.default ?? "");
  const full = field.full || field.type === "textarea";
  return html`
    <div class="field ${full && "full"}">
      <label for="${id}">${field.label}</label>
      ${kindOf(field).draw(field, id, value)}
      <div class="error" id="${id}_error" aria-live="polite"></div>
      ${field.help && html`<div class="help">${field.help}</div>`}
    </div>`;
}

const controlOf = (root: ParentNode, field: FormField): Control =>
  root.querySelector<Control>(`#${fieldId(field.key)}`)!;

/** The record with what the fields now hold; its other keys pass through. */
export function readFields(root: ParentNode, fields: readonly FormField[], record: Loose): Loose {
  const values = { ...record };
  for (const field of fields) values[field.key] = kindOf(field).read(controlOf(root, field));
  return values;
}

const isMissing = (value: unknown): boolean => value === "" || value === null;
const isInvalid = (value: unknown): boolean => typeof value === "number" && !Number.isFinite(value);

/** Marks the first field that can't be saved so, an empty one before an invalid one. */
export function markFault(root: ParentNode, fields: readonly FormField[], values: Loose): boolean {
  for (const field of fields) setFault(root, field, "");
  const missing = fields.find((field) => field.required && isMissing(values[field.key]));
  const faulty = missing ?? fields.find((field) => isInvalid(values[field.key]));
  if (!faulty) return false;
  setFault(root, faulty, missing ? " is required" : " must be a finite number");
  controlOf(root, faulty).focus();
  return true;
}

function setFault(root: ParentNode, field: FormField, fault: string): void {
  const id = `${fieldId(field.key)}_error`;
  root.querySelector(`#${id}`)!.textContent = fault && field.label + fault;
  const control = controlOf(root, field);
  if (fault) {
    control.setAttribute("aria-invalid", "true");
    control.setAttribute("aria-describedby", id);
  } else {
    control.removeAttribute("aria-invalid");
    control.removeAttribute("aria-describedby");
  }
}
