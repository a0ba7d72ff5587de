/*
 * Builds the gradients and the camouflage that a portrait's shapes refer to by id. Skin, hair,
 * outfit and backdrop take their colours from the sitter, while metal, gold and the glows are
 * fixed. Each id begins with the caller's prefix, because portraits on one page share a single
 * space of ids.
 */
import { html, type Markup } from "../../basics/markup";
import { backdropColors } from "./backdrop";
import { camouflage } from "./camouflage";
import type { Sitter } from "./sitter";
import { mix } from "./tones";

type Stop = readonly [at: number, color: string, opacity?: number];

function stops(list: readonly Stop[]): Markup {
  // Opacity is compared with undefined because 0 must still be written: the glows end in it, and
  // without it their edge would be solid.
  return html`${list.map(
    ([at, color, opacity]) =>
      html`<stop offset="${at}" stop-color="${color}"${opacity !== undefined && html` stop-opacity="${opacity}"`}/>`,
  )}`;
}

/** Across the picture and not across each shape: every curl would begin anew. */
function across(id: string, from: string, to: string, ...list: Stop[]): Markup {
  const [[x1, y1], [x2, y2]] = [from.split(" "), to.split(" ")];
  return html`<linearGradient id="${id}" gradientUnits="userSpaceOnUse" x1="${x1}" y1="${y1}" x2="${x2}" y2="${y2}">${stops(list)}</linearGradient>`;
}

/** Equal at every size: a page may hold one hero at several, and takes the first it finds. */
export function definitions(sitter: Sitter, prefix: string): Markup {
  // Nothing here may depend on isSmall: drawing leaves the size out of the hash behind the prefix,
  // so a small and a large portrait of one hero share these ids.
  const { look, skin, hair, plain } = sitter;
  const id = (name: string): string => prefix + name;
  // The two glows name no units and so stretch to the box of the shape they fill. The paired stops
  // at 0.62 near the end make a hard edge instead of a fade.
  return html`<defs>
    <radialGradient id="${id("bg")}" gradientUnits="userSpaceOnUse" cx="60" cy="44" r="92">${stops(backdropStops(sitter))}</radialGradient>
    <radialGradient id="${id("glow")}">${stops([
      [0, "#ff8a2a", 0.42],
      [1, "#ff8a2a", 0],
    ])}</radialGradient>
    <radialGradient id="${id("red")}">${stops([
      [0, "#e8483c", 0.5],
      [1, "#e8483c", 0],
    ])}</radialGradient>
    ${across(id("sk"), "44 26", "74 84", [0, skin.lit], [0.5, skin.base], [1, mix(skin.base, skin.shade, 0.5)])}
    ${across(id("hr"), "38 16", "82 100", [0, hair.lit], [0.35, hair.base], [1, hair.shade])}
    ${across(id("out"), "14 88", "104 124", [0, plain.lit], [0.5, plain.base], [1, plain.shade])}
    ${across(id("met"), "20 84", "100 122", [0, "#e9eff4"], [0.4, "#a9b6c2"], [1, "#64717f"])}
    ${across(id("gold"), "40 16", "84 120", [0, "#ffe9a6"], [0.5, "#dcaa45"], [1, "#9a6c20"])}
    ${across(id("hn"), "60 36", "60 2", [0, "#3a2026"], [1, "#a8867a"])}
    ${across(id("hat"), "36 14", "88 50", [0, "#ffffff", 0.2], [0.4, "#ffffff", 0], [0.62, "#000000", 0], [0.62, "#000000", 0.26], [1, "#000000", 0.44])}
    ${camouflage(id("cam"), look.pattern)}
  </defs>`;
}

function backdropStops({ look, hair, skin }: Sitter): Stop[] {
  // Without hair the skin's tones take its place in choosing the backdrop.
  const [centre, middle, edge] = backdropColors(look, look.hair === "bald" ? skin : hair);
  return [
    [0, centre],
    [0.5, mix(centre, middle, 0.55)],
    [1, edge],
  ];
}
