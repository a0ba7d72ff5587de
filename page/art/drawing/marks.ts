/*
 * Draws what a look wears on its skin, plus an eyepatch that is exported apart from the table of
 * marks. Most coordinates are fixed on the portrait's grid; only the face paint and the patch's
 * strap stretch with the cheeks.
 */
import { own } from "../../basics/data";
import { html, type Markup } from "../../basics/markup";
import { both, disc, fill, line, path } from "./shapes";
import type { Sitter } from "./sitter";
import { mix } from "./tones";

const FRECKLES = [
  [44.6, 57.4],
  [47, 59.6],
  [49.4, 57],
  [51.6, 60.4],
  [46, 62.4],
  [49, 63],
  [53.6, 58.4],
  [43.6, 60.4],
  [75.6, 57],
  [73.2, 59.8],
  [70.4, 57.2],
  [68.4, 60.2],
  [74.4, 62.6],
  [71, 63.2],
  [66.6, 58.2],
  [77, 60],
] as const;

function freckles({ skin, isSmall }: Sitter): Markup {
  // The radius cycles through 0.5, 0.63 and 0.76 by position in the list, so the dots vary yet
  // come out the same at every drawing.
  const dots = FRECKLES.map(([x, y], index) =>
    disc(x, y, 0.5 + (index % 3) * 0.13, skin.deep, 0.6),
  );
  return html`${!isSmall && dots}`;
}

function scar({ skin }: Sitter): Markup {
  const color = mix(skin.lit, "#d8605a", 0.55);
  // The wide, faint dark stroke lies about 0.4 to the right of the coloured one and must come
  // first, to show as a shadow along its edge.
  return html`
    ${line("M66.4,38.6Q70,48 74.6,64", skin.deep, 2.2, 0.45)}
    ${line("M66,38.4Q69.6,48 74.2,64", color, 1.5)}
    ${line("M70.6,56.4L75,54.6M71.6,60.4L76,58.8M66.4,42.2L70,40.6", color, 0.9)}`;
}

const warpaint = (): Markup =>
  line(both("M41.4,56Q49,58.4 55.6,57.6M43.4,60.8Q49.6,62.6 55.6,61.6"), "#b8322a", 2.3, 0.85);

const tattoo = (): Markup => html`
  ${line("M70,57Q76,61 73,65.6Q70.4,69 74,73M74,56Q80,56 79,60Q77.6,62 76,60.6", "#27466c", 1.3, 0.85)}
  ${disc(77.2, 65, 0.9, "#27466c", 0.85)}`;

const facepaint = ({ face }: Sitter): Markup => {
  // One unit inside the cheeks on either side: cheeks of 18 give 43 and 77.
  const [left, right] = [61 - face.cheeks, 59 + face.cheeks];
  return html`
    ${fill(path`M${left},40L${right - 1},36L${right},42.4L${left},46.6Z`, "#2c3a22", 0.6)}
    ${fill(path`M${left},57L${right},53.4L${right - 0.6},58.6L${left + 0.8},62Z`, "#1e2016", 0.55)}
    ${fill("M46,65.4L74,63.4L72.4,68L48,69.4Z", "#5a4a30", 0.55)}`;
};

const ochre = (): Markup => html`
  ${line(both("M46.4,57L46.4,65.4"), "#c4602c", 2.4, 0.9)}
  ${[54.6, 60, 65.4].map((x) => disc(x, x === 60 ? 36.6 : 37.6, 1.3, "#c4602c"))}`;

const MARKS: Readonly<Record<string, (sitter: Sitter) => Markup>> = {
  freckles,
  scar,
  warpaint,
  tattoo,
  facepaint,
  ochre,
};

/** What is on the skin, under the eyes and the hair. */
export function marks(sitter: Sitter): Markup | undefined {
  // A mark with no painter gives undefined, while freckles on a small portrait give empty markup.
  return own(MARKS, sitter.look.mark)?.(sitter);
}

export function eyepatch({ face }: Sitter): Markup {
  const [left, right] = [60 - face.cheeks, 60 + face.cheeks];
  // The strap is two strokes with a gap from x 63 to 75. The patch spans 61.6 to 76.6 and is
  // painted afterwards, covering both loose ends.
  return html`
    ${line(path`M${left + 0.6},41Q52,42 63,47.4M75,48.4L${right - 0.4},50`, "#17121a", 1.5)}
    ${fill("M61.6,46.4Q69,42.8 76.6,46.8Q77.6,55 69.6,58.6Q61.6,55.6 61.6,46.4Z", "#17121a")}
    ${fill("M63.4,47.4Q68.6,45 74,47Q68,47.6 63.6,50.6Z", "#4a4250", 0.8)}`;
}
