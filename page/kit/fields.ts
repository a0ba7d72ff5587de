/*
 * Turns a record into form controls and the controls back into a record, then marks what can't be
 * saved. The kind from `kindOf` both draws and reads a field, so text going in comes back as a
 * number, tick or trimmed text. Drawing and reading meet only through the id from `fieldId`, so
 * the blocks must stand under the same root before `readFields` or `markFault` is called.
 */
import type { Loose } from "../basics/data";
import { html, type Markup } from "../basics/markup";
import { type Control, type FormField, kindOf } from "./field-kinds";

export type { FieldKind, FormField, Option } from "./field-kinds";

/**
 * A key "hp.max" gives "f_hp_max", and so would "hp_max": keys in one form must differ in more
 * than such signs.
 */
export const fieldId = (key: string): string => `f_${key.replace(/\W/g, "_")}`;

/** One block of a form: label, control, the line for its error, and its help. */
export function fieldBlock(field: FormField, record: Loose): Markup {
  const id = fieldId(field.key);
  // Only null and undefined give way to the default; a stored 0, false or empty text is kept. A
  // tick arrives as "true".
  const value = String(record[field.key] ?? field.default ?? "");
  const { draw, hasLabel } = kindOf(field);
  const full = field.full || field.type === "textarea" || field.type === "plates";
  return html`
    <div class="field ${full && "full"}">
      ${!hasLabel && html`<label for="${id}">${field.label}</label>`}
      ${draw(field, id, value)}
      <div class="error" id="${id}_error" aria-live="polite"></div>
      ${field.help && html`<div class="help">${field.help}</div>`}
    </div>`;
}

const controlOf = (root: ParentNode, field: FormField): Control =>
  root.querySelector<Control>(`#${fieldId(field.key)}`)!;

/** The record with what the fields now hold; its other keys pass through. */
export function readFields(root: ParentNode, fields: readonly FormField[], record: Loose): Loose {
  // A copy, so the record handed in stays as it was.
  const values = { ...record };
  for (const field of fields) values[field.key] = kindOf(field).read(controlOf(root, field));
  return values;
}

/**
 * 0 and false count as filled in, so a required tick box may stay unticked.
 */
const isMissing = (value: unknown): boolean => value === "" || value === null;
/**
 * Letters in a number box are read as NaN and end here; an empty box is null and passes unless
 * required.
 */
const isInvalid = (value: unknown): boolean => typeof value === "number" && !Number.isFinite(value);

/** Marks the first field that can't be saved so, an empty one before an invalid one. */
export function markFault(root: ParentNode, fields: readonly FormField[], values: Loose): boolean {
  // Clears every field first, or a mark from the last try would stay on a field since put right.
  for (const field of fields) setFault(root, field, "");
  const missing = fields.find((field) => field.required && isMissing(values[field.key]));
  const faulty = missing ?? fields.find((field) => isInvalid(values[field.key]));
  if (!faulty) return false;
  setFault(root, faulty, missing ? " is required" : " must be a finite number");
  const control = controlOf(root, faulty);
  // What is folded away can't take the focus.
  const folded = control.closest("details");
  if (folded) folded.open = true;
  control.focus();
  return true;
}

function setFault(root: ParentNode, field: FormField, fault: string): void {
  const id = `${fieldId(field.key)}_error`;
  root.querySelector(`#${id}`)!.textContent = fault && field.label + fault;
  const control = controlOf(root, field);
  const help = field.help && `${fieldId(field.key)}_help`;
  const attributes = {
    "aria-invalid": fault && "true",
    "aria-describedby": [fault && id, help].filter(Boolean).join(" "),
  };
  // An empty value takes the attribute away, which is how clearing a fault also drops
  // `aria-invalid`.
  for (const [name, value] of Object.entries(attributes)) {
    if (value) control.setAttribute(name, value);
    else control.removeAttribute(name);
  }
}
