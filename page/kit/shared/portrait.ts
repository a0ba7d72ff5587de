import { html, type Markup } from "../../basics/markup";
import type { Press } from "./press";

/** Whose picture it is; without one, the letter or the dark figure stands in. */
export interface Face {
  name: string;
  color: string;
  portrait?: Markup;
}

/** A portrait in a lantern's glass: so it stands in rows, cards and calls. */
export function hexagon({ name, color, portrait }: Face, size = 36): Markup {
  const [initial = "?"] = name;
  return html`
    <span class="hexagon" style="--hero: ${color}; --size: ${size}px" aria-hidden="true"><span>${portrait?.text ? portrait : initial}</span></span>`;
}

/** A traveller against the light: cloak, staff, and no face yet. */
const FIGURE = html`
  <svg class="dark-figure" viewBox="0 0 120 140" aria-hidden="true">
    <path class="staff" d="M27 140V30"/>
    <path d="M27 12l5 12-5 10-5-10z"/>
    <path d="M60 26c-13 0-20 9-20 22 0 6-1 13-4 19 4 3 9 4 13 4v6c-3 5-9 7-16 10-12 5-19 17-21 53h96c-2-36-9-48-21-53-7-3-13-5-16-10v-6c4 0 9-1 13-4-3-6-4-13-4-19 0-13-7-22-20-22z"/>
    <path class="rim" d="M80 48c0 6 1 13 4 19-4 3-9 4-13 4v6c3 5 9 7 16 10 12 5 19 17 21 53"/>
    <path class="rim" d="M49 78c5 6 17 6 22 0M44 92c8 9 24 9 32 0"/>
  </svg>`;

export interface Window extends Face {
  /** Such as "7rem"; the height follows. */
  width?: string;
  /** The light turns red. */
  isDanger?: boolean;
  /** What a press on the picture does, and its name. */
  press?: Press;
  pressName?: string;
}

/** A portrait under an arch, lit from below in the hero's colour. */
export function lanternWindow(window: Window): Markup {
  const { color, portrait, width = "6rem", isDanger, press, pressName } = window;
  const look = html`class="lantern-window ${isDanger && "danger"}" style="--hero: ${color}; --width: ${width}"`;
  const inside = html`<span>${portrait?.text ? portrait : FIGURE}</span>`;
  if (!press) return html`<div ${look} aria-hidden="true">${inside}</div>`;
  return html`
    <button type="button" ${look} aria-label="${pressName}" title="${pressName}" ${press}>${inside}</button>`;
}
