/*
 * Paints a suit of steel over a brown coat, as SVG markup for one body. tailorFor gives the tools
 * for that body, and plate works with them from the coat upwards: skirt bands, chest, arm bands,
 * shoulders, trim, rivets. SVG paints later shapes on top, so this order makes the pieces overlap.
 * Right arm and shoulder are the left outlines mirrored, with a shade laid inside. The collar
 * comes last, outside openAtNeck.
 */
import { mirrored } from "../../page/art/drawing/shapes";
import { html, type Markup } from "../../page/basics/markup";
import type { Landmarks } from "../../page/studio/catalogue/landmarks";
import { COAT, collar, openAtNeck, type Tailor, tailorFor } from "../tailor";

const STEEL = "url(#steel)";
const EDGE = "#2f3945";
const GOLD = "#d9ab4e";

/**
 * The gradient runs in the drawing's own units, from 22,92 to 100,160, so all pieces share one
 * sweep of light instead of each starting it afresh.
 */
const steel = html`<linearGradient id="steel" gradientUnits="userSpaceOnUse" x1="22" y1="92" x2="100" y2="160"><stop offset="0" stop-color="#eef3f7"/><stop offset=".42" stop-color="#a3b0bc"/><stop offset="1" stop-color="#5c6875"/></linearGradient>`;

const CHEST =
  "M34,100Q47,99 50,101Q55,106 60,106.4Q65,106 70,101Q73,99 86,100Q95,118 91,146Q60,158 29,146Q25,118 34,100Z";
const PAULDRON = "M46,96.6Q36,94 22,97Q6,101 0,121Q-1,127 1.6,131Q16,122 33,127Q41,112 46,96.6Z";
const PAULDRON_TRIM = "M3,127Q16,118.6 32.6,123.4";

/**
 * lame(130) ends at 142 on the outer side, where lame(139) has already begun, so neighbours
 * overlap by 3.
 */
const lame = (y: number): string =>
  `M1,${y}Q16,${y - 9} 31,${y - 4}L30,${y + 11}Q16,${y + 4} 3,${y + 12}Z`;
const fauld = (y: number, wider: number): string =>
  `M${29 - wider},${y}Q60,${y + 12} ${91 + wider},${y}L${93 + wider},${y + 13}Q60,${y + 25} ${27 - wider},${y + 13}Z`;

/** A ridge down the middle, a light on the ember's side, a chased line along the edge. */
function breastplate({ fill, line, shadows }: Tailor): Markup {
  return html`
    ${shadows(0.12)}
    ${fill("M60,100L104,94L100,162L62,157Q66,130 60,100Z", "#16202c", 0.26)}
    ${line("M60,106.4Q61.6,130 60,154", "#f6fafc", 1.3, 0.8)}
    ${line("M61.3,106.4Q62.9,130 61.3,154", EDGE, 0.7, 0.8)}
    ${fill("M35,107Q30.6,122 34,139Q37.4,120 45,105Z", "#ffffff", 0.55)}
    ${line("M37,141.4Q60,151 83,141.4", GOLD, 1.1, 0.85)}
    ${line("M51,106Q45,122 46,144M69,106Q75,122 74,144", EDGE, 0.7, 0.45)}
    ${line("M49.8,106Q43.8,122 44.8,143", "#ffffff", 0.7, 0.6)}`;
}

export function plate(body: Landmarks): Markup {
  const tailor = tailorFor(body);
  const { piece, fill, line, shadows, stud } = tailor;
  // The edge is drawn after the inside, which could otherwise lie over it.
  const part = (outline: string, inside?: Markup): Markup =>
    html`${piece(outline, STEEL, inside)}${line(outline, EDGE, 0.9)}`;
  // Lowest first, so that each band laps over the one below it.
  const lames = [148, 139, 130].map((y) => lame(y));
  const light = fill("M6,108Q18,99 38,99Q22,104 10,118Z", "#fff", 0.65);
  const dark = fill("M80,94L128,94L128,134L92,130Q104,112 80,94Z", "#16202c", 0.36);
  const night = fill("M88,90L140,90L140,170L88,170Z", "#16202c", 0.3);
  // The four rivets follow the curve of the chest's lower edge: t = 0.5 would give 60,150.6, just
  // above the edge's lowest point at 60,152.
  return html`${steel}${openAtNeck(html`
    ${piece(COAT, "#5b4a3c", shadows(0.3))}
    ${part(fauld(156, 1), shadows(0.2))}${part(fauld(145, 0), shadows(0.2))}
    ${part(CHEST, breastplate(tailor))}
    ${lames.map((one) => part(one))}${lames.map((one) => part(mirrored(one), night))}
    ${part(PAULDRON, light)}${part(mirrored(PAULDRON), dark)}
    ${line(PAULDRON_TRIM, GOLD, 1.3)}${line(mirrored(PAULDRON_TRIM), "#a87a2a", 1.3)}
    ${[0.1, 0.36, 0.64, 0.9].map((t) => stud(34 + 52 * t, 146.6 + 16 * t * (1 - t), 1.1, "#e7edf2"))}
    ${[8, 18, 28].map((x) => html`${stud(x, 126 - 0.3 * (x - 4), 0.8, "#f4f8fb")}${stud(120 - x, 126 - 0.3 * (x - 4), 0.8, "#aab4be")}`)}`)}
    ${collar("#cdd7df", 2.8, EDGE)}`;
}
