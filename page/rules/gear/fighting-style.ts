import type { HeroView } from "../../campaign/record";

/** Chosen with the class, a style's name stands in the effect; at a later level, in the name. */
export function hasStyle({ features }: HeroView, style: "Defense" | "Dueling"): boolean {
  const sign = new RegExp(`^fighting style(?:: ${style}\\n|\\n${style}:)`, "i");
  return features.some(({ name, effect }) => sign.test(`${name}\n${effect}`));
}
