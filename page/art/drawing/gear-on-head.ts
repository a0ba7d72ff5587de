/*
 * Draws masks, eyewear and devices worn on the head, as the last layer of the portrait. gearOnHead
 * picks the painters named in the look's gear and runs them in the order of the table. Straps,
 * arms and ear cups are placed by the width of the cheeks so that they end at the edge of any
 * face, while lenses and mask keep fixed places over the eyes and mouth.
 */
import { html, type Markup } from "../../basics/markup";
import { HATS } from "../look/outfit-options";
import { both, box, disc, fill, line, oval, path } from "./shapes";
import type { Sitter } from "./sitter";

const HELMETS = ["combat", "helm", "crested"];
/**
 * Heads that cover the crown, where a headset's band would otherwise run across the hat.
 */
const CAPPED = [...HELMETS, ...HATS, "hood"];

function respirator({ face }: Sitter): Markup {
  // Just inside the edge of the face: cheeks of 21.5 give 38.9 and 81.1. The straps are painted
  // before the mask, which hides where they begin.
  const [left, right] = [60.4 - face.cheeks, 59.6 + face.cheeks];
  const mask = "M46.6,62Q52,59 55.4,56Q60,53.4 64.6,56Q68,59 73.4,62Q74,76 60,83Q46,76 46.6,62Z";
  return html`
    ${line(path`M47,63L${left},56M73,63L${right},56M48,72L${left + 2},67M72,72L${right - 2},67`, "#1c1a1c", 1.6)}
    ${fill(mask, "#3c403e")}${fill("M62,55Q68,59 73.4,62Q74,76 60,83Q69,70 62,55Z", "#202424")}
    ${disc(60, 75, 5.8, "#1a1c1c")}${disc(60, 75, 4.7, "#596058")}
    ${line("M56.4,73.2L63.6,73.2M55.8,75.2L64.2,75.2M56.6,77.2L63.4,77.2", "#1a1c1c", 0.8)}
    ${disc(50.4, 68.4, 2.7, "#596058")}${disc(69.6, 68.4, 2.7, "#3a403c")}`;
}

function sunglasses({ face }: Sitter): Markup {
  const lens = "M42.6,47Q50,45.4 57.6,47.2Q58,56.6 50.6,57.4Q43.2,57.4 42.6,47Z";
  // The arm is drawn for the left and mirrored, so one edge is enough.
  const edge = 60.4 - face.cheeks;
  return html`
    ${line(both(path`M43,48.2L${edge},48`), "#17141c", 1.3)}${line("M57,48.6Q60,47 63,48.6", "#17141c", 1.4)}
    ${fill(both(lens), "#1d1a26")}
    ${fill("M45,48.4L51,47.6L46.4,54ZM65,48.4L71,47.6L66.4,54Z", "#8aa0c0", 0.5)}`;
}

function glasses({ face }: Sitter): Markup {
  // The rings are centred at 51 and 69 like the eyes, and their fill is almost clear so that the
  // eyes show through.
  const ring = (x: number): Markup =>
    html`<circle cx="${x}" cy="51.4" r="6.6" fill="#ffffff" fill-opacity=".1" stroke="#2c2430" stroke-width="1.1"/>`;
  return html`${ring(51)}${ring(69)}
    ${line("M57.5,50.4Q60,48.6 62.5,50.4", "#2c2430", 1.1)}
    ${line(both(path`M44.4,50.4L${60.4 - face.cheeks},49.4`), "#2c2430", 1)}`;
}

function goggles({ face, paints }: Sitter): Markup {
  // The strap reaches 1.8 beyond the cheeks on both sides. The goggles are pushed up to the
  // forehead, at about 35 against 51 for the eyes, and leave the gaze free.
  const wide = face.cheeks + 1.8;
  const eye = (x: number): Markup => html`
    ${disc(x, 35.4, 6, "#5e3a10")}${disc(x, 35.2, 5.5, paints.gold)}${disc(x, 35.2, 3.9, "#4c8a94")}
    ${fill(path`M${x - 2.6},35.4Q${x - 2},32.4 ${x + 1.2},32.2Q${x - 0.6},33.6 ${x - 2.6},35.4Z`, "#e4fbff", 0.85)}`;
  return html`
    ${line(path`M${60 - wide},38.4Q60,31 ${60 + wide},38.4`, "#4e321f", 3.6)}
    ${line("M57,35L63,35", "#9a6c20", 2)}${eye(52)}${eye(68)}`;
}

function headset({ face, look }: Sitter): Markup {
  const [left, right] = [60 - face.cheeks, 60 + face.cheeks];
  // Passes 8 units above the crown to leave room for hair: a top of 25 puts the band at 17.
  const band = path`M${left - 2.6},50C${left - 3},${face.top + 4} ${left + 9},${face.top - 8} 60,${face.top - 8}C${right - 9},${face.top - 8} ${right + 3},${face.top + 4} ${right + 2.6},50`;
  const cup = { y: 46.6, width: 7, height: 13.4, round: 3 };
  // Under headwear only the band is left out; cups and microphone stay. Each cup overlaps the face
  // by 1.2, the left one by its width of 7 less the offset of 5.8.
  return html`
    ${!CAPPED.includes(look.head) && line(band, "#34363c", 2.8)}
    ${box({ ...cup, x: left - 5.8 }, "#3a3c44")}${box({ ...cup, x: right - 1.2 }, "#24262c")}
    ${box({ x: left - 4.4, y: 49, width: 1.6, height: 8.6, round: 0.8 }, "#6c7080")}
    ${line(path`M${left - 1.6},59Q${left + 2},71 51,73`, "#24262c", 1.1)}
    ${oval({ x: 51.4, y: 73, rx: 2, ry: 1.4 }, "#24262c")}`;
}

function nvg({ face, look }: Sitter): Markup {
  const tube = { y: 20.6, width: 10, height: 8, round: 3 };
  const strap = path`M${59 - face.cheeks},42Q60,31 ${61 + face.cheeks},42`;
  // Only a helmet replaces the strap, since the mount can sit on it; a hat or a hood keeps the
  // strap.
  return html`
    ${!HELMETS.includes(look.head) && line(strap, "#2a2a2c", 2.6)}
    ${box({ x: 56, y: 32, width: 8, height: 6, round: 1 }, "#26282a")}${box({ x: 58, y: 26, width: 4, height: 8 }, "#3a3e3c")}
    ${box({ ...tube, x: 49 }, "#4a504c")}${box({ ...tube, x: 61 }, "#343a38")}
    ${oval({ x: 54, y: 22.6, rx: 3.6, ry: 1.5 }, "#7ee890")}${oval({ x: 66, y: 22.6, rx: 3.6, ry: 1.5 }, "#7ee890")}`;
}

/**
 * Later pieces cover earlier ones, so a new one belongs where its layer should be.
 */
const PIECES = { respirator, sunglasses, glasses, goggles, headset, nvg };

/** Over everything else, a hat's brim among it. */
export function gearOnHead(sitter: Sitter): Markup {
  // Keys of gear for the body match nothing here, so one list can serve both tables.
  const worn = Object.entries(PIECES).filter(([key]) => sitter.look.gear.includes(key));
  return html`${worn.map(([, paint]) => paint(sitter))}`;
}
