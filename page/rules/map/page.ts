import { seedOf } from "../../basics/seeds";
import { homeTown } from "../../campaign/figures/defaults";
import type { CampaignState, Contact } from "../../campaign/record";
import { key } from "../world/wording";
import { type Atlas, atlasOf, hereOn, placesOn, topOf } from "./atlas";
import { biomeOf, type Ground } from "./climates";
import { kindOf } from "./kinds";
import { isNamed, type LayoutOptions, layout } from "./layout";
import { type Lot, townLots } from "./lots";
import type { Point, Positions } from "./space";
import { townGeo } from "./town";

/** What the player has opened: ids and a region's name, any of which may be gone. */
export interface Choice {
  region?: string | undefined;
  /** The place whose inside map is open: empty for a region's page, missing on the first visit. */
  inside?: string | undefined;
  picked?: string | undefined;
}

export interface Road {
  from: Point;
  bend: Point;
  to: Point;
}

/** One page of the map, ready to be drawn. */
export interface MapPage {
  atlas: Atlas;
  region: string;
  open: Contact | undefined;
  places: readonly Contact[];
  here: Contact | undefined;
  picked: Contact | undefined;
  positions: Positions;
  roads: readonly Road[];
  ground: Ground;
  /** What the land is made from: the same key gives the same land. */
  key: string;
  lots: readonly Lot[];
}

/** The region that is shown, and the place whose inside map is. */
function opened(atlas: Atlas, choice: Choice): Pick<MapPage, "region" | "open"> {
  const { here, regions, places, regionOf, outer } = atlas;
  const known = choice.region !== undefined && regions.includes(choice.region);
  const region = known ? choice.region! : here ? regionOf(here) : (regions.at(-1) ?? "");
  // On the first visit the map opens where the party stands.
  const inside = choice.inside ?? (here && outer(here)?.id);
  const open = places.find(({ id }) => id === inside && id);
  return { region: open ? regionOf(topOf(atlas, open)) : region, open };
}

interface Standing {
  positions: Positions;
  lots: readonly Lot[];
}

/** The layouts of the pages last shown, by all that they are made from. */
const layouts = new Map<string, Standing>();
const MOST_LAYOUTS = 12;

function standing(places: readonly Contact[], options: LayoutOptions, townKey: string): Standing {
  const inputs = places.map(({ id, name, dir, parent, links, firstSeen, facts }) => {
    return [id, name, dir, parent, links, firstSeen?.day, facts.slice(0, 4).map(({ t }) => t)];
  });
  const signature = JSON.stringify([townKey, options, inputs]);
  const known = layouts.get(signature);
  if (known) return known;
  const positions = layout(places, options);
  const ids = places.map(({ id }) => id);
  const made = { positions, lots: townKey ? townLots(townGeo(townKey), positions, ids) : [] };
  if (layouts.size >= MOST_LAYOUTS) layouts.delete(layouts.keys().next().value!);
  layouts.set(signature, made);
  return made;
}

/**
 * The place in the middle of a region's page: its town, else the place found first. It must not
 * follow the party, or the whole land would move with every journey.
 */
function middleOf(state: CampaignState, places: readonly Contact[]): string | undefined {
  const town = key(homeTown(state));
  if (places.some(({ name }) => isNamed(key(name), town))) return town;
  const day = ({ firstSeen }: Contact): number => firstSeen?.day ?? 0;
  return places.reduce<Contact | undefined>(
    (first, place) => (first && day(first) <= day(place) ? first : place),
    undefined,
  )?.name;
}

function roadsOf(places: readonly Contact[], positions: Positions): Road[] {
  const drawn = new Set<string>();
  return places.flatMap(({ id, links = [] }) =>
    links.flatMap((other) => {
      const pair = [id, other].sort().join("|");
      const [from, to] = [positions.get(id), positions.get(other)];
      if (id === other || !from || !to || drawn.has(pair)) return [];
      drawn.add(pair);
      return [road(from, to)];
    }),
  );
}

/** Roads bend a little, each always the same way. */
function road(from: Point, to: Point): Road {
  const bend = (seedOf(`${Math.trunc(from.x)},${Math.trunc(from.y)}`) % 30) - 15;
  const length = Math.hypot(to.x - from.x, to.y - from.y) || 1;
  const middle = {
    x: (from.x + to.x) / 2 - ((to.y - from.y) / length) * bend,
    y: (from.y + to.y) / 2 + ((to.x - from.x) / length) * bend,
  };
  return { from, bend: middle, to };
}

/** The page that the choice leads to; what is gone from the campaign gives way to what is there. */
export function mapPage(state: CampaignState, choice: Choice): MapPage {
  const atlas = atlasOf(state);
  const { region, open } = opened(atlas, choice);
  const places = placesOn(atlas, region, open);
  const here = hereOn(atlas, places);
  const campaign = state.campaign.id || state.campaign.name;
  const isTown = !!open && kindOf(open, true) === "town";
  const pageKey = open ? `${campaign}|in:${open.id}` : `${campaign}|${region || "world"}`;
  const options = open ? { dist: 150, gap: 105 } : { home: middleOf(state, places) };
  const { positions, lots } = standing(places, options, isTown ? pageKey : "");
  return {
    atlas,
    region,
    open,
    places,
    here,
    picked: places.find(({ id }) => id === choice.picked) ?? here,
    positions,
    roads: roadsOf(places, positions),
    ground: open ? (isTown ? "town" : "cave") : biomeOf(state, region, places),
    key: pageKey,
    lots,
  };
}
