/*
 * Builds the dialog's content as markup from the `Studio` that the editor keeps. `body` joins the
 * preview, the hero's name, the tabs, the choices of the open tab and the buttons for undo and
 * redo. It changes no state and binds no events: buttons carry a `data-act` name that the editor's
 * `listen` answers, so a name changed here must change there too.
 */
import { html, type Markup } from "../../basics/markup";
import { icon } from "../../kit/icons";
import { choices } from "./choices";
import { type Draft, TABS } from "./draft";
import type { Preview } from "./preview";

export interface Studio {
  draft: Draft;
  preview: Preview;
  /**
   * Must be made anew whenever the draft's look changes, since `body` draws it as it finds it.
   */
  picture: Markup;
}

function tabs({ tab }: Draft): Markup {
  return html`
    <div class="choices" role="group" aria-label="What to change">${Object.entries(TABS).map(
      ([id, label]) => html`
        <button type="button" class="btn ${id === tab && "on"}" aria-pressed="${String(id === tab)}"
          data-act="tab" data-tab="${id}">${label}</button>`,
    )}</div>`;
}

export function body({ draft, preview, picture }: Studio): Markup {
  // The length of `steps` decides whether the button works: with `undone` empty, undo is disabled.
  const step = (act: string, label: string, steps: readonly unknown[]): Markup =>
    html`<button type="button" class="btn small" data-act="${act}"${!steps.length && html` disabled`}>${label}</button>`;
  return html`
    <div class="look-builder studio">
      <div class="look-side">
        <div class="look-preview">${preview.markup(picture)}</div>
        <div class="studio-hero">
          <b>${draft.hero.name || "Your hero"}</b>
          <div class="look-tools">
            <button type="button" class="btn small" data-act="surprise">${icon("dice")}Surprise me</button>
            <button type="button" class="btn ghost small" data-act="again">Start over</button>
          </div>
        </div>
      </div>
      <div class="look-options">${tabs(draft)}${choices(draft)}</div>
      <div class="studio-steps">
        <div class="look-tools">
          ${step("undo", "Undo appearance", draft.undone)}${step("redo", "Redo", draft.redone)}
        </div>
        <p class="faint">Fantasy and modern gear use separate outfits. Choosing equipment switches the matching outfit. Preview your changes, then save your look.</p>
        <button type="button" class="btn ghost small" data-act="original">Portrait gallery &amp; original designer</button>
      </div>
    </div>`;
}
