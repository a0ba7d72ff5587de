/** The colour themes in the order of their picker; "custom" takes the player's own accent. */
export const THEMES = {
  ember: { label: "Ember & iron", accent: "#ff6a1a", note: "The forge (default)" },
  forest: { label: "Forest", accent: "#4fbf6a", note: "Greens of the deep wood" },
  arcane: { label: "Arcane", accent: "#8a5cff", note: "Blues and purples of high magic" },
  frost: { label: "Frost", accent: "#4fb8ff", note: "Ice and silver" },
  blood: { label: "Blood moon", accent: "#e0283c", note: "Crimson and shadow" },
  royal: { label: "Royal", accent: "#d9a520", note: "Gold on black" },
  custom: { label: "My colour", accent: "", note: "Any colour you pick" },
} as const;

export type ThemeKey = keyof typeof THEMES;

type Colour = readonly [red: number, green: number, blue: number];

/**
 * Needs "#" and six hex digits, which `accentOf` ensures for the accents: "#4fbf6a" gives 79, 191
 * and 106.
 */
const channels = (hex: string): Colour => {
  const value = Number.parseInt(hex.slice(1), 16);
  return [value >> 16, (value >> 8) & 255, value & 255];
};

/**
 * A colour word such as "red" or a short form such as "#fff" falls back to the ember accent, so
 * the arithmetic below never meets NaN.
 */
const accentOf = (text: string): string =>
  /^#[0-9a-f]{6}$/i.test(text) ? text : THEMES.ember.accent;

/** Moves each channel toward the other colour by the share. */
function mix(from: string, to: string, share: number): string {
  // A share of 0 keeps the first colour and 1 gives the second. From "#4fbf6a" to white by 0.3,
  // red goes 79 + 176 × 0.3 = 131.8, rounded to 132, which is "84". The padding keeps a channel
  // below 16 at two digits.
  const target = channels(to);
  const mixed = channels(from).map((channel, index) =>
    Math.round(channel + (target[index]! - channel) * share)
      .toString(16)
      .padStart(2, "0"),
  );
  return `#${mixed.join("")}`;
}

/** The variables that give the page another accent; the ember theme is the style sheet's own. */
export function palette(colour: string): Record<string, string> {
  const accent = accentOf(colour);
  const [red, green, blue] = channels(accent);
  const veil = (share: string): string => `rgba(${red},${green},${blue},${share})`;
  const deep = mix(accent, "#000000", 0.25);
  const molten = mix(accent, "#ffffff", 0.62);
  // A tenth of the accent over a dark base: 79, 191, 106 become 26, 33, 23. Even a white accent
  // stays dark, at 44, 40, 38.
  const iron = [red * 0.1 + 18, green * 0.1 + 14, blue * 0.1 + 12].map(Math.round);
  return {
    "--ember": accent,
    "--ember-2": mix(accent, "#ffffff", 0.3),
    "--molten": molten,
    "--ember-deep": deep,
    "--gold": mix(accent, "#d6c4a0", 0.55),
    "--gold-bright": mix(accent, "#fff3d6", 0.7),
    "--line": veil(".11"),
    "--line2": veil(".2"),
    "--goldline": veil(".34"),
    "--void": mix(accent, "#040404", 0.96),
    "--panel-a": `rgba(${iron.join(",")},.84)`,
    "--iron": `rgb(${iron.map((channel) => Math.round(channel * 0.84)).join(",")})`,
    "--heat": `linear-gradient(100deg,${deep} 0%,${accent} 30%,${molten} 55%,${accent} 75%,${deep} 100%)`,
  };
}

/** How far the page's fixed orange is turned to meet the accent, in degrees. */
export function themeShift(colour: string): number {
  const [red, green, blue] = channels(accentOf(colour));
  const most = Math.max(red, green, blue);
  const span = most - Math.min(red, green, blue);
  let hue = 0;
  // A grey has no hue, and dividing by its span of 0 would give no usable number.
  if (span === 0) hue = 0;
  else if (most === red) hue = (green - blue) / span;
  else if (most === green) hue = 2 + (blue - red) / span;
  else hue = 4 + (red - green) / span;
  // Adding 360 first lifts the negative hues of reds that lean to blue: "#e0283c" has about -6.5,
  // becomes 353.5, and turns by 331. Results run from -22 to 338.
  return Math.round(((hue * 60 + 360) % 360) - 22);
}
