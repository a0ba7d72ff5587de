import { type Drawable, html, type Markup } from "../../basics/markup";
import type { Figures } from "../../campaign/figures/derive";
import type { CampaignState } from "../../campaign/record";

/** One block of the Hub; it draws nothing in a campaign that has no use for it. */
export type Card = (state: CampaignState, figures: Figures) => Markup | false | undefined;

/** A plate with a name; `beside` stands at the end of its heading. */
export function plate(name: string, body: Drawable, beside?: Drawable): Markup {
  return html`
    <section class="panel">
      <h2 class="eyebrow">${name}${beside}</h2>
      ${body}
    </section>`;
}
