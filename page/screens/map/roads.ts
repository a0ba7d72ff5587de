import { html, type Markup, nothing } from "../../basics/markup";
import { clamp } from "../../basics/numbers";
import type { MapPage } from "../../rules/map/page";
import { HEIGHT, type Point, WIDTH } from "../../rules/map/space";

const at = ({ x, y }: Point): string => `${Math.round(x)} ${Math.round(y)}`;

/** Roads drawn on a region's page; passages and streets inside a place, which grow with it. */
export function roadLines({ roads, open, ground }: MapPage): Markup {
  if (!roads.length) return nothing;
  const path = roads.map(({ from, bend, to }) => `M${at(from)}Q${at(bend)} ${at(to)}`).join("");
  // Hundreds of roads would hide the land.
  const strength = clamp(90 / roads.length, 0.35, 1).toFixed(2);
  return html`
    <svg class="map-roads ${open && ground}" viewBox="0 0 ${WIDTH} ${HEIGHT}" preserveAspectRatio="none" opacity="${strength}" aria-hidden="true">
      <path class="bed" d="${path}"/><path class="way" d="${path}"/>
    </svg>`;
}
