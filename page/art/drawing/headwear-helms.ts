/*
 * Paints head coverings as stacked SVG paths, each painter taking the sitter and returning markup.
 * Outlines are worked out from the cheeks and top of the face, so a piece widens and rises with
 * the head, while many brow and opening heights are fixed numbers. Later layers cover earlier
 * ones: the lantern's glow goes down just before the shape it edges, then come colour, shade and
 * lines. Pieces that enclose the face leave a hole in their paint, and two of the open ones share
 * a dome. Small portraits go without the finest strokes.
 */
import { html, type Markup } from "../../basics/markup";
import { rim } from "./body";
import type { Face } from "./face";
import { both, box, disc, fill, lanternSide, line, path } from "./shapes";
import type { Sitter } from "./sitter";
import { shade } from "./tones";

/**
 * The lower edge bows upward: its control point is 8 above the ends, which lifts the middle by
 * half of that. With a side of 46 the brow is at 42 in the middle.
 */
function dome({ cheeks, top }: Face, side = 46): string {
  const [left, right] = [56 - cheeks, 64 + cheeks];
  return path`M${left},${side}C${left - 1},${top + 4} ${left + 9},${top - 9} 60,${top - 9}C${right - 9},${top - 9} ${right + 1},${top + 4} ${right},${side}Q60,${side - 8} ${left},${side}Z`;
}

/** With the face in its opening. */
function ringed(outline: string, opening: string, color: string): Markup {
  // Even-odd filling keeps the opening bare whichever way round the two paths run. The opening
  // must lie wholly inside the outline: a part sticking out would be painted, not cut.
  return html`<path d="${outline + opening}" fill="${color}" fill-rule="evenodd"/>`;
}

function hood({ face, plain, rim: glow, isSmall }: Sitter): Markup {
  const { cheeks, top } = face;
  const at = (x: number): number => 60 + x;
  const wide = cheeks + 4;
  const peak = top - 11;
  const outside = path`M${at(-cheeks - 19)},107Q${at(-cheeks - 8)},88 ${at(-cheeks - 6.4)},66Q${at(-wide - 2)},50 ${at(-wide)},40C${at(-wide + 3)},${peak + 8} ${at(-10)},${peak} 61,${peak}C${at(13)},${peak + 1} ${at(wide - 1)},${peak + 10} ${at(wide)},40Q${at(wide + 2)},50 ${at(cheeks + 6.4)},66Q${at(cheeks + 8)},88 ${at(cheeks + 19)},107Q60,121 ${at(-cheeks - 19)},107Z`;
  const inside = path`M60,98Q${at(-cheeks + 3)},88 ${at(-cheeks + 0.6)},70Q${at(-cheeks - 0.6)},52 ${at(-cheeks + 2.6)},43Q${at(-12)},31 60,30Q${at(12)},31 ${at(cheeks - 2.6)},43Q${at(cheeks + 0.6)},52 ${at(cheeks - 0.6)},70Q${at(cheeks - 3)},88 60,98Z`;
  // Runs down the hood's outer right edge and returns along the right side of the opening, from y
  // 70 to 43 on the opening's own points, so the shade stops at the face.
  const dark = path`M62,${peak}C${at(15)},${peak + 2} ${at(wide - 1)},${peak + 10} ${at(wide)},40Q${at(wide + 2)},50 ${at(cheeks + 6.4)},66Q${at(cheeks + 8)},88 ${at(cheeks + 19)},107Q${at(22)},114 68,114Q${at(cheeks + 2)},96 ${at(cheeks - 0.6)},70Q${at(cheeks + 0.6)},52 ${at(cheeks - 2.6)},43Q${at(13)},26 62,${peak}Z`;
  // The glow's outline is moved only right of x 60, by 1.2 out and 0.5 up, and its opening not at
  // all. The base then hides all but a sliver at the edge, so the glow has to come first.
  return html`
    ${ringed(lanternSide(outside), inside, glow)}
    ${ringed(outside, inside, plain.base)}
    ${fill(dark, plain.shade)}
    ${line(inside, plain.deep, 1.4)}
    ${!isSmall && line(path`M${at(-cheeks - 9)},104Q${at(-cheeks)},92 ${at(-cheeks - 2)},74M${at(-15)},112Q${at(-17)},104 ${at(-14)},97M${at(-cheeks - 0.4)},44Q${at(-14)},${peak + 8} 60,${peak + 5}`, plain.deep, 0.9, 0.75)}`;
}

function helm({ face, paints, rim: glow, isSmall }: Sitter): Markup {
  const [left, right] = [55.6 - face.cheeks, 64.4 + face.cheeks];
  const shell = dome(face, 47);
  const band = path`M${left},47Q60,38 ${right},47L${right + 0.2},51.4Q60,42.4 ${left - 0.2},51.4Z`;
  const guard = "M57.4,41.6L62.6,41.6L62.2,61Q60,63.4 57.8,61Z";
  // The heights follow a curve like the band's, halfway down its 4.4 units: 49.2 at the ends and
  // 18 × t × (1 − t) higher between. At t 0.32 that gives about 45.3. No share is near 0.5, where
  // the nose guard hangs.
  const rivets = [0.14, 0.32, 0.68, 0.86].map((t) =>
    disc(left + (right - left) * t, 49.2 - 18 * t * (1 - t), 0.8, "#f4f8fb"),
  );
  return html`
    ${rim(shell, glow)}${fill(shell, paints.steel)}${fill(shell, paints.hat)}
    ${line(path`M60,${face.top - 9}L60,40`, "#5d6a77", 1)}
    ${fill(band, "#8d9aa6")}${line(band, "#3a4552", 0.6)}
    ${fill(guard, "#a4b1bd")}${fill("M60.4,41.6L62.6,41.6L62.2,61L60.4,62.4Z", "#64717e")}
    ${line(guard, "#3a4552", 0.6)}${!isSmall && rivets}`;
}

function crested({ face, paints, rim: glow, isSmall }: Sitter): Markup {
  const { cheeks, top } = face;
  const [left, right] = [56 - cheeks, 64 + cheeks];
  const crest = path`M${left + 6},${top + 1}Q${left + 9},${top - 20} 60,${top - 21}Q${right - 7},${top - 20} ${right - 4},${top + 2}Q${right - 12},${top - 8} 60,${top - 8.6}Q${left + 12},${top - 8} ${left + 6},${top + 1}Z`;
  // Each hair leans outward by 1.28 times its distance from the middle, and the outer ones sit
  // lower. For x −14 it runs from 46 to 42.08. Each starts with its own M, so they can be joined
  // into one path.
  const hairs = [-14, -9.4, -4.8, 0, 4.8, 9.4, 14].map(
    (x) =>
      path`M${60 + x},${top - 8 + Math.abs(x) * 0.16}L${60 + x * 1.28},${top - 18.6 + Math.abs(x) * 0.36}`,
  );
  const shell = dome(face, 46);
  const guard = path`M${left - 0.4},45L${left + 0.4},64Q${left + 3},71 ${left + 9.4},71.4Q${left + 11},62 ${left + 9},56Q${left + 10.4},50 ${left + 8.6},43Z`;
  // The crest's lower edge reaches 0.4 below the dome's highest point, and the cheek guards begin
  // above its rim. Both are painted before the shell, which covers those ends.
  return html`
    ${rim(crest, glow)}${fill(crest, "#b62c22")}
    ${fill(path`M64,${top - 20.6}Q${right - 7},${top - 19} ${right - 4},${top + 2}Q${right - 10},${top - 7} 64,${top - 8.4}Z`, "#7c1a1c")}
    ${!isSmall && line(hairs.join(""), "#6a1410", 0.8)}
    ${rim(shell, glow)}${fill(both(guard), paints.gold)}
    ${line(both(guard), "#7a5418", 0.7)}
    ${fill(shell, paints.gold)}${fill(shell, paints.hat)}
    ${line(path`M${left},46Q60,38 ${right},46`, "#7a5418", 2)}
    ${line(path`M${left + 0.4},45Q60,37 ${right - 0.4},45`, "#ffeab0", 0.7)}`;
}

function combat({ face, look, paints, rim: glow, isSmall }: Sitter): Markup {
  const { cheeks, jaw, chin, top } = face;
  const olive = "#5c5c46";
  const [left, right] = [55 - cheeks, 65 + cheeks];
  const shell = path`M${left},53C${left - 2},${top + 2} ${left + 8},${top - 10} 60,${top - 10}C${right - 8},${top - 10} ${right + 2},${top + 2} ${right},53L${right - 4.6},54Q${right - 5},46 ${right - 9},42.6Q60,38 ${left + 9},42.6Q${left + 5},46 ${left + 4.6},54Z`;
  const strap = path`M${61 - cheeks},53C${61.4 - cheeks},64 ${57 - jaw},${chin - 8} 53,${chin - 0.6}L67,${chin - 0.6}C${63 + jaw},${chin - 8} ${58.6 + cheeks},64 ${59 + cheeks},53`;
  // The strap comes first so that the shell hides its upper ends at y 53. Without a pattern the
  // shell is olive, not the outfit's colour; otherwise it takes the paint of the clothes.
  return html`
    ${line(strap, "#24241c", 1.5)}
    ${rim(shell, glow)}${fill(shell, look.pattern === "none" ? olive : paints.cloth)}${fill(shell, paints.hat)}
    ${line(path`M${left + 4.6},53Q${left + 5},46 ${left + 9},42.6Q60,38 ${right - 9},42.6Q${right - 5},46 ${right - 4.6},53`, "#2a2a22", 1.6)}
    ${!isSmall && line(path`M${left + 0.4},44Q60,${top - 7} ${right - 0.4},44`, "#2a2a22", 1, 0.7)}
    ${box({ x: 55, y: top - 5.4, width: 10, height: 5, round: 1 }, shade(olive, 0.62))}`;
}

function balaclava({ face, rim: glow, isSmall }: Sitter): Markup {
  const { cheeks, jaw, chin, top } = face;
  const [left, right] = [57.6 - cheeks, 62.4 + cheeks];
  const mask = path`M60,${top - 4}C${right - 6},${top - 4} ${right + 0.6},${top + 8} ${right},52C${right},66 ${63 + jaw},${chin - 6} 71,${chin + 3}L73,91Q60,98 47,91L49,${chin + 3}C${57 - jaw},${chin - 6} ${left},66 ${left},52C${left - 0.6},${top + 8} ${left + 6},${top - 4} 60,${top - 4}Z`;
  // The slot doesn't follow the face. It reaches from x 42 to 78, so the mask must be wider than
  // that for the hole to be cut cleanly.
  const slot =
    "M42,50Q42,44.6 50,43.8Q60,42.6 70,43.8Q78,44.6 78,50Q78,57.4 70,57.8Q60,60 50,57.8Q42,57.4 42,50Z";
  const dark = path`M64,${top - 3.8}C${right - 5},${top - 3} ${right + 0.6},${top + 8} ${right},52C${right},66 ${63 + jaw},${chin - 6} 71,${chin + 3}L73,91L68,93.4Q70,78 74,66L78,50Q76,34 64,${top - 3.8}Z`;
  return html`
    ${ringed(lanternSide(mask), slot, glow)}
    ${ringed(mask, slot, "#35313c")}
    ${fill(dark, "#1c1822", 0.75)}
    <path d="${slot}" fill="none" stroke="#15111a" stroke-width="1.3"/>
    ${!isSmall && line(path`M50,66Q60,70 70,66M49,72Q60,76.4 71,72M56,62L55,${chin}M64,62L65,${chin}`, "#15111a", 0.7, 0.6)}`;
}

/**
 * The function names are the keys a look's head is matched against, so renaming one changes which
 * looks find it.
 */
export const HELMS = { hood, helm, crested, combat, balaclava };
