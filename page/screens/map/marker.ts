import { html, type Markup } from "../../basics/markup";
import type { Contact } from "../../campaign/record";
import { row } from "../../kit/rows";
import { shortName } from "../../rules/map/atlas";
import { kindOf } from "../../rules/map/kinds";
import type { MapPage } from "../../rules/map/page";
import { statusLabel } from "../../rules/world/status";
import { STATUS } from "../../rules/world/tables";
import { glyph } from "./glyphs";
import { wrap } from "./labels";

/** The map status that a marker shows; what is none of ours counts as visited. */
export const statusOn = ({ mapStatus = "" }: Contact): string =>
  Object.hasOwn(STATUS, mapStatus) ? mapStatus : "visited";

const count = (number: number, look: string): Markup | false =>
  number > 0 && html`<b class="${look}">${number}</b>`;

/** A place as it stands on the land. Its camera moves it: the markup never changes for that. */
export function marker(page: MapPage, place: Contact): Markup {
  const { atlas, open, here, picked, positions } = page;
  const { x, y } = positions.get(place.id)!;
  const areas = atlas.inside(place).length;
  const status = statusOn(place);
  const label = statusLabel({ ...place, mapStatus: place.mapStatus || "visited" });
  const lines = wrap(shortName(place, open));
  return row(
    `map-${place.id}`,
    html`<button type="button" class="marker ${status} ${place === here && "here"}" data-act="pick" data-id="${place.id}"
      style="--x: ${Math.round(x)}; --y: ${Math.round(y)}" aria-pressed="${String(place === picked)}" aria-label="${place.name || place.id}, ${label}">
      <i>${glyph(kindOf(place, !open && areas > 0))}</i>
      ${status === "unexplored" && html`<b class="unknown">?</b>`}
      ${count(atlas.peopleAt(place).length, "folk")}${count(areas, "areas")}
      <span class="name">${lines.map((line, index) => html`${index > 0 && html`<br>`}${line}`)}</span>
    </button>`,
  );
}
