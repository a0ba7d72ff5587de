import { type Drawable, html, type Markup } from "../../basics/markup";
import { num } from "../../basics/numbers";
import { bar } from "../../kit/pieces";

interface Work {
  title: string;
  daysDone: number;
  daysReq: number;
  /** Under the bar. */
  notes: readonly Drawable[];
}

/** Something that takes days: how far it is, and what is to know about it. */
export function underWay({ title, daysDone, daysReq, notes }: Work): Markup {
  const [done, all] = [num(daysDone), num(daysReq)];
  return html`
    <li class="under-way">
      <b>${title}</b><span><b>${done}</b> <small>/ ${all} days</small></span>
      ${bar(all > 0 ? done / all : 0)}
      ${notes.map((note) => note && html`<small>${note}</small>`)}
    </li>`;
}
