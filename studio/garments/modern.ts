/*
 * Paints modern gear: camouflage fatigues, a plate carrier, a slung rifle and a night optic. Each
 * painter stacks its shapes from back to front. The plain shape functions are imported as flat and
 * ink because the tailor's own fill and line take those names inside the painters; constants built
 * on loading, before there is a body, can use only the plain ones.
 */
import {
  box,
  disc,
  fill as flat,
  line as ink,
  mirrored,
  oval,
} from "../../page/art/drawing/shapes";
import { html, type Markup } from "../../page/basics/markup";
import { rng } from "../../page/basics/seeds";
import type { Landmarks } from "../../page/studio/catalogue/landmarks";
import { COAT, collar, openAtNeck, tailorFor } from "../tailor";

const [CLOTH, SEAM] = ["#6c6c4e", "#2c2e1e"];
const COLLAR_LEFT = "M43.6,91Q40,100 44,108L59,114L50,99Q47,95 47.6,90Z";
const PLACKET = "M60,112L60,200";
const night = flat("M60,80L140,80L140,210L64,210Z", "#0c0a06", 0.28);

/** Blots of one colour, always the same ones. */
function blots(seed: number, color: string): Markup {
  // A new generator for each call: the pattern depends on the seed alone, not on which body was
  // painted before.
  const draw = rng(seed);
  // Takes five draws in the order of the fields, so adding or moving one changes the blots that
  // follow. A draw of 0.5 throughout gives x 60, y 140, radii 9 and 3.7, and no turn.
  const blot = (): Markup =>
    oval(
      {
        x: -4 + 128 * draw(),
        y: 90 + 100 * draw(),
        rx: 6 + 6 * draw(),
        ry: 2.4 + 2.6 * draw(),
        turn: Math.round(60 * draw() - 30),
      },
      color,
    );
  return html`${Array.from({ length: 30 }, blot)}`;
}

export function fatigues(body: Landmarks): Markup {
  const { piece, fill, line, shadows, arms } = tailorFor(body);
  const pocket = "M35,128L51,128L51,144Q43,147 35,144Z";
  // Starts 1 above the pocket and is 0.6 wider on both sides, so that it covers the pocket's upper
  // edge when painted after it.
  const flap = "M34.4,127L51.6,127L51.6,133Q43,137 34.4,133Z";
  // The blots come first: light, shadows and seams must lie over the camouflage, or it would look
  // like stains on top of the folds.
  return html`${openAtNeck(html`
    ${piece(
      COAT,
      CLOTH,
      html`
        ${blots(3, "#4b4e33")}${blots(11, "#8b8460")}${blots(23, "#3a3324")}
        ${fill("M10,116Q16,102 36,99Q23,107 18,128L8,150Z", "#fff6d8", 0.16)}
        ${shadows(0.3)}${arms("#26281a", 1.1)}${line(PLACKET, SEAM, 1.3)}
        ${line(pocket + mirrored(pocket), "#34361f", 0.9)}
        ${fill(flap + mirrored(flap), "#5c5c40")}${line(flap + mirrored(flap), "#34361f", 0.9)}`,
    )}
    ${piece("M48,88L72,88L71,104L60,115L49,104Z", "#4c4c3a", flat("M62,80L80,80L80,120L60,120Z", "#000", 0.3), false)}`)}
    ${collar("#5a5a44", 1.6, "#2a2a1e")}
    ${piece(COLLAR_LEFT, "#7c7c56", undefined, false)}${piece(mirrored(COLLAR_LEFT), "#77764f", night, false)}
    ${ink("M43.6,91Q40,100 44,108L59,114M76.4,91Q80,100 76,108L61,114", SEAM, 0.9)}`;
}

const [TAN, WEB] = ["#857552", "#4a402a"];
const VEST = "M38,112Q60,118 82,112L84,166Q60,172 36,166Z";
const SHOULDER = "M37,96L47,95L50,116L40,116Z";

export function carrier(body: Landmarks): Markup {
  const { piece, line, stitches, fill } = tailorFor(body);
  // Three sagging rows in a single path; 120 gives M38,120Q60,125 82,120.
  const webbing = [120, 126, 132].map((y) => `M38,${y}Q60,${y + 5} 82,${y}`).join("");
  // From its left edge x: the pouch is 12.4 wide at the top, its flap 0.4 wider on both sides.
  // With x at 39.4 and 53.8, the first pouch ends at 51.8 and leaves 2 before the next.
  const pouch = (x: number): Markup => html`
    ${piece(`M${x},139L${x + 12.4},139L${x + 12},163L${x + 0.4},163Z`, "#746544", undefined, false)}
    ${fill(`M${x - 0.4},138L${x + 12.8},138L${x + 12.8},146Q${x + 6},149 ${x - 0.4},146Z`, "#96865e")}
    ${line(`M${x},139L${x + 12.4},139L${x + 12},163L${x + 0.4},163ZM${x - 0.4},146Q${x + 6},149 ${x + 12.8},146`, WEB, 0.8)}`;
  // The vest's outline is used three times. The second, without a colour, only lays shadow on the
  // right half and has to follow the pouches to darken them too; the edge line then stays clear on
  // top.
  return html`
    ${piece(SHOULDER, TAN, undefined, false)}${piece(mirrored(SHOULDER), "#6e6044", undefined, false)}
    ${piece(VEST, TAN, html`${stitches(webbing, WEB, 1, "4.4 1.4")}${fill("M38,112L44,113L42,168L36,166Z", "#fff2d0", 0.2)}`, false)}
    ${[39.4, 53.8, 68.2].map(pouch)}
    ${piece(VEST, "none", fill("M64,100L130,100L130,180L67,180Z", "#100a04", 0.28), false)}
    ${line(VEST, WEB, 0.9)}`;
}

/** Slung across the chest, muzzle down. */
export function rifle(body: Landmarks): Markup {
  const { line } = tailorFor(body);
  const sling = "M80,95.6L88,112L84,124M40,95.6L31,112L30,140";
  const [black, edge] = ["#24252b", "#5e626e"];
  // The sling is drawn where it hangs, outside the group. The gun is drawn level with its muzzle
  // at the left; the group first turns it about 60,134 and then lifts it by 8, so the muzzle's end
  // at 14.6,131.5 lands near 20,148.
  return html`
    ${line(sling, "#14140e", 4.2)}${line(sling, "#55553c", 2.8)}
    <g transform="translate(0 -8) rotate(-32 60 134)">
      ${flat("M81,129L97,128L98,142L92,142L88,136L81,135Z", black)}
      ${flat("M56,128L82,128L82,136.6L74,136.6L77,146L71.6,146L68.6,137L56,137Z", black)}
      ${flat("M59,136L66.6,136L64.4,149.4L57.4,148Z", "#2e3038")}
      ${flat("M33,129L56,128.6L56,135.6L33,134.6Z", "#33353d")}
      ${ink("M37,130.8L53,130.6M37,133L53,133", "#15161a", 0.9)}
      ${box({ x: 18, y: 130.6, width: 15, height: 1.9 }, black)}${box({ x: 14.6, y: 130, width: 4, height: 3.1, round: 0.6 }, black)}
      ${flat("M34.4,129L36,123.6L37.6,129Z", black)}
      ${box({ x: 60, y: 122.6, width: 14, height: 4.4, round: 1.4 }, "#33353d")}${box({ x: 63, y: 126.4, width: 8, height: 2 }, black)}
      ${ink("M33,129L82,128M82,129L97,128M60.6,123.4L73,123.4", edge, 0.8)}
    </g>`;
}

/** Folded up on the mount of the combat helmet; seen from the side, one tube hides half the other. */
export function optic({ key }: Landmarks): Markup {
  // Low on the brow of the helmet: above it, every view would cut it off.
  const [x, y] = [60, 20];
  // Half the distance between the tubes' centres. Each tube is 8.8 wide, so 4.4 makes them touch
  // at x 60, while 5.4 leaves a gap from 59 to 61.
  const apart = key === "dragonborn" ? 4.4 : 5.4;
  // The side, 1 or -1, moves a tube but does not mirror it: the bright strip stays on the left of
  // both, as the light demands.
  const tube = (side: number): Markup => html`
    ${box({ x: x + side * apart - 4.4, y: y - 12, width: 8.8, height: 14.4, round: 2.6 }, "#2a2c26")}
    ${box({ x: x + side * apart - 3.8, y: y - 11.4, width: 7.6, height: 13.2, round: 2.2 }, "#43473c")}
    ${box({ x: x + side * apart - 3.4, y: y - 10, width: 2.4, height: 11, round: 1.2 }, "#7a8070")}
    ${disc(x + side * apart, y - 9.6, 3.5, "#15201c")}${disc(x + side * apart, y - 9.6, 2.5, "#2c7a58")}
    ${disc(x + side * apart - 0.8, y - 10.4, 1.1, "#9af0c4")}`;
  // The bridge comes last, from x 57 to 63, to lie across the inner edges of both tubes.
  return html`
    ${box({ x: x - 4, y: y - 2, width: 8, height: 11, round: 1.2 }, "#2c2f26")}
    ${box({ x: x - 3, y: y + 4, width: 6, height: 3, round: 0.8 }, "#6b7060")}
    ${tube(1)}${tube(-1)}${box({ x: x - 3, y: y - 6, width: 6, height: 3.4 }, "#23251f")}`;
}
