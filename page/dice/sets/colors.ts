type Channels = readonly [red: number, green: number, blue: number];

const GREY: Channels = [136, 136, 136];

/** The three channels, 0 to 255, of a colour such as "#1d5e4f"; of anything else, grey. */
export function hexRGB(color: string): Channels {
  const digits = /^#?([0-9a-f]{6})$/i.exec(color.trim())?.[1];
  if (!digits) return GREY;
  const value = Number.parseInt(digits, 16);
  return [value >> 16, (value >> 8) & 255, value & 255];
}

export const rgba = (color: string, alpha: number): string =>
  `rgba(${hexRGB(color).join(",")},${alpha})`;

/** How bright the eye takes a colour to be, from 0 to 1. */
export function lum(color: string): number {
  const [red, green, blue] = hexRGB(color);
  return (0.299 * red + 0.587 * green + 0.114 * blue) / 255;
}

const hex = (channels: readonly number[]): string =>
  `#${channels.map((value) => Math.round(value).toString(16).padStart(2, "0")).join("")}`;

/** The colour moved so far toward white, or with a negative amount toward black. */
export function shade(color: string, amount: number): string {
  const goal = amount > 0 ? 255 : 0;
  const part = Math.min(1, Math.abs(amount));
  return hex(hexRGB(color).map((value) => value + (goal - value) * part));
}

/** Hue in degrees, saturation and lightness from 0 to 1. */
export function hsl(hue: number, saturation: number, lightness: number): string {
  const reach = saturation * Math.min(lightness, 1 - lightness);
  const channel = (place: number): number => {
    const step = (place + hue / 30) % 12;
    return 255 * (lightness - reach * Math.max(-1, Math.min(step - 3, 9 - step, 1)));
  };
  return hex([channel(0), channel(8), channel(4)]);
}
