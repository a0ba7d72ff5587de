/*
 * Folds place records whose names have the same key into the oldest of them. The places are walked
 * from oldest to newest, so the first of a name takes over from those after it; these then leave
 * the list, and links to their ids are turned to the record that stayed.
 */
import type { Contact, Fact, HeroView } from "../../campaign/record";
import { places } from "./contacts";
import { isPlayers, WRITTEN } from "./facts";
import { key } from "./wording";

/** What the kept place takes over where it has nothing of its own. */
const FILLED = [
  "region",
  "parent",
  "status",
  "role",
  "mapStatus",
  "services",
  ...WRITTEN,
] as const satisfies readonly (keyof Contact)[];
const UNITED = ["areas", "aka", "links"] as const satisfies readonly (keyof Contact)[];

const natural = new Intl.Collator("en", { numeric: true });

/**
 * Without a first day a place counts as found on day 0. On equal days the number in the id
 * decides: LOC-9 comes before LOC-10.
 */
function byAge(one: Contact, other: Contact): number {
  const days = (one.firstSeen?.day ?? 0) - (other.firstSeen?.day ?? 0);
  return days || natural.compare(one.id, other.id);
}

/** Both places' facts, each once; of two wordings the player's own stays. */
function unitedFacts(kept: Contact, later: Contact): Fact[] {
  const facts = new Map(kept.facts.map((fact) => [key(fact.t), fact]));
  for (const fact of later.facts) {
    const known = facts.get(key(fact.t));
    // Setting a key that exists keeps its position, so the player's wording takes the slot of the
    // one it replaces.
    if (!known || (isPlayers(fact) && !isPlayers(known))) facts.set(key(fact.t), fact);
  }
  return [...facts.values()];
}

function takeOver(kept: Contact, later: Contact): void {
  kept.facts = unitedFacts(kept, later);
  for (const field of UNITED) {
    const united = new Set([...(kept[field] ?? []), ...(later[field] ?? [])]);
    if (united.size) kept[field] = [...united];
  }
  for (const field of FILLED) {
    const value = later[field];
    if (value) kept[field] ||= value;
  }
  // Ids from earlier merges of the later place come along, so that they still lead here.
  const ids = [...(kept.mergedIds ?? []), later.id, ...(later.mergedIds ?? [])];
  kept.mergedIds = [...new Set(ids)];
}

/** Makes one record of the places of the same name; the oldest one stays. */
export function mergePlaces(s: HeroView): void {
  const { story } = s;
  const keptAs = new Map<string, Contact>();
  const keptFor = new Map<Contact, Contact>();
  for (const place of places(s).sort(byAge)) {
    const name = key(place.name);
    const kept = keptAs.get(name);
    if (kept) {
      takeOver(kept, place);
      keptFor.set(place, kept);
    } else if (name) keptAs.set(name, place);
  }
  if (!keptFor.size) return;
  story.contacts = story.contacts.filter((contact) => !keptFor.has(contact));
  const ids = new Map([...keptFor].map(([place, kept]) => [place.id, kept.id]));
  for (const contact of story.contacts) {
    if (!contact.links) continue;
    const links = new Set(contact.links.map((id) => ids.get(id) ?? id));
    // Two places that linked to each other and became one would now link to themselves.
    links.delete(contact.id);
    contact.links = [...links];
  }
}
