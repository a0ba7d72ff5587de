/*
 * Paints the face from the skin upwards, as a stack of layers in which later ones cover earlier
 * ones. It sets down the skin with its blush and shade, then the shadow of hair or hat, then lines
 * and marks, and last the features. The shape comes from the face measures, while many small
 * details sit at fixed places around x 60. It needs the outline of the front hair as path data,
 * which may be empty, to cast the shadow on the brow.
 */
import { html, type Markup, nothing } from "../../basics/markup";
import { HELMETS } from "../look/outfit-options";
import { lowerFace } from "./beard";
import { eyes } from "./eyes";
import { headOutline, jawline, rightSide } from "./face";
import { brows, nose } from "./features";
import { eyepatch, marks } from "./marks";
import { both, fill, line, oval, path } from "./shapes";
import type { Sitter } from "./sitter";

/** Half of the face lies in shade, and the lantern behind touches its far edge. */
function shadow({ look, face, skin, rim, hairStyle }: Sitter): Markup {
  const { cheeks, jaw, chin, top } = face;
  // Goes down the right side of the face and back up inside it. With cheeks of 20 the inner edge
  // is at x 74.8 at eye level and the cheek at 80.
  const moon = path`M60,${top}${rightSide(face)}Q${61 + 0.4 * jaw},${chin - 3.6} ${61 + 0.62 * jaw},${chin - 9}Q${60 + 0.72 * cheeks},66 ${60 + 0.74 * cheeks},60Q${60 + 0.74 * cheeks},48 ${60 + 0.66 * cheeks},40Q${60 + 0.6 * cheeks},${top + 6} 60,${top}Z`;
  const edge = 60 + cheeks;
  const light = path`M${edge},50${jawline(face)}C${59 + 1.06 * jaw},${chin - 7.4} ${edge - 1.5},63 ${edge},50Z`;
  // A hood or hair hanging beside the cheek blocks the lantern, so the light on the jaw falls from
  // 0.75 to 0.35.
  const isCovered = look.head === "hood" || ["long", "locks", "curly"].includes(hairStyle);
  return html`${fill(moon, skin.shade, 0.72)}${fill(light, rim, isCovered ? 0.35 : 0.75)}`;
}

/** They throw no shadow of their own. */
const IN_THE_HAIR = ["none", "earrings", "circlet", "crown", "laurel"];

/** What hair or hat throws on the forehead. */
function browShadow({ look, face, skin, isSmall }: Sitter, hair: string): Markup {
  const { cheeks } = face;
  if (!IN_THE_HAIR.includes(look.head)) {
    const [left, right] = [60.6 - cheeks, 59.4 + cheeks];
    // The band stays just inside the cheeks, so no shadow spills past the face.
    const band = path`M${left},34L${right},34L${right + 0.4},46Q60,43 ${left - 0.4},46Z`;
    return fill(band, skin.deep, HELMETS.includes(look.head) ? 0.5 : 0.42);
  }
  if (!hair || isSmall) return nothing;
  // The shadow is the hair's own shape, lowered by 2.5 and narrowed about the middle: x 38 moves
  // to 41.2 and 82 to 80.4, which keeps it on a face with cheeks of 20. Hair painted later at its
  // true place leaves just the lower strip in view.
  return html`<path d="${hair}" fill="${skin.deep}" opacity=".42" transform="translate(7.4 2.5) scale(.89 1)"/>`;
}

function age({ look, skin, isSmall }: Sitter): Markup {
  if (look.age !== "weathered" && look.age !== "elder") return nothing;
  const depth = look.age === "elder" ? 0.7 : 0.45;
  // The folds beside the mouth remain at small size; the fine lines on the brow and around the
  // eyes do not.
  return html`
    ${line(both("M53.4,63Q50.4,66 50.6,70.6"), skin.deep, 0.9, depth)}
    ${!isSmall && line("M50.6,37.6Q60,35.6 69.4,37.6M52.6,40.8Q60,39.2 67.4,40.8", skin.deep, 0.7, depth)}
    ${!isSmall && look.age === "elder" && line(both("M46.6,56.6Q49.4,58.6 53.4,57.6M45,65Q46,68 48.4,70"), skin.deep, 0.7, 0.5)}`;
}

function blush({ isFemale, look, paints, isSmall }: Sitter): Markup {
  if (isSmall) return nothing;
  const depth = isFemale || look.age === "young" ? 0.36 : 0.2;
  // The right cheek and the nose get less, 0.29 and 0.25 when depth is 0.36.
  return html`
    ${oval({ x: 46, y: 61, rx: 8, ry: 5.6 }, paints.blush, depth)}
    ${oval({ x: 73.4, y: 61, rx: 7, ry: 5 }, paints.blush, depth * 0.8)}
    ${oval({ x: 60, y: 64, rx: 5, ry: 3.4 }, paints.blush, depth * 0.7)}`;
}

const GOLIATH_LINES =
  "M44.4,34.6L48.4,33.4L46.8,45.6ZM43,55.6L47.4,56L47.6,67ZM57.4,29L62.6,29L60,37.4Z";

export function tusks(): Markup {
  const tusk = "M52.6,73.4Q52,67.6 54,64.4Q57,68.6 57,73.4Z";
  return html`${fill(both(tusk), "#f4ecd8")}${line(both(tusk), "#8a7a58", 0.5)}`;
}

export function head(sitter: Sitter, hair: string): Markup {
  const { face, paints, skin, species, look } = sitter;
  // Order matters here: shade must fall over the blush, tusks must stand in front of the beard,
  // and the eyepatch must cover the finished eye and brow.
  return html`
    ${fill(headOutline(face), paints.skin)}
    ${blush(sitter)}
    ${shadow(sitter)}
    ${browShadow(sitter, hair)}
    ${species.includes("Goliath") && fill(both(GOLIATH_LINES), skin.deep, 0.6)}
    ${age(sitter)}
    ${marks(sitter)}
    ${eyes(sitter)}${brows(sitter)}${nose(sitter)}
    ${lowerFace(sitter)}
    ${species.includes("Orc") && tusks()}
    ${look.mark === "eyepatch" && eyepatch(sitter)}`;
}
