import { type Drawable, html, type Markup } from "../../basics/markup";
import { actionButton, type Press } from "./press";

export interface Counter {
  value: Drawable;
  /** What is counted: both buttons are named after it. */
  name: string;
  less?: Press;
  more?: Press;
  /** Under the count: "2 reserved · 3 avail." */
  note?: Drawable;
}

/** A count between its two buttons. */
export function counter({ value, name, less, more, note }: Counter): Markup {
  const button = (label: string, words: string, press?: Press): Markup =>
    actionButton({
      label,
      name: `${words}: ${name}`,
      press: press ?? html``,
      disabled: !press,
      look: "ghost",
    });
  return html`
    <div class="counter"><div role="group" aria-label="${name}">
      ${button("−", "Less", less)}<b>${value}</b>${button("+", "More", more)}</div>
      ${note && html`<small>${note}</small>`}</div>`;
}
