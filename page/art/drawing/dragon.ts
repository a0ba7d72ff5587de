import { html, type Markup } from "../../basics/markup";
import { CLOSE_HEADWEAR, HELMETS } from "../look/outfit-options";
import { rim } from "./body";
import { eyes } from "./eyes";
import { eyepatch } from "./marks";
import { both, fill, line, mirrored } from "./shapes";
import type { Sitter } from "./sitter";
import { shade } from "./tones";

const SKULL =
  "M60,21C73,21 82.6,31 83,45Q83,53 77.6,58Q75,61 75.6,66Q78,71 76,77Q72,86.6 60,87Q48,86.6 44,77Q42,71 44.4,66Q45,61 42.4,58Q37,53 37,45C37.4,31 47,21 60,21Z";
const DARK_HALF =
  "M62,21C74,22 82.6,31 83,45Q83,53 77.6,58Q75,61 75.6,66Q78,71 76,77Q72,86.6 60,87Q69,80 68.4,68Q67.4,60 72,52Q75,38 62,21Z";

/** From the crown back, and a fan at each jaw. */
const SPIKES = "M39,40Q31,26 31.6,10Q39.6,20 49,27ZM48.6,29Q45.6,16 49,3.6Q54.6,15 60,23Z";
const FANS = "M39,51L26.6,47L37,56.4L27,60L40.6,62L33,70.4L46,68Z";

/** The plate from the brow to the nose, and the jaw under the mouth. */
const RIDGE =
  "M60,27Q65,35 63.6,46Q64,54 69,60Q72.4,64 70.6,68.4Q66,71 60,71Q54,71 49.4,68.4Q47.6,64 51,60Q56,54 56.4,46Q55,35 60,27Z";
const JAW =
  "M44.6,71.6Q52.6,78 60,75Q67.4,78 75.4,71.6Q77,74.4 75.6,78Q71.6,86.6 60,87Q48.4,86.6 44.4,78Q43,74.4 44.6,71.6Z";
const SCALES =
  "M43,33.6Q45.8,37 48.6,33.6Q51,36.6 53.4,33.6M40.6,38.4Q43.2,41.8 46,38.4Q48.8,41.8 51.6,38.4M47,29Q49.4,32 52,29M41.6,55.6Q43.8,58.4 46,55.6M43.6,59.6Q45.6,62.4 48,59.6";

/** Slit pupils under heavy ridges. */
function gaze(sitter: Sitter): Markup {
  const { skin } = sitter;
  const ridge = "M41,42.4Q50,44.4 57.6,52Q57.6,47.6 52.4,43Q46.4,38.6 39.4,37.4Z";
  return html`
    ${eyes(sitter, "narrow")}
    ${fill(both(ridge), skin.deep)}`;
}

/** A head of its own: no hair, no ears, a muzzle with the teeth of a hunter. */
export function dragonHead(sitter: Sitter): Markup {
  const { look, skin, paints, rim: glow, isSmall } = sitter;
  // Under a hat or a hood the spikes lie flat.
  const isCovered = [...CLOSE_HEADWEAR, ...HELMETS].includes(look.head);
  const horn = shade(skin.base, 0.6);
  const smile = "M44,70Q52.4,78 60,74.6Q67.6,78 76,70";
  return html`
    ${!isCovered && html`${rim(both(SPIKES), glow)}${fill(SPIKES, horn)}${fill(mirrored(SPIKES), skin.deep)}`}
    ${look.head !== "hood" && html`${rim(mirrored(FANS), glow)}${fill(FANS, skin.shade)}${fill(mirrored(FANS), skin.deep)}`}
    ${rim(SKULL, glow)}
    ${fill(SKULL, paints.skin)}
    ${fill(JAW, skin.shade, 0.7)}
    ${fill(RIDGE, skin.lit, 0.55)}
    ${fill(DARK_HALF, skin.shade, 0.72)}
    ${!isSmall && line(both(SCALES), skin.deep, 0.8, 0.5)}
    ${gaze(sitter)}
    ${fill(both("M54.6,63.4Q57.4,62.4 57.6,66Q55.4,66.6 54.6,63.4Z"), skin.line)}
    ${line("M60,66Q60,71 60,74.4", skin.deep, 0.8, 0.7)}
    ${line(smile, skin.line, isSmall ? 1.9 : 1.4)}
    ${fill(both("M48.4,73.4L52.6,75.6L50.2,80.4Z"), "#f4ecd8")}
    ${look.mark === "eyepatch" && eyepatch(sitter)}`;
}
