import { isKeyOf } from "../../basics/data";
import { FONTS } from "../sets/choices";
import { lum, rgba, shade } from "../sets/colors";
import type { DiceSet } from "../sets/themes";
import type { Brush } from "./brush";

export type FontId = keyof typeof FONTS;

const DISPLAY_FONT = "700 40px Cinzel";

export const fontOf = (name: string): FontId => (isKeyOf(FONTS, name) ? name : "classic");

export const isDisplayFontReady = (): boolean => document.fonts.check(DISPLAY_FONT);

/** Numerals that were painted before have another face. */
export const displayFont = (): Promise<unknown> => document.fonts.load(DISPLAY_FONT);

function familyOf(font: FontId): string {
  if (font !== "classic" || isDisplayFontReady()) return FONTS[font][1];
  return 'Georgia, "Times New Roman", serif';
}

export interface Numeral {
  text: string;
  x: number;
  y: number;
  size: number;
  /** Radians. */
  turn?: number;
  /** Taller than it is wide: a d4's numbers are seen from above, on steep faces. */
  stretch?: number;
}

/** Turned upside down, these two would be each other. */
const LINED = ["6", "9"];

const OUTLINES: Partial<Record<DiceSet["pattern"], string>> = {
  brushed: "rgba(255,236,190,.65)",
  pearl: "rgba(255,255,255,.55)",
  swirl: "rgba(255,255,255,.55)",
};

function line(brush: Brush, size: number): void {
  brush.fillRect(-0.22 * size, 0.42 * size, 0.44 * size, Math.max(2, 0.07 * size));
}

/** Writes with the set's ink; `glow` is the second picture, which holds only what shines. */
export function write(
  brush: Brush,
  set: DiceSet,
  font: FontId,
  { text, x, y, size, turn = 0, stretch = 1 }: Numeral,
  glow = false,
): void {
  brush.save();
  brush.translate(x, y);
  brush.rotate(turn);
  brush.scale(1, stretch);
  brush.font = `700 ${size}px ${familyOf(font)}`;
  brush.textAlign = "center";
  brush.textBaseline = "middle";
  brush.fillStyle = set.ink;
  if (glow) {
    brush.shadowColor = set.ink;
    brush.shadowBlur = 0.35 * size;
    brush.fillText(text, 0, 0);
  } else {
    brush.lineWidth = Math.max(2, 0.09 * size);
    brush.lineJoin = "round";
    brush.strokeStyle = set.outline ?? OUTLINES[set.pattern] ?? "rgba(0,0,0,.65)";
    brush.strokeText(text, 0, 0);
  }
  brush.fillText(text, 0, 0);
  if (LINED.includes(text)) line(brush, size);
  brush.restore();
}

/** The colour that lets the ink stand out most. */
function ground({ base, base2, ink, outline }: DiceSet): string {
  const isLight = lum(ink) > 0.5;
  const channels = /^rgba\((\d+),(\d+),(\d+)/.exec(outline ?? "")?.slice(1);
  if (isLight && channels?.some((value) => value !== "0")) {
    return `#${channels.map((value) => Number(value).toString(16).padStart(2, "0")).join("")}`;
  }
  const away = (color: string): number => Math.abs(lum(color) - lum(ink));
  const farthest = away(base) > away(base2) ? base : base2;
  return shade(farthest, isLight ? -0.3 : 0.1);
}

/** Quiets the pattern under a numeral, the more the less it would stand out. */
export function quiet(brush: Brush, set: DiceSet, { x, y, size }: Numeral): void {
  const gaps = [set.base, set.base2].map((color) => Math.abs(lum(color) - lum(set.ink)));
  const strength = Math.min(0.8, 1 - 1.25 * Math.min(...gaps));
  if (strength <= 0) return;
  const radius = size * (set.pattern === "swirl" ? 0.72 : 0.95);
  const color = ground(set);
  const pool = brush.createRadialGradient(x, y, 0, x, y, radius);
  pool.addColorStop(0, rgba(color, strength));
  pool.addColorStop(0.55, rgba(color, 0.8 * strength));
  pool.addColorStop(1, rgba(color, 0));
  brush.fillStyle = pool;
  brush.fillRect(x - radius, y - radius, 2 * radius, 2 * radius);
}
