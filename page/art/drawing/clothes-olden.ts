/*
 * Paints historical clothes, from hides and togas to uniforms and long coats. As in the other
 * wardrobes, each painter stacks shapes from back to front and drops fine detail when the picture
 * is small. Some garments replace the body's cloth altogether and use the hero's color only for
 * stripes or a tint; the others trim the cloth that is already there. Linen tones and a small
 * helper for rows of buttons are shared between them.
 */
import { html, type Markup } from "../../basics/markup";
import { BODY, bodyEdge } from "./body";
import { both, box, dashes, disc, fill, line, oval, path } from "./shapes";
import type { Sitter } from "./sitter";
import { mix, shade } from "./tones";

/* Clothes from before the Middle Ages to the age of steam. */

const LINEN = "#ece8de";
const LINEN_SHADE = "#bdb4b0";

/**
 * Takes pairs of fixed length, which is why the callers mark theirs as const.
 */
const discs = (places: readonly (readonly [x: number, y: number])[], r: number, color: string) =>
  html`${places.map(([x, y]) => disc(x, y, r, color))}`;

function hide({ cloth, skin, isSmall }: Sitter): Markup {
  const pelt = mix(cloth.base, "#8a6a4a", 0.65);
  // Pelt first, then the bare shoulder over it, whose outer side repeats the body's own outline.
  // The darker hem comes next and hides the line between skin and fur.
  return html`
    ${fill(BODY, pelt)}
    ${fill("M52,84L68,84C69.5,88 77,87.9 86,90C103,94 113,103 114,120L86,120Q80,104 66,95Q56,89 52,84Z", skin.base)}
    ${fill("M50,86Q62,93 70,97Q82,105 88,120L82,120Q76,107 64,99Q54,93 46,88.6Z", shade(pelt, 0.66))}
    ${!isSmall && dashes("M50,89Q64,96 70,100Q80,108 84,120", "#d8c49a", 0.7, "2.4 2")}
    ${!isSmall && line("M36,100L41,102.4M40,107L45,109.4M43,114L48,116.4", shade(pelt, 0.45), 0.9)}`;
}

function toga({ cloth, isSmall }: Sitter): Markup {
  // The light line retraces the upper edge of the big fold, so the two curves belong together.
  return html`
    ${fill("M47,86Q60,92 73,86L74,89Q60,96 46,89Z", cloth.shade)}
    ${fill("M20,96Q30,90 42,88Q66,98 88,120L52,120Q42,104 20,96Z", cloth.shade)}
    ${!isSmall && line("M26,95Q48,102 62,120M34,91.6Q58,101 76,120M92,93Q88,106 92,120", cloth.deep, 0.9, 0.7)}
    ${line("M20,96Q30,90 42,88Q66,98 88,120", cloth.lit, 0.9)}`;
}

function cuirass({ paints, isSmall }: Sitter): Markup {
  const edge = "#7a5418";
  // The shade is a translucent brown, so the gold's own paint stays visible below it.
  return html`
    ${fill("M50,86Q60,94 70,86L84,92Q88,106 85,120L35,120Q32,106 36,92Z", paints.gold)}
    ${fill("M62,91Q67,90 70,86L84,92Q88,106 85,120L66,120Q74,104 62,91Z", "#5a2c08", 0.26)}
    ${line("M50,86Q60,94 70,86L84,92Q88,106 85,120M35,120Q32,106 36,92L50,86", edge, 0.7)}
    ${line("M39,105Q49,111.4 59,106M61,106Q71,111.4 81,105", edge, 1)}
    ${!isSmall && line("M60,107L60,120M50,115.4Q60,117.4 70,115.4", edge, 0.8)}`;
}

function sailor({ cloth }: Sitter): Markup {
  // Each stripe is 2.4 high and takes its width from the body's edge at its lower side. The last
  // one asks for y 118.7; past 120 the edge formula gives NaN and would spoil the path.
  const stripes = [92.5, 97.5, 102.5, 107.5, 112.5, 117.5].map(
    (y) =>
      path`M${bodyEdge(y + 1.2)},${y - 1.2}L${120 - bodyEdge(y + 1.2)},${y - 1.2}L${120.4 - bodyEdge(y + 1.2)},${y + 1.2}L${bodyEdge(y + 1.2) - 0.4},${y + 1.2}Z`,
  );
  // The stripes lie between linen and collar, so the collar cuts off the upper ones at the neck.
  return html`
    ${fill(BODY, LINEN)}
    ${fill(stripes.join(""), cloth.base)}
    ${fill("M46,86Q60,93 74,86L75,89Q60,97 45,89Z", LINEN_SHADE)}`;
}

/**
 * Six threads centred on 27.5, which is also the middle of the left epaulette.
 */
const FRINGES = [20, 23, 26, 29, 32, 35];

function captain({ cloth, paints, isSmall }: Sitter): Markup {
  // Three rows of two, each pair 9.5 from the middle line.
  const buttons = [100, 107, 114].flatMap((y) => [[50.5, y] as const, [69.5, y] as const]);
  const fringe = FRINGES.map((x) => path`M${x},95L${x - 1},100`).join("");
  // The fringe is drawn before the epaulettes, which cover the upper ends of its threads. The
  // right epaulette mirrors the left, so its turn has the opposite sign.
  return html`
    ${fill("M51,85L60,106L69,85Q60,90 51,85Z", "#f2f0ea")}
    ${fill("M56.6,88L63.4,88L62,93L64,101L60,104L56,101L58,93Z", "#ffffff")}
    ${!isSmall && line("M58,95L57.4,101M62,95L62.6,101", LINEN_SHADE, 0.6)}
    ${fill(both("M50,84.6L44,90L50,103L60,109L55,98Z"), cloth.shade)}
    ${line("M50.4,85L60,108M69.6,85L60,108M60,108L60,120", paints.gold, 1.3)}
    ${!isSmall && discs(buttons, 1.2, "#e2b24c")}
    ${line(both(fringe), "#d4a640", 1)}
    ${oval({ x: 27.5, y: 94.4, rx: 9.4, ry: 3.6, turn: -14 }, paints.gold)}
    ${oval({ x: 92.5, y: 94.4, rx: 9.4, ry: 3.6, turn: 14 }, paints.gold)}`;
}

function waistcoat({ plain, isSmall }: Sitter): Markup {
  // Linen fills the whole body and the right sleeve is darkened before the waistcoat goes on. The
  // bow's two triangles meet at 60,92, and the small disc hides that point.
  return html`
    ${fill(BODY, LINEN)}
    ${fill("M86,90C103,94 113,103 114,120L80,120L76,88Z", LINEN_SHADE)}
    ${fill("M42,89.4L51,86L60,104L69,86L78,89.4Q80,104 83,120L37,120Q40,104 42,89.4Z", plain.base)}
    ${fill("M60,104L69,86L78,89.4Q80,104 83,120L60,120Z", plain.shade)}
    ${
      !isSmall &&
      discs(
        [
          [60, 108],
          [60, 113],
          [60, 118],
        ],
        0.9,
        "#e2b24c",
      )
    }
    ${fill("M50,84.4L60,89.4L55.4,95ZM70,84.4L60,89.4L64.6,95Z", "#fbf9f2")}
    ${fill("M60,92L54.6,89L54.6,95ZM60,92L65.4,89L65.4,95Z", "#1d1a20")}
    ${disc(60, 92, 1.2, "#3a3440")}`;
}

function duster({ cloth, isSmall }: Sitter): Markup {
  // The left lapel alone. The right one has the same points mirrored, 37.6 becoming 82.4, but is
  // spelled out because its color differs.
  const lapel = "M50,84L42,84.4L37.6,97L47,101L55,116L59.4,107Z";
  return html`
    ${fill("M52,85.4Q60,91 68,85.4L60,110Z", "#d8cdb6")}
    ${fill("M61,89Q66,88 68,85.4L60,110Z", "#a3957f")}
    ${fill(lapel, cloth.shade)}
    ${fill("M70,84L78,84.4L82.4,97L73,101L65,116L60.6,107Z", cloth.deep)}
    ${line("M59.4,107L60,120", cloth.line, 0.9)}
    ${!isSmall && line("M12,107Q28,97 44,100M108,107Q92,97 76,100", cloth.line, 0.9, 0.8)}`;
}

function greatcoat({ cloth, paints, isSmall }: Sitter): Markup {
  // The lower row ends at 109.4, clear of the belt that begins at 113.6.
  const buttons = [102, 108].flatMap((y) => [[51.5, y] as const, [68.5, y] as const]);
  // The belt is drawn over the front seam, then the buckle: a gold plate with a smaller box in the
  // belt's color, both centred on x 60, which makes it look like an open frame.
  return html`
    ${fill("M50,84L42.6,91L60,102L60,89Z", cloth.shade)}
    ${fill("M70,84L77.4,91L60,102L60,89Z", cloth.deep)}
    ${line("M60,102L60,120", cloth.line, 0.8)}
    ${!isSmall && discs(buttons, 1.4, "#e2b24c")}
    ${line(both("M20,96L37,91.6"), cloth.deep, 3.2)}
    ${fill("M33,113.6L87,113.6L87.4,117.6L32.6,117.6Z", "#2a2016")}
    ${box({ x: 57.4, y: 112.8, width: 5.2, height: 5.6, round: 0.8 }, paints.gold)}
    ${box({ x: 58.8, y: 114.2, width: 2.4, height: 2.8 }, "#2a2016")}`;
}

export const OLDEN_PAINTERS = {
  hide,
  toga,
  cuirass,
  sailor,
  captain,
  waistcoat,
  duster,
  greatcoat,
};
