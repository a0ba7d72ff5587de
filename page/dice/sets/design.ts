/*
 * Turns an untyped design into a complete set of dice. First every field is brought to a usable
 * value, then the surface of the chosen finish is laid over the colours, and the remaining tints
 * are derived from the second colour and the ink.
 */
import { isKeyOf, type Loose } from "../../basics/data";
import { CUSTOM_DEFAULT, type Design, FINISHES, PATTERNS } from "./choices";
import { lum, rgba, shade } from "./colors";
import type { DiceSet } from "./themes";

const NAME_LENGTH = 28;

const text = (value: unknown): string => (typeof value === "string" ? value : "");

/** The design may be a friend's: each field is checked by itself, and a bad one is the default. */
export function checked(design: Loose): Design {
  const color = (field: "base" | "base2" | "ink"): string => {
    const given = text(design[field]);
    // The "#" is required here, though hexRGB would do without it: "1d5e4f" gives the default
    // colour.
    return /^#[0-9a-f]{6}$/i.test(given) ? given : CUSTOM_DEFAULT[field];
  };
  // These defaults stand in for an absent field only; a value that is present but unknown ends as
  // "plain" or "resin" below.
  const { pattern = CUSTOM_DEFAULT.pattern, finish = CUSTOM_DEFAULT.finish } = design;
  return {
    name: text(design.name).trim().slice(0, NAME_LENGTH),
    base: color("base"),
    base2: color("base2"),
    ink: color("ink"),
    pattern: isKeyOf(PATTERNS, text(pattern)) ? text(pattern) : "plain",
    finish: isKeyOf(FINISHES, text(finish)) ? text(finish) : "resin",
  };
}

/** The set of dice that a player's design describes. */
export function makeCustom(design: Loose): DiceSet {
  const { name, base, base2, ink, ...keys } = checked(design);
  const pattern = isKeyOf(PATTERNS, keys.pattern) ? keys.pattern : "plain";
  // The finish's own name is taken out first, or spreading the surface would overwrite the name of
  // the set.
  const { name: finish, ...surface } =
    FINISHES[isKeyOf(FINISHES, keys.finish) ? keys.finish : "resin"];
  return {
    name: name || "Your Own Set",
    desc: `Your colors · ${PATTERNS[pattern].toLowerCase()} · ${finish.toLowerCase()}`,
    base,
    base2,
    ink,
    edge: base2,
    pattern,
    clearcoat: 0,
    ...surface,
    custom: true,
    outline: lum(ink) > 0.5 ? "rgba(0,0,0,.65)" : "rgba(255,255,255,.6)",
    swirl2: rgba(shade(base2, -0.45), 0.85),
    crack: rgba(base2, 0.6),
    crackGlow: base2,
    sheen: rgba(base2, 0.55),
    nebula: [
      rgba(base2, 0.55),
      rgba(ink, 0.22),
      rgba(shade(base2, 0.3), 0.4),
      rgba(shade(base2, -0.35), 0.5),
    ],
  };
}
