/*
 * Builds the outline of the hair over the forehead as path data, and paints it in a separate step.
 * The outline is kept as a string because it has a second use: the head takes such a path to throw
 * the hair's shadow on the brow. Each style's outline is built on the same two measures, taken
 * from the face, so hair, stubble and highlights stay in register when the face changes. Painting
 * expects the outline made for the same sitter, since the details on top are chosen by hairstyle
 * and not read from the path.
 */
import { own } from "../../basics/data";
import { html, type Markup } from "../../basics/markup";
import { HATS } from "../look/outfit-options";
import type { Face } from "./face";
import { curls, fill, line, type Point, path } from "./shapes";
import type { Sitter } from "./sitter";

/** The measures of the hair over a head: half its width, and its highest point. */
interface Cap {
  half: number;
  crown: number;
}

/**
 * With cheeks of 20 and a top of 24, half is 22 and crown 19.5: the hair stands 2 outside the
 * cheeks and 4.5 above the skull.
 */
const capOf = ({ cheeks, top }: Face): Cap => ({ half: cheeks + 2, crown: top - 4.5 });

/** Over the crown from one temple to the other. */
function overHead({ half, crown }: Cap, side: number): string {
  // Leaves the path open, with the pen at the right temple at height side. Callers must put this
  // first, then draw the fringe from right to left and close it. The peak sits at x 59, slightly
  // left of the middle.
  return path`M${60 - half},${side}C${59.4 - half},${crown + 9} ${60 - 0.66 * half},${crown} 59,${crown}C${60 + 0.66 * half},${crown} ${60.6 + half},${crown + 9} ${60 + half},${side}`;
}

/** Parted at the left, to frame the face down to a height. */
function parted(face: Face, side: number, line = 35): string {
  const cap = capOf(face);
  const { half } = cap;
  // The fringe rises to its highest point at x 52, 5 above line, which makes the parting. A line
  // of 35 puts that point at y 30; the rest of the fringe moves with it.
  return path`${overHead(cap, side)}Q${57.6 + half},${side - 5} ${56.8 + half},${line + 8}Q${56 + half},${line + 2} 70,${line + 0.6}Q58,${line - 0.4} 52,${line - 5}Q50,${line + 0.8} 45,${line + 2.4}Q${65 - half},${line + 4} ${63.2 - half},${line + 9}Q${62.4 - half},${side - 5} ${60 - half},${side}Z`;
}

/** Parted too, and falling beside the cheeks. */
function flowing(face: Face): string {
  const cap = capOf(face);
  const { half } = cap;
  const [left, right] = [60 - half, 60 + half];
  // The sides run on past the temples to points at y 88, then turn back up inside the cheeks to
  // the parting at x 52.
  return path`${overHead(cap, 52)}C${right + 1},66 ${right + 2},76 ${right - 1.6},88Q${right - 3.4},74 ${right - 4.6},64Q${right - 5},52 ${right - 6},45Q${right - 8},36.6 70,35.4Q58,34 52,29.4Q49,35.4 ${left + 9},38.4Q${left + 5.6},44 ${left + 5},54Q${left + 5},70 ${left + 1.4},88C${left - 2},76 ${left - 1},66 ${left},52Z`;
}

function cropped(face: Face): string {
  const cap = capOf(face);
  const { half } = cap;
  // Straight segments between the curves cut the notches of a short fringe.
  return path`${overHead(cap, 48)}Q${58 + half},45 ${57 + half},39L74,39.6Q72,36 69,34.4L65,38Q62,35 58,34L54,37Q51,35 48.6,34.6L45.4,39Q${65.4 - half},39 ${63 - half},41Q${62 - half},45 ${60 - half},48Z`;
}

function swept(face: Face): string {
  const { half, crown } = capOf(face);
  // Does not use overHead, because the crown is lopsided: it starts low at the left and is pulled
  // up to the right, towards crown - 5.4.
  return path`M${60 - half},48C${58.6 - half},${crown + 10} ${60 - 0.7 * half},${crown + 2} 50,${crown + 2}Q60,${crown - 5.4} 74,${crown - 1}C${62 + half},${crown + 3} ${62.4 + half},${crown + 14} ${60 + half},48Q${57.6 + half},45 ${57 + half},40Q${54 + half},33.4 68,34.4Q52,35.4 46.6,31.4Q44,36 ${63.4 - half},41Q${62 - half},45 ${60 - half},48Z`;
}

function curly(face: Face): string {
  const { half, crown } = capOf(face);
  const wide = half + 2.4;
  // Nine points over the crown from left to right, 20 degrees apart. The angle starts at 20
  // because the point at 0 is given by hand below; the last one, at 180, lands on the right temple
  // at y 48. The arch reaches nearly to crown - 2.
  const over = Array.from({ length: 9 }, (_, index): Point => {
    const angle = (Math.PI * (index + 1)) / 9;
    return [60 - wide * Math.cos(angle), 48 - (50 - crown) * Math.sin(angle)];
  });
  const fringe: Point[] = [
    [56 + half, 41],
    [73, 37.4],
    [65, 35],
    [56.6, 34.6],
    [48, 37],
    [64 - half, 41.6],
    [60 - wide, 48],
  ];
  // The fringe leads back from right to left and ends on the starting point, so the ring of curls
  // closes at the left temple.
  return curls([[60 - wide, 48], ...over, ...fringe], 4.6);
}

function mohawk({ top }: Face): string {
  // The crest stands 16 above the skull. Its width is fixed and ignores the cheeks, so the sides
  // are left to the stubble.
  const tip = top - 16;
  return path`M52,40Q48,${top + 2} 51,${top - 4}L53,${top - 2}Q51,${tip + 10} 54.6,${tip + 4}L56.4,${tip + 8}Q57,${tip + 2} 61.6,${tip}L62,${tip + 5.4}Q65,${tip + 3} 67.8,${tip + 4.4}L66.8,${top - 4}Q70,${top} 69,${top + 4}Q70,${top + 10} 67.6,40L64,36.4L60.6,41L57,36.6Z`;
}

function undercut(face: Face): string {
  const { half, crown } = capOf(face);
  // Starts 5 inside the left edge of the cap but passes the right one by 1.4, so the shaved side
  // shows at the left.
  return path`M${65 - half},40C${60 - half},${crown + 6} 46,${crown - 3} 60,${crown - 4}C${58 + half},${crown - 5} ${64 + half},${crown + 6} ${61.4 + half},45Q${59 + half},43 ${57 + half},37Q${52 + half},33.6 66,35Q52,35.6 46.4,31Q46,36 ${65 - half},40Z`;
}

function wild(face: Face): string {
  const { half, crown } = capOf(face);
  const [left, right] = [60 - half, 60 + half];
  // The middle spikes follow the crown, while those at the sides keep fixed heights and move only
  // outwards with the width.
  return path`M${left + 0.6},50L${left - 5},45L${left - 1},41L${left - 8.6},31L${left + 0.4},31.6L${left - 3},17.6L44.6,${crown + 1.6}L45,${crown - 9}L55,${crown - 2}L61.6,${crown - 14}L67,${crown - 1.6}L77.4,${crown - 8}L77,${crown + 3}L${right + 4},18L${right},32L${right + 8.6},32L${right + 1},42L${right + 5},46L${right - 0.6},50L${right - 3.4},41L74,40L70,34.6L65,39L59,33.6L54,38.4L49,34L45,39.6L${left + 3.4},41Z`;
}

type Outline = (face: Face) => string;

/** The mass over the forehead; what hangs or stands behind the head is drawn before it. */
const STYLES: Readonly<Record<string, Outline>> = {
  short: cropped,
  topknot: cropped,
  swept,
  curly,
  mohawk,
  undercut,
  wild,
  long: flowing,
  // The number is the height at which the hair ends at the temples. It is lowest for locks at 52
  // and highest for the bun at 46, whose hairline is also raised by 1.
  locks: (face) => parted(face, 52),
  braids: (face) => parted(face, 51),
  ponytail: (face) => parted(face, 47),
  bun: (face) => parted(face, 46, 34),
};

/** Under a hat only what comes out at the temples. */
function underHat(face: Face): string {
  const { half } = capOf(face);
  // Here s is -1 for the left temple and 1 for the right. With half 22 the right lock hangs from x
  // 77.6 to 81.2 and ends at y 52.
  const lock = (s: number): string =>
    path`M${60 + s * (half - 0.8)},38Q${60 + s * (half - 0.2)},46 ${60 + s * (half - 0.8)},52Q${60 + s * (half - 3)},48 ${60 + s * (half - 4.4)},38Z`;
  // Each lock opens with its own move and closes itself, so the two strings join into one valid
  // path.
  return lock(-1) + lock(1);
}

/** The outline of the hair over the face; empty when there is none. */
export function frontHair({ look, face, hairStyle }: Sitter): string {
  const outline = own(STYLES, hairStyle);
  // A style outside the table, such as buzz, has no outline even under a hat. Those in the table
  // all get the same temple locks there.
  if (!outline) return "";
  return HATS.includes(look.head) ? underHat(face) : outline(face);
}

/** What is left of shaved hair. */
function stubble({ look, face, hair }: Sitter): Markup {
  const { half, crown } = capOf(face);
  // Pulled in to 0.2 outside the cheeks and 0.5 above the skull, so that it hugs the head and
  // stays under any fuller hair.
  const cap = { half: half - 1.8, crown: crown + 4 };
  const outline = path`${overHead(cap, 47)}Q${55 + half},38 72,36.4Q60,33 48,36.4Q${65 - half},38 ${61.8 - half},47Z`;
  return fill(outline, hair.base, look.hair === "buzz" ? 0.62 : 0.38);
}

/**
 * Mohawk and undercut are also in the outline table: they get stubble first and their mass over
 * it. Buzz gets the stubble alone.
 */
const SHAVED = ["buzz", "mohawk", "undercut"];
const FLOWING = ["long", "locks", "braids", "ponytail", "bun"];

/** Light at the left, one lock in shade at the right, a few strands. */
function gloss({ face, hair, hairStyle }: Sitter): Markup {
  const { half, crown } = capOf(face);
  const [left, right] = [60 - half, 60 + half];
  const lit = path`M${left + 3},38C${left + 4},${crown + 9} ${left + 10},${crown + 3} 55,${crown + 2}C${left + 15},${crown + 6} ${left + 9},${crown + 11} ${left + 7},36.4Z`;
  const dark = path`M${right - 0.4},46C${right},${crown + 12} ${60 + 0.7 * half},${crown + 3} 66,${crown + 1.4}C${right - 8},${crown + 8} ${right - 5},34 ${right - 3},42Z`;
  // Strands of the parted styles spring from the parting near x 53; the others fall forward from
  // the crown.
  const strands = FLOWING.includes(hairStyle)
    ? path`M53.4,29.6Q55,${crown + 4} 60,${crown + 1.6}M54,30Q64,${crown + 7} ${right - 4},37M51,30.4Q46,33 ${left + 5},39`
    : path`M50,${crown + 3}Q58,${crown + 6} 62,33M60,${crown + 2}Q68,${crown + 6} 71,33`;
  return html`
    ${fill(lit, hair.lit, 0.75)}
    ${fill(dark, hair.shade, 0.85)}
    ${line(strands, hair.deep, 0.7, 0.5)}`;
}

/**
 * The styles that take gloss. Curly, mohawk and wild are left out because they get ringlets or
 * tufts instead.
 */
const SMOOTH = ["short", "topknot", "swept", "undercut", ...FLOWING];

function ringlets({ face, hair }: Sitter): Markup {
  const { crown } = capOf(face);
  // The arc flags 1 1 take the long way round over the top, which leaves the ring open at the
  // bottom.
  const ring = (x: number, y: number): string =>
    path`M${x - 2.2},${y + 1.6}A2.7,2.7 0 1 1 ${x + 2.4},${y + 1.2}`;
  const rings = [
    ring(45, crown + 14),
    ring(53, crown + 6),
    ring(65, crown + 5.4),
    ring(75.4, crown + 13),
    ring(59.6, crown + 13.4),
  ];
  return line(rings.join(""), hair.deep, 0.9, 0.45);
}

function tufts({ face, hair, hairStyle }: Sitter): Markup {
  const { crown } = capOf(face);
  // Each stroke runs from the hairline up into a spike, so these points have to be moved along
  // with the outlines of mohawk and wild.
  const lines =
    hairStyle === "mohawk"
      ? path`M56,36Q54,${crown} 58,${crown - 8}M61,37Q60,${crown} 62.6,${crown - 9}M65,35Q65.6,${crown + 4} 65,${crown - 2}`
      : path`M50,33Q47,${crown + 4} 46.4,${crown - 4}M60,32Q59.6,${crown} 61,${crown - 8}M70,33Q72,${crown + 4} 75.6,${crown - 3}`;
  return line(lines, hair.deep, 0.8, 0.55);
}

export function hairOver(sitter: Sitter, outline: string): Markup {
  const { look, paints, isSmall, hairStyle } = sitter;
  const isHatted = HATS.includes(look.head);
  // Details are dropped at small size, under a hat, and where there is no mass to carry them.
  // Stubble does not depend on this and is drawn in those cases too.
  const isPlain = isSmall || isHatted || !outline;
  return html`
    ${SHAVED.includes(hairStyle) && stubble(sitter)}
    ${outline && fill(outline, paints.hair)}
    ${!isPlain && SMOOTH.includes(hairStyle) && gloss(sitter)}
    ${!isPlain && hairStyle === "curly" && ringlets(sitter)}
    ${!isPlain && ["mohawk", "wild"].includes(hairStyle) && tufts(sitter)}`;
}
