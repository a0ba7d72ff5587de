import type { Contact, Fact } from "../../campaign/record";
import { key } from "../../rules/world/wording";

const LONGEST = 240;

export const linesOf = (facts: readonly Fact[]): string => facts.map((fact) => fact.t).join("\n");

/**
 * The record's facts after the player went through their lines. Only what stood in the form when
 * it opened can be removed by it: what the Game Master learned meanwhile stays, and what was
 * forgotten meanwhile doesn't come back.
 */
export function editedFacts(
  contact: Contact,
  opened: readonly Fact[],
  text: string,
  day: number,
): Fact[] {
  const lines = new Map<string, string>();
  for (const line of text.split(/\r?\n/).map((one) => one.trim())) {
    if (line && !lines.has(key(line))) lines.set(key(line), line);
  }
  const current = new Map(contact.facts.map((fact) => [key(fact.t), fact]));
  const shown = new Set(opened.map((fact) => key(fact.t)));
  const written = [...lines].flatMap(([form, line]): Fact[] => {
    const known = current.get(form);
    if (known) return [known];
    return shown.has(form) ? [] : [{ t: line.slice(0, LONGEST), src: "player", day }];
  });
  const later = contact.facts.filter(({ t }) => !shown.has(key(t)) && !lines.has(key(t)));
  return [...written, ...later];
}
