/*
 * Paints the fantasy clothes over the shoulders and chest. Each painter returns layers from back
 * to front, and since the light comes from the left, the right half is mostly given the darker
 * tone. Some paint the whole body shape anew, while others add only a collar, seams and trimmings
 * and rely on the cloth already lying below. The painters share no state and are exported
 * together, keyed by their names.
 */
import { html, type Markup } from "../../basics/markup";
import { BODY, bodyEdge } from "./body";
import { both, dashes, disc, fill, line, path } from "./shapes";
import type { Sitter } from "./sitter";
import { mix, shade } from "./tones";

/* Clothes of fantasy. What is too fine for a small picture is left out of it. */

function tunic({ cloth, skin, paints, isSmall }: Sitter): Markup {
  // The neckline shows skin, and the gold border comes after it to cover the raw edge.
  return html`
    ${fill("M48,86Q60,90 72,86L60,104Z", skin.shade)}
    ${fill("M58,89Q66,89 72,86L60,104Z", skin.deep, 0.6)}
    ${line("M46.5,86.6L60,105L73.5,86.6", paints.gold, 2)}
    ${!isSmall && line("M60,106L60,120", cloth.deep, 0.9)}
    ${!isSmall && line("M56,96L64,99.4M64,96L56,99.4", cloth.line, 0.7)}`;
}

function leather({ cloth, isSmall }: Sitter): Markup {
  // The strap is 6 wide, and the two rows of stitches run just inside its edges. The stud sits on
  // its middle line, so moving the strap means moving all three.
  return html`
    ${fill("M47,85.6Q60,93 73,85.6L75,90.5Q60,99 45,90.5Z", cloth.deep)}
    ${line("M38,91L86,120", cloth.line, 6)}
    ${!isSmall && dashes("M39.4,90.2L88.6,120", "#c8aa6e", 0.5, "1.6 1.6")}
    ${!isSmall && dashes("M36.6,92.4L82.4,120", "#c8aa6e", 0.5, "1.6 1.6")}
    ${disc(59, 103.6, 1.9, "#d8b878")}`;
}

function mailRows(): string {
  const rows = [92, 95, 98, 101, 104, 107, 110, 113, 116, 119];
  // Each row stops one unit short of the body's curved side: at y 92 it runs from about 28 to 92,
  // at y 119 from 7.6 to 112.4. Rows must not go below 120, where the edge formula yields NaN.
  return rows.map((y) => path`M${bodyEdge(y) + 1},${y}L${119 - bodyEdge(y)},${y}`).join("");
}

function chain({ cloth, paints, isSmall }: Sitter): Markup {
  // Steel covers the entire body, so the cloth's color survives only in the collar.
  return html`
    ${fill(BODY, paints.steel)}
    ${!isSmall && dashes(mailRows(), "#4c5865", 0.9, "1.5 1")}
    ${fill("M45,85.4Q60,92 75,85.4L77,91.5Q60,100 43,91.5Z", cloth.base)}
    ${fill("M60,90.3Q70,89 75,85.4L77,91.5Q70,95.6 60,95.8Z", cloth.shade)}`;
}

const PAULDRON =
  "M6,120C7,104 16,94.5 32,90.6Q43,89.4 49.5,96Q47,104 44.5,107.5Q28,105.5 20,111Q12,114 9.5,120Z";
/**
 * Continues from the shoulder piece's lower edge and is filled before it, so that the shoulder
 * piece lies on top.
 */
const LAME = "M9.5,120Q13,112.5 24,109.6Q36,106.4 44.5,107.5L45.5,120Z";

function plate({ cloth, paints, isSmall }: Sitter): Markup {
  const edge = "#333d49";
  // The breast comes first, then the arms, and the neck guard last, because it overlaps both. Its
  // shade is a translucent dark fill, which lets the steel's own paint show.
  return html`
    ${fill("M48,96L72,96L75.5,120L44.5,120Z", cloth.base)}
    ${fill("M60,96L72,96L75.5,120L60,120Z", cloth.shade)}
    ${fill(both(LAME), paints.steel)}
    ${fill(both(PAULDRON), paints.steel)}
    ${line(both(LAME), edge, 0.7)}
    ${line(both(PAULDRON), edge, 0.7)}
    ${!isSmall && line("M12,109Q20,97 36,94M79,94.4Q93,95 102,101", "#f4f8fb", 0.9, 0.8)}
    ${!isSmall && line(both("M12,117Q24,110.6 44.6,112.6"), edge, 0.6)}
    ${fill("M46.5,85Q60,91 73.5,85L76,96.4Q60,104 44,96.4Z", paints.steel)}
    ${fill("M60,88Q68,87.6 73.5,85L76,96.4Q68,100 60,100.2Z", "#1c2632", 0.28)}
    ${line("M46.5,85Q60,91 73.5,85L76,96.4Q60,104 44,96.4Z", edge, 0.7)}`;
}

function robe({ cloth, paints, isSmall }: Sitter): Markup {
  // The gold trim follows the opening's edge point for point; whoever reshapes one must reshape
  // the other.
  return html`
    ${fill("M45,86Q60,93 75,86Q71,104 60,118Q49,104 45,86Z", cloth.deep)}
    ${fill("M60,89.6Q69,89.4 75,86Q71,104 60,118Z", cloth.line, 0.6)}
    ${line("M45,86Q49,104 60,118Q71,104 75,86", paints.gold, 1.8)}
    ${!isSmall && line("M60,118L60,120", paints.gold, 1.8)}
    ${!isSmall && line("M30,97Q36,108 36,120M90,97Q84,108 84,120", cloth.deep, 0.8, 0.7)}`;
}

function cloak({ cloth, paints, isSmall }: Sitter): Markup {
  // Only the left half: the right one is written out in full because it takes a darker color.
  const half = "M6,120C7,103 17,94 33,89.6Q43,86.4 50,85Q58,88 59,94Q50,104 46,120Z";
  return html`
    ${fill(half, cloth.shade)}
    ${fill("M114,120C113,103 103,94 87,89.6Q77,86.4 70,85Q62,88 61,94Q70,104 74,120Z", cloth.deep)}
    ${!isSmall && line("M24,98Q32,106 31,120M40,92Q42,104 38,120M96,98Q88,106 89,120M80,92Q78,104 82,120", cloth.line, 0.8, 0.6)}
    ${line("M51,91Q60,95 69,91", cloth.line, 1.6)}
    ${disc(60, 93.2, 3.6, paints.gold)}
    ${disc(59.4, 92.6, 1.7, "#c8382c")}`;
}

const MANTLE =
  "M5,106Q8,96 20,92Q34,86.4 50,85.4Q60,89.6 70,85.4Q86,86.4 100,92Q112,96 115,106L109,103.4L107,108.6L100,103L96,108L89,101.6L84,106.4L77,100.4L71,105L65,100.4L60,105.4L55,100.4L49,105L43,100.4L36,106.4L31,101.6L24,108L20,103L13,108.6L11,103.4Z";

function fur({ cloth, isSmall }: Sitter): Markup {
  // The cloth's color still tints the pelt, so furs differ with the clothes chosen.
  const pelt = mix(cloth.base, "#94714c", 0.62);
  const tufts =
    "M18,99L23,95M28,96L34,92.4M40,95L46,91M37,100L42,96.4M80,95L74,91M92,96L86,92.4M102,99L97,95M83,100L78,96.4M56,96L58,92.4M64,96L62,92.4";
  // The shaded part repeats the mantle's points from 100,92 to 77,100.4, so both jagged edges must
  // change together.
  return html`
    ${fill(MANTLE, pelt)}
    ${fill("M60,88Q66,88 70,85.4Q86,86.4 100,92Q112,96 115,106L109,103.4L107,108.6L100,103L96,108L89,101.6L84,106.4L77,100.4Q70,93 60,88Z", shade(pelt, 0.72))}
    ${!isSmall && line(tufts, shade(pelt, 0.52), 1)}`;
}

export const CLASSIC_PAINTERS = { tunic, leather, chain, plate, robe, cloak, fur };
