import { html, type Markup, nothing } from "../../basics/markup";

/** What stands after a username; only the game's makers have one. */
export function badgeHtml(badge: string): Markup {
  if (badge !== "creator") return nothing;
  return html`<span class="tag gold" title="Creator of Lanternfall">★ Creator</span>`;
}
