import { type Drawable, html, type Markup } from "../../basics/markup";
import type { Press } from "../../kit/shared";

interface Box {
  label: Drawable;
  press: Press;
  value: string | number | undefined;
  /** For who looks for the box from elsewhere. */
  id?: string;
  placeholder?: string;
  /** Below the box. */
  note?: Drawable;
  /** At the right of the label. */
  tool?: Markup;
  /** A text of so many lines. */
  rows?: number;
  /** Spans the whole row. */
  isFull?: boolean;
  isNumber?: boolean;
  most?: number;
}

/** A labelled box to type in. */
export function box(one: Box): Markup {
  const { label, press, value, placeholder, note, tool, rows, isFull, isNumber, most, id } = one;
  const given = html`${placeholder && html`placeholder="${placeholder}"`} ${most && html`maxlength="${most}"`} ${id && html`id="${id}"`} ${press}`;
  return html`
    <div class="field ${isFull && "full"}">
      <label${id && html` for="${id}"`}>${label}</label>${tool}
      ${
        rows
          ? html`<textarea rows="${rows}" ${given}>\n${value}</textarea>`
          : html`<input type="${isNumber ? "number" : "text"}" ${isNumber && html`min="0" step="any"`} autocomplete="off" value="${value}" ${given}>`
      }
      ${note && html`<div class="help">${note}</div>`}
    </div>`;
}

export type Choice = readonly [value: string, label: string];

export const named = (values: Iterable<string>): Choice[] =>
  [...values].map((value) => [value, value]);

/** A labelled list to choose from. */
export function list(
  label: Drawable,
  press: Press,
  value: unknown,
  choices: readonly Choice[],
  note?: Drawable,
): Markup {
  const chosen = String(value ?? "");
  return html`
    <div class="field">
      <label>${label}</label>
      <select ${press}>${choices.map(
        ([one, words]) =>
          html`<option value="${one}"${one === chosen && html` selected`}>${words}</option>`,
      )}</select>
      ${note && html`<div class="help">${note}</div>`}
    </div>`;
}

/** A switch with its words beside it. */
export function tick(label: Drawable, press: Press, isOn: boolean, note?: Drawable): Markup {
  return html`
    <label class="check"><input type="checkbox" ${press}${isOn && html` checked`}>
      <span>${label}${note && html` <small>${note}</small>`}</span></label>`;
}
