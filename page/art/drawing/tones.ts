type Channels = readonly [red: number, green: number, blue: number];

function channels(color: string): Channels {
  const value = Number.parseInt(color.slice(1), 16);
  return [(value >> 16) & 255, (value >> 8) & 255, value & 255];
}

function colorOf(parts: readonly number[]): string {
  return `#${parts.map((part) => Math.round(part).toString(16).padStart(2, "0")).join("")}`;
}

/** The colour with so much of its light. */
export function shade(color: string, factor: number): string {
  return colorOf(channels(color).map((part) => part * factor));
}

/** So much of the second colour in the first. */
export function mix(color: string, other: string, share: number): string {
  const goal = channels(other);
  return colorOf(channels(color).map((part, index) => part + (goal[index]! - part) * share));
}

export function lift(color: string, share: number): string {
  return mix(color, "#ffffff", share);
}

/** How light a colour looks, from 0 to 1. */
export function brightness(color: string): number {
  const [red, green, blue] = channels(color);
  return (0.3 * red + 0.59 * green + 0.11 * blue) / 255;
}

/** A material between two lights: the ember's before it, the lantern's behind it. */
export interface Tones {
  lit: string;
  base: string;
  shade: string;
  deep: string;
  /** For the finest lines. */
  line: string;
}

export function skinTones(skin: string): Tones {
  const light = brightness(skin);
  const isDark = light < 0.3;
  return {
    // Dark skin needs more light, not less.
    lit: isDark ? mix(skin, "#f09a62", 0.34) : mix(skin, "#ffe6c4", light > 0.8 ? 0.08 : 0.24),
    base: isDark ? mix(skin, "#d07a4a", 0.14) : skin,
    shade: mix(shade(skin, 0.76), "#5a1434", 0.15),
    deep: mix(shade(skin, 0.54), "#30082c", 0.2),
    line: mix(shade(skin, 0.32), "#1e0614", 0.4),
  };
}

export function hairTones(color: string): Tones {
  // Black hair would be a hole in the picture.
  const base = brightness(color) < 0.16 ? mix(color, "#5a5068", 0.3) : color;
  return {
    lit: mix(base, "#ffe6c0", brightness(base) < 0.3 ? 0.2 : 0.34),
    base,
    shade: mix(shade(base, 0.68), "#2c0c30", 0.14),
    deep: mix(shade(base, 0.48), "#1c0820", 0.2),
    line: mix(shade(base, 0.36), "#1c0820", 0.3),
  };
}

export function clothTones(color: string): Tones {
  return {
    lit: lift(color, 0.16),
    base: color,
    shade: mix(shade(color, 0.72), "#1c0820", 0.1),
    deep: mix(shade(color, 0.52), "#1c0820", 0.14),
    line: mix(shade(color, 0.36), "#12040c", 0.3),
  };
}

const GREY_CLOTHES_GLOW = "#f0b878";

/** The light of the lantern behind a hero: the hue of their clothes, light and clear. */
export function glowOf(color: string): string {
  const parts = channels(color);
  const most = Math.max(...parts);
  const least = Math.min(...parts);
  if (most - least < 26) return GREY_CLOTHES_GLOW;
  // The strongest channel at full light, the weakest well below it, the middle one between.
  return colorOf(parts.map((part) => 92 + ((part - least) / (most - least)) * 154));
}
