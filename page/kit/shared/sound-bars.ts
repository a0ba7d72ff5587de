import { html, type Markup } from "../../basics/markup";
import { clamp } from "../../basics/numbers";

/** Pixels: what a voice's bars share, and the thinnest and the thickest of them. */
const WIDTH = 59;
const THIN = 1.5;
const THICK = 5;
/** The pitches that have those. */
const HIGH = 1.6;
const LOW = 0.35;

/** A sound as bars, each from 0 to 1 high. They move while it is heard. */
export function soundBars(heights: readonly number[], thickness: number, isHeard = false): Markup {
  return html`
    <span class="sound-bars ${isHeard && "heard"}" style="--thick: ${thickness.toFixed(1)}px" aria-hidden="true">${heights.map(
      (height) => html`<i style="height: ${Math.round(height * 100)}%"></i>`,
    )}</span>`;
}

/** What plays just now. */
export const playingBars = (): Markup => soundBars([0.45, 1, 0.35], 2.5, true);

/** A voice as it speaks: few heavy bars when it is deep, and the more humps the quicker it is. */
export function voiceBars(pitch: number, rate: number, isHeard = false): Markup {
  const depth = clamp((HIGH - pitch) / (HIGH - LOW), 0, 1);
  const thickness = THIN + depth * (THICK - THIN);
  const count = Math.floor(WIDTH / (2 * thickness));
  const heights = Array.from({ length: count }, (_, index) => {
    const along = (index + 0.5) / count;
    const hump = Math.abs(Math.cos(Math.PI * (along - 0.5) * 3 * rate));
    return 0.25 + 0.75 * hump * Math.sin(Math.PI * along) ** 0.7;
  });
  return soundBars(heights, thickness, isHeard);
}
