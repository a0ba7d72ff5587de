/* Colours in words, so that a painting made from them matches the drawing. */

type Steps = readonly (readonly [from: number, word: string])[];

const GREYS: Steps = [
  [0.8, "white"],
  [0.6, "silver-grey"],
  [0.35, "grey"],
  [0.12, "dark grey"],
];

/** A colour whose channels lie no further apart has no hue to speak of. */
const GREY_SPREAD = 24;

const HUES: Steps = [
  [340, "red"],
  [290, "magenta"],
  [255, "violet"],
  [200, "blue"],
  [160, "teal"],
  [65, "green"],
];

function warm(hue: number, green: number, light: number): string {
  if (hue < 18) return "red";
  if (hue >= 40) return light > 0.6 ? "blond" : "golden";
  if (light < 0.45) return "brown";
  return green > 140 ? "amber" : "copper";
}

/** The word for a colour such as "#a8692e"; grey for what is no colour. */
export function colorName(color: string): string {
  const value = /^#[0-9a-f]{6}$/i.test(color) ? Number.parseInt(color.slice(1), 16) : 0x888888;
  const [red, green, blue] = [value >> 16, (value >> 8) & 255, value & 255];
  const [most, least] = [Math.max(red, green, blue), Math.min(red, green, blue)];
  const light = (most + least) / 510;
  if (most - least < GREY_SPREAD) return GREYS.find(([from]) => light > from)?.[1] ?? "black";
  const angle = Math.atan2(Math.sqrt(3) * (green - blue), 2 * red - green - blue);
  const hue = ((angle * 180) / Math.PI + 360) % 360;
  const shade = light > 0.7 ? "pale " : light < 0.25 ? "dark " : "";
  return shade + (HUES.find(([from]) => hue >= from)?.[1] ?? warm(hue, green, light));
}
