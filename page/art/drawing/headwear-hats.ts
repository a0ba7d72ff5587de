/*
 * Draws stiff hats in two ways. Those with a separate crown and brim pass their outlines through
 * one shared painter that fixes the order of the layers. The two with a folded brim are a single
 * outline, painted directly and trimmed with gold along the lower edge. Widths grow with the
 * cheeks and crowns rise with the top of the face, but the lower edges keep fixed heights, so the
 * hats sit at the same level on the brow.
 */
import { html, type Markup } from "../../basics/markup";
import { rim } from "./body";
import { disc, fill, line, path } from "./shapes";
import type { Sitter } from "./sitter";

/* Hats of the age of sail and of steam. Black ones are lifted, or the night would take them. */

const BLACK = "#34303c";

/**
 * The crown and brim are closed outlines; color fills the crown and under fills the brim.
 */
interface Parts {
  crown: string;
  brim: string;
  color: string;
  under: string;
}

/** A hat with a brim: its light, its shadow, and the lantern on its far edge. */
function brimmed({ paints, rim: glow }: Sitter, parts: Parts, band: Markup): Markup {
  const { crown, brim, color, under } = parts;
  // The brim is painted last, to cover the foot of the crown and of the band. The band goes over
  // the crown's shading, so that shading does not darken it.
  return html`
    ${rim(crown, glow)}${rim(brim, glow)}
    ${fill(crown, color)}${fill(crown, paints.hat)}${band}
    ${fill(brim, under)}${fill(brim, paints.hat)}`;
}

function cowboy(sitter: Sitter): Markup {
  const { cheeks, top } = sitter.face;
  const at = (x: number): number => 60 + x;
  // The crown is narrower than the face by 1 on either side: with cheeks of 20 it spans x 41 to
  // 79, and the brim 23 to 97.
  const [wide, y] = [cheeks - 1, top - 12];
  const crown = path`M${at(-wide)},39Q${at(-wide + 0.4)},${y + 8} ${at(-wide + 5)},${y + 2}Q${at(-9)},${y - 3} 60,${y + 2.6}Q${at(9)},${y - 3} ${at(wide - 5)},${y + 2}Q${at(wide - 0.4)},${y + 8} ${at(wide)},39Z`;
  // The ends curl up to y 31.4, while the upper edge passes 35.2 in the middle.
  const brim = path`M${at(-cheeks - 17)},31.4Q${at(-cheeks - 6)},39 ${at(-wide)},37Q60,33.4 ${at(wide)},37Q${at(cheeks + 6)},39 ${at(cheeks + 17)},31.4Q${at(cheeks + 10)},43.4 60,43.6Q${at(-cheeks - 10)},43.4 ${at(-cheeks - 17)},31.4Z`;
  // The band's lower edge runs about half a unit below the brim's upper edge, so the brim hides it
  // and no strip of crown shows between.
  const band = path`M${at(-wide)},32.4Q60,29 ${at(wide)},32.4L${at(wide)},37.4Q60,34 ${at(-wide)},37.4Z`;
  const parts = { crown, brim, color: "#8a6038", under: "#74502e" };
  // The crease starts in the dent of the crown at y + 2.6, so the two have to move together.
  return html`${brimmed(sitter, parts, fill(band, "#2e1c12"))}
    ${!sitter.isSmall && line(path`M60,${y + 2.6}Q58,${y + 8} 59,${y + 13}`, "#4a2e18", 1, 0.7)}`;
}

function tophat(sitter: Sitter): Markup {
  const { cheeks, top } = sitter.face;
  const [left, right, y] = [62.4 - cheeks, 57.6 + cheeks, top - 21];
  // Flares towards the top: with cheeks of 20 it is x 42.4 to 77.6 at the foot and 40.8 to 79.2
  // above.
  const crown = path`M${left},38L${left - 1.6},${y + 1}Q60,${y - 2.4} ${right + 1.6},${y + 1}L${right},38Z`;
  const brim = path`M${left - 11},36.4Q${left - 4},38.6 ${left},37Q60,33.6 ${right},37Q${right + 4},38.6 ${right + 11},36.4Q${right + 6},42.6 60,42.8Q${left - 6},42.6 ${left - 11},36.4Z`;
  // The lower edge is the same curve as the brim's upper edge, so the two meet exactly; change one
  // and the other has to follow. The upper corners go 0.4 wider because the crown flares.
  const band = path`M${left - 0.4},30.6Q60,27.4 ${right + 0.4},30.6L${right},37Q60,33.6 ${left},37Z`;
  return brimmed(sitter, { crown, brim, color: BLACK, under: "#2a2630" }, fill(band, "#8a2a2c"));
}

function bowler(sitter: Sitter): Markup {
  const { cheeks, top } = sitter.face;
  const [left, right, y] = [60.6 - cheeks, 59.4 + cheeks, top - 12];
  const crown = path`M${left},39C${left},${y + 5} ${left + 8},${y} 60,${y}C${right - 8},${y} ${right},${y + 5} ${right},39Z`;
  const brim = path`M${left - 7},35.4Q${left - 3},38.6 ${left},37.4Q60,34 ${right},37.4Q${right + 3},38.6 ${right + 7},35.4Q${right + 5},42.6 60,42.8Q${left - 5},42.6 ${left - 7},35.4Z`;
  // Reaches 0.2 below the upper edge of the brim, which covers the overlap.
  const band = path`M${left},33Q60,29.6 ${right},33L${right},37.6Q60,34.2 ${left},37.6Z`;
  return brimmed(
    sitter,
    { crown, brim, color: "#463a38", under: "#362c2e" },
    fill(band, "#221a1e"),
  );
}

function tricorn({ face, paints, rim: glow }: Sitter): Markup {
  const at = (x: number): number => 60 + x;
  const [wide, y] = [face.cheeks + 12, face.top - 12];
  const hat = path`M${at(-wide)},${y + 11}Q${at(-wide * 0.66)},${y + 2} 60,${y - 1}Q${at(wide * 0.66)},${y + 2} ${at(wide)},${y + 11}Q${at(wide * 0.68)},36 60,43.4Q${at(-wide * 0.68)},36 ${at(-wide)},${y + 11}Z`;
  // Repeats the lower edge of the hat as an open line, so that the trim leaves the top free.
  const edge = path`M${at(-wide)},${y + 11}Q${at(-wide * 0.68)},36 60,43.4Q${at(wide * 0.68)},36 ${at(wide)},${y + 11}`;
  // The dark stroke of 2.6 under the gold one of 1.6 sets the trim off by 0.5 on either side.
  return html`
    ${rim(hat, glow)}${fill(hat, BLACK)}${fill(hat, paints.hat)}
    ${line(edge, "#15111a", 2.6)}${line(edge, paints.gold, 1.6)}`;
}

function bicorne({ face, paints, rim: glow }: Sitter): Markup {
  const at = (x: number): number => 60 + x;
  const [wide, y] = [face.cheeks + 17, face.top - 13];
  // The corners reach 17 past the cheeks and droop to y 39, while the top spreads into a broad
  // arch at top - 13.
  const hat = path`M${at(-wide)},39Q${at(-wide * 0.72)},36 ${at(-wide * 0.6)},26Q${at(-wide * 0.3)},${y} 60,${y}Q${at(wide * 0.3)},${y} ${at(wide * 0.6)},26Q${at(wide * 0.72)},36 ${at(wide)},39Q60,42.6 ${at(-wide)},39Z`;
  const edge = path`M${at(-wide)},39Q60,42.6 ${at(wide)},39`;
  // The cockade is three discs on one centre and must be painted from the largest to the smallest.
  // It stays at y 25 whatever the height of the face.
  return html`
    ${rim(hat, glow)}${fill(hat, BLACK)}${fill(hat, paints.hat)}${line(edge, paints.gold, 1.8)}
    ${disc(at(12), 25, 4.2, "#f0e8d8")}${disc(at(12), 25, 2.9, "#34509c")}${disc(at(12), 25, 1.3, "#c8283a")}`;
}

/**
 * The keys are the function names, as the shorthand takes them over.
 */
export const OLD_HATS = { cowboy, tophat, bowler, tricorn, bicorne };
