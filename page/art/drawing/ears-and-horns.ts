/*
 * Draws the ears and horns, each outlined once for the picture's left and mirrored to the right.
 * Ears hang on the width of the cheeks, and so does the ram's horn; the other horns have fixed
 * places on the crown. Ears are painted before the head, which covers their roots, and horns after
 * it. A helmet hides both, a hood only the ears.
 */
import { own } from "../../basics/data";
import { html, type Markup, nothing } from "../../basics/markup";
import { HELMETS } from "../look/outfit-options";
import { rim } from "./body";
import type { Face } from "./face";
import { both, fill, line, mirrored, path } from "./shapes";
import type { Sitter } from "./sitter";

/**
 * The first match wins, and "Half-Elf" also contains "Elf": in another order half-elves would get
 * the long ears.
 */
const BY_SPECIES: readonly (readonly [word: string, ears: string])[] = [
  ["Half-Elf", "pointed"],
  ["Elf", "long"],
  ["Gnome", "pointed"],
];

function earsOf({ look, species }: Sitter): string {
  // A chosen kind beats the species; with "auto", a species not listed above gets round ears.
  if (look.ears !== "auto") return look.ears;
  return BY_SPECIES.find(([word]) => species.includes(word))?.[1] ?? "round";
}

function round({ cheeks }: Face): readonly [outline: string, fold: string] {
  // The left edge of the face, 38.5 for cheeks of 21.5. The outline starts 3 units further in, so
  // no gap opens between ear and head.
  const edge = 60 - cheeks;
  return [
    path`M${edge + 3},46Q${edge - 4.6},44.6 ${edge - 4.4},52Q${edge - 4},60 ${edge + 0.6},61.4L${edge + 3},60Z`,
    path`M${edge - 1},49Q${edge - 3},50.6 ${edge - 1.4},54Q${edge - 2.4},57 ${edge - 0.2},58`,
  ];
}

function pointed({ cheeks }: Face, length: number): readonly [outline: string, fold: string] {
  const edge = 60 - cheeks;
  // The tip moves out and up with the length: 18 puts it at a height of 28.8, and 9 at only 32.4.
  const [x, y] = [edge - length, 36 - 0.4 * length];
  return [
    path`M${edge + 3},45Q${edge - length * 0.4},${43.5 - length * 0.1} ${x},${y}Q${edge - length * 0.62},54 ${edge - 1},61.4L${edge + 3},60Z`,
    path`M${edge - length * 0.7},${y + 5.4}Q${edge - length * 0.46},52 ${edge - 0.6},57.4Q${edge - 1},50 ${edge - length * 0.7},${y + 5.4}Z`,
  ];
}

export function ears(sitter: Sitter): Markup {
  const { look, face, skin, rim: glow } = sitter;
  if (look.head === "hood" || HELMETS.includes(look.head)) return nothing;
  const kind = earsOf(sitter);
  if (kind === "round") {
    // Long hair covers round ears, but pointed ones are still painted.
    if (["long", "locks"].includes(sitter.hairStyle)) return nothing;
    const [outline, fold] = round(face);
    return html`
      ${rim(mirrored(outline), glow)}${fill(outline, skin.base)}${fill(mirrored(outline), skin.shade)}
      ${line(both(fold), skin.deep, 0.9, 0.7)}`;
  }
  // Kinds other than "round" and "long" end here with the short point.
  const [outline, inside] = pointed(face, kind === "long" ? 18 : 9);
  return html`
    ${rim(mirrored(outline), glow)}${fill(outline, skin.base)}${fill(mirrored(outline), skin.shade)}
    ${fill(inside, skin.shade)}${fill(mirrored(inside), skin.deep)}`;
}

/** The horn at the picture's left. */
const HORNS: Readonly<Record<string, (face: Face) => string>> = {
  curved: () => "M44.6,31Q30,22 33.6,1.6Q39,17 53.4,25Q49,27 44.6,31Z",
  straight: () => "M46,30Q42,18 39,3Q47.6,14 54,25Q50,26.4 46,30Z",
  small: () => "M47,29Q44.6,22 47,15.6Q50.4,19.6 54,25.4Q50,26.4 47,29Z",
  ram: ({ cheeks }) => {
    const edge = 60 - cheeks;
    // Curls around the ear's place, so it has to follow the cheeks when the face widens.
    return path`M${edge + 5},33Q${edge - 6},22 ${edge - 13},32Q${edge - 18},44 ${edge - 11},54Q${edge - 4},61 ${edge + 1},54Q${edge - 5},54 ${edge - 7},47Q${edge - 8},39 ${edge - 3},38Q${edge + 1},38 ${edge + 3},42Z`;
  },
};

/**
 * Keys must match those of the horns above; a horn without an entry is drawn without rings.
 */
const RINGS: Readonly<Record<string, string>> = {
  curved: "M37,23.4L43.6,20.4M34.4,17L39.6,13.6M33.6,10.6L36.6,8.6",
  straight: "M44.4,23L50.6,20.6M42.4,16L47,14.4M40.6,10L43,9",
};

export function horns({ look, face, paints, rim: glow, isSmall }: Sitter): Markup {
  const horn = own(HORNS, look.horns)?.(face);
  if (!horn || HELMETS.includes(look.head)) return nothing;
  const rings = own(RINGS, look.horns);
  return html`
    ${rim(mirrored(horn), glow)}${fill(both(horn), paints.horn)}
    ${line(both(horn), "#1c0e12", 0.6)}
    ${!isSmall && rings && line(both(rings), "#2a1418", 0.8, 0.6)}`;
}
