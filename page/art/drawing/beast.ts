import { html, type Markup } from "../../basics/markup";
import type { PortraitSubject } from "../../campaign/neighbours/page";
import { figureFor } from "../figures";
import { textsOf } from "../look/look";
import { both, box, fill, oval, placed } from "./shapes";

/** Whether the hero is an animal for whom nobody has chosen a look. */
export const isBeast = (hero: PortraitSubject): boolean =>
  !hero.portrait && textsOf(hero).className.startsWith("Beast companion");

/** Both halves of a figure, as large as the picture. */
const whole = (outline: string): string =>
  both(placed(outline, (x, y) => [60 + 1.15 * x, 5 + 1.15 * y]));

/** An animal of the party, as the battle table shows its kind. */
export function beast(hero: PortraitSubject, size: number): Markup {
  const { name, species } = textsOf(hero);
  const { body, hollow, pale, eye } = figureFor(`${species} beast`);
  const [x, y, round] = eye ?? [0, 0, 0];
  const eyeAt = (side: number): Markup =>
    oval({ x: 60 + 1.15 * x * side, y: 5 + 1.15 * y, rx: 1.4 * round, ry: round }, "#ffd08a");
  return html`<svg class="pt-svg" viewBox="0 0 120 120" width="${size}" height="${size}" role="img" aria-label="${name} portrait">
    <defs><radialGradient id="beast-fire"><stop stop-color="#8a4a1c"/><stop offset="1" stop-color="#1d110a"/></radialGradient></defs>
    ${box({ x: 0, y: 0, width: 120, height: 120 }, "url(#beast-fire) #4a2814")}
    <g stroke="var(--hero, #ff8a4a)" stroke-width="3" paint-order="stroke">${body.map(
      (path, place) => fill(whole(path), place === body.length - 1 ? "#2e120d" : "#1f0c09"),
    )}</g>
    ${hollow && fill(whole(hollow), "#0d0504")}
    ${pale && fill(whole(pale), "#e8c9a0")}
    ${eye && [-1, 1].map(eyeAt)}
  </svg>`;
}
