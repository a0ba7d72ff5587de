import { own } from "../../basics/data";
import { nextRecordId } from "../../campaign/figures/ids";
import { remembered } from "../../campaign/live/open";
import type { Contact, HeroView, Moment } from "../../campaign/record";
import { list, type PartyEntry } from "../heroes/list";
import { calledFor } from "../party/names";
import { SERVICE } from "./tables";
import { clean, key, unCode } from "./wording";

export function isPlace({ id }: Contact): boolean {
  return /^(?:LOC|ROUTE)/i.test(id);
}

export function isPerson({ id }: Contact): boolean {
  return /^NPC/i.test(id);
}

export function places(s: HeroView): Contact[] {
  return s.story.contacts.filter(isPlace);
}

export function people(s: HeroView): Contact[] {
  return s.story.contacts.filter(isPerson);
}

/** The contacts by every name they go by: their own first, then other names, then ids. */
function byName(contacts: readonly Contact[]): Map<string, Contact> {
  const found = new Map<string, Contact>();
  const add = (contact: Contact, names: readonly string[]): void => {
    for (const name of names) if (name && !found.has(name)) found.set(name, contact);
  };
  for (const contact of contacts) add(contact, [key(contact.name)]);
  for (const contact of contacts) add(contact, (contact.aka ?? []).map(key));
  for (const contact of contacts) {
    add(
      contact,
      [contact.id, ...(contact.mergedIds ?? [])].map((id) => id.toLowerCase()),
    );
  }
  return found;
}

const KINDS = { person: people, place: places };

/** The person, the place or, for any other kind, the contact that goes by the name. */
export function find(s: HeroView, name: unknown, kind = "any"): Contact | undefined {
  const names = remembered(s, `contacts by name: ${kind}`, () =>
    byName(own(KINDS, kind)?.(s) ?? s.story.contacts),
  );
  return names.get(key(name));
}

export function now({ meta: { day, time } }: HeroView): Moment {
  return { day, time };
}

/** A new record at the end of the list, where the newest ones stand. */
export function create(
  s: HeroView,
  name: string,
  prefix: "LOC" | "NPC",
  more: Partial<Contact> = {},
): Contact {
  const contact: Contact = {
    id: nextRecordId(s, "contacts", prefix),
    name: clean(unCode(name), 80) || clean(name, 80),
    role: "",
    status: "",
    facts: [],
    firstSeen: now(s),
    ...more,
  };
  s.story.contacts.push(contact);
  return contact;
}

/** The heroes by their names: the Game Master often uses a first name alone. */
export function heroesByName(s: HeroView): ReadonlyMap<string, PartyEntry> {
  const heroes = list(s);
  const names = heroes.flatMap((hero) => [
    [key(calledFor(hero.name)), hero] as const,
    [key(hero.name), hero] as const,
  ]);
  return new Map(names.filter(([name]) => name));
}

export function isHero(s: HeroView, name: unknown): boolean {
  return heroesByName(s).has(key(name));
}

/** True for people whom the heroes will deal with again. */
export function isRegular({ regular, services, role, name, seen = 0 }: Contact): boolean {
  if (typeof regular === "boolean") return regular;
  return !!services?.trim() || SERVICE.test(`${role} ${name}`) || seen >= 3;
}
