import { isRecord, type Loose, listOf } from "../../basics/data";
import { num } from "../../basics/numbers";
import type { Contact, HeroView } from "../../campaign/record";
import { create, find, heroesByName, now, places } from "./contacts";
import { addFact, forget } from "./facts";
import { statusLabel, statusOf } from "./status";
import { tidy } from "./tidy";
import { isAt } from "./whereabouts";
import { clean, key } from "./wording";

const MOST_ENTRIES = 16;
const MOST_FACTS = 10;

/**
 * Records what the Game Master or the keeper established about places and people; gives a
 * plain line for each that is new or has learned something. Bad entries are passed over.
 */
export function remember(s: HeroView, entries: unknown, origin = ""): string[] {
  const lines = listOf(entries)
    .slice(0, MOST_ENTRIES)
    .filter(isRecord)
    .flatMap((entry) => rememberEntry(s, entry, origin || "gm"));
  tidy(s);
  return lines;
}

/** Some models write a record into the name: {"person": {"name": "Odo", "role": "guard"}}. */
function flat(entry: Loose, key: "person" | "place"): Loose {
  const inner = entry[key];
  return isRecord(inner) ? { ...entry, ...inner, [key]: inner.name } : entry;
}

function rememberEntry(s: HeroView, told: Loose, origin: string): string[] {
  const entry = flat(flat(told, "person"), "place");
  const name = clean(entry.name, 80);
  // No mill is a man or a woman.
  const isPerson = entry.kind === "person" || (!entry.place && !!said(entry, "g", "gender"));
  const person = clean(entry.person, 80) || (isPerson && name);
  if (person) return isOnSheet(s, person) ? [] : rememberPerson(s, person, entry, origin);
  const place = clean(entry.place, 80) || name;
  return place ? rememberPlace(s, place, entry, origin) : [];
}

/** Heroes have sheets. A companion who was known before is told of on: they may leave again. */
function isOnSheet(s: HeroView, name: string): boolean {
  const hero = heroesByName(s).get(key(name));
  return !!hero && !(hero.companion && find(s, name, "person"));
}

/** The first of an entry's fields that says something: the Game Master has two words for some. */
function said(entry: Loose, ...fields: readonly string[]): unknown {
  return fields.map((field) => entry[field]).find(Boolean);
}

function rememberPerson(s: HeroView, name: string, entry: Loose, origin: string): string[] {
  const known = find(s, name, "person");
  const person = known ?? create(s, name, "NPC");
  describePerson(person, entry);
  if (person.lastSeen?.day !== s.meta.day) person.seen = num(person.seen) + 1;
  person.lastSeen = now(s);
  forget(person, entry.replaces);
  const facts = addFacts(s, person, entry, origin);
  if (known && !facts) return [];
  return [`Remembered ${person.name}${known ? "" : " (new person)"}${learned(facts)}`];
}

function describePerson(person: Contact, entry: Loose): void {
  person.role ||= clean(entry.role, 120);
  const gender = clean(said(entry, "g", "gender"), 1).toLowerCase();
  if (gender === "f" || gender === "m") person.g = gender;
  const at = clean(said(entry, "at", "where"), 80);
  if (at && key(at) !== key(person.at)) person.at = at;
  const status = said(entry, "status", "note");
  if (status) person.status = clean(status, 300);
  const { regular } = entry;
  if (regular !== undefined && regular !== null && !person.regularByPlayer) {
    person.regular = !!regular && regular !== "false";
  }
  const offers = said(entry, "offers", "services");
  if (offers) person.services ||= clean(offers, 300);
}

function rememberPlace(s: HeroView, name: string, entry: Loose, origin: string): string[] {
  const known = find(s, name, "place");
  // An inn is often put on record by the very reply that leads into it.
  const mapStatus = isAt(s, name) ? "visited" : "unexplored";
  const place = known ?? create(s, name, "LOC", { mapStatus });
  const before = place.mapStatus;
  describePlace(s, place, entry);
  const lines: string[] = [];
  const forgotten = forget(place, entry.replaces);
  if (forgotten) lines.push(`${place.name}: ${count(forgotten, "outdated fact")} removed`);
  const facts = addFacts(s, place, entry, origin);
  const status = place.mapStatus === before ? "" : ` — now ${statusLabel(place)}`;
  if (!known || facts || status) {
    lines.push(`Remembered ${place.name}${known ? "" : " (new place)"}${learned(facts)}${status}`);
  }
  return lines;
}

/**
 * A region that is told for the first time stays. Until then the app calls it after the town in
 * which the story began: told of that town, the region is that of every place around it.
 */
function describeRegion(s: HeroView, place: Contact, region: string): void {
  const town = (s.campaign.setting || undefined)?.town;
  if (!place.region) {
    place.region = region;
    place.role ||= region;
  } else if (place.region === town) {
    const isTown = key(place.name) === key(town);
    const named = isTown ? places(s).filter((one) => one.region === town) : [place];
    for (const one of named) one.region = region;
  }
}

function describePlace(s: HeroView, place: Contact, entry: Loose): void {
  const region = clean(entry.region, 60);
  if (region) describeRegion(s, place, region);
  const outer = said(entry, "in", "within");
  if (outer) Object.assign(place, { parent: clean(outer, 80), parentByGM: true });
  const direction = said(entry, "dir", "direction");
  if (direction) place.dir = clean(direction, 80);

  const words = clean(entry.status, 300);
  const status = statusOf(words);
  if (status) place.mapStatus = status;
  // "Cleared" is said by the map status already; "cleared of zombies" tells more.
  const more = words.length > (status ? status.length + 2 : 0) ? words : "";
  place.status = clean(entry.note, 300) || more || place.status;
}

function addFacts(s: HeroView, contact: Contact, entry: Loose, origin: string): number {
  return listOf(said(entry, "facts", "fact"))
    .slice(0, MOST_FACTS)
    .filter((fact) => addFact(s, contact, fact, origin)).length;
}

function count(number: number, thing: string): string {
  return `${number} ${thing}${number === 1 ? "" : "s"}`;
}

const learned = (facts: number): string => (facts ? ` — ${count(facts, "fact")}` : "");
