import { html, type Markup, nothing } from "../../basics/markup";
import { counted } from "../../basics/texts";
import type { CampaignState, Contact } from "../../campaign/record";
import { icon } from "../../kit/icons";
import { tag } from "../../kit/pieces";
import { actionButton, factList, stateRow } from "../../kit/shared";
import { status } from "../../master/plan/sites";
import { shortName } from "../../rules/map/atlas";
import type { MapPage } from "../../rules/map/page";
import { isPlayers } from "../../rules/world/facts";
import { STATUS } from "../../rules/world/tables";
import { statusOn } from "./marker";

/** The outlines of the markers, in the colours that the legend explains. */
export const RING: Readonly<Record<string, string>> = {
  cleared: "rgb(95 211 154)",
  safe: "rgb(108 182 255)",
  danger: "rgb(255 90 60)",
  visited: "rgb(233 207 148)",
  unexplored: "rgb(154 160 166)",
};

const states = Object.entries(STATUS).map(([value, label]) => ({
  value,
  label,
  color: RING[value]!,
}));

const nonePicked = html`
  <div class="leaf-scroll">
    <h2>The map</h2>
    <p class="muted">Pick a place to see what the party knows about it. Drag to move around, scroll or pinch to zoom.</p>
  </div>`;

export const areaCount = (number: number): string => counted(number, "area");

/** What the party knows of the picked place. */
export function leaf(state: CampaignState, page: MapPage): Markup {
  const { picked, open, atlas } = page;
  if (!picked) return nonePicked;
  const areas = atlas.inside(picked).length;
  const edit = {
    label: html`${icon("edit")}Edit facts`,
    press: html`data-act="editPlace"`,
    look: "ghost",
  } as const;
  const inside = {
    label: html`${icon("map")}Open the map inside (${areaCount(areas)})`,
    press: html`data-act="openInside"`,
  };
  return html`
    <div class="leaf-scroll">
      <header><h2>${shortName(picked, open)}</h2>${actionButton(edit)}</header>
      ${pills(state, page, picked)}
      ${stateRow("Status on the map", html`data-field="status"`, states, statusOn(picked))}
      ${picked.status && html`<p class="now">${picked.status}</p>`}
      ${!!picked.areas?.length && html`<p class="muted">Areas seen: ${picked.areas.join(", ")}</p>`}
      ${facts(picked)}
      ${peopleHere(atlas.peopleAt(picked))}
    </div>
    ${areas > 0 && html`<footer>${actionButton(inside)}</footer>`}`;
}

function pills(state: CampaignState, { atlas, here }: MapPage, place: Contact): Markup {
  const explored = status(state, place) ?? "";
  const isHere = place === here;
  if (!explored && !isHere) return nothing;
  return html`
    <p class="pills">
      ${isHere && tag(place === atlas.here ? "You are here" : "You are inside", "warn")}
      ${explored && tag(explored, explored === "Fully explored" ? "good" : "muted")}
    </p>`;
}

function facts({ facts: known }: Contact): Markup {
  if (!known.length) return html`<p class="muted">Nothing recorded about this place yet.</p>`;
  return factList(known.map((fact) => ({ text: fact.t, isOwn: isPlayers(fact) })));
}

function peopleHere(folk: readonly Contact[]): Markup {
  if (!folk.length) return nothing;
  return html`
    <h3 class="eyebrow">People here</h3>
    <ul class="folk-list">${folk.map(
      ({ name, role }) => html`<li><b>${name}</b>${role && ` — ${role}`}</li>`,
    )}</ul>`;
}
