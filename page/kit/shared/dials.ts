import { type Drawable, html, type Markup } from "../../basics/markup";
import type { Press } from "./press";

export interface Dial {
  label: string;
  figure: Drawable;
  /** Small, right after the figure: "ft", "/ 5d10". */
  unit?: string;
  note?: Drawable;
  /** The first thing to be seen. */
  isLarge?: boolean;
  press?: Press;
}

function dial({ label, figure, unit, note, isLarge, press }: Dial): Markup {
  const inside = html`
    <small class="dial-label">${label}</small>
    <span class="dial-figure"><b>${figure}</b>${unit && html`<small>${unit}</small>`}</span>
    ${note && html`<span class="dial-note">${note}</span>`}`;
  const look = html`class="dial ${isLarge && "large"}"`;
  return press
    ? html`<button type="button" ${look} ${press}>${inside}</button>`
    : html`<div ${look}>${inside}</div>`;
}

/** Figures without a plate of their own. */
export function dialFigures(dials: readonly Dial[]): Markup {
  return html`${dials.map(dial)}`;
}

/** Figures let into one plate, with a line across its foot. */
export function dials(figures: readonly Dial[], foot?: Drawable): Markup {
  return html`
    <div class="dials"><div>${figures.map(dial)}</div>${foot && html`<p class="dials-foot">${foot}</p>`}</div>`;
}
