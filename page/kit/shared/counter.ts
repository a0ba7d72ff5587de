import { type Drawable, html, type Markup } from "../../basics/markup";
import { actionButton, type Press } from "./press";

export interface Counter {
  value: Drawable;
  /** What is counted: both buttons are named after it. */
  name: string;
  less?: Press;
  more?: Press;
  /** What the buttons are called, such as "Use one" and "Add one". */
  words?: readonly [less: string, more: string];
  /** Under the count: "2 reserved · 3 avail." */
  note?: Drawable;
}

/** A count between its two buttons. */
export function counter(given: Counter): Markup {
  const { value, name, less, more, words = ["Less", "More"], note } = given;
  const button = (label: string, word: string, press?: Press): Markup =>
    actionButton({
      label,
      name: `${word}: ${name}`,
      press: press ?? html``,
      disabled: !press,
      look: "ghost",
    });
  return html`
    <div class="counter"><div role="group" aria-label="${name}">
      ${button("−", words[0], less)}<b>${value}</b>${button("+", words[1], more)}</div>
      ${note && html`<small>${note}</small>`}</div>`;
}
