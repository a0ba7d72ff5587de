import { sameName } from "../../basics/texts";
import type { HeroView } from "../../campaign/record";
import { list, type PartyEntry } from "./list";

const firstName = ({ name }: PartyEntry): string => name.trim().split(/\s/)[0]!;

/**
 * The hero that a player or the Game Master means: by full name, by player, or by first name.
 * Where two fit nobody is meant, so that no change lands on the wrong hero.
 */
export function byName(s: HeroView, name: string): PartyEntry | undefined {
  const wanted = name.trim();
  if (!wanted) return undefined;
  const readings = [
    (entry: PartyEntry) => sameName(entry.name, wanted),
    (entry: PartyEntry) => sameName(entry.player, wanted),
    (entry: PartyEntry) => sameName(firstName(entry), wanted),
  ];
  const heroes = list(s);
  for (const fits of readings) {
    const found = heroes.filter(fits);
    if (found.length) return found.length === 1 ? found[0] : undefined;
  }
  return undefined;
}
