import { lowerFace } from "../page/art/drawing/beard";
import { rim } from "../page/art/drawing/body";
import { headOutline } from "../page/art/drawing/face";
import { frontHair, hairOver } from "../page/art/drawing/hair";
import { both, fill, line, mirrored, path } from "../page/art/drawing/shapes";
import type { Sitter } from "../page/art/drawing/sitter";
import type { Tones } from "../page/art/drawing/tones";
import { html, type Markup } from "../page/basics/markup";
import type { Landmarks } from "../page/studio/catalogue/landmarks";
import { paintsFor, sitterFor } from "./sitter";
import { EVERYWHERE, within } from "./tailor";

/** Dark brown as it is painted; all other colours are tinted from its grey, blond among them. */
const PAINTED: Tones = {
  lit: "#a8835f",
  base: "#64452f",
  shade: "#4a3022",
  deep: "#35201a",
  line: "#241512",
};

const sitterWith = (body: Landmarks, hair: string, beard = "none"): Sitter => {
  const sitter = sitterFor(body, { hair, beard, hairColor: PAINTED.base });
  return { ...sitter, hair: PAINTED };
};

/** The lantern's light on the outer edge alone: on the brow it would colour the hairline. */
const litEdge = ({ face, rim: glow }: Sitter, outline: string): Markup =>
  within(EVERYWHERE + headOutline(face), rim(outline, glow), "evenodd");

export function shortHair(body: Landmarks): Markup {
  const sitter = sitterWith(body, "short");
  const outline = frontHair(sitter);
  return html`${paintsFor(sitter)}${litEdge(sitter, outline)}${hairOver(sitter, outline)}`;
}

/** One fall in waves, from the temple to its tip on the chest. */
function fall({ cheeks }: Sitter["face"]): string {
  const edge = 60 - cheeks;
  return path`M${edge + 3.4},43C${edge - 3},43 ${edge - 3.6},50 ${edge - 3.6},56C${edge - 3.4},66 ${edge - 9.4},72 ${edge - 8.4},83C${edge - 7.6},93 ${edge - 12.8},99 ${edge - 11},111C${edge - 9.8},121 ${edge - 4},127 ${edge - 2},138C${edge + 2},131 ${edge + 8},124 ${edge + 6.8},113C${edge + 5.8},104 ${edge + 8.4},98 ${edge + 6.2},88C${edge + 4.4},80 ${edge + 2},76 ${edge + 2.6},66Q${edge + 2.8},54 ${edge + 3.4},43Z`;
}

function strands({ cheeks }: Sitter["face"]): string {
  const edge = 60 - cheeks;
  return path`M${edge - 0.6},56C${edge - 0.4},68 ${edge - 5.6},74 ${edge - 4.4},85C${edge - 3.6},95 ${edge - 8},101 ${edge - 6.4},112Q${edge - 5},121 ${edge - 1.6},129M${edge + 1.4},66C${edge},78 ${edge + 3.4},84 ${edge + 1.4},94C${edge},102 ${edge + 3},108 ${edge + 2.6},118`;
}

/** In front of the clothes, open for face and neck: nothing can hang behind a painted body. */
function falls(sitter: Sitter): Markup {
  const { face, hair, paints } = sitter;
  const left = fall(face);
  const right = mirrored(left);
  const edge = 60 - face.cheeks;
  const gleam = path`M${edge - 2.6},54C${edge - 2},66 ${edge - 7.4},72 ${edge - 6.6},83C${edge - 5.8},93 ${edge - 11},99 ${edge - 9.4},110C${edge - 5},100 ${edge - 3},92 ${edge - 3.4},83C${edge - 3.6},74 ${edge + 1},68 ${edge - 2.6},54Z`;
  return html`
    ${rim(right, sitter.rim)}${fill(left, paints.hair)}${fill(right, hair.base)}
    ${fill(gleam, hair.lit, 0.75)}${fill(right, hair.shade, 0.6)}
    ${line(both(strands(face)), hair.deep, 0.9, 0.6)}`;
}

export function longHair(body: Landmarks): Markup {
  const sitter = sitterWith(body, "long");
  const outline = frontHair(sitter);
  return html`${paintsFor(sitter)}${litEdge(sitter, outline)}${falls(sitter)}${hairOver(sitter, outline)}`;
}

/** Only what comes out below the rim: the crown is the helmet's. */
export function helmetHair(body: Landmarks): Markup {
  const sitter = sitterWith(body, "long");
  return html`${paintsFor(sitter)}${falls(sitter)}`;
}

/** The lips are the body's own. */
const ALL_BUT_LIPS =
  "M0,0L120,0L120,140L0,140ZM53,70.4Q60,69.4 67,70.4Q65.4,75 60,75.2Q54.6,75 53,70.4Z";

export function beard(body: Landmarks): Markup {
  const sitter = sitterWith(body, "bald", "short");
  return html`${paintsFor(sitter)}${within(ALL_BUT_LIPS, lowerFace(sitter), "evenodd")}`;
}
