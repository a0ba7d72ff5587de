import { remembered } from "../../campaign/live/open";
import type { CampaignState, Contact } from "../../campaign/record";
import { people, places } from "../world/contacts";
import { here } from "../world/whereabouts";
import { key, unCode } from "../world/wording";
import { directionOf } from "./directions";
import { type Kind, kindOf } from "./kinds";

/** The region of places that belong to none. */
export const UNCHARTED = "Uncharted lands";

/** Places may name one another as the one they lie in, so every climb ends. */
const MOST_STEPS = 6;

/** How the campaign's places lie on the pages of the map. */
export interface Atlas {
  places: readonly Contact[];
  regions: readonly string[];
  regionOf(place: Contact): string;
  /** The place on whose inside map this one stands; none on a region's page. */
  outer(place: Contact): Contact | undefined;
  inside(place: Contact): readonly Contact[];
  peopleAt(place: Contact): readonly Contact[];
  /** The place where the party is. */
  here: Contact | undefined;
}

const TOWN = /\b(?:town|village|city|hamlet|settlement)\b/i;
/** What lies outside a town that it belongs to. */
const OUTDOORS: readonly Kind[] = [
  "keep",
  "chapel",
  "grave",
  "cave",
  "tent",
  "trees",
  "peak",
  "mill",
  "pass",
];

function grouped<Row, Name>(
  rows: readonly Row[],
  nameOf: (row: Row) => Name | undefined,
): Map<Name, Row[]> {
  const groups = new Map<Name, Row[]>();
  for (const row of rows) {
    const name = nameOf(row);
    if (!name) continue;
    const group = groups.get(name);
    if (group) group.push(row);
    else groups.set(name, [row]);
  }
  return groups;
}

/** The place that a place's own text says it lies in. */
function recordedParents(all: readonly Contact[]): Map<Contact, Contact> {
  const named = grouped(all, ({ name }) => key(name));
  const parents = new Map<Contact, Contact>();
  for (const place of all) {
    const outer = named.get(key(place.parent))?.find((one) => one !== place);
    if (outer) parents.set(place, outer);
  }
  return parents;
}

function regionNames(
  all: readonly Contact[],
  parents: ReadonlyMap<Contact, Contact>,
): Map<Contact, string> {
  const named = new Set(all.flatMap(({ region }) => region || []));
  const only = named.size === 1 ? [...named][0]! : UNCHARTED;
  const regionOf = (place: Contact): string => {
    let at: Contact | undefined = place;
    for (let step = 0; at && step <= MOST_STEPS; step++) {
      if (at.region) return at.region;
      at = parents.get(at);
    }
    return only;
  };
  return new Map(all.map((place) => [place, regionOf(place)]));
}

/** A place that stands on its region's page, although a text says what it belongs to. */
function isOutdoors(place: Contact, parent: Contact): boolean {
  const anchor = directionOf(place)?.anchor;
  if (!place.parentByGM && anchor && key(anchor) === key(parent.name)) return true;
  if (key(place.name).startsWith(key(parent.name)) || place.parentByGM) return false;
  return !!anchor || (kindOf(parent) === "town" && OUTDOORS.includes(kindOf(place)));
}

/** A house that nobody told the way to is found in its region's town. */
const isFiled = (place: Contact): boolean =>
  !place.parent && !place.links?.length && kindOf(place) === "house" && !directionOf(place)?.anchor;

function drawnParents(
  all: readonly Contact[],
  parents: ReadonlyMap<Contact, Contact>,
  regions: ReadonlyMap<Contact, string>,
): Map<Contact, Contact> {
  const towns = grouped(
    all.filter(({ parent, name, role }) => !parent && TOWN.test(`${name} ${role}`)),
    (place) => regions.get(place),
  );
  const outer = new Map<Contact, Contact>();
  for (const place of all) {
    const parent = parents.get(place);
    const town = towns.get(regions.get(place)!)?.find((one) => one !== place);
    const found = parent ? !isOutdoors(place, parent) && parent : isFiled(place) && town;
    // Two places, each inside the other, would stand on no page at all.
    if (found && !holds(outer, place, found)) outer.set(place, found);
  }
  return outer;
}

/** Whether the inner place lies in the other, however deep. */
function holds(outer: ReadonlyMap<Contact, Contact>, place: Contact, inner: Contact): boolean {
  for (let at: Contact | undefined = inner; at; at = outer.get(at)) if (at === place) return true;
  return false;
}

/** The people by every run of words in the name of the place they were seen at. */
function visitors(folk: readonly Contact[]): Map<string, Contact[]> {
  const found = new Map<string, Contact[]>();
  for (const person of folk) {
    const words = key(person.at).split(" ");
    const runs = new Set<string>();
    for (let from = 0; from < words.length; from++) {
      for (let to = from + 1; to <= words.length; to++) runs.add(words.slice(from, to).join(" "));
    }
    runs.delete("");
    for (const run of runs) {
      const others = found.get(run);
      if (others) others.push(person);
      else found.set(run, [person]);
    }
  }
  return found;
}

function drawnAtlas(s: CampaignState): Atlas {
  const all = places(s);
  const parents = recordedParents(all);
  const regions = regionNames(all, parents);
  const outer = drawnParents(all, parents, regions);
  const inside = grouped(all, (place) => outer.get(place));
  const folk = visitors(people(s));
  return {
    places: all,
    regions: [...new Set(regions.values())],
    regionOf: (place) => regions.get(place) ?? UNCHARTED,
    outer: (place) => outer.get(place),
    inside: (place) => inside.get(place) ?? [],
    peopleAt: ({ name }) => folk.get(key(name)) ?? [],
    here: here(s),
  };
}

/** Made once for each change of the campaign, however often the map is drawn. */
export function atlasOf(s: CampaignState): Atlas {
  return remembered(s, "atlas", () => drawnAtlas(s));
}

/** The place itself or the outermost one around it, which stands on the region's page. */
export function topOf({ outer }: Atlas, place: Contact): Contact {
  let top = place;
  for (let at = outer(top); at; at = outer(at)) top = at;
  return top;
}

/** The places of one page: of what is inside a place, or of a region. */
export function placesOn(atlas: Atlas, region: string, open?: Contact): readonly Contact[] {
  if (open) return atlas.inside(open);
  return atlas.places.filter((place) => !atlas.outer(place) && atlas.regionOf(place) === region);
}

/** The place of the page where the party is, or in which it is somewhere. */
export function hereOn({ here: at, outer }: Atlas, page: readonly Contact[]): Contact | undefined {
  for (let place = at; place; place = outer(place)) if (page.includes(place)) return place;
  return undefined;
}

/** The maps inside places that have a tab: towns first. */
export function areaPlaces({ places: all, inside, outer }: Atlas): Contact[] {
  const areas = all.filter((place) => inside(place).length > (outer(place) ? 1 : 0));
  const isTown = (place: Contact): boolean => kindOf(place, true) === "town";
  return [...areas.filter(isTown), ...areas.filter((place) => !isTown(place))];
}

/** Inside a place its own name needn't be said again. */
export function shortName({ name }: Contact, open?: Contact): string {
  if (!open) return name;
  const plain = unCode(name);
  const outer = unCode(open.name);
  const isNamedAfter = !!outer && plain.toLowerCase().startsWith(outer.toLowerCase());
  const rest = isNamedAfter && /^\s*[—–,:-]\s*(.+)$/.exec(plain.slice(outer.length))?.[1];
  return rest || plain || name;
}
