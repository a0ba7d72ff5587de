/*
 * Turns the colour choice of a look into the tint for its hair or beard, and splits hex colours
 * into channels for this and for colour matching.
 */
import { own } from "../../basics/data";
import { catalogue } from "../catalogue";
import type { Color, Slopes } from "../catalogue/types";
import { hexOf, type StudioLook } from "./look";

/** Red, green and blue of "#rrggbb", each from 0 to 1. */
export function channels(hex: string): [number, number, number] {
  const [red, green, blue] = [1, 3, 5].map(
    (at) => Number.parseInt(hex.slice(at, at + 2), 16) / 255,
  );
  return [red as number, green as number, blue as number];
}

const DARKEST = 0.08;
const RANGE = 2.32;
const CUSTOM = "#5c3b25";

/** The tint of hair or beard: without slopes, the picture keeps its own colour. */
export function color(
  look: StudioLook,
  kind: "hair" | "beard",
): Pick<Color, "label" | "rgb" | "lift"> {
  const id = look[`${kind}Color`];
  const preset = own(catalogue.colors, id) ?? (catalogue.colors.brown as Color);
  const natural = own(catalogue.body, look.body)?.layers[kind]?.[look[kind]]?.naturalTint;
  // Brown is also what `normalize` puts in for an unknown colour; it gives way to the natural tint
  // where the body's drawing has one.
  if (id === "brown" && natural) return { label: preset.label, rgb: natural, lift: 0 };
  if (!preset.custom) return preset;
  const hex = hexOf(look[`${kind}CustomColor`]) ?? CUSTOM;
  // Black gives 0.08 in each channel and white 0.08 + 2.32 = 2.4.
  const rgb = channels(hex).map((value) => DARKEST + RANGE * value) as [number, number, number];
  return { label: `Custom ${hex}`, rgb: rgb satisfies Slopes, lift: 0 };
}
