import { literally } from "../../basics/texts";
import { turnCount } from "../../campaign/chapters/count";
import type { Contact, HeroView } from "../../campaign/record";
import { create, find, now, places } from "./contacts";
import { tidy } from "./tidy";
import { here, isAt, lastPlace, link, region, splitLocation } from "./whereabouts";
import { clean, key } from "./wording";

const MOST_AREAS = 16;

/** Records where the party is now, and the way it came; gives the place when it is a new one. */
export function noteLocation(s: HeroView): Contact | undefined {
  const split = splitLocation(s.meta.location);
  if (!split.place) return undefined;
  const known = here(s) ?? find(s, split.place, "place");
  const previous = lastPlace(s);
  const place = known ?? create(s, split.place, "LOC", { region: previous?.region || region(s) });
  if (previous && previous !== place) link(previous, place);
  for (const entered of [place, ...insideOf(s, place)]) {
    if (!entered.mapStatus || entered.mapStatus === "unexplored") entered.mapStatus = "visited";
  }
  place.lastSeen = { ...now(s), turn: turnCount(s) };
  const area = areaWithin(place, s.meta.location) ?? split.area;
  if (!liesAround(s, place, area)) noteArea(place, area);
  tidy(s);
  return known ? undefined : place;
}

/** "Dunmere, the Salt Wharf": places on record that the location names within the place. */
function insideOf(s: HeroView, { name }: Contact): Contact[] {
  return places(s).filter((inner) => key(inner.parent) === key(name) && isAt(s, inner.name));
}

/** "Salt Wharf, Dunmere": the town is no part of the wharf. */
function liesAround(s: HeroView, place: Contact, text: string): boolean {
  const setting = s.campaign.setting || {};
  const around = [place.parent, place.region, setting.town, setting.world].map(key);
  return text.split(",").every((part) => {
    const name = key(part);
    if (!name || around.includes(name)) return true;
    const other = find(s, part, "place");
    return !!other && other !== place && key(other.parent) !== key(place.name);
  });
}

/** What the location tells after the place's name; nothing when it doesn't hold that name. */
function areaWithin({ name }: Contact, location: string): string | undefined {
  const rest = new RegExp(`${literally(name)}(.*)$`, "i").exec(clean(location, 160))?.[1];
  return rest?.replace(/^[\s,—–:(-]+/, "").replace(/\)\s*$/, "");
}

/** "The road between Saltmere and Dunwick" tells of no place within Saltmere. */
const GOES_ON = /^(?:and|or|to|towards?)\b/i;

function noteArea(place: Contact, text: string): void {
  const area = clean(text, 60);
  const areas = place.areas ?? [];
  if (
    !area ||
    GOES_ON.test(area) ||
    [place.name, ...areas].some((known) => key(known) === key(area))
  )
    return;
  place.areas = [...areas, area].slice(-MOST_AREAS);
}
