import { ears } from "../page/art/drawing/ears-and-horns";
import { headOutline } from "../page/art/drawing/face";
import { tusks } from "../page/art/drawing/head";
import { fill, line, path } from "../page/art/drawing/shapes";
import type { Sitter } from "../page/art/drawing/sitter";
import { mix, shade } from "../page/art/drawing/tones";
import { html, Markup } from "../page/basics/markup";
import type { Landmarks } from "../page/studio/catalogue/landmarks";
import { headOf, paintsFor, sitterFor } from "./sitter";
import { EVERYWHERE, type Tailor, TORSO, tailorFor, within } from "./tailor";

const LINEN = "#b9a888";

/** Neck and throat down to the neckline, or further for a collar that stands open. */
function neckOutline({ face }: Sitter, deeper = 0): string {
  const half = Math.min(12.4, 6.4 + 0.27 * face.jaw);
  const [left, right] = [60 - half, 60 + half];
  return path`M${left},60L${left},85Q${left - 0.6},92 ${left - 9},95Q50,${106 + deeper} 60,${106.4 + deeper}Q70,${106 + deeper} ${right + 9},95Q${right + 0.6},92 ${right},85L${right},60Z`;
}

export function neck(sitter: Sitter, deeper = 0): Markup {
  const { face, skin } = sitter;
  const half = Math.min(12.4, 6.4 + 0.27 * face.jaw);
  const [left, right, { chin }] = [60 - half, 60 + half, face];
  const underJaw = path`M${left - 1},${chin - 8}L${left - 1},${chin + 1}Q58,${chin + 8} ${right + 1},${chin + 9}L${right + 1},${chin - 8}Z`;
  const farSide = path`M${right - 3.4},${chin + 5}Q${right - 4},93 63.4,101.4Q${right + 2},99 ${right + 9},95Q${right + 0.6},92 ${right},85Z`;
  const outline = neckOutline(sitter, deeper);
  const inside = html`
    ${fill(farSide, skin.deep, 0.45)}
    ${fill(underJaw, skin.deep, 0.85)}
    ${line("M50,99.6Q55,98.4 58.4,100.6M70,99.6Q65,98.4 61.6,100.6", skin.deep, 0.8, 0.6)}`;
  return html`${fill(outline, mix(skin.base, skin.shade, 0.55))}${within(outline, inside)}`;
}

/**
 * All skin below the chin: a little more than any garment leaves free, and ending where the
 * shirt's collar begins, which must not take the skin's colour.
 */
const THROAT = "M42.8,60L42.8,94.2Q49.6,105 60,105.4Q70.4,105 77.2,94.2L77.2,60Z";
const COLLAR = "M42,94Q48.6,106.3 60,106.7Q71.4,106.3 78,94";
const shirtCollar = html`${line(COLLAR, shade(LINEN, 0.5), 2.6)}${line(COLLAR, "#dccfae", 1.7)}`;

/** What everybody wears under everything else. */
function undershirt({ piece, shadows, fill, line, arms }: Tailor): Markup {
  const dark = shade(LINEN, 0.6);
  const inside = html`
    ${fill("M10,116Q16,103 35,100Q22,108 17,128Q14,140 14,156Q8,134 10,116Z", "#fff4d8", 0.34)}
    ${shadows()}
    ${line("M36,104Q41,118 37,134M84,104Q79,118 83,134M44,152Q60,160 76,151M47,138Q52,144 50,154", dark, 0.9, 0.45)}
    ${line("M15,128Q19,131 23,129M12,139Q18,143 24,140", dark, 0.8, 0.4)}
    ${arms(dark)}
    ${line("M60,105L60,125", dark, 1.1)}
    ${line("M56.4,109L63.6,112.6M63.6,109L56.4,112.6M56.6,115.6L63.4,119M63.4,115.6L56.6,119", "#5a4026", 0.9)}
    ${shirtCollar}`;
  return piece(TORSO, LINEN, inside);
}

/** The whole body with its own face, in its own skin or another. */
export function paintBody(body: Landmarks, skin = body.skin): Markup {
  const sitter = sitterFor(body, { skin });
  return html`
    ${paintsFor(sitter)}
    ${undershirt(tailorFor(body))}
    ${within(THROAT, neck(sitter))}
    ${headOf(sitter)}`;
}

/**
 * Skin that a garment with an open collar shows where the shirt was closed. It lies over the body,
 * on some as high as the mouth: the face stays free.
 */
export function paintNeck(body: Landmarks): Markup {
  const sitter = sitterFor(body);
  const allButFace = EVERYWHERE + headOutline(sitter.face);
  return html`${paintsFor(sitter)}${within(allButFace, neck(sitter, 22), "evenodd")}`;
}

const COLORED = / (fill|stroke)="(?!none)([^"]*)"/g;
/** Teeth and tusks, and the line around them. */
const BONE = ["#f4ecd8", "#8a7a58"];

/** White where the body shows skin. The lantern's light on its edge keeps its own colour. */
export function paintSkinMask(body: Landmarks): Markup {
  const sitter = { ...sitterFor(body), rim: "none" };
  const head =
    body.ancestry === "Dragonborn"
      ? headOf(sitter)
      : html`${ears(sitter)}${fill(headOutline(sitter.face), "#fff")}${body.ancestry.includes("Orc") && tusks()}`;
  const { text } = html`${within(THROAT, fill(neckOutline(sitter), "#fff"))}${head}`;
  const inWhite = text
    .replace(COLORED, (_, what, color) => ` ${what}="${BONE.includes(color) ? "#000" : "#fff"}"`)
    .replace(/ opacity="[^"]*"/g, "");
  return new Markup(inWhite);
}
