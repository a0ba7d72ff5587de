import { sameName } from "../../basics/texts";
import type { HeroView } from "../../campaign/record";
import { list, type PartyEntry } from "../heroes/list";

/** First words that name nobody: "The Captain" is not Captain Rourke. */
const TITLES: ReadonlySet<string> = new Set(
  `the a an my your our his her their its old young big little great
  hero player character adventurer companion stranger
  mr mrs ms miss mister master mistress madam sir dame lord lady
  king queen prince princess duke duchess count countess baron baroness earl knight squire
  captain commander colonel major general admiral marshal lieutenant sergeant corporal
  chief elder judge mayor sheriff professor doctor dr saint st high
  priest priestess friar abbot abbess father mother brother sister uncle aunt granny`.split(/\s+/),
);

const isTitle = (word: string): boolean => TITLES.has(word.toLowerCase().replace(/[.,]/g, ""));

/** What a person is called for short: "Captain Mira Holt" is Mira. Empty when only titles stand. */
export function calledFor(name: string): string {
  const words = name.trim().split(/\s+/);
  return words.find((word) => !isTitle(word)) ?? "";
}

const ACTING = /^(?:you|me|pc|(?:(?:the|your) )?(?:hero|player|character|player character))$/i;

/** Whether a model calls whoever acts so, in place of their name. */
export const isActing = (name: string): boolean => ACTING.test(name.trim());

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
    (entry: PartyEntry) => sameName(calledFor(entry.name), wanted),
  ];
  const heroes = list(s);
  for (const fits of readings) {
    const found = heroes.filter(fits);
    if (found.length) return found.length === 1 ? found[0] : undefined;
  }
  return undefined;
}
