import { listOf } from "../../basics/data";
import type { Contact, Fact, HeroView } from "../../campaign/record";
import { clean, contentWords, key, overlap } from "./wording";

const MOST_FACTS = 30;

/** The player's own facts are never taken away: not for room, and not by the model's word. */
export const isPlayers = ({ src }: Fact): boolean => src === "player";

/** The fields of a card that the player writes. */
export const WRITTEN = ["personality", "relationship", "limits"] as const;

/** A record's facts; one that the Game Master wrote whole may have no list yet. */
export function factList(contact: Contact): Fact[] {
  if (!Array.isArray(contact.facts)) contact.facts = [];
  return contact.facts;
}

/** Adds a fact, in place of an older wording of it; true when it is now on record. */
export function addFact(s: HeroView, contact: Contact, text: unknown, origin = "gm"): boolean {
  const t = clean(text).replace(/^[-•*]\s*/, "");
  if (t.length < 3) return false;
  const form = key(t);
  const facts = factList(contact);
  if (facts.some((fact) => key(fact.t) === form)) return false;

  const words = contentWords(t);
  const older = facts.findIndex((fact) => overlap(words, contentWords(fact.t)) >= 0.75);
  if (older >= 0) {
    if (isPlayers(facts[older]!)) return false;
    facts.splice(older, 1);
  }
  const added: Fact = { t, src: origin, day: s.meta.day };
  facts.push(added);
  while (facts.length > MOST_FACTS) {
    const oldest = facts.findIndex((fact) => !isPlayers(fact));
    if (oldest < 0) break;
    facts.splice(oldest, 1);
  }
  return facts.includes(added);
}

/** Removes the facts that the texts name, be it in other words; gives how many went. */
export function forget(contact: Contact, outdated: unknown): number {
  const before = factList(contact).length;
  for (const text of listOf(outdated).map((old) => clean(old))) {
    if (!text) continue;
    const form = key(text);
    const words = contentWords(text);
    contact.facts = contact.facts.filter(
      (fact) =>
        isPlayers(fact) || (key(fact.t) !== form && overlap(words, contentWords(fact.t)) < 0.6),
    );
  }
  return before - contact.facts.length;
}
