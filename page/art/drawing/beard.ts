/*
 * Draws the lower part of a face: the mouth together with whatever beard the look names. Each
 * style is a painter that stacks its layers from back to front, and the mouth is one of those
 * layers, because its place in the stack differs between styles. The outlines are computed from
 * the sitter's cheeks, jaw and chin around the middle line x = 60, so a beard follows the face it
 * sits on. Darker shapes on the right half give it depth.
 */
import { own } from "../../basics/data";
import { html, type Markup } from "../../basics/markup";
import { mouth } from "./features";
import { box, fill, line, oval, path } from "./shapes";
import type { Sitter } from "./sitter";
import { mix } from "./tones";

const MOUSTACHE =
  "M60,66.6Q56,64.4 51.6,67.6Q49.6,69.6 47.6,69.8Q50.6,72 55,70.8Q58.6,70 60,68.8Q61.4,70 65,70.8Q69.4,72 72.4,69.8Q70.4,69.6 68.4,67.6Q64,64.4 60,66.6Z";
const LONG_MOUSTACHE =
  "M60,66.4Q55.6,64 51,67.6Q48.6,70.4 46,73.4Q50.6,74 54.4,71.2Q58.4,70.2 60,68.8Q61.6,70.2 65.6,71.2Q69.4,74 74,73.4Q71.4,70.4 69,67.6Q64.4,64 60,66.4Z";

/**
 * The shaded half is that of the short moustache for either outline, so the drooping tip of the
 * long one keeps the main color. An elder's moustache is mixed towards a pale grey.
 */
function moustache({ hair, look }: Sitter, outline = MOUSTACHE): Markup {
  const color = look.age === "elder" ? mix(hair.lit, "#e8e4e0", 0.4) : hair.base;
  return html`
    ${fill(outline, color)}
    ${fill("M60,66.6Q64,64.4 68.4,67.6Q70.4,69.6 72.4,69.8Q69.4,72 65,70.8Q61.4,70 60,68.8Z", hair.shade, 0.7)}`;
}

function stubble({ face, hair }: Sitter): Markup {
  const { cheeks, jaw, chin } = face;
  // One unit inside the cheeks on either side: cheeks of 24 give 37 and 83.
  const [left, right] = [60 - cheeks + 1, 60 + cheeks - 1];
  const shadow = path`M${left},56C${left + 1},64 ${59.6 - jaw},${chin - 8} ${60 - jaw * 0.45},${chin - 2.2}Q60,${chin + 0.6} ${60 + jaw * 0.45},${chin - 2.2}C${60.4 + jaw},${chin - 8} ${right - 1},64 ${right},56Q${right - 4},67 69,67.4Q60,63.8 51,67.4Q${left + 4},67 ${left},56Z`;
  return fill(shadow, hair.base, 0.3);
}

function chinBeard(sitter: Sitter): Markup {
  const { face, hair, paints } = sitter;
  // Both shapes meet in this point; the second covers only the right side of the first.
  const tip = face.chin + 4;
  return html`
    ${fill(path`M52.6,73.4Q50.6,${face.chin - 2} 60,${tip}Q69.4,${face.chin - 2} 67.4,73.4Q64,76.6 60,76.4Q56,76.6 52.6,73.4Z`, paints.hair)}
    ${fill(path`M60,${tip}Q69.4,${face.chin - 2} 67.4,73.4Q65.6,75 63.6,75.8Q65,${face.chin - 3} 60,${tip}Z`, hair.shade)}`;
}

/** From sideburn to sideburn down to the tip; the lips show through. */
function fullBeard(sitter: Sitter, length: number): Markup {
  const { face, hair, skin, paints, isSmall } = sitter;
  const { cheeks, jaw, chin } = face;
  const wide = cheeks + 0.6;
  // No jaw may show beside it.
  const half = Math.max(jaw + 2.4, cheeks - 5.5) + 1;
  const tip = chin + length;
  const side = (s: number): string =>
    path`C${60 + s * wide},62 ${60 + s * (half + 1.6)},${chin - 12} ${60 + s * half},${chin - 7}`;
  // The pieces from here on are joined without a new starting point, so each has to begin where
  // the one before it ends. The outline runs down the left cheek to the tip, up the right one, and
  // back above the lips.
  const upper = path`Q${60 + cheeks - 4},64.6 68,66.4Q60,62.6 52,66.4Q${64 - cheeks},64.6 ${62.6 - cheeks},57Z`;
  const down = path`C${60 - half + 1},${chin + length * 0.3} ${60 - half * 0.4},${tip - 1} 60,${tip}`;
  const up = path`C${60 + half * 0.4},${tip - 1} ${60 + half - 1},${chin + length * 0.3} ${60 + half},${chin - 7}`;
  // The right-hand counterpart of the left side's curve, walked upwards, hence its control points
  // in reverse order.
  const back = path`C${60 + half + 1.6},${chin - 12} ${60 + wide},62 ${60 + wide},50L${57.4 + cheeks},57`;
  const outline = path`M${60 - wide},50${side(-1)}${down}${up}${back}${upper}`;
  // Reuses the outline's right-hand pieces, so that shade and beard share exactly the same edge.
  const dark = path`M60,${tip}${up}${back}Q${60 + cheeks - 4},64.6 69,66.8Q73,${chin - 2} 60,${tip}Z`;
  // Strands draw together towards the tip, and the outer ones end higher. For x = 8 and length 20
  // a strand runs from 68 to 64 and stops 5 above the tip.
  const strands = [-8, -3, 3, 8].map(
    (x) =>
      path`M${60 + x},${chin - 3}Q${60 + x * 0.9},${chin + length * 0.4} ${60 + x * 0.5},${tip - 2.6 - Math.abs(x) * 0.3}`,
  );
  return html`
    <path d="${outline}" fill="${skin.deep}" opacity=".3" transform="translate(1 2.6)"/>
    ${fill(outline, paints.hair)}
    ${fill(dark, hair.shade, 0.75)}
    ${!isSmall && line(strands.join(""), hair.deep, 0.7, 0.55)}`;
}

/** The beard's end, plaited and ringed with gold. */
function braid({ face, hair, paints, isSmall }: Sitter): Markup {
  // Knots are 6.6 high but only 4.6 apart, so each laps over the last and no gap opens. They
  // narrow from 4.8 to 3.3.
  const knots = [0, 1, 2, 3].map((index) => {
    const knot = { y: face.chin + 6 + index * 4.6, rx: 4.8 - index * 0.5, ry: 3.3 };
    // Moved right by 1.6 and narrower by 1.6, the shade ends exactly at the knot's right edge.
    return html`${oval({ ...knot, x: 60 }, index % 2 ? hair.base : hair.lit)}
      ${oval({ ...knot, x: 61.6, rx: knot.rx - 1.6 }, hair.shade, 0.8)}`;
  });
  const tail = path`M57.4,${face.chin + 23}L62.6,${face.chin + 23}Q62.4,${face.chin + 28} 60,${face.chin + 30}Q57.6,${face.chin + 28} 57.4,${face.chin + 23}Z`;
  const ring = (y: number, half: number): Markup =>
    box({ x: 60 - half, y: face.chin + y, width: 2 * half, height: 3, round: 0.8 }, paints.gold);
  // The upper ring hides where the beard passes into the plait, the lower one where the last knot
  // meets the tail.
  return html`${fill(tail, hair.base)}${knots}${ring(3, 5)}${!isSmall && ring(21.6, 3.4)}`;
}

function chops({ face, paints }: Sitter): Markup {
  const edge = face.cheeks + 0.6;
  // The sign s picks the side: -1 is left, 1 is right. The inner edge stops 9.4 from the middle,
  // which leaves the chin bare.
  const chop = (s: number): string =>
    path`M${60 + s * edge},48C${60 + s * edge},62 ${60 + s * (face.jaw + 3)},${face.chin - 10} ${60 + s * (face.jaw - 1)},${face.chin - 4}Q${60 + s * 11},74 ${60 + s * 9.4},69.6Q${60 + s * (edge - 7)},68 ${60 + s * (edge - 4)},56Z`;
  return fill(chop(-1) + chop(1), paints.hair);
}

type Painter = (sitter: Sitter) => Markup;

/** Everything around the mouth, the mouth itself among it. */
const BEARDS: Readonly<Record<string, Painter>> = {
  // Here the mouth goes over the stubble; in the styles with a moustache it goes beneath that, so
  // the hair overlaps the upper lip.
  stubble: (sitter) => html`${stubble(sitter)}${mouth(sitter)}`,
  mustache: (sitter) => html`${mouth(sitter)}${moustache(sitter, LONG_MOUSTACHE)}`,
  goatee: (sitter) => html`${chinBeard(sitter)}${mouth(sitter)}${moustache(sitter)}`,
  short: (sitter) => html`${fullBeard(sitter, 5)}${mouth(sitter)}${moustache(sitter)}`,
  long: (sitter) =>
    html`${fullBeard(sitter, 20)}${mouth(sitter)}${moustache(sitter, LONG_MOUSTACHE)}`,
  braided: (sitter) =>
    html`${fullBeard(sitter, 6)}${braid(sitter)}${mouth(sitter)}${moustache(sitter, LONG_MOUSTACHE)}`,
  chops: (sitter) => html`${chops(sitter)}${mouth(sitter)}${moustache(sitter)}`,
};

export function lowerFace(sitter: Sitter): Markup {
  // A style not in the table gets the bare mouth, so every painter in the table has to draw the
  // mouth itself.
  return (own(BEARDS, sitter.look.beard) ?? mouth)(sitter);
}
