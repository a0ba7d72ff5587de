import { type Drawable, html, type Markup } from "../../basics/markup";
import { visibleViews } from "../../kit/views";

/** The attribute that a press is known by; none while what it would open isn't there. */
export type Hook = Markup | false | undefined;

export function toScreen(screen: string): Hook {
  return visibleViews().some(({ id }) => id === screen) && html`data-goto="${screen}"`;
}

/** One of the dialogs of play: see `actions.ts`. */
export const toPlay = (act: string): Hook => html`data-act="${act}"`;

/** A button, as long as it does something. */
export function button(label: Drawable, hook: Hook, look = ""): Hook {
  return hook && html`<button type="button" class="btn ${look}" ${hook}>${label}</button>`;
}
