import { type Drawable, html, type Markup } from "../../basics/markup";

/** The attributes that a press is known by, such as html`data-act="roll" data-id="${id}"`. */
export type Press = Markup;

export interface Action {
  label: Drawable;
  press: Press;
  /** "ember" is what the moment asks for, "outline" invites, "ghost" is plain words. */
  look?: "ember" | "primary" | "outline" | "ghost" | "danger";
  /** The full words, where the label is short: they begin with the label. */
  name?: string;
  disabled?: boolean;
}

export function actionButton(action: Action, size = ""): Markup {
  const { label, press, look = "", name, disabled } = action;
  return html`
    <button type="button" class="btn ${look} ${size}" ${name && html`aria-label="${name}" title="${name}"`}
      ${disabled && html`disabled`} ${press}>${label}</button>`;
}

/** Words that only a screen reader says. */
export function unseen(words: string): Markup {
  return html`<span class="unseen">${words}</span>`;
}
