import { html, type Markup } from "../../basics/markup";
import type { Ellipse } from "../catalogue/types";

/** The whole of the space in which everything lies. */
export const FULL = html`x="0" y="0" width="1024" height="1536"`;

export const FOLDER = "art/appearance/";

/** A picture that fills the full one; its address and size stand together, for the cut-outs. */
export const whole = (layer: string, file: string, more?: Markup | false): Markup =>
  html`<image data-layer="${layer}" href="${FOLDER}${file}" width="1024" height="1536"${more}/>`;

export const ellipse = ([cx, cy, rx, ry]: Ellipse, color: string, more?: Markup): Markup =>
  html`<ellipse${more} cx="${cx}" cy="${cy}" rx="${rx}" ry="${ry}" fill="${color}"/>`;

export const areas = (paths: readonly string[] | undefined, color: string): Markup[] =>
  (paths ?? []).map((path) => html`<path d="${path}" fill="${color}"/>`);

export const mask = (id: string, kind: "alpha" | "luminance", inside: Markup): Markup =>
  html`<mask id="${id}" maskUnits="userSpaceOnUse" ${FULL} style="mask-type:${kind}">${inside}</mask>`;
