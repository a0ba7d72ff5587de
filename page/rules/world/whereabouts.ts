import { parseTime } from "../../campaign/figures/clock";
import { remembered } from "../../campaign/live/open";
import type { Contact, HeroView } from "../../campaign/record";
import { find, places } from "./contacts";
import { clean, key } from "./wording";

/** "Clinic (exam room)" as the place and the area within it. */
export function splitLocation(location: unknown): { place: string; area: string } {
  const text = clean(location, 160);
  const [, place = "", area = ""] = /^(.*?) ?(?:[,—–(:]| - ) ?(.*)$/.exec(text) ?? [];
  if (place.length < 3) return { place: clean(text, 80), area: "" };
  return { place: clean(place, 80), area: clean(area.replace(/\)$/, ""), 80) };
}

/** The recorded place the party is at: the longest name that the location holds. */
export function here(s: HeroView): Contact | undefined {
  return remembered(s, "place of the party", () => {
    const location = ` ${key(s.meta.location)} `;
    let found: Contact | undefined;
    let longest = 0;
    for (const place of places(s)) {
      const name = key(place.name);
      if (name.length <= longest || !location.includes(` ${name} `)) continue;
      found = place;
      longest = name.length;
    }
    return found;
  });
}

/** "Dunmere, the Salt Wharf" is at both; "outside the Salt Wharf" is not at it. */
export const isAt = ({ meta }: HeroView, name: string): boolean =>
  clean(meta.location, 160).split(",").map(key).includes(key(name));

/** The region the party is in, or else where the campaign is set. */
export function region(s: HeroView): string {
  const { setting } = s.campaign;
  return here(s)?.region || (setting && (setting.town || setting.world)) || "";
}

/** The town, or outermost place, that a person belongs to; empty when nobody knows. */
export function homeOf(s: HeroView, { at }: Contact): string {
  if (!at) return "";
  const spot = splitLocation(at).place;
  let home = find(s, spot, "place") ?? find(s, at, "place");
  if (!home) return spot;
  // Two places may each name the other as the one they lie in.
  for (let steps = 0; steps < 6; steps++) {
    const outer: Contact | undefined = home.parent ? find(s, home.parent, "place") : undefined;
    if (!outer || outer === home) break;
    home = outer;
  }
  return home.name;
}

/** The place the party was seen at most recently. */
export function lastPlace(s: HeroView): Contact | undefined {
  let found: Contact | undefined;
  let latest = { minute: Number.NEGATIVE_INFINITY, turn: 0 };
  for (const place of places(s)) {
    if (!place.lastSeen) continue;
    const { day, time, turn = 0 } = place.lastSeen;
    const minute = day * 1440 + (parseTime(time) ?? 0);
    if (minute < latest.minute || (minute === latest.minute && turn <= latest.turn)) continue;
    found = place;
    latest = { minute, turn };
  }
  return found;
}

/** Joins two places by the party's travel; the map draws it as a road. */
export function link(one: Contact, other: Contact): void {
  one.links = [...new Set([...(one.links ?? []), other.id])];
  other.links = [...new Set([...(other.links ?? []), one.id])];
}
