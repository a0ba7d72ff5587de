/*
 * Draws soft caps, each as one or more closed outlines that go through the same three layers of
 * glow, colour and shading. Widths come from the cheeks and heights from the top of the face,
 * while the lower edges sit at fixed heights on the brow. The pieces are painted from back to
 * front, so that a brim, peak or cuff hides the foot of the crown beneath it.
 */
import { html, type Markup } from "../../basics/markup";
import { rim } from "./body";
import { disc, fill, line, path } from "./shapes";
import type { Sitter } from "./sitter";

/* Soft caps in the cloth of the clothes. */

/** A crown from temple to temple whose lower edge arches over the brow. */
function soft(half: number, top: number, side: number, arch = 5): string {
  const [left, right] = [60 - half, 60 + half];
  // The lower edge is a curve whose control point is raised by arch, so its middle rises by half
  // of that: with side 42.6 and arch 5 it passes y 40.1.
  return path`M${left},${side}C${left - 1},${top + 10} ${left + 7},${top} 60,${top}C${right - 7},${top} ${right + 1},${top + 10} ${right},${side}Q60,${side - arch} ${left},${side}Z`;
}

function shaped({ paints, rim: glow }: Sitter, outline: string, color: string): Markup {
  // The shading in paints.hat is laid over the flat colour and must follow it, or the colour would
  // hide it.
  return html`${rim(outline, glow)}${fill(outline, color)}${fill(outline, paints.hat)}`;
}

function bandana(sitter: Sitter): Markup {
  const { face, plain, rim: glow, isSmall } = sitter;
  const half = face.cheeks + 2.4;
  const side = 60 + half;
  const knot = path`M${side - 1},38Q${side + 8},34 ${side + 12},41Q${side + 7},42 ${side + 8},50Q${side + 2},47 ${side - 1},43Z`;
  // The knot goes first, so that the cap covers its root at the right temple. The light line at
  // the end repeats the cap's lower edge, 0.4 higher.
  return html`
    ${rim(knot, glow)}${fill(knot, plain.shade)}
    ${shaped(sitter, soft(half, face.top - 6.5, 42.6), plain.base)}
    ${!isSmall && line(path`M${side - 1},39Q70,30 62,${face.top - 3}M${side - 2},41Q66,33 50,${face.top + 1}`, plain.deep, 0.8, 0.6)}
    ${line(path`M${60 - half},42.2Q60,37.2 ${side},42.2`, plain.lit, 1, 0.7)}`;
}

function boonie(sitter: Sitter): Markup {
  const { face, paints, cloth } = sitter;
  const at = (x: number): number => 60 + x;
  const wide = face.cheeks + 14;
  // With cheeks of 20 the brim spans x 26 to 94. Its upper edge passes y 34.3 in the middle, above
  // the crown's foot at 36.5, so no gap opens between them.
  const brim = path`M${at(-wide)},44Q${at(-wide * 0.7)},36.4 ${at(-face.cheeks)},35.6Q60,33 ${at(face.cheeks)},35.6Q${at(wide * 0.7)},36.4 ${at(wide)},44Q${at(wide * 0.5)},42.6 60,43Q${at(-wide * 0.5)},42.6 ${at(-wide)},44Z`;
  const half = face.cheeks + 0.6;
  // The last stroke retraces the lower edge of the brim; change both together.
  return html`
    ${shaped(sitter, soft(half, face.top - 9, 38, 3), paints.cloth)}
    ${line(path`M${at(-half)},34.4Q60,31 ${at(half)},34.4`, cloth.deep, 2.4)}
    ${shaped(sitter, brim, paints.cloth)}${line(path`M${at(-wide)},44Q${at(-wide * 0.5)},42.6 60,43Q${at(wide * 0.5)},42.6 ${at(wide)},44`, cloth.deep, 1)}`;
}

function beret(sitter: Sitter): Markup {
  const { face, plain, paints } = sitter;
  const [left, right, y] = [57.4 - face.cheeks, 62.4 + face.cheeks, face.top - 9];
  // Leans to the left: that side bulges well past the head, while the right one ends close to the
  // cheek. The band under it tilts the same way, from y 40.4 up to 37.4.
  const hat = path`M${left + 1},40Q${left - 11},36 ${left - 7},26Q${left},${y} 58,${y}Q${right - 1},${y + 1} ${right},37Q60,33 ${left + 1},40Z`;
  return html`
    ${shaped(sitter, hat, plain.base)}
    ${line(path`M${left + 1},40.4Q60,33 ${right},37.4`, plain.line, 2.6)}
    ${fill("M47,26L53,26L52.4,32Q50,34.6 47.6,32Z", paints.gold)}`;
}

function patrol(sitter: Sitter): Markup {
  const { face, paints, cloth } = sitter;
  const [left, right, y] = [59 - face.cheeks, 61 + face.cheeks, face.top - 8];
  const crown = path`M${left},40L${left + 0.6},${y + 4}Q${left + 4},${y} 60,${y - 1}Q${right - 4},${y} ${right - 0.6},${y + 4}L${right},40Q60,35 ${left},40Z`;
  // The peak's upper edge passes y 35.9 in the middle and the crown's lower edge 37.5, so the peak
  // has to be painted second to hide the seam.
  const peak = path`M${left + 3},38.4Q60,33.4 ${right - 3},38.4Q${right - 4},44.6 60,45Q${left + 4},44.6 ${left + 3},38.4Z`;
  return html`
    ${shaped(sitter, crown, paints.cloth)}
    ${line(path`M${left},35Q60,30 ${right},35`, cloth.deep, 0.8, 0.8)}
    ${shaped(sitter, peak, cloth.shade)}`;
}

function cap(sitter: Sitter): Markup {
  const { face, paints, cloth, isSmall } = sitter;
  const half = face.cheeks + 1.4;
  // Starts 1.6 inside the crown on either side, then flares out below it.
  const peak = path`M${61.6 - half},39.4Q60,31 ${58.4 + half},39.4Q${61 + half},44 ${56 + half},45.4Q60,43 ${64 - half},45.4Q${59 - half},44 ${61.6 - half},39.4Z`;
  const seams = path`M60,${face.top - 8}L60,33M52,${face.top - 7}Q46,26 47,35M68,${face.top - 7}Q74,26 73,35`;
  // The button is centred on the highest point of the crown, so its height must match the one
  // given to soft.
  return html`
    ${shaped(sitter, soft(half, face.top - 8.4, 41), paints.cloth)}
    ${!isSmall && line(seams, cloth.deep, 0.7, 0.7)}
    ${disc(60, face.top - 8.4, 1.5, cloth.deep)}
    ${shaped(sitter, peak, cloth.shade)}`;
}

function beanie(sitter: Sitter): Markup {
  const { face, cloth, isSmall } = sitter;
  const half = face.cheeks + 2.4;
  const [left, right] = [60 - half, 60 + half];
  const cuff = path`M${left - 0.6},34Q60,27.4 ${right + 0.6},34L${right + 0.6},42.6Q60,36 ${left - 0.6},42.6Z`;
  const ribs = Array.from({ length: 11 }, (_, index) => {
    // Eleven ribs, evenly spaced, with 2 left free at either end of the cuff.
    const x = left + 2 + ((right - left - 4) * index) / 10;
    // A parabola that follows the curved top of the cuff, 0.4 below it. At the middle the rib
    // starts at y 31.1 and ends at 38.5, short of the cuff's lower edge at 39.3; near the ends it
    // starts close to 34.4.
    const y = 34.4 - 3.3 * (1 - ((x - 60) / half) ** 2);
    return path`M${x},${y}L${x},${y + 7.4}`;
  });
  return html`
    ${shaped(sitter, soft(half, face.top - 10, 38), cloth.base)}
    ${shaped(sitter, cuff, cloth.shade)}
    ${!isSmall && line(ribs.join(""), cloth.deep, 0.8, 0.7)}`;
}

/**
 * The shorthand makes each function's name its key, so renaming a function also changes the key.
 */
export const CAPS = { bandana, boonie, beret, patrol, cap, beanie };
