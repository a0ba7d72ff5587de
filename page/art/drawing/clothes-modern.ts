/*
 * Paints modern clothes and the patched ones of a scavenger, in the same picture units as the
 * other wardrobes. The painters mostly draw what lies on top of the cloth, such as collars,
 * lapels, pockets and folds, and leave the cloth itself to what was painted before. Order within a
 * painter decides what overlaps. Seams and other fine parts are skipped for small pictures, while
 * the shapes that make a garment recognizable stay.
 */
import { html, type Markup } from "../../basics/markup";
import { both, box, dashes, disc, fill, line } from "./shapes";
import type { Sitter } from "./sitter";

/* Clothes of our own days, and of those after them. */

function fatigues({ cloth, paints, isSmall }: Sitter): Markup {
  // The collar flap is painted last, over the sides of the undershirt's opening.
  const flap = "M50.4,84.2L42.6,90.4L52,100L59.4,91Z";
  const pocket = "M36,102L49,102L49,115L36,115Z";
  // Pockets and flaps are filled with the cloth's paint, not a flat tone, so a patterned cloth
  // continues across them. The tape at x 71 is as wide as the right pocket below it.
  return html`
    ${fill("M51,85L60,98L69,85Q60,91 51,85Z", "#4a4a38")}
    ${!isSmall && line(both("M29,93Q33,106 31,120"), cloth.deep, 0.7)}
    ${line("M60,98L60,120", cloth.deep, 0.8)}
    ${
      !isSmall &&
      html`
      ${fill(both(pocket), paints.cloth)}${line(both(`${pocket}M36,106L49,106`), cloth.deep, 0.7)}
      ${box({ x: 71, y: 98, width: 13, height: 2.6 }, cloth.deep)}`
    }
    ${fill(both(flap), paints.cloth)}
    ${line(both(flap), cloth.deep, 0.8)}`;
}

function tshirt({ cloth, isSmall }: Sitter): Markup {
  // Nothing here fills the shirt: only the neckband and the folds are added.
  return html`
    ${fill("M47.6,85.8Q60,94 72.4,85.8L74,88.4Q60,98.4 46,88.4Z", cloth.deep)}
    ${!isSmall && line(both("M25,94Q29,106 27,120"), cloth.deep, 0.8, 0.7)}
    ${!isSmall && line("M50,112Q56,109 62,111M70,108Q76,104 80,105", cloth.deep, 0.8, 0.5)}`;
}

function hoodie({ cloth, isSmall }: Sitter): Markup {
  // The dark inside of the hood goes down first; the lighter rim in front leaves it visible only
  // around the neck. The cords differ in length by 2 so that they do not look ruled.
  return html`
    ${fill("M34,92Q38,81 52,79L68,79Q82,81 86,92Q74,99 60,101Q46,99 34,92Z", cloth.deep)}
    ${fill("M34,92Q40,88 49,87Q53,95 60,97.4Q67,95 71,87Q80,88 86,92Q74,101 60,103.4Q46,101 34,92Z", cloth.shade)}
    ${line("M54.6,98L54,111M65.4,98L66,109", "#ece8de", 1)}
    ${!isSmall && line("M42,120L45,110Q60,107 75,110L78,120", cloth.deep, 0.9)}`;
}

function jacket({ cloth, isSmall }: Sitter): Markup {
  // The lapels follow the shirt and trim its sides. They are written out one by one, since the
  // right one needs a deeper tone.
  return html`
    ${fill("M49,85Q60,92 71,85L65,120L55,120Z", "#ece8de")}
    ${fill("M60,88.6Q67,88 71,85L65,120L60,120Z", "#b9b1ae")}
    ${fill("M49,84.6L39.6,96L46,99L43,102.6L56,120L57,106Z", cloth.shade)}
    ${fill("M71,84.6L80.4,96L74,99L77,102.6L64,120L63,106Z", cloth.deep)}
    ${!isSmall && line("M57,106L56,120M63,106L64,120", "#c8c8c8", 0.7)}
    ${!isSmall && line("M14,106Q22,98 32,96", cloth.lit, 1, 0.8)}`;
}

function suit({ cloth, isSmall }: Sitter): Markup {
  // The shirt's collar lies under the knot and the lapels lie over everything. The second tie
  // shape is the right half of the first, from x 60 on.
  return html`
    ${fill("M50,85Q60,91 70,85L60,114Z", "#f2f0ea")}
    ${fill("M50,84.4L60,89.8L55.6,95.4ZM70,84.4L60,89.8L64.4,95.4Z", "#ffffff")}
    ${fill("M57.8,90L62.2,90L61.4,93.6L63,107L60,111L57,107L58.6,93.6Z", "#8a2024")}
    ${fill("M60,90L62.2,90L61.4,93.6L63,107L60,111Z", "#5c1420")}
    ${fill("M50,84.6L42,97L47.6,99.4L45,102L60,118L55,99Z", cloth.shade)}
    ${fill("M70,84.6L78,97L72.4,99.4L75,102L60,118L65,99Z", cloth.deep)}
    ${!isSmall && fill("M78,106L85,104.6L85,107.4L80,109Z", "#f2f0ea")}`;
}

function scavenger({ isSmall }: Sitter): Markup {
  // The stitches below are drawn for these exact places and turns; a patch that is moved or turned
  // needs new ones.
  const patch = (x: number, y: number, turn: number, color: string): Markup => {
    const size = { width: 13, height: 10, turn };
    return box({ x, y, ...size }, color);
  };
  // The strap crosses the patches, and the scarf then hides part of the strap. All colors are
  // fixed here, whatever cloth the hero has.
  return html`
    ${patch(24, 102, -6, "#6a5a40")}${patch(78, 104, 5, "#4a4a42")}
    ${!isSmall && dashes("M25,102.6L36.6,101.4L37.6,111M79,104L91.6,105L91,114", "#d8cba0", 0.6, "1.2 1")}
    ${line("M35,92L82,120", "#3a3228", 4.4)}
    ${disc(58, 105.6, 1.6, "#b9a47a")}
    ${fill("M42,87Q50,83 60,85Q70,83 78,87Q78,95 70,99Q60,103 50,99Q42,95 42,87Z", "#7a6c5a")}
    ${fill("M62,88Q72,88 78,87Q78,95 70,99Q64,101.6 58,101Q66,96 62,88Z", "#564a40")}
    ${!isSmall && line("M45,91Q58,98 72,92M48,96Q60,101 70,97", "#463c34", 0.8)}`;
}

export const MODERN_PAINTERS = { fatigues, tshirt, hoodie, jacket, suit, scavenger };
