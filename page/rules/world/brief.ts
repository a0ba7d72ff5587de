/*
 * Turns the campaign's contacts into the lines of text that a Game Master request carries. The
 * party's place is looked up once, and that one record then decides which region counts as near,
 * which place is left out of the list and which people come first. The helpers below leave out
 * what is empty and clip long fields, so that the section stays short however much is on record.
 */
import type { Contact, HeroView } from "../../campaign/record";
import { isPerson, isPlace, isRegular, people, places } from "./contacts";
import { HEADING } from "./instructions";
import { statusLabel } from "./status";
import { here } from "./whereabouts";
import { clean, key } from "./wording";

/**
 * Places are cut from the front of the list, which keeps the newest; people are cut after ranking,
 * which keeps the most relevant.
 */
const MOST_PLACES = 30;
const MOST_PEOPLE = 30;

/**
 * The ellipsis counts towards the limit: 200 letters with a limit of 140 give 139 and "…".
 */
function clip(value: unknown, most: number): string {
  const text = clean(value, 2000);
  return text.length > most ? `${text.slice(0, most - 1)}…` : text;
}

/** The text after its label, or nothing at all. */
function labelled(label: string, value: unknown, most = 2000): string {
  const text = clip(value, most);
  // Empty text comes back as "", without its label, so callers can filter or join it away.
  return text && label + text;
}

/**
 * Facts are added at the end of the list, so the last ones are the newest; they keep their order.
 * The count must be above 0, as slice(-0) would take the whole list.
 */
const newestFacts = ({ facts }: Contact, count: number): string =>
  facts
    .slice(-count)
    .map((fact) => fact.t)
    .join("; ");

function onMap(place: Contact): string {
  const label = statusLabel(place);
  return `${place.id} ${place.name}${label && ` [${label}]`}`;
}

/** The section of every Game Master request that tells what the story has established. */
export function brief(s: HeroView): string[] {
  const place = here(s);
  return [
    ...HEADING,
    ...(place ? placeOfParty(place) : unknownPlace(s)),
    ...otherPlaces(s, place),
    ...peopleLines(s, place),
    ...otherContacts(s),
  ];
}

/**
 * The party's own place tells all its facts, unlike the places in the list, which give five at
 * most.
 */
function placeOfParty(place: Contact): string[] {
  const { region, parent, areas, status, facts } = place;
  const within = (region ? ` (${region})` : "") + (parent ? ` — inside ${parent}` : "");
  return [
    `HERE: ${onMap(place)}${within}`,
    labelled("  areas seen: ", areas?.join("; ")),
    labelled("  now: ", status, 300),
    ...facts.map((fact) => `  - ${fact.t}`),
  ].filter(Boolean);
}

function unknownPlace({ meta }: HeroView): string[] {
  const location = clip(meta.location, 120);
  return location ? [`HERE: ${location} — nothing recorded yet about this place.`] : [];
}

function otherPlaces(s: HeroView, current: Contact | undefined): string[] {
  const region = current?.region;
  const near: Contact[] = [];
  const far = new Map<string, string>();
  for (const place of places(s)) {
    // Compared as objects, not by name, so a second record of the same name would still be listed.
    if (place === current) continue;
    // A place counts as far only when both regions are known and differ. With the party in Hollow,
    // a cave without a region is near and a pier in Coast is far.
    if (!region || !place.region || place.region === region) near.push(place);
    else {
      const others = far.get(place.region);
      // Far places give only their names, gathered by region in the order in which the regions
      // first turn up.
      far.set(place.region, others ? `${others}, ${place.name}` : place.name);
    }
  }
  const lines = near.slice(-MOST_PLACES).map(placeLine);
  if (lines.length) lines.unshift(region ? `Places in ${region}:` : "Places:");
  const regions = [...far].map(([name, names]) => `${name}: ${names}`);
  if (regions.length) lines.push(`Other regions: ${regions.join(" · ")}`);
  return lines;
}

/**
 * Join writes a missing parent as nothing, so no filter is needed here; personLine needs one,
 * because a false would be written out as "false".
 */
function placeLine(place: Contact): string {
  return [
    `- ${onMap(place)}`,
    place.parent && ` (in ${place.parent})`,
    labelled(" · now: ", place.status, 140),
    labelled(" · ", newestFacts(place, 5), 360),
  ].join("");
}

/** People here come first, then those the heroes deal with again, then the others. */
function peopleLines(s: HeroView, place: Contact | undefined): string[] {
  // Without a place the name stays undefined and nobody counts as present, not even people whose
  // own whereabouts are blank.
  const name = place && key(place.name);
  const ranks: [Contact[], Contact[], Contact[]] = [[], [], []];
  for (const person of people(s)) {
    const isHere = name && key(person.at) === name;
    // Presence is asked first, so a regular who is here goes to the front group. Within a group
    // the order on record stays.
    ranks[isHere ? 0 : isRegular(person) ? 1 : 2].push(person);
  }
  const ranked = ranks.flat();
  if (!ranked.length) return [];
  const present = new Set(ranks[0]);
  const shown = ranked.slice(0, MOST_PEOPLE);
  const lines = ["People:", ...shown.map((person) => personLine(person, present.has(person)))];
  const more = ranked.length - MOST_PEOPLE;
  // Tells the model that the list is cut: 31 people give "+1 more".
  if (more > 0) lines.push(`(+${more} more people on record — ask if one matters)`);
  return lines;
}

function personLine(person: Contact, isHere: boolean): string {
  return [
    `- ${person.id} ${person.name}`,
    labelled(" — ", person.role, 90),
    isRegular(person) && " · regular",
    person.at && ` · at ${person.at}`,
    labelled(" · now: ", person.status, 150),
    // Prices that never came back would be other ones at each visit.
    isHere && labelled(" · offers: ", person.services, 200),
    labelled(" · limits: ", person.limits, 90),
    labelled(" · ", newestFacts(person, 4), 300),
  ]
    .filter(Boolean)
    .join("");
}

/**
 * Whatever is neither place nor person by its id, such as SELLER-001, is listed here without a cap
 * on the count.
 */
function otherContacts({ story }: HeroView): string[] {
  const others = story.contacts.filter((contact) => !isPlace(contact) && !isPerson(contact));
  const lines = others.map(
    ({ id, name, role, status, limits }) =>
      `- ${id} ${name} — ${role}${labelled(" · now: ", status, 170)}${labelled(" · limits: ", limits, 90)}`,
  );
  return lines.length ? ["Other contacts:", ...lines] : [];
}
