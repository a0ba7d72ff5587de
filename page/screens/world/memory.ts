import type { Contact } from "../../campaign/record";
import { vs } from "../../kit/memory";
import { isPerson, isPlace } from "../../rules/world/contacts";

/** The pages of the address book. */
export const KINDS = ["People", "Places", "Trade", "Other"] as const;
export type Kind = (typeof KINDS)[number];

/** What an id of a new record begins with. */
export const PREFIX: Readonly<Record<Kind, string>> = {
  People: "NPC",
  Places: "LOC",
  Trade: "SELLER",
  Other: "NOTE",
};

/** What a new record is called on its button and in its form. */
export const NOUN: Readonly<Record<Kind, string>> = {
  People: "contact",
  Places: "place",
  Trade: "trader",
  Other: "contact",
};

export function kindOf(contact: Contact): Kind {
  if (isPerson(contact)) return "People";
  if (isPlace(contact)) return "Places";
  return /^(?:BUYER|SELLER)/i.test(contact.id) ? "Trade" : "Other";
}

interface WorldMemory {
  /** What is searched for. */
  q: string;
  kind: Kind;
  who: "regulars" | "passing";
  /** What the keeper is doing, while it reads the story. */
  reading: string;
}

export const memory = (): WorldMemory =>
  vs("world", { q: "", kind: "People", who: "regulars", reading: "" });
