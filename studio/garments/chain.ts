/*
 * Paints a mail coat with a tabard over it, from the back layer to the front, since later shapes
 * cover earlier ones. The body gives the tailor's tools and the tabard's dye, and the emblem and
 * creases take their darker tones from that dye. The collar comes last, outside the part that is
 * opened at the neck.
 */
import { mirrored } from "../../page/art/drawing/shapes";
import { shade } from "../../page/art/drawing/tones";
import { html, type Markup } from "../../page/basics/markup";
import type { Landmarks } from "../../page/studio/catalogue/landmarks";
import { COAT, collar, openAtNeck, tailorFor } from "../tailor";
import { dyesOf } from "./dyes";

/** Rows of rings, each hanging in those above. */
const mail = html`<pattern id="mail" width="3.2" height="3.4" patternUnits="userSpaceOnUse"><rect width="3.2" height="3.4" fill="#8f9ca8"/><path d="M0,1.9A1.6,1.5 0 0 1 3.2,1.9" fill="none" stroke="#414c58" stroke-width=".8"/><path d="M.5,1.2A1.2,1.1 0 0 1 2.2,.9" fill="none" stroke="#dbe3ea" stroke-width=".5"/></pattern>`;

const TABARD =
  "M40,98L49,97Q55,104.4 60,104.4Q65,104.4 71,97L80,98Q84,130 83,200L37,200Q36,130 40,98Z";
/**
 * Follows the left edge of TABARD and must change with it. Its mirror image gives the right edge:
 * about the middle at 60, x 40, 36 and 37 become 80, 84 and 83.
 */
const HEM = "M40,98Q36,130 37,200";
const FLAME =
  "M60,120C56,125.4 50.6,127 50.6,134C50.6,140.4 56,143.6 60,148C64,143.6 69.4,140.4 69.4,134C69.4,127 64,125.4 60,120Z";
/**
 * Lies inside FLAME, 127.6 to 143.4 within 120 to 148, so it has to be painted after it.
 */
const HEART =
  "M60,127.6C58,130.8 54.6,132 54.6,135.6C54.6,139 57.8,141 60,143.4C62.2,141 65.4,139 65.4,135.6C65.4,132 62,130.8 60,127.6Z";

export function chain(body: Landmarks): Markup {
  const { piece, fill, line, shadows, arms } = tailorFor(body);
  const { tabard } = dyesOf(body);
  return html`${mail}${openAtNeck(html`
    ${piece(
      COAT,
      "url(#mail)",
      html`${fill("M6,116Q14,101 34,99Q20,107 13,126Q10,140 10,156L3,156Q2,130 6,116Z", "#fff", 0.34)}${shadows(0.38)}${arms("#28323c", 1.2)}`,
    )}
    ${piece(
      TABARD,
      tabard,
      html`
        ${fill("M42,104Q39,130 40,190L45,190Q43,130 48,106Z", "#fff2d8", 0.16)}
        ${fill("M62,90L130,90L130,210L66,210Z", "#1c0812", 0.32)}
        ${line("M46,122Q50,150 46,190M73,120Q70,150 74,190", shade(tabard, 0.5), 1, 0.7)}`,
    )}
    ${line(HEM + mirrored(HEM), "#e0b45c", 1.5)}
    ${fill(FLAME, "#f0cf86")}${fill(HEART, shade(tabard, 0.86))}`)}
    ${collar("#9eabb7", 4, "#333e49")}`;
}
