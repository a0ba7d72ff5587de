/*
 * Draws the panel of the open tab from the draft, without changing it. Tabs with an entry in
 * SPECIAL get their own controls, and the others get just their plates.
 */
import { html, type Markup } from "../../basics/markup";
import { AXES, type Axis, axisOf, axisValues } from "./bodies";
import { colorControls, skinControl } from "./colors";
import type { Draft, Tab } from "./draft";
import { plates } from "./plates";

const capital = (text: string): string => text.charAt(0).toUpperCase() + text.slice(1);

function axis({ look }: Draft, id: Axis): Markup {
  const now = axisOf(look, id);
  // The options depend on the choices before this one: the builds offered are those that exist for
  // the current ancestry and sex. `capital` touches only the text, so "heavyset" stays the value
  // that is sent back.
  const options = axisValues(look, id).map(
    (value) =>
      html`<option value="${value}"${value === now && html` selected`}>${capital(value)}</option>`,
  );
  return html`
    <div class="field"><label>${AXES[id]}</label><select data-field="body" data-axis="${id}">${options}</select></div>`;
}

const SPECIAL: Partial<Record<Tab, (draft: Draft) => Markup>> = {
  body: (draft) =>
    html`<div class="form-grid">${(Object.keys(AXES) as Axis[]).map((id) => axis(draft, id))}</div>`,
  skin: (draft) => html`${plates(draft, "skin")}${skinControl(draft)}`,
  hair: (draft) => html`${plates(draft, "hair")}${colorControls(draft, "hair")}`,
  beard: (draft) => html`${plates(draft, "beard")}${colorControls(draft, "beard")}`,
};

/** What the open tab offers. */
export function choices(draft: Draft): Markup {
  const { tab } = draft;
  // The empty markup for "body" isn't reached, as SPECIAL has an entry for that tab.
  return SPECIAL[tab]?.(draft) ?? (tab === "body" ? html`` : plates(draft, tab));
}
