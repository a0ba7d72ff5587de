/*
 * Gives the picture behind a moment of the story as an address that an image can use. scenePicture
 * prefers a painting; without one it finds the place and hour, and drawn composes an SVG of 600 by
 * 240 from the colours here and the outlines in SHAPES. The layers are painted from back to front:
 * sky, heavens, far land, water, near land, lamps. Nothing is random, so the same place and hour
 * give the same picture, and finished ones are kept in `pictures`.
 */
import { isIndoors, type SceneBase } from "./places";
import { type Hour, type Moment, type Scene, sceneArt, sceneOf } from "./scene";
import { SHAPES } from "./shapes";

/** From the zenith to the horizon, then what stands far away, and what stands near. */
type Light = readonly [top: string, middle: string, low: string, far: string, near: string];

/**
 * Each row follows the order of Light: three colours for the sky from top to bottom, then the far
 * and the near outline.
 */
const HOURS: Readonly<Record<Hour, Light>> = {
  night: ["#050814", "#0d1430", "#243156", "#111a33", "#05070c"],
  dawn: ["#2b2a4a", "#7d4f68", "#e08a5a", "#59405a", "#120c10"],
  day: ["#2f6298", "#6fa3c4", "#c3d6d3", "#59788a", "#1e2b1c"],
  dusk: ["#2a1a3a", "#6b3450", "#d0603a", "#45283f", "#120c10"],
};

/**
 * A place listed here has its own light, whatever the hour, and a glow in the middle instead of
 * sun, moon and clouds.
 */
const ROOMS: Partial<Readonly<Record<SceneBase, Light>>> = {
  tavern: ["#3a1c0a", "#5a2a0e", "#7a3a12", "#2a1409", "#0b0705"],
  forge: ["#2a0e06", "#571f0a", "#8a3410", "#1d0b06", "#0b0705"],
  dungeon: ["#06080c", "#10161f", "#1c2430", "#0e131b", "#0b0705"],
  cave: ["#0a1210", "#14231f", "#2a443c", "#101b18", "#0b0705"],
};

/**
 * Takes exactly three colours, one for each offset. Over the height of 240 they stand at 0, 108
 * and 192; below that the last one goes on unchanged.
 */
const stops = (colors: readonly string[]): string =>
  colors
    .map((color, index) => `<stop offset="${[0, 0.45, 0.8][index]}" stop-color="${color}"/>`)
    .join("");

/**
 * `of` must be the id of a gradient that drawn defines, "glow" or "lamp"; with another the circle
 * has no fill.
 */
const glow = (x: number, y: number, radius: number, strength: number, of = "glow"): string =>
  `<circle cx="${x}" cy="${y}" r="${radius}" fill="url(#${of})" opacity="${strength}"/>`;

/**
 * The colour stays the same to the rim and only its opacity falls, so the light melts into what
 * lies behind it.
 */
const shine = (id: string, color: string): string =>
  `<radialGradient id="${id}"><stop stop-color="${color}"/><stop offset=".35" stop-color="${color}" stop-opacity=".35"/><stop offset="1" stop-color="${color}" stop-opacity="0"/></radialGradient>`;

/**
 * Scatters by remainders instead of chance. Star 3 stands at 669 % 600 = 69 and 213 % 113 + 6 =
 * 106, and is a large one, as each third is. Heights stay between 6 and 118.
 */
function stars(): string {
  const one = (_: unknown, index: number): string =>
    `<circle cx="${(index * 223) % 600}" cy="${((index * 71) % 113) + 6}" r="${index % 3 ? 0.8 : 1.3}"/>`;
  return `<g fill="#fff" opacity=".7">${Array.from({ length: 36 }, one).join("")}</g>`;
}

/** The sun where it stands at that hour, or the moon among the stars. */
const HEAVENS: Readonly<Record<Hour, string>> = {
  night: `${stars()}${glow(392, 52, 60, 0.25)}<circle cx="392" cy="52" r="12" fill="#e8e6d8"/><circle cx="398" cy="48" r="11" fill="#0b122b"/>`,
  dawn: `${glow(216, 150, 150, 0.75)}<circle cx="216" cy="146" r="15" fill="#ffd9a8"/>`,
  day: `${glow(386, 48, 110, 0.5)}<circle cx="386" cy="48" r="15" fill="#fff3c4"/>`,
  dusk: `${glow(356, 152, 170, 0.8)}<circle cx="356" cy="150" r="15" fill="#ffc08a"/>`,
};

function clouds(color: string): string {
  // Centre across and down, then half the width and half the height.
  const bands = [
    [150, 58, 120, 9],
    [330, 36, 150, 7],
    [440, 84, 110, 8],
    [230, 104, 130, 6],
    [520, 118, 90, 5],
    [60, 96, 90, 7],
  ];
  const one = ([x, y, wide, high]: number[]): string =>
    `<ellipse cx="${x}" cy="${y}" rx="${wide}" ry="${high}"/>`;
  return `<g fill="${color}" opacity=".42" filter="url(#torn)">${bands.map(one).join("")}</g>`;
}

/** Windows are dark by day. */
function lamps(scene: Scene, lights: readonly (readonly [number, number])[]): string {
  // Indoors the lamps burn at any hour. A pair is the upper left corner of a window of 5 by 6, and
  // the glow sits at its middle.
  if (scene.tod === "day" && !isIndoors(scene.base)) return "";
  return lights
    .map(
      ([x, y]) =>
        `${glow(x + 2.5, y + 3, 24, 0.8, "lamp")}<path d="M${x} ${y}h5v6h-5z" fill="#ffd98a"/>`,
    )
    .join("");
}

/** The sky once more, broken by waves. */
function reflection(y: number, low: string): string {
  // One dash of the water. With index 1 it starts at 131, lies 37 below the shore and is 30 + 53 =
  // 83 long. Dashes that run past the right edge are cut off by the picture's frame.
  const wave = (_: unknown, index: number): string => {
    const across = 30 + ((index * 53) % 90);
    return `M${(index * 131) % 560} ${y + 8 + ((index * 29) % 66)}h${across}`;
  };
  const waves = Array.from({ length: 22 }, wave).join("");
  // "sea" has the sky's colours upside down, so the horizon's colour meets itself at the
  // waterline.
  return `<path d="M0 ${y}H600V240H0Z" fill="url(#sea)"/><path d="${waves}" stroke="${low}" stroke-width="1.4" opacity=".45"/>`;
}

function drawn(scene: Scene): string {
  const { base, tod } = scene;
  const room = ROOMS[base];
  const [top, middle, low, far, near] = room ?? HOURS[tod];
  const { far: back, near: front, lights = [], water } = SHAPES[base];
  // Decides two things: the greenish light, and the even-odd filling, by which an outline inside
  // another becomes an opening in the near rock.
  const isCold = base === "dungeon" || base === "cave";
  // Outdoors at night the light is bluish, as from the moon; in the remaining cases it is warm.
  const light = isCold ? "#5aa08c" : !room && tod === "night" ? "#9fb4e8" : "#ffa860";
  return `<svg xmlns="http://www.w3.org/2000/svg" width="600" height="240" viewBox="0 0 600 240">
<defs><linearGradient id="sky" x2="0" y2="1">${stops([top, middle, low])}</linearGradient>
<linearGradient id="sea" x2="0" y2="1">${stops([low, middle, top])}</linearGradient>
${shine("glow", light)}${shine("lamp", "#ff9a4a")}
<filter id="torn" x="-10%" y="-40%" width="120%" height="180%"><feTurbulence baseFrequency=".012 .05" numOctaves="3" seed="4"/><feDisplacementMap in="SourceGraphic" scale="46"/><feGaussianBlur stdDeviation="2.2"/></filter></defs>
<path d="M0 0H600V240H0Z" fill="url(#sky)"/>${room ? glow(300, 200, 260, 0.5) : HEAVENS[tod] + clouds(tod === "day" ? "#fff" : top)}
<path d="${back}" fill="${far}" stroke="${far}"/>${water ? reflection(water, low) : ""}
<path d="${front}" fill="${near}" stroke="${near}" fill-rule="${isCold ? "evenodd" : "nonzero"}"/>${lamps(scene, lights)}</svg>`;
}

/**
 * Never emptied, but it can't outgrow the number of places times the hours.
 */
const pictures = new Map<string, string>();

/** The address of the moment's picture: its painting, or else a drawing of the place and hour. */
export function scenePicture(state: Moment): string {
  const painting = sceneArt(state);
  if (painting) return painting;
  const scene = sceneOf(state);
  // Indoors the hour is left out: the key ends in "true", and one drawing serves the whole day. An
  // indoor place therefore needs its row in ROOMS; without it, the light of the first hour drawn
  // would stay for the others.
  const key = `${scene.base} ${isIndoors(scene.base) || scene.tod}`;
  const known = pictures.get(key);
  if (known) return known;
  // The colours contain "#", which would end the address early if it weren't encoded.
  const address = `data:image/svg+xml,${encodeURIComponent(drawn(scene))}`;
  pictures.set(key, address);
  return address;
}
