import { html, type Markup } from "../../basics/markup";

export interface Choice {
  label: string;
  /** What makes the button do something: its click hook with its value. */
  hook: Markup;
  on: boolean;
}

/** Several buttons side by side, one of them taken. */
export function choices(name: string, options: readonly Choice[]): Markup {
  return html`
    <div class="choices" role="group" aria-label="${name}">${options.map(
      ({ label, hook, on }) =>
        html`<button type="button" class="btn ${on && "on"}" aria-pressed="${String(on)}" ${hook}>${label}</button>`,
    )}</div>`;
}
