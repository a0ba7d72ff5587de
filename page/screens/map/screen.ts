import { html, type Markup, nothing } from "../../basics/markup";
import { counted } from "../../basics/texts";
import type { CampaignState } from "../../campaign/record";
import { icon } from "../../kit/icons";
import { row } from "../../kit/rows";
import { actionButton, type IndexTab, indexTabs, neatline, unwrittenSheet } from "../../kit/shared";
import { status } from "../../master/plan/sites";
import { areaPlaces, UNCHARTED } from "../../rules/map/atlas";
import { kindOf } from "../../rules/map/kinds";
import type { MapPage } from "../../rules/map/page";
import { COMPASS_ROSE, glyph } from "./glyphs";
import { areaCount, leaf } from "./leaf";
import { marker } from "./marker";
import { roadLines } from "./roads";

/** Before the story has been anywhere. */
const unwritten = html`
  <header class="page-head"><h1>Map</h1><p>Places appear here as your party finds them.</p></header>
  ${unwrittenSheet({
    title: "The land is still unwritten",
    text: html`No places are on record yet. As the story moves the party somewhere, or the Game Master establishes a place, it appears on the map, with the roads you actually travel.
      <small>You can also add a place yourself in World → Places. Turn this tab off in Settings → Display.</small>`,
    picture: COMPASS_ROSE,
  })}`;

export function screen(state: CampaignState, page: MapPage): Markup {
  if (!page.atlas.places.length) return unwritten;
  return html`
    <div class="map-screen">
      ${head(state, page)}
      ${tabs(page)}
      <div class="atlas-book">
        ${neatline(sheet(state, page), "map-frame")}
        <aside class="map-leaf" aria-label="What the party knows">${leaf(state, page)}</aside>
      </div>
    </div>`;
}

function summary(state: CampaignState, { open, places, region, atlas }: MapPage): string {
  if (open) {
    const explored = status(state, open);
    return [`Inside ${open.name}`, `${areaCount(places.length)} found`, explored]
      .filter(Boolean)
      .join(" · ");
  }
  const others = atlas.places.filter((place) => atlas.regionOf(place) !== region).length;
  const known = `${counted(places.length, "place")} known`;
  return [region, known, others && `${others} in other regions`].filter(Boolean).join(" · ");
}

function head(state: CampaignState, page: MapPage): Markup {
  const { open, atlas } = page;
  const outer = open && (atlas.outer(open)?.name ?? "the world map");
  return html`
    <header class="map-head">
      <h1>Map</h1>
      <p>${summary(state, page)}</p>
      ${outer && actionButton({ label: `← Back to ${outer}`, press: html`data-act="outside"` })}
      ${actionButton({
        label: html`${icon("plus")}<span>Add a place</span>`,
        press: html`data-act="addPlace"`,
      })}
    </header>`;
}

/** The regions first, then the maps inside places. */
function tabs({ atlas, region, open }: MapPage): Markup {
  const regions = atlas.regions.map(
    (name): IndexTab => ({
      label: atlas.regions.length > 1 ? name : "World map",
      isOn: !open && name === region,
      press: html`data-act="region" data-region="${name}"`,
    }),
  );
  const areas = areaPlaces(atlas).map(
    (place, index): IndexTab => ({
      label: place.name,
      isOn: place === open,
      press: html`data-act="area" data-id="${place.id}"`,
      picture: glyph(kindOf(place, true)),
      isApart: index === 0,
    }),
  );
  const all = [...regions, ...areas];
  return all.length > 1 ? indexTabs("Pages of the map", all) : nothing;
}

const LEGEND = ["Cleared", "Safe", "Danger"].map(
  (label) => html`<li class="${label.toLowerCase()}"><i></i>${label}</li>`,
);

const legend = html`
  <ul class="map-legend">
    ${LEGEND}<li><b>?</b>Unexplored</li><li class="party"><i></i>You are here</li>
  </ul>`;

/** The camera's buttons, by what they do. */
const CAMERA = [
  ["nearer", "Zoom in", "+"],
  ["further", "Zoom out", "−"],
  ["findHere", "Find where you are", "◎"],
  ["showAll", "Show everything", "⤢"],
] as const;

/** A page is the same one until something changes, and it may hold hundreds of markers. */
const markers = new WeakMap<MapPage, Markup>();

function markersOf(page: MapPage): Markup {
  const known = markers.get(page) ?? html`${page.places.map((place) => marker(page, place))}`;
  markers.set(page, known);
  return known;
}

function sheet(state: CampaignState, page: MapPage): Markup {
  const { open, region, here, ground } = page;
  const { meta, campaign } = state;
  const name = open?.name ?? region;
  const buttons = CAMERA.filter(([act]) => act !== "findHere" || here).map(
    ([act, title, sign]) =>
      html`<button type="button" data-act="${act}" title="${title}" aria-label="${title}"><span aria-hidden="true">${sign}</span></button>`,
  );
  return html`
    <section class="map-sheet on-${ground}" aria-label="Map of ${name || "the region"}">
      <div class="map-world" data-moves>
        <canvas id="map-land" aria-hidden="true"></canvas>
        ${roadLines(page)}
        <canvas id="map-mist" aria-hidden="true"></canvas>
      </div>
      ${row("map-marks", html`<div class="map-marks" data-moves>${markersOf(page)}</div>`)}
      <header class="map-title" data-clear><b>${name || UNCHARTED}</b><span>Day ${meta.day} · ${campaign.name}</span></header>
      <div class="map-camera" data-clear>${buttons}</div>
      <div class="map-rose" data-clear>${COMPASS_ROSE}</div>
      <div data-clear>${legend}</div>
    </section>`;
}
