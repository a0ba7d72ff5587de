/*
 * Draws headwear that leaves the hair in view: bands, a crown, a wreath and rings at the ears. The
 * pieces curve across the brow on arcs that are higher in the middle than at the temples, with
 * widths taken from the cheeks. Shading is done by laying a darker shape over the right-hand part,
 * or by darker colours there. The headband and the feathered band share one band outline, so a
 * change to it moves both.
 */
import { html, type Markup } from "../../basics/markup";
import { rim } from "./body";
import { both, dashes, disc, fill, line, oval, path } from "./shapes";
import type { Sitter } from "./sitter";

/* Worn in the hair: bands, crowns and wreaths. */

function circlet({ face, paints, isSmall }: Sitter): Markup {
  const [left, right] = [58.6 - face.cheeks, 61.4 + face.cheeks];
  const band = path`M${left},39Q60,31 ${right},39`;
  // A dark stroke of 3 under a gold one of 2.2 leaves a thin edge of 0.4 on either side. The gem
  // is painted whole, then its left half again in a lighter tone.
  return html`
    ${line(band, "#5e3a10", 3, 0.5)}${line(band, paints.gold, 2.2)}
    ${fill("M60,30.4L63.2,35.4L60,40.6L56.8,35.4Z", "#0d7f7a")}
    ${fill("M60,30.4L60,40.6L56.8,35.4Z", "#58f0de")}
    ${!isSmall && line("M60,30.4L63.2,35.4L60,40.6L56.8,35.4Z", "#ffe9a6", 0.7)}`;
}

function crown({ face, paints, rim: glow, isSmall }: Sitter): Markup {
  const wide = face.cheeks + 1;
  const at = (x: number): number => 60 + x;
  const y = face.top - 7;
  // The four points lean outwards with the width: the outer two reach y + 3, the inner two y, and
  // the dip between those lies at y + 7.
  const outline = path`M${at(-wide)},36L${at(-wide - 2.4)},${y + 3}L${at(-wide * 0.55)},${y + 9}L${at(-wide * 0.3)},${y}L60,${y + 7}L${at(wide * 0.3)},${y}L${at(wide * 0.55)},${y + 9}L${at(wide + 2.4)},${y + 3}L${at(wide)},36Q60,27.4 ${at(-wide)},36Z`;
  const tips = [-wide - 2.4, -wide * 0.3, wide * 0.3, wide + 2.4];
  // The outer tips have index 0 and 3, so the remainder is 0 and the ball sits at y + 2.6; the
  // inner ones get y - 0.4. Either way it is 0.4 above its point.
  const balls = tips.map((x, index) => disc(at(x), y + (index % 3 ? -0.4 : 2.6), 1.5, "#ffe9a6"));
  return html`
    ${rim(outline, glow)}${fill(outline, paints.gold)}
    ${fill(path`M${at(wide * 0.3)},${y}L${at(wide * 0.55)},${y + 9}L${at(wide + 2.4)},${y + 3}L${at(wide)},36Q${at(wide * 0.6)},32.4 ${at(wide * 0.36)},31.8Z`, "#5a2c08", 0.35)}
    ${line(path`M${at(-wide)},36Q60,27.4 ${at(wide)},36`, "#8a5c18", 1.2)}
    ${balls}${oval({ x: 60, y: 28.6, rx: 2, ry: 2.4 }, "#c8283a")}
    ${!isSmall && both("M46,31.6L48,29.6L50,31L48,33Z") && fill(both("M46,31.8L48,29.4L50,30.8L48,33.2Z"), "#2fa0c8")}`;
}

function earrings({ face, paints }: Sitter): Markup {
  const ring = (x: number): Markup =>
    html`<circle cx="${x}" cy="64.4" r="2.7" fill="none" stroke="${paints.gold}" stroke-width="1.3"/>`;
  // The centres are 2.4 outside the cheeks and the radius is 2.7, so each ring just overlaps the
  // edge of the face.
  return html`${ring(57.6 - face.cheeks)}${ring(62.4 + face.cheeks)}`;
}

const bandOf = (cheeks: number): string => {
  const [left, right] = [58.4 - cheeks, 61.6 + cheeks];
  // Two arcs 5 apart; in the middle the band covers y 34 to 39.
  return path`M${left},38Q60,30 ${right},38L${right + 0.2},43Q60,35 ${left - 0.2},43Z`;
};

function headband({ face }: Sitter): Markup {
  const [left, right] = [59 - face.cheeks, 61 + face.cheeks];
  // The stitches follow the band between its two edges, passing y 36.6 in the middle.
  return html`
    ${fill(bandOf(face.cheeks), "#7a5230")}
    ${fill(path`M70,35L${right + 0.6},38L${right + 0.8},43L70,39.8Z`, "#4c2e1c")}
    ${dashes(path`M${left},40.6Q60,32.6 ${right},40.6`, "#e2c68c", 0.9, "1.6 1.4")}`;
}

/** Feathers and bones that lean outwards from the band. */
function bones({ face, rim: glow }: Sitter): Markup {
  const spikes = [-14, -7, 0, 7, 14].map((x, index) => {
    // The feet sink a little towards the temples, as the band does: 34.4 in the middle, 36.1 at 14
    // to the side.
    const [foot, height] = [60 + x, 34.4 + Math.abs(x) * 0.12];
    // The lean grows with the distance from the middle. For x 14 the foot is at 74 and the tip at
    // 81, y 16.7; for x 0 the tip stands straight above at y 9.4.
    const tip = [foot + x * 0.5, height - 25 + Math.abs(x) * 0.4] as const;
    const isFeather = index % 2 === 0;
    const half = isFeather ? 2.8 : 1.5;
    const outline = path`M${foot - 1},${height + 1}Q${foot + x * 0.2 - half * 1.3},${height - 10} ${tip[0]},${tip[1]}Q${foot + x * 0.2 + half * 1.3},${height - 10} ${foot + 1},${height + 1}Z`;
    const quill = path`M${foot},${height}L${tip[0]},${tip[1] + 2}`;
    return html`${rim(outline, glow)}${fill(outline, isFeather ? "#a8402c" : "#f0e7d0")}
      ${isFeather && line(quill, "#f0e7d0", 0.6)}`;
  });
  // The band has to come after the spikes, because it hides their feet.
  return html`${spikes}${fill(bandOf(face.cheeks), "#5a3a20")}${fill(both("M48,36.8L51,36L50.4,39.4L47.6,40.2ZM55,35.2L58,34.8L57.8,38.4L55,38.8Z"), "#e2c68c")}`;
}

function laurel({ face }: Sitter): Markup {
  const leaves = Array.from({ length: 13 }, (_, index) => {
    const angle = (Math.PI * index) / 12;
    // Thirteen pairs of leaves on a half ellipse, from y 40 at the temples to 33 in the middle.
    const [x, y] = [60 - Math.cos(angle) * (face.cheeks + 1.5), 40 - 7 * Math.sin(angle)];
    // Leaves lean away from the middle, by 34 degrees there and 58 at the temples. The lower leaf
    // of a pair turns the opposite way, which opens the two into a V.
    const lean = (index < 6 ? -1 : 1) * (34 + 4 * Math.abs(index - 6));
    const isDark = index > 8;
    return html`
      ${oval({ x, y: y - 2, rx: 1.7, ry: 3.5, turn: lean }, isDark ? "#3c5a2a" : "#5c8038")}
      ${oval({ x, y: y + 1.4, rx: 1.5, ry: 3, turn: -lean }, isDark ? "#52743a" : "#86ac52")}`;
  });
  return html`${leaves}`;
}

export const CROWNS = { circlet, crown, earrings, headband, bones, laurel };
