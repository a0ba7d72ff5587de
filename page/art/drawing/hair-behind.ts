/*
 * Draws the hair that lies behind the head or falls beside the neck, rather than the hair over the
 * brow. One entry point looks the hairstyle up in a table of drawing functions, and two more draw
 * what hangs in front of the clothes. A style may need more than one of them: long hair has a mass
 * behind and curtains beside, while braids have nothing behind. Shapes are measured outwards from
 * the middle line at x 60 by the width of the cheeks, and y grows downwards.
 */
import { own } from "../../basics/data";
import { html, type Markup, nothing } from "../../basics/markup";
import { HELMETS } from "../look/outfit-options";
import { rim } from "./body";
import { both, box, curls, fill, line, mirrored, oval, type Point, path } from "./shapes";
import type { Sitter } from "./sitter";

/** One mass, all of it in the head's shade. */
function mass({ hair, rim: glow }: Sitter, outline: string): Markup {
  return html`${rim(outline, glow)}${fill(outline, hair.shade)}`;
}

/**
 * The edges stand 3.6 outside the cheeks and spread 2 more by the foot at y 96: with cheeks of 20
 * the left edge goes from x 36.4 to 34.4. The front hair is capped at 2 outside the cheeks, so
 * this mass shows past it.
 */
function long(sitter: Sitter): Markup {
  const { face, hair, isSmall } = sitter;
  const [left, right] = [56.4 - face.cheeks, 63.6 + face.cheeks];
  const crown = face.top - 5;
  const outline = path`M60,${crown}C${right - 9},${crown} ${right},${crown + 10} ${right},50L${right + 2},96L${left - 2},96L${left},50C${left},${crown + 10} ${left + 9},${crown} 60,${crown}Z`;
  const strands = path`M${left + 8},70L${left + 7},92M${right - 8},70L${right - 7},92`;
  return html`${mass(sitter, outline)}${!isSmall && line(strands, hair.deep, 0.8, 0.7)}`;
}

function curly(sitter: Sitter): Markup {
  const wide = sitter.face.cheeks + 8;
  // Points down one side, where side is 1 for the right and -1 for the left. With cheeks of 20,
  // wide is 28 and the right side swells from x 80 to 90, then closes to 79.
  const half = (side: number): Point[] => [
    [60 + side * (wide - 8), 28],
    [60 + side * (wide - 1), 41],
    [60 + side * (wide + 2), 52],
    [60 + side * (wide + 2), 63],
    [60 + side * (wide - 1), 74],
    [60 + side * (wide - 9), 83],
  ];
  // The left half is reversed so that the points go down the right and back up the left; otherwise
  // the outline would cross itself.
  return mass(sitter, curls([...half(1), ...half(-1).reverse()], 5));
}

function ponytail(sitter: Sitter): Markup {
  const { face, hair, isSmall } = sitter;
  const side = 60 + face.cheeks;
  // Hangs at the right only. Its root starts 6 inside the cheek line, so a head painted afterwards
  // hides the joint.
  const tail = path`M${side - 6},34Q${side + 6},27 ${side + 15},36Q${side + 23},48 ${side + 17},66Q${side + 14},76 ${side + 5},84Q${side + 10},68 ${side + 5},56Q${side + 2},46 ${side - 4},42Z`;
  const strands = path`M${side + 1},38Q${side + 13},42 ${side + 13},60Q${side + 12},70 ${side + 8},78M${side + 4},35Q${side + 17},40 ${side + 17},58`;
  return html`${mass(sitter, tail)}
    ${fill(path`M${side - 4},36Q${side + 6},32 ${side + 10},44Q${side + 13},56 ${side + 9},68Q${side + 9},56 ${side + 4},50Q${side},44 ${side - 4},42Z`, hair.base)}
    ${!isSmall && line(strands, hair.deep, 0.7, 0.6)}`;
}

function bun(sitter: Sitter): Markup {
  const { face, hair, paints, rim: glow, isSmall } = sitter;
  // The knot ends 0.4 above the top of the face. The front hair rises 4.5 above that top, so the
  // two overlap without a gap.
  const knot = { x: 60, y: face.top - 8.4, rx: 8.6, ry: 8 };
  // The glow is the same oval moved 1.2 right and 0.5 up. It has to go down first, so that just a
  // thin crescent of it shows.
  return html`
    ${oval({ ...knot, x: 61.2, y: knot.y - 0.5 }, glow)}${oval(knot, paints.hair)}
    ${fill(path`M63,${knot.y - 7.4}Q71,${knot.y - 4} 68,${knot.y + 4}L62,${knot.y + 8}Q68,${knot.y} 63,${knot.y - 7.4}Z`, hair.shade)}
    ${!isSmall && line(path`M53,${knot.y + 1}Q58,${knot.y - 6} 65,${knot.y - 4}M55,${knot.y + 4}Q60,${knot.y - 2} 66,${knot.y + 1}`, hair.deep, 0.8, 0.6)}`;
}

function topknot(sitter: Sitter): Markup {
  const { face, hair, paints, rim: glow } = sitter;
  const y = face.top - 10;
  const knot = { x: 60, y, rx: 5.4, ry: 7 };
  // The gold tie comes last, across the foot of the knot: the knot reaches down to top - 3, and
  // the tie spans top - 6.4 to top - 3.6.
  return html`
    ${oval({ ...knot, x: 61.2, y: y - 0.5 }, glow)}${oval(knot, paints.hair)}
    ${oval({ x: 62.4, y, rx: 2.6, ry: 5.4 }, hair.shade)}
    ${box({ x: 55.6, y: face.top - 6.4, width: 8.8, height: 2.8, round: 1 }, paints.gold)}`;
}

/**
 * Styles without an entry, such as braids, draw nothing behind the head. The locks entry is the
 * plain long mass; the ropes come from the exported function of that name.
 */
const STYLES: Readonly<Record<string, (sitter: Sitter) => Markup>> = {
  long,
  locks: long,
  curly,
  ponytail,
  bun,
  topknot,
};

/** The hair that hangs or stands behind the head. */
export function hairBehind(sitter: Sitter): Markup {
  const { head } = sitter.look;
  if (head === "hood" || HELMETS.includes(head)) return nothing;
  return own(STYLES, sitter.hairStyle)?.(sitter) ?? nothing;
}

/** Plaits that begin behind the ears. */
function braids({ face, hair, rim: glow, isSmall }: Sitter): Markup {
  const start = 56.4 - face.cheeks;
  // Nine overlapping ovals, 5.7 apart from y 55 to 100.6, narrowing as they go. The sine bows the
  // row outwards by up to 1.6 while each step drifts 0.5 inwards, so the last one sits at start +
  // 4, where the clasp is centred.
  const knots = Array.from({ length: 9 }, (_, index) => ({
    x: start - Math.sin((index / 8) * Math.PI) * 1.6 + index * 0.5,
    y: 55 + index * 5.7,
    rx: 4.9 - index * 0.14,
    ry: 4.1,
  }));
  const plait = (side: 1 | -1): Markup => {
    // Measures are for the left plait; the right one is the reflection about x 60, so 36 becomes
    // 84.
    const at = (x: number): number => (side === 1 ? x : 120 - x);
    const color = side === 1 ? hair.base : hair.shade;
    const grooves = knots.map(
      ({ x, y }) => path`M${at(x) - 4},${y}L${at(x)},${y + 3}L${at(x) + 4},${y}`,
    );
    // The glows are all laid before the first knot, or each would smear over its neighbour. For
    // the clasp the centre is reflected first and half its width taken off after, because a box
    // starts at its left edge.
    return html`
      ${knots.map((knot) => oval({ ...knot, x: at(knot.x) + 1.2, y: knot.y - 0.5 }, glow))}
      ${knots.map((knot, index) => oval({ ...knot, x: at(knot.x), turn: index % 2 ? 8 : -8 }, color))}
      ${!isSmall && line(grooves.join(""), hair.deep, 0.9, 0.75)}
      ${box({ x: at(start + 4) - 3, y: 103.6, width: 6, height: 3.2, round: 1.2 }, "#d4a640")}`;
  };
  return html`${plait(1)}${plait(-1)}`;
}

/** Long hair over the shoulders. */
function curtains({ face, hair, rim: glow, isSmall }: Sitter): Markup {
  const side = 60 - face.cheeks;
  const fall = path`M${side - 3.4},48C${side - 7},74 ${side - 8},92 ${side - 4},108Q${side - 1},112 ${side + 2},107Q${side + 5},108 ${side + 6},102C${side + 4},90 ${side + 7},80 ${side + 5},62Z`;
  const strands = path`M${side},72Q${side - 3},90 ${side},105M${side + 3.4},74Q${side + 1},90 ${side + 3},102`;
  // Just the right-hand fall gets the glow, as the lantern stands on that side.
  return html`
    ${rim(mirrored(fall), glow)}${fill(fall, hair.base)}${fill(mirrored(fall), hair.shade)}
    ${!isSmall && line(both(strands), hair.deep, 0.8, 0.5)}`;
}

/** What falls over the clothes, beside the neck. */
export function hairBeside(sitter: Sitter): Markup {
  // A hood hides this hair, but a helmet does not, unlike the hair behind the head.
  if (sitter.look.head === "hood") return nothing;
  if (sitter.hairStyle === "long") return curtains(sitter);
  return sitter.hairStyle === "braids" ? braids(sitter) : nothing;
}

/** Ropes of hair that fall over the shoulders. */
export function locks({ face, hair, paints, isSmall }: Sitter): Markup {
  const side = 60 - face.cheeks;
  // The outer rope is the longest: the ends climb from y 106 to 91 as they move inwards.
  const ropes = [0, 1, 2, 3].map((index) => {
    const x = side - 1.6 + 1.3 * index;
    return path`M${x + 1},${40 + index}Q${side - 9 + index * 2.6},${64 + index * 3} ${side - 7 + index * 3.4},${106 - index * 5}`;
  });
  const bead = path`M${side - 8.4},86L${side - 5},86M${side - 1.6},92L${side + 1.6},92`;
  // Each rope is a dark stroke of 4.4 under a hair stroke of 3, which leaves an edge of 0.7 on
  // either side. Drawing them in pairs lets each rope cover the one before. Neither hairstyle nor
  // headwear is checked here, so the caller must do it.
  return html`${ropes.map((rope) => html`${line(both(rope), hair.deep, 4.4)}${line(both(rope), paints.hair, 3)}`)}
    ${!isSmall && line(both(bead), "#d4a640", 2.6)}`;
}
