/*
 * Paints leather armour as a stack in which later pieces cover earlier ones: shirt, jerkin, lower
 * caps, yoke, upper caps, strap and buckle, then the collar. One tailor serves the whole stack and
 * is handed to the helpers. Two dyes, hide and sleeves, give most of the tones by shading, so
 * another kin's colours carry through.
 */
import { mirrored } from "../../page/art/drawing/shapes";
import { mix, shade } from "../../page/art/drawing/tones";
import { html, type Markup } from "../../page/basics/markup";
import type { Landmarks } from "../../page/studio/catalogue/landmarks";
import { COAT, collar, openAtNeck, type Tailor, tailorFor } from "../tailor";
import { dyesOf } from "./dyes";

const JERKIN = "M31,98Q28,130 29,200L91,200Q92,130 89,98Z";
const YOKE =
  "M20,100Q36,94 50,97L50,101Q55,109 60,109Q65,109 70,101L70,97Q84,94 100,100L97,117Q80,110 60,124Q40,110 23,117Z";
const CAP = "M40,97.4Q22,95 10,104Q2,112 2,124Q14,116 30,120Q38,108 40,97.4Z";
/**
 * Reaches down to y 133 where CAP ends at 124, so a strip of it still shows once CAP lies on top.
 */
const CAP_BELOW = "M3,120Q14,113 31,117L29,130Q14,125 3,133Z";
const STRAP = "M84,99L34,150L24,176";
const THREAD = "#e0c48c";

/** The shirt that the jerkin leaves free. */
function shirt({ piece, fill, line, shadows, arms }: Tailor, cloth: string): Markup {
  const creases = "M8,146Q16,150 25,146M9,158Q17,162 26,157M95,146Q103,150 112,146";
  const inside = html`
    ${fill("M4,138Q12,132 18,136L16,170L4,170Z", mix(cloth, "#ffffff", 0.4), 0.3)}
    ${shadows(0.3)}
    ${line(creases, shade(cloth, 0.5), 0.9, 0.6)}
    ${arms(shade(cloth, 0.45))}`;
  return piece(COAT, cloth, inside);
}

function jerkin({ piece, fill, line, stitches, shadows }: Tailor, hide: string): Markup {
  // Each number is the top of one crossing: 117 gives strokes from 56,117 to 64,121.4 and from
  // 64,117 to 56,121.4. Steps of 9 leave 4.6 free between crossings.
  const laces = [117, 126, 135, 144, 153, 162].map(
    (y) => `M56,${y}L64,${y + 4.4}M64,${y}L56,${y + 4.4}`,
  );
  const inside = html`
    ${shadows(0.2)}
    ${fill("M33,118Q31,140 33,170L38,170Q36,140 40,118Z", "#fff0d0", 0.16)}
    ${line("M60,110L60,200", shade(hide, 0.5), 1.5)}${line(laces.join(""), THREAD, 1)}
    ${stitches("M34,120Q32,150 33,190M86,120Q88,150 87,190", THREAD, 0.7)}`;
  return piece(JERKIN, hide, inside);
}

export function leather(body: Landmarks): Markup {
  const tailor = tailorFor(body);
  const { piece, fill, line, stitches, stud } = tailor;
  const { hide, sleeves } = dyesOf(body);
  const dark = shade(hide, 0.5);
  // Already placed on the wearer's right half of the picture, from x 60 on, so it goes to the
  // mirrored caps and is not mirrored itself.
  const night = fill("M60,80L140,80L140,150L60,150Z", "#1c0a12", 0.34);
  const light = fill("M8,111Q18,101 36,100Q20,104 10,117Z", "#fff0d0", 0.34);
  // The edge is drawn after the piece, so light and shadow inside cannot dull it.
  const sewn = (outline: string, color: string, inside?: Markup): Markup =>
    html`${piece(outline, color, inside)}${line(outline, dark, 0.9)}`;
  const studs = [16, 24, 32].map((x) => {
    // The row climbs towards the neck: x 16, 24 and 32 give y 111, 109 and 107. The partners sit
    // at 120 - x, in a duller colour for the shaded side.
    const y = 115 - 0.25 * x;
    return html`${stud(x, y, 1.2, "#e9cf96")}${stud(120 - x, y, 1.2, "#b08a4c")}`;
  });
  return html`${openAtNeck(html`
    ${shirt(tailor, sleeves)}${jerkin(tailor, hide)}
    ${sewn(CAP_BELOW, shade(hide, 0.86))}${sewn(mirrored(CAP_BELOW), shade(hide, 0.86), night)}
    ${sewn(YOKE, shade(hide, 0.8), fill("M62,90L120,90L120,130L62,124Z", "#1c0a12", 0.26))}
    ${stitches("M24,113.6Q40,106.4 60,120Q80,106.4 96,113.6", THREAD, 0.7)}
    ${sewn(CAP, hide, light)}${sewn(mirrored(CAP), hide, night)}${studs}
    ${line(STRAP, "#2e1a10", 6.4)}${line(STRAP, "#5a3820", 4.8)}${line("M82.4,98.6L32.4,149", "#8a5c38", 0.8, 0.8)}
    <rect x="53" y="121" width="8.4" height="8.4" rx="1.4" transform="rotate(-45 57.2 125.2)" fill="none" stroke="#d8ae5c" stroke-width="1.7"/>`)}
    ${collar(shade(hide, 0.62), 3.4, "#2e1a10")}`;
}
