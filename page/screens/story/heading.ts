import { type Drawable, html, type Markup } from "../../basics/markup";
import type { Turn } from "../../campaign/record";

/** Who speaks, and what the campaign's clock showed then. */
export function heading(speaker: string, { day, time }: Turn, buttons?: Drawable): Markup {
  const clock = day && html`<small>Day ${day} · ${time}</small>`;
  return html`<header><b>${speaker}</b>${clock || ""}${buttons}</header>`;
}
