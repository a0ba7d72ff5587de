/*
 * Builds a random die design from a single source of numbers: one hue is drawn first, and all
 * three colours are derived from it.
 */
import { type Design, FINISHES, PATTERNS } from "../../../dice/sets/choices";
import { hsl } from "../../../dice/sets/colors";

/** Colours that go together, and any pattern and finish; the name stays the player's. */
export function randomDesign(random: () => number = Math.random): Omit<Design, "name"> {
  // The second number is a width, not an upper end: between(0.55, 0.35) runs from 0.55 to just
  // under 0.9.
  const between = (least: number, reach: number): number => least + reach * random();
  const any = (table: object): string => {
    const keys = Object.keys(table);
    return keys[Math.floor(random() * keys.length)]!;
  };
  const hue = between(0, 360);
  const isDark = random() < 0.6;
  // Turned half round the wheel, so hue 300 gives 120; only a dark base takes its ink from here.
  const opposite = (hue + 180) % 360;
  return {
    base: hsl(hue, between(0.55, 0.35), isDark ? between(0.16, 0.14) : between(0.7, 0.15)),
    base2: hsl((hue + between(30, 120)) % 360, between(0.6, 0.3), between(0.45, 0.2)),
    ink: isDark
      ? hsl(opposite, between(0.5, 0.5), between(0.78, 0.15))
      : hsl(hue, 0.6, between(0.1, 0.1)),
    pattern: any(PATTERNS),
    finish: any(FINISHES),
  };
}
