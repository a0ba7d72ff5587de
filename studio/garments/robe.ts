/*
 * Paints a robe whose cloth follows the body's dye: highlight, folds, sash and lapels are mixed or
 * shaded from it, while gold, shirt and stars stay the same. The coat comes first, then shirt,
 * lapels, gold edges and stars, each over the last, and the neckline on top, outside openAtNeck.
 */
import { fill as flat, line as ink, mirrored } from "../../page/art/drawing/shapes";
import { mix, shade } from "../../page/art/drawing/tones";
import { html, type Markup } from "../../page/basics/markup";
import type { Landmarks } from "../../page/studio/catalogue/landmarks";
import { COAT, NECKLINE, openAtNeck, tailorFor } from "../tailor";
import { dyesOf } from "./dyes";

const GOLD = "#e3b65a";
const FOLDS = "M34,104Q46,130 42,170M16,112Q10,140 12,180M26,106Q30,134 27,176";
/**
 * Its point at 60,130 lies 6 below the inner corner of the lapels at 60,124, so the lapels cover
 * its lower edges.
 */
const SHIRT = "M49,88L71,88L72,110L60,130L48,110Z";
const LAPELS =
  "M44.4,95.6Q43,114 57,150L60,158L63,150Q77,114 75.6,95.6L70,99Q68,112 60,124Q52,112 50,99Z";
const SASH = "M24,160Q60,168 96,160L96,174Q60,182 24,174Z";

/** Four points of light, as they are sewn along the hem. */
const star = (x: number, y: number, color: string): Markup =>
  flat(
    `M${x},${y - 2.4}L${x + 0.7},${y - 0.7}L${x + 2.4},${y}L${x + 0.7},${y + 0.7}L${x},${y + 2.4}L${x - 0.7},${y + 0.7}L${x - 2.4},${y}L${x - 0.7},${y - 0.7}Z`,
    color,
  );

export function robe(body: Landmarks): Markup {
  // The tailor has its own fill and line, so the imported ones go by flat and ink.
  const { piece, fill, line, shadows } = tailorFor(body);
  const cloth = dyesOf(body).robe;
  const sash = mix(shade(cloth, 0.6), "#8a2f3e", 0.45);
  // Left side only: the right star stands at 120 - x, so 47.4 is matched by 72.6.
  const stars = [
    [47.4, 112],
    [50.4, 124],
    [54.4, 136],
  ] as const;
  // The gold follows LAPELS in two open strokes, so their short top ends get none.
  return html`${openAtNeck(html`
    ${piece(
      COAT,
      cloth,
      html`
        ${fill("M12,116Q18,103 36,100Q24,108 20,128Q16,146 17,170L9,170Q6,138 12,116Z", mix(cloth, "#ffffff", 0.5), 0.28)}
        ${shadows(0.34)}
        ${line(FOLDS + mirrored(FOLDS), shade(cloth, 0.48), 1.2, 0.8)}
        ${fill(SASH, sash)}${line("M24,163.4Q60,171.4 96,163.4", GOLD, 0.9, 0.8)}`,
    )}
    ${piece(SHIRT, "#d9cba8", html`${flat("M62,80L80,80L80,130L60,130Z", "#1c0a22", 0.3)}${ink("M60,106L60,130", "#9a8a6a", 0.7)}`, false)}
    ${piece(LAPELS, mix(cloth, "#ffffff", 0.18), flat("M60,80L100,80L100,160L60,160Z", "#140a20", 0.4))}
    ${ink("M50,99Q52,112 60,124Q68,112 70,99", GOLD, 1.5)}
    ${ink("M44.4,95.6Q43,114 57,150L60,158L63,150Q77,114 75.6,95.6", GOLD, 1.5)}
    ${stars.map(([x, y]) => html`${star(x, y, "#f4dc9a")}${star(120 - x, y, "#c89c50")}`)}`)}
    ${ink(NECKLINE, "#6a5c40", 2.6)}${ink(NECKLINE, "#cbbb92", 1.6)}`;
}
