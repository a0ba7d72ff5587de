/*
 * Holds the ready-made sets of dice by id, and the shape that they share with sets built from a
 * player's design. The ready-made ones are constant data, while the record under "custom" starts
 * blank and is emptied and refilled by `setCustom`, so whoever holds it sees the new design.
 * Optional fields are details that many sets leave out, and whoever reads them must cope with
 * their absence.
 */
import type { Pattern, Surface } from "./choices";

/** The look of one set of dice. Colours are "#rrggbb", or "rgba(…)" where a canvas alone reads them. */
export interface DiceSet extends Surface {
  /**
   * In a set made from a design this has at most 28 characters, or is "Your Own Set" if the player
   * gave none.
   */
  name: string;
  desc: string;
  /**
   * Keep the six-digit form: `hexRGB` takes anything else, even "rgba(…)", for grey.
   */
  base: string;
  /**
   * In a custom set the edge, cracks, sheen and swirl all come from this one colour.
   */
  base2: string;
  ink: string;
  /** Every third vein of marble. */
  edge: string;
  pattern: Pattern;
  /**
   * Custom sets choose it by the brightness of the ink: above 0.5 a dark outline, otherwise a
   * light one, so that the numerals stand out.
   */
  outline?: string;
  /**
   * Not tied to the pattern: Forge Ember has cracks without this field, and a custom set has the
   * field whatever its pattern.
   */
  crack?: string;
  crackGlow?: string;
  /** The clouds of a starfield. */
  nebula?: readonly string[];
  sheen?: string;
  /**
   * Custom sets take `base2` 45% of the way to black at 0.85 opacity: "#7fe3c4" becomes
   * "rgba(70,125,108,0.85)".
   */
  swirl2?: string;
  /**
   * True for sets made from a design, the player's own or another's; the ready-made ones leave it
   * out.
   */
  custom?: boolean;
}

/** The player's own set stands last; `setCustom` fills it in place. */
const own: DiceSet = {
  ...{ name: "", desc: "", base: "", base2: "", ink: "", edge: "" },
  ...{ pattern: "plain", metal: 0, rough: 0 },
};

/**
 * The keys are the ids that a dice style carries as its theme, so a renamed key makes `themeFor`
 * answer nothing for styles with the old one. "hoard" has to stay, because `setOf` falls back to
 * it. `satisfies` checks every entry as a DiceSet yet keeps the exact keys, which lets
 * `THEMES.custom` be named directly.
 */
export const THEMES = {
  hoard: {
    name: "Dragon's Hoard",
    desc: "Polished gold metal with black enamel numerals",
    ...{ base: "#d6a646", base2: "#ffe6a8", ink: "#1b1206", edge: "#7a5418" },
    ...{ pattern: "brushed", metal: 0.88, rough: 0.3 },
  },
  ember: {
    name: "Forge Ember",
    desc: "Obsidian resin with molten, glowing numerals",
    ...{ base: "#100b09", base2: "#2e1710", ink: "#ff8a2a", edge: "#ff6a1a" },
    ...{ pattern: "cracks", metal: 0.1, rough: 0.16, glow: true, clearcoat: 1 },
  },
  nebula: {
    name: "Nebula",
    desc: "Deep-space galaxy resin with a starfield",
    ...{ base: "#120a2c", base2: "#3a1c72", ink: "#f4f1ff", edge: "#8f7bff" },
    ...{ pattern: "galaxy", metal: 0, rough: 0.12, clearcoat: 1 },
  },
  moonstone: {
    name: "Moonstone",
    desc: "Pearly white stone with a blue shimmer, silver-blue numerals",
    ...{ base: "#e4e9f0", base2: "#a9cdf0", ink: "#24365a", edge: "#ffffff" },
    ...{ pattern: "pearl", metal: 0.05, rough: 0.22, clearcoat: 1 },
  },
  amethyst: {
    name: "Amethyst",
    desc: "Translucent purple gemstone with gold numerals",
    ...{ base: "#5d2394", base2: "#c08af5", ink: "#ffd36b", edge: "#e7c6ff" },
    ...{ pattern: "gem", metal: 0, rough: 0.04, clearcoat: 1, opacity: 0.86 },
  },
  bloodbone: {
    name: "Blood & Bone",
    desc: "Two-tone ivory and crimson swirl acrylic",
    ...{ base: "#efe4cb", base2: "#8f0f1f", ink: "#150707", edge: "#5a0812" },
    ...{ pattern: "swirl", metal: 0, rough: 0.34 },
  },
  frost: {
    name: "Frostbite",
    desc: "Clear ice crystal with frosted white numerals",
    ...{ base: "#bfe6ff", base2: "#ffffff", ink: "#ffffff", edge: "#e8f7ff" },
    ...{ pattern: "gem", metal: 0, rough: 0.03, clearcoat: 1, opacity: 0.78 },
    outline: "rgba(20,60,110,.8)",
  },
  jade: {
    name: "Druid's Jade",
    desc: "Veined green jade stone with gold numerals",
    ...{ base: "#1f6b4a", base2: "#9fe0bd", ink: "#f2cf6a", edge: "#0f3a28" },
    ...{ pattern: "marble", metal: 0.05, rough: 0.2, clearcoat: 1 },
  },
  shadow: {
    name: "Shadowsteel",
    desc: "Blackened brushed steel with silver numerals",
    ...{ base: "#26282c", base2: "#5a5f68", ink: "#e6e9ee", edge: "#0c0d0f" },
    ...{ pattern: "brushed", metal: 0.92, rough: 0.34 },
    outline: "rgba(0,0,0,.75)",
  },
  oak: {
    name: "Ancient Oak",
    desc: "Carved hardwood with burned-in numerals",
    ...{ base: "#7a4a24", base2: "#b57a42", ink: "#1a0d05", edge: "#4a2a12" },
    ...{ pattern: "wood", metal: 0, rough: 0.62 },
    outline: "rgba(255,220,170,.35)",
  },
  dragon: {
    name: "Dragonscale",
    desc: "Crimson scales with a gold sheen and bone numerals",
    ...{ base: "#6e0d12", base2: "#e0a040", ink: "#f6ecd2", edge: "#3a0508" },
    ...{ pattern: "scales", metal: 0.35, rough: 0.28, clearcoat: 1 },
  },
  patina: {
    name: "Copper Patina",
    desc: "Old copper flecked with verdigris",
    ...{ base: "#9a5a2e", base2: "#4fb39a", ink: "#f7efe0", edge: "#5c3418" },
    ...{ pattern: "speckle", metal: 0.8, rough: 0.42 },
    outline: "rgba(0,0,0,.7)",
  },
  hellfire: {
    name: "Hellfire",
    desc: "Black basalt split by red-hot fissures",
    ...{ base: "#0c0606", base2: "#3a0a06", ink: "#ff3b1f", edge: "#ff2a10" },
    ...{ pattern: "cracks", metal: 0.1, rough: 0.2, glow: true, clearcoat: 1 },
    ...{ crack: "rgba(255,50,20,.65)", crackGlow: "#ff2a10" },
  },
  celestial: {
    name: "Celestial",
    desc: "Midnight-blue starfield with gold numerals",
    ...{ base: "#0a1430", base2: "#1d3a7a", ink: "#ffd76a", edge: "#ffd76a" },
    ...{ pattern: "galaxy", metal: 0.1, rough: 0.12, clearcoat: 1 },
    nebula: [
      "rgba(60,120,255,.45)",
      "rgba(255,215,106,.18)",
      "rgba(120,160,255,.35)",
      "rgba(20,40,120,.5)",
    ],
  },
  tide: {
    name: "Ocean Pearl",
    desc: "Sea-green mother-of-pearl with deep blue numerals",
    ...{ base: "#bfeee6", base2: "#5fc3c0", ink: "#0d3550", edge: "#ffffff" },
    ...{ pattern: "pearl", metal: 0.1, rough: 0.2, clearcoat: 1 },
    sheen: "rgba(90,200,210,.55)",
  },
  custom: own,
} satisfies Record<string, DiceSet>;
