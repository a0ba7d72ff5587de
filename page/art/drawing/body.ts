import { html, type Markup } from "../../basics/markup";
import { fill, lanternSide, path } from "./shapes";
import type { Sitter } from "./sitter";

/** Shoulders and chest; every kind of clothes ends here. */
export const BODY =
  "M6,120C7,103 17,94 34,90C43,87.9 50.5,88 52,84L68,84C69.5,88 77,87.9 86,90C103,94 113,103 114,120Z";

/** How far from the picture's side the body begins at a height. */
export function bodyEdge(y: number): number {
  return 6.6 + 0.00193 * (120 - y) ** 2.78;
}

/** The shape once more behind itself: the lantern's light on its far edge. */
export function rim(outline: string, color: string): Markup {
  return fill(lanternSide(outline), color);
}

/** What turns away from the ember lies in its own shadow. */
export function bodyShadow(): Markup {
  const side = fill("M77,88.4Q90,101 97,120L114,120C113,103 103,94 86,90Z", "#120418", 0.24);
  return html`${side}${fill("M62,86L69,86Q80,89 86,98Q74,96 62,90Z", "#0c0414", 0.3)}`;
}

export function neck({ face, skin }: Sitter): Markup {
  const half = Math.min(12.6, 6.5 + 0.27 * face.jaw);
  const [left, right, { chin }] = [60 - half, 60 + half, face];
  const column = path`M${left},62L${left},83Q${left},86 ${left - 2.5},87.5Q60,95 ${right + 2.5},87.5Q${right},86 ${right},83L${right},62Z`;
  // The jaw's shadow falls away from the ember.
  const shadow = path`M${left},${chin - 8}L${left},${chin - 1}Q${60 - 2},${chin + 5} ${right},${chin + 6.5}L${right},${chin - 8}Z`;
  return html`${fill(column, skin.shade)}${fill(shadow, skin.deep)}`;
}
