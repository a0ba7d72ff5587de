import { textOf } from "../../campaign/figures/collections";
import { isFoe } from "../../campaign/figures/combatants";
import type { Combatant } from "../../campaign/record";

/** A name as it is compared. */
export const foldedName = (name: unknown): string => textOf(name).trim().toLowerCase();

const ARTICLE = /^(?:the|an?)\s+(?=\S)/;

/**
 * Those of exactly that name or id, else those whose names begin with it; nobody for a blank
 * one. The story speaks of "the bald wrecker" or "the wrecker", whose name is "Bald wrecker".
 */
export function named(list: readonly Combatant[], name: unknown): Combatant[] {
  const wanted = foldedName(name);
  if (!wanted) return [];
  const exact = list.filter(
    (one) => foldedName(one.name) === wanted || foldedName(one.id) === wanted,
  );
  if (exact.length) return exact;
  const begun = list.filter((one) => foldedName(one.name).startsWith(wanted));
  if (begun.length) return begun;
  if (ARTICLE.test(wanted)) return named(list, wanted.replace(ARTICLE, ""));
  return list.filter((one) => ` ${foldedName(one.name)} `.includes(` ${wanted} `));
}

interface Found {
  foe?: Combatant;
  /** Why the name can't be used. */
  issue?: string;
}

/** The one foe of that name: a guess between two would hurt the wrong one. */
export function findFoe(list: readonly Combatant[], name: unknown): Found {
  if (!foldedName(name)) return { issue: "An exact combat target name is required." };
  const [foe, another] = named(list.filter(isFoe), name);
  if (!another) return { foe };
  return { issue: `More than one foe matches ${textOf(name)}. Use the complete numbered name.` };
}
