/*
 * Draws the colour fields for hair, beard and skin from the current look. Nothing is written here:
 * the data attributes name the field, the kind and the colour for whoever handles the event.
 */
import { html, type Markup } from "../../basics/markup";
import { catalogue } from "../catalogue";
import { color } from "../look/colors";
import type { Draft } from "./draft";

export type Kind = "hair" | "beard";

const WORDS = { hair: "Hair", beard: "Beard" } as const;

/** The colours of hair or beard: as swatches, by name, and any other. */
export function colorControls({ look }: Draft, kind: Kind): Markup {
  // The kind forms the field's name, so "beard" reads `beardColor` here and `beardCustomColor`
  // below; a new kind needs both fields in the look.
  const chosen = look[`${kind}Color`];
  const colors = Object.entries(catalogue.colors);
  // A colour without a swatch gets no button but still stands in the list of names, so it can be
  // chosen there.
  const swatches = colors.map(
    ([id, { label, swatch }]) =>
      swatch &&
      html`
        <button type="button" class="swatch ${id === chosen && "on"}" style="background:${swatch}"
          title="${label}" aria-label="${label}" aria-pressed="${String(id === chosen)}"
          data-act="color" data-kind="${kind}" data-color="${id}"></button>`,
  );
  const names = colors.map(
    ([id, { label }]) =>
      html`<option value="${id}"${id === chosen && html` selected`}>${label}</option>`,
  );
  const word = WORDS[kind];
  return html`
    <section class="studio-colors">
      <h3 class="eyebrow">${word} color · ${color(look, kind).label}</h3>
      <div class="swatches">${swatches}</div>
      <div class="row">
        <select aria-label="Color name" data-field="color" data-kind="${kind}">${names}</select>
        <label class="swatch-any"><input type="color" data-field="custom" data-kind="${kind}"
          value="${look[`${kind}CustomColor`]}">Custom ${word.toLowerCase()} color</label>
      </div>
    </section>`;
}

export function skinControl({ look }: Draft): Markup | false {
  // Without a skin mask there is no record of where the picture shows skin, so no colour is
  // offered. An unknown body id ends here too.
  if (!catalogue.body[look.body]?.skinMask) return false;
  return html`
    <label class="swatch-any"><input type="color" data-field="skin" value="${look.skinColor}">Custom skin color</label>`;
}
