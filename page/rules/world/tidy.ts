import { listOf } from "../../basics/data";
import { textOf } from "../../campaign/figures/collections";
import type { Contact, HeroView } from "../../campaign/record";
import type { PartyEntry } from "../heroes/list";
import { remove } from "../update/records";
import { heroesByName, people, places } from "./contacts";
import { factList, isPlayers, WRITTEN } from "./facts";
import { mergePlaces } from "./merge";
import { clean, key, unCode } from "./wording";

/** Brings the whole list in order, after every change of the memory and on every load. */
export function tidy(s: HeroView): void {
  s.story.contacts.forEach(makeWhole);
  removeHeroes(s);
  s.story.contacts.forEach(removeCodes);
  mergePlaces(s);
  nestPlaces(s);
  places(s).forEach(tidyAreas);
}

const TEXTS = [
  "personality",
  "relationship",
  "services",
  "limits",
  "mapStatus",
  "region",
  "parent",
  "dir",
  "at",
  "g",
] as const satisfies readonly (keyof Contact)[];
const LISTS = ["aka", "mergedIds", "areas", "links"] as const satisfies readonly (keyof Contact)[];

/** The Game Master may write whole records, with a list for a text or a text for a list. */
function makeWhole(contact: Contact): void {
  for (const field of TEXTS) {
    if (contact[field] !== undefined) contact[field] = textOf(contact[field]);
  }
  for (const field of LISTS) {
    if (contact[field] !== undefined) {
      contact[field] = listOf(contact[field]).map(textOf).filter(Boolean);
    }
  }
  factList(contact);
}

/**
 * The Game Master sometimes takes the heroes for townsfolk: their facts belong on their sheets.
 * Who was known before the hero joined is somebody else, or a companion's own past: they may
 * leave again, and are still the Mira that everybody knows.
 */
function removeHeroes(s: HeroView): void {
  const heroes = heroesByName(s);
  for (const person of people(s)) {
    const hero = heroes.get(key(person.name));
    // An innkeeper with a hero's first name stays when the player has written of them.
    const isKept = person.facts.some(isPlayers) || WRITTEN.some((field) => person[field]);
    if (!hero || isKept || hero.companion || wasKnown(s, person, hero)) continue;
    remove(s, "contacts", person.id);
  }
}

/** A hero from the campaign's beginning has no day of joining: nobody was known before them. */
function wasKnown(s: HeroView, { firstSeen }: Contact, { id }: PartyEntry): boolean {
  const joined = s.party?.heroes.find((row) => row.id === id)?.joined;
  return joined !== undefined && (!firstSeen || firstSeen.day <= joined);
}

function removeCodes(contact: Contact): void {
  for (const field of ["name", "region", "parent"] as const) {
    const text = contact[field];
    const plain = text && unCode(text);
    if (plain && plain !== text) contact[field] = clean(plain, 80);
  }
}

/** A place named after another with a dash, comma or colon between lies inside that one. */
function nestPlaces(s: HeroView): void {
  const all = places(s);
  const order = new Map(all.map((place, index) => [key(place.name), index]));
  for (const place of all) {
    const name = key(place.name);
    const outer = [...place.name.matchAll(/[—–,:-]/g)]
      .map(({ index }) => key(place.name.slice(0, index)))
      .filter((start) => start && name.length > start.length + 2)
      .flatMap((start) => order.get(start) ?? [])
      .sort((one, other) => one - other)
      .map((index) => all[index])[0];
    if (!outer) continue;
    place.parent ||= outer.name;
    if (outer.region) place.region = outer.region;
  }
}

function tidyAreas(place: Contact): void {
  if (!place.areas) return;
  const name = key(place.name);
  const seen = new Set<string>();
  place.areas = place.areas.filter((area) => {
    const form = key(area);
    const isNew = !!form && !seen.has(form) && !name.includes(form);
    seen.add(form);
    return isNew;
  });
}
