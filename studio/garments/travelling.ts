/*
 * Paints three outfits with the tools that tailorFor gives for a body. Each starts with the coat
 * and its details, lays looser pieces over it, and closes with a neckline drawn outside
 * openAtNeck. Necklines are two strokes on one path, a wide dark one below a narrower light one,
 * which leaves a dark rim. The tunic takes its colour from the body's dyes; cloak and fur have
 * fixed ones. The fur's tufts and hairs are computed, the hairs from fixed seeds.
 */
import { dashes, disc, fill as flat, line as ink, mirrored } from "../../page/art/drawing/shapes";
import { shade } from "../../page/art/drawing/tones";
import { html, type Markup } from "../../page/basics/markup";
import { rng } from "../../page/basics/seeds";
import type { Landmarks } from "../../page/studio/catalogue/landmarks";
import { COAT, NECKLINE, openAtNeck, tailorFor } from "../tailor";
import { dyesOf } from "./dyes";

/* What is worn on the road: the tunic, the cloak and the furs of the north. */

const LIGHT = "M10,116Q16,102 36,99Q23,107 18,128Q15,142 15,156L7,156Q6,130 10,116Z";
/**
 * Stroked 5.2, 3.7 and 0.9 wide in turn, so the dark rim is (5.2 - 3.7) / 2 = 0.75 on either side.
 */
const TRIM = "M43.6,94Q48,100 51,104Q55,114 60,124Q65,114 69,104Q72,100 76.4,94";

export function tunic(body: Landmarks): Markup {
  const { piece, fill, line, shadows, arms } = tailorFor(body);
  const cloth = dyesOf(body).tunic;
  const deep = shade(cloth, 0.45);
  return html`${openAtNeck(html`
    ${piece(
      COAT,
      cloth,
      html`
        ${fill(LIGHT, "#fff2c8", 0.22)}${shadows(0.32)}
        ${line("M42,112Q48,136 44,152M79,112Q73,136 77,152M36,108Q38,128 35,150", deep, 1, 0.6)}
        ${fill("M27,156Q60,165 93,156L93,166Q60,175 27,166Z", "#5a3820")}${arms(deep, 1.1)}`,
    )}
    <rect x="54" y="159" width="12" height="10" rx="2" fill="none" stroke="#d8ae5c" stroke-width="1.8"/>
    ${flat("M48,92Q54,110 60,123Q66,110 72,92Z", "#e2d6b8")}${flat("M60,100Q65,100 71,94Q66,110 60,123Z", "#8a7a5c", 0.5)}
    ${ink(TRIM, "#6a4a1c", 5.2)}${ink(TRIM, "#d9b56a", 3.7)}${dashes(TRIM, "#8a2f2a", 0.9, "1.2 1.8")}
    ${ink("M56.4,108L63.6,112M63.6,108L56.4,112", "#7a4a26", 0.9)}`)}
    ${ink(NECKLINE, "#8a7a5c", 2.6)}${ink(NECKLINE, "#d8caa6", 1.6)}`;
}

const CLOAK = "M46,92Q34,91 18,97.6Q-1,105 -3,128L-5,260L44,260Q40,170 55,112Q52,100 46,92Z";
const CLOAK_FOLDS = "M14,108Q22,150 14,230M30,100Q36,150 28,230M46,98Q44,130 39,200";
const HOOD = "M41,92Q26,99 24,110Q42,118 56,108Q50,100 41,92Z";

export function cloak(body: Landmarks): Markup {
  const { piece, fill, line, shadows } = tailorFor(body);
  const [green, dark] = ["#47603e", "#26361f"];
  // Starts at 56, left of the mirrored cloak at 65 and the mirrored hood at 64, so it shades both
  // whole.
  const night = fill("M56,80L150,80L150,260L56,260Z", "#12060e", 0.34);
  // The brooch comes last to bridge the gap between the hood's halves: they end at 56 and 64, and
  // it reaches from 54.6 to 65.4.
  return html`${openAtNeck(html`
    ${piece(COAT, "#8a6a48", html`${shadows(0.3)}${line("M60,106L60,200", "#3a281a", 1.2)}${line("M56,122L64,122M56,134L64,134M56,146L64,146", "#d8ae5c", 1.6)}`)}
    ${piece(CLOAK, green, html`${fill("M2,118Q12,102 34,97Q20,108 12,134Q8,160 8,190L-4,190Q-4,136 2,118Z", "#fff2c8", 0.2)}${line(CLOAK_FOLDS, dark, 1.3, 0.8)}`)}
    ${piece(mirrored(CLOAK), green, html`${night}${line(mirrored(CLOAK_FOLDS), "#141f14", 1.3, 0.8)}`)}
    ${piece(HOOD, "#56724a", undefined, false)}${piece(mirrored(HOOD), green, night, false)}
    ${line("M41,92Q26,99 24,110Q42,118 56,108M79,92Q94,99 96,110Q78,118 64,108", dark, 1)}
    ${disc(60, 110, 5.4, "#6a4310")}${disc(60, 110, 4.5, "#e0b156")}
    ${flat("M60,106.4L61.2,108.8L63.6,109.2L61.8,111L62.4,113.4L60,112.2L57.6,113.4L58.2,111L56.4,109.2L58.8,108.8Z", "#8a4a14")}`)}
    ${ink(NECKLINE, "#4a3826", 2.4)}${ink(NECKLINE, "#a08460", 1.4)}`;
}

/** Its lower edge in tufts. */
function mantle(): string {
  // 25 points make 24 steps, so both ends have an even index and a short tuft.
  const edge = Array.from({ length: 25 }, (_, index) => {
    const along = index / 24;
    // The sine lowers the edge by up to 14 in the middle, and odd points hang 7.4 lower than even
    // ones: index 11 gives 138.3, index 12 gives 131.
    const y = 118 + 14 * Math.sin(Math.PI * along) + (index % 2 ? 6.4 : -1);
    return `L${(-6 + 132 * along).toFixed(1)},${y.toFixed(1)}`;
  });
  return `M50,92Q34,91 16,97Q-4,103 -7,119${edge.join("")}Q124,103 104,97Q86,91 70,92Q66,103 60,104Q54,103 50,92Z`;
}

/** Hairs that fall outwards, in rows that don't look like rows. */
function hairs(seed: number, count: number): string {
  const draw = rng(seed);
  const hair = (): string => {
    // The draws come in a fixed order, x, y, then bend; another order would move the hairs though
    // the seed is the same.
    const [x, y] = [-4 + 128 * draw(), 97 + 30 * draw()];
    // Hairs lean away from the middle: at x = 100 the tip is 1.8 further right, at 60 it hangs
    // straight.
    const [tip, bend] = [x + (x - 60) * 0.045, 3.6 + 2 * draw()];
    return `M${x.toFixed(1)},${y.toFixed(1)}L${tip.toFixed(1)},${(y + bend).toFixed(1)}`;
  };
  return Array.from({ length: count }, hair).join("");
}

/**
 * In the middle it spans 151.7 to 158.5, just inside the buckle, which runs from 150 to 159.
 */
const BELT = "M27,146.4Q60,157 93,146.4L93,153Q60,164 27,153Z";

export function fur(body: Landmarks): Markup {
  const { piece, fill, line, shadows, arms } = tailorFor(body);
  // Coat and belt come before the mantle, whose longest tufts end near 138 and so leave the belt
  // in view.
  return html`${openAtNeck(html`
    ${piece(COAT, "#6a4a34", html`${fill("M5,140L12,138L12,170L5,170Z", "#ffe6c0", 0.2)}${shadows(0.3)}${fill(BELT, "#7a5430")}${line(BELT, "#2c1c14", 0.9)}${arms("#2c1c14")}`)}
    <rect x="55" y="150" width="10" height="9" rx="2" fill="none" stroke="#d8ae5c" stroke-width="1.7"/>
    ${piece(
      mantle(),
      "#8d7355",
      html`
        ${line(hairs(7, 90), "#54402c", 1.2, 0.85)}${line(hairs(19, 70), "#cdb48c", 0.9, 0.75)}
        ${fill("M64,80L140,80L140,160L84,160Q88,110 64,92Z", "#1a0a14", 0.36)}`,
    )}
    ${line("M46,110Q60,119 74,110", "#3a2410", 2.6)}${line("M46,110Q60,119 74,110", "#a87c3c", 1.4)}
    ${disc(46, 109, 4, "#d9a94e")}${disc(46, 109, 2, "#7a4a1a")}${disc(74, 109, 4, "#a87c34")}${disc(74, 109, 2, "#5a3414")}`)}
    ${ink(NECKLINE, "#3a281c", 3.2)}${ink(NECKLINE, "#7a5c40", 2)}`;
}
