/*
 * Draws the brows, the nose and the mouth around the middle of the face at x = 60. Each takes a
 * row of numbers from its table by the look's key, falls back to the plainest row for an unknown
 * key, and turns it into curves. Heights are picture coordinates, so a smaller number stands
 * higher. Sex and small size change thickness and colour, and the fine highlights are left out
 * when the picture is small.
 */
import { own } from "../../basics/data";
import { html, type Markup } from "../../basics/markup";
import { fill, line, oval, path } from "./shapes";
import type { Sitter } from "./sitter";
import { brightness, mix } from "./tones";

interface Brow {
  width: number;
  /** Heights of the end at the nose, of the bend and of the outer end. */
  inner: number;
  bend: number;
  outer: number;
}

/**
 * The slant comes from inner against outer: "fierce" falls from 42.4 outside to 47 at the nose,
 * which gives the frown.
 */
const BROWS: Readonly<Record<string, Brow>> = {
  natural: { width: 1.9, inner: 45.4, bend: 41.8, outer: 45 },
  thin: { width: 1.15, inner: 45.2, bend: 41.6, outer: 44.8 },
  thick: { width: 2.8, inner: 45.6, bend: 42, outer: 45 },
  arched: { width: 1.7, inner: 45.8, bend: 39.4, outer: 45.2 },
  fierce: { width: 2.3, inner: 47, bend: 43.2, outer: 42.4 },
};

function browColor({ look, hair, skin }: Sitter): string {
  const color = look.age === "elder" ? mix(hair.base, "#d8d8d8", 0.6) : hair.shade;
  // Brows nearly as bright as the skin would vanish, so a difference under 0.2 pulls them towards
  // dark brown.
  const isLost = Math.abs(brightness(color) - brightness(skin.base)) < 0.2;
  return isLost ? mix(color, "#3a1c14", 0.55) : color;
}

/** Filled, so that they can taper outwards. */
export function brows(
  sitter: Sitter,
  shape = sitter.look.brows,
  color = browColor(sitter),
): Markup {
  const { width, inner, bend, outer } = own(BROWS, shape) ?? BROWS.natural!;
  // Half the thickness at the nose. A natural brow of 1.9 gives about 0.98 for a woman at full
  // size and 1.48 for a man in a small picture.
  const half = (width * (sitter.isFemale ? 1.03 : 1.3) * (sitter.isSmall ? 1.2 : 1)) / 2;
  const brow = (side: number): string => {
    const x = 60 + 9 * side;
    const [nose, end] = [x - side * 5, x + side * 6.4];
    // Upper and lower edge lie half above and half below at the nose but meet in one point at the
    // outer end, and that makes the taper. Multiplying by side mirrors the brow.
    return path`M${nose},${inner - half}Q${x + side * 0.6},${bend - half} ${end},${outer}Q${x + side * 0.6},${bend + half * 1.5} ${nose + side * 0.3},${inner + half}Q${nose - side * 0.5},${inner} ${nose},${inner - half}Z`;
  };
  return fill(brow(-1) + brow(1), color);
}

interface Nose {
  /** Height of the tip, and half the width of the nostrils. */
  tip: number;
  half: number;
  /** How far the bridge bends towards the light. */
  bridge?: number;
}

const NOSES: Readonly<Record<string, Nose>> = {
  straight: { tip: 63, half: 4.2 },
  button: { tip: 62, half: 3.5 },
  broad: { tip: 63, half: 5.6 },
  hooked: { tip: 63.8, half: 4.2, bridge: 2.4 },
  long: { tip: 64.8, half: 4 },
};

/** One plane in shade, a line under the tip and a light on it: an outline would make it a mask. */
export function nose({ look, skin, isSmall }: Sitter): Markup {
  const { tip, half, bridge = 0 } = own(NOSES, look.nose) ?? NOSES.straight!;
  // A button nose begins 5 units lower, which shortens its bridge.
  const start = look.nose === "button" ? 54 : 49;
  // The shaded plane keeps to the right of the middle. A bridge of 2.4 moves its first bend from x
  // = 62.6 to 65 and leaves the tip where it was.
  const plane = path`M${60.8 + bridge * 0.2},${start}Q${62.6 + bridge},${start + 5} ${62 + half * 0.3},${tip - 4.6}Q${60 + half * 1.15},${tip - 2.4} ${60 + half},${tip + 0.2}Q${60 + half * 0.5},${tip + 1.6} 60,${tip + 1.5}Q${62 + half * 0.1},${tip - 1.2} ${60.9 + bridge * 0.35},${tip - 5.4}Q${60.2 + bridge * 0.3},${start + 5} ${60.8 + bridge * 0.2},${start}Z`;
  const under = path`M${60 - half * 0.9},${tip - 0.2}Q${60 - half * 0.7},${tip + 1.5} ${60 - half * 0.3},${tip + 1}Q60,${tip + 2.2} ${60 + half * 0.3},${tip + 1}Q${60 + half * 0.7},${tip + 1.5} ${60 + half * 0.9},${tip - 0.2}`;
  return html`
    ${fill(plane, skin.shade, 0.85)}
    ${line(under, skin.deep, 1, 0.85)}
    ${!isSmall && oval({ x: 59.2, y: tip - 2.2, rx: 1.3, ry: 0.9 }, skin.lit, 0.9)}`;
}

interface Mouth {
  curve: number;
  half: number;
  /** How much higher the right corner stands. */
  lifted?: number;
}

const MOUTHS: Readonly<Record<string, Mouth>> = {
  neutral: { curve: 0.9, half: 6.5 },
  smile: { curve: 2.6, half: 7.4 },
  smirk: { curve: 1, half: 6.8, lifted: 2 },
  stern: { curve: -1.3, half: 6.5 },
  grin: { curve: 3, half: 7.8 },
};

export function mouth({ look, skin, isFemale, isSmall }: Sitter): Markup {
  const { curve, half, lifted = 0 } = own(MOUTHS, look.mouth) ?? MOUTHS.neutral!;
  // Height of the corners, which rise as the curve grows: 69.44 for a smile of 2.6, but 71.78 for
  // a stern -1.3.
  const y = 71 - 0.6 * curve;
  // The middle moves the other way, to 74.23 for the smile and about 70.9 for the stern mouth.
  // Negative curves use the weaker factor, so the frown stays slight.
  const middle = 71.5 + (curve < 0 ? 0.45 : 1.05) * curve;
  // Only the right corner is lifted: a smirk has its left one at 70.4 and its right one at 68.4.
  const [left, right] = [path`${60 - half},${y}`, path`${60 + half},${y - lifted}`];
  const lips = mix(skin.shade, "#c2202c", isFemale ? 0.42 : 0.08);
  const lower = path`M${60 - half * 0.8},${y + 0.4}Q60,${middle + (isFemale ? 5.4 : 3.6)} ${60 + half * 0.8},${y + 0.4 - lifted * 0.7}Q60,${middle} ${60 - half * 0.8},${y + 0.4}Z`;
  const upper = path`M${left}Q${57},${middle - 2.9} 58.4,${middle - 2.3}Q60,${middle - 1.5} 61.6,${middle - 2.3}Q63,${middle - 2.9} ${right}Q60,${middle + 0.4} ${left}Z`;
  if (look.mouth === "grin") {
    const open = path`M${left}Q60,${y + 1.9} ${right}Q${60 + half * 0.66},${y + 6.6} 60,${y + 6.6}Q${60 - half * 0.66},${y + 6.6} ${left}Z`;
    const teeth = path`M${60 - half + 0.9},${y + 0.6}Q60,${y + 2.1} ${60 + half - 0.9},${y + 0.6}Q${60 + half * 0.6},${y + 4.2} 60,${y + 4.2}Q${60 - half * 0.6},${y + 4.2} ${60 - half + 0.9},${y + 0.6}Z`;
    // The lip colour is stroked first and the dark opening filled over its inner half, so only a
    // rim of lip remains outside the mouth.
    return html`
      ${isFemale && line(open, lips, 1.5)}
      ${fill(open, "#541822")}${fill(teeth, "#fbf6ec")}
      ${!isFemale && line(path`M${left}Q60,${y + 1.9} ${right}`, skin.line, 0.8)}`;
  }
  const thickness = isSmall ? 1.9 : 1.3;
  // Two curves that share their ends, so the line is thickest in the middle and runs out to a
  // point at both corners. The greater thickness keeps it readable in a small picture.
  const between = path`M${left}Q60,${middle - thickness * 0.4} ${right}Q60,${middle + thickness * 1.5} ${left}Z`;
  return html`
    ${isFemale && fill(upper, mix(lips, skin.deep, 0.2))}
    ${fill(lower, lips, isFemale ? 1 : 0.75)}
    ${fill(between, skin.line)}
    ${!isSmall && isFemale && oval({ x: 59, y: middle + 1.5, rx: 1.8, ry: 0.45 }, skin.lit, 0.6)}`;
}
