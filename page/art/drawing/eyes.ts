import { own } from "../../basics/data";
import { html, type Markup } from "../../basics/markup";
import { disc, fill, line, oval, path } from "./shapes";
import type { Sitter } from "./sitter";
import { brightness, lift, mix, shade } from "./tones";

/** Half the height of the open eye. */
const HEIGHTS: Readonly<Record<string, number>> = {
  almond: 3.1,
  round: 3.6,
  narrow: 2.25,
  hooded: 2.7,
};

const LINE = 51;
const HALF = 5.4;

interface Eye {
  x: number;
  /** -1 for the eye at the picture's left, 1 for the other. */
  side: -1 | 1;
  height: number;
  /** How far the outer corner stands above the inner one. */
  tilt: number;
}

/** The edge of the upper lid from the inner corner to the outer one. */
function lidEdge({ x, side, height, tilt }: Eye): string {
  const [inner, outer] = [x - side * HALF, x + side * HALF];
  return path`M${inner},51.6Q${x - side * 0.6},${LINE - 1.6 * height} ${outer},${51.6 - tilt}`;
}

function opening(eye: Eye): string {
  const { x, side, height } = eye;
  return path`${lidEdge(eye)}Q${x + side * 0.8},${LINE + 1.25 * height} ${x - side * HALF},51.6Z`;
}

/** Cut by the lower lid, so that it needs no clip; the upper one covers its top. */
function cutDisc(x: number, y: number, radius: number, floor: number): string {
  const depth = Math.min(floor - y, radius * 0.98);
  const half = Math.sqrt(radius ** 2 - depth ** 2);
  return path`M${x - half},${y + depth}A${radius},${radius} 0 1 1 ${x + half},${y + depth}Z`;
}

function iris({ x, height }: Eye, { look, isSmall }: Sitter): Markup {
  const radius = Math.min(3.05, 0.95 * height + 0.1);
  const y = 50.5;
  const floor = 50.85 + 0.62 * height;
  const ring = mix(shade(look.eyes, 0.42), "#0a0510", 0.35);
  return html`
    ${fill(cutDisc(x, y, radius, floor), ring)}
    ${fill(cutDisc(x, y, radius - 0.5, floor - 0.25), look.eyes)}
    ${!isSmall && oval({ x: x + 0.3, y: y + radius * 0.46, rx: radius * 0.56, ry: radius * 0.34 }, mix(look.eyes, "#ffe0a8", 0.42), 0.75)}
    ${disc(x, y, radius * 0.46, "#0b0710")}`;
}

/** Thin at the nose and thick outside; a woman's lashes end in a wing. */
function lid(eye: Eye, { skin, isFemale }: Sitter): Markup {
  const { x, side, height, tilt } = eye;
  const outer = x + side * HALF;
  const corner = 51.6 - tilt;
  const wing = isFemale
    ? path`L${outer + side * 2.2},${corner - 1.9}Q${outer + side * 0.6},${corner - 2} ${outer - side * 0.5},${corner - 2.1}`
    : path`L${outer + side * 0.5},${corner + 0.1}L${outer - side * 0.2},${corner - 1.1}`;
  const thickness = isFemale ? 2.5 : 1.9;
  const edge = path`${lidEdge(eye)}${wing}Q${x - side * 0.2},${LINE - 1.6 * height - thickness} ${x - side * HALF},51.6Z`;
  return fill(edge, isFemale ? mix(skin.line, "#12060e", 0.5) : skin.line);
}

/** The eyes of a dragon: all iris, and a slit. */
function slit(eye: Eye, { look }: Sitter): Markup {
  const { x, height } = eye;
  return html`
    ${fill(opening(eye), mix(look.eyes, "#ffd060", 0.25))}
    ${oval({ x, y: 51.6, rx: 2.6, ry: height * 0.4 }, lift(look.eyes, 0.5), 0.8)}
    ${oval({ x, y: 50.6, rx: 0.75, ry: height * 0.95 }, "#100610")}
    ${disc(x - 1.6, 49.9, 0.6, "#ffffff")}`;
}

/** The golden eyes of a Tiefling, without white and pupil. */
function burning(eye: Eye): Markup {
  return html`${fill(opening(eye), "#f0a838")}${oval({ x: eye.x, y: 51, rx: 3, ry: eye.height * 0.5 }, "#ffe9a0")}`;
}

/** White, iris and the shadow of the lid. */
function open(eye: Eye, sitter: Sitter): Markup {
  const { x, side, height } = eye;
  const shadow = path`${lidEdge(eye)}Q${x},${LINE - 1.6 * height + 3.4} ${x - side * HALF},51.6Z`;
  return html`
    ${fill(opening(eye), brightness(sitter.skin.base) < 0.3 ? "#ece2d8" : "#f8f3ea")}
    ${iris(eye, sitter)}
    ${fill(shadow, "#1a0a20", 0.3)}
    ${disc(x - 1.1, 49.7, 0.85, "#ffffff")}`;
}

function gaze(eye: Eye, sitter: Sitter): Markup {
  const { species, look } = sitter;
  if (species.includes("Dragonborn")) return slit(eye, sitter);
  return species.includes("Tiefling") && look.eyes === "#d9a441" ? burning(eye) : open(eye, sitter);
}

/** The fold over the lid, the edge of the lower one, and what years leave beside them. */
function folds({ x, side, height, tilt }: Eye, { look, skin }: Sitter): Markup {
  const isTired = look.age === "weathered" || look.age === "elder";
  const crease = path`M${x - side * 4.6},${49.4 - height * 0.62}Q${x},${LINE - 1.6 * height - 3} ${x + side * 5.6},${49.6 - tilt - height * 0.3}`;
  const lower = path`M${x - side * 2.6},${52.4 + height * 0.62}Q${x + side * 1.4},${53 + height * 0.72} ${x + side * 4.6},${51.9 + height * 0.3}`;
  const crow = path`M${x + side * 7.4},50L${x + side * 10},48.8M${x + side * 7.4},51.8L${x + side * 10.2},52.4`;
  return html`
    ${line(crease, skin.deep, look.eyeShape === "hooded" ? 1.3 : 0.6, 0.6)}
    ${line(lower, skin.deep, 0.5, isTired ? 0.6 : 0.25)}
    ${isTired && line(crow, skin.deep, 0.6, 0.7)}`;
}

/** Both eyes; a patch hides the one at the picture's right. */
export function eyes(sitter: Sitter, shape = sitter.look.eyeShape): Markup {
  const height = own(HEIGHTS, shape) ?? HEIGHTS.almond!;
  const tilt = shape === "almond" ? 1.3 : 0.5;
  const sides: readonly (-1 | 1)[] = sitter.look.mark === "eyepatch" ? [-1] : [-1, 1];
  // Faces are read by their eyes, small and young ones most of all.
  const scale = (sitter.isSmall ? 1.26 : 1.1) + (sitter.look.age === "young" ? 0.07 : 0);
  return html`${sides.map((side) => {
    const x = 60 + 9 * side;
    const eye = { x, side, height, tilt };
    return html`<g transform="translate(${x} 51) scale(${scale}) translate(${-x} -51)">
      ${gaze(eye, sitter)}${lid(eye, sitter)}${!sitter.isSmall && folds(eye, sitter)}
    </g>`;
  })}`;
}
