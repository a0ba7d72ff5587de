import { own } from "../../basics/data";
import type { FreshName } from "../../campaign/neighbours";
import type { HeroView } from "../../campaign/record";
import { CULTURES, type CultureName, ERA, namesIn, SPECIES } from "./bank";
import { deviceUsed, used } from "./used";
import { AVOID, tokens } from "./words";

type Gender = FreshName["g"];

/** A whole number from 0 up to, not including, `end`. */
const below = (end: number): number => Math.floor(Math.random() * end);

/** One of the names without a blocked word; its own words are blocked from then on. */
function choose(names: readonly string[], blocked: Set<string>): string | undefined {
  const free = names.filter((name) => !tokens(name).some((word) => blocked.has(word)));
  const chosen = free[below(free.length)];
  for (const word of tokens(chosen ?? "")) blocked.add(word);
  return chosen;
}

/** A full name of the culture, or nothing when all its names are blocked. */
export function one(key: CultureName, g: Gender, blocked: Set<string>): FreshName | null {
  const { label, sur, famFirst, by, pat, ...given } = CULTURES[key];
  const first = choose(namesIn(given[g]), blocked);
  if (!first) return null;
  const second = choose(namesIn(pat ? given.m : (sur ?? by)), blocked);
  const last = pat && second ? second + (g === "m" ? "sson" : "sdottir") : second;
  const name = [first, last].filter(Boolean);
  if (famFirst) name.reverse();
  const full = name.join(" ");
  for (const word of tokens(full)) blocked.add(word);
  return { culture: label, g, name: full };
}

function shuffled<T>(list: readonly T[]): T[] {
  const copy = [...list];
  for (let last = copy.length - 1; last > 0; last--) {
    const other = below(last + 1);
    [copy[last], copy[other]] = [copy[other]!, copy[last]!];
  }
  return copy;
}

const MEDIEVAL = "medieval";
const MOST_PEOPLES = 3;

const isNew = (name: FreshName | null): name is FreshName => name !== null;

/** The era of the campaign; the earliest saves have no setting. */
export function eraIn({ campaign }: HeroView): string {
  const setting: { era?: string } = campaign.setting || {};
  return setting.era || MEDIEVAL;
}

/** Names for new people that nobody on this device has, fitted to the campaign's era. */
export function pick(state: HeroView, count?: number): FreshName[] {
  const era = eraIn(state);
  const cultures = shuffled(own(ERA, era) ?? ERA[MEDIEVAL]!);
  const blocked = new Set([
    ...used(state),
    ...deviceUsed(),
    ...tokens(`${AVOID.fantasy}, ${AVOID.modern}`),
  ]);
  const wanted = count ?? (era === MEDIEVAL ? 6 : 8);
  const names: FreshName[] = [];
  // A man's and a woman's name of each culture in turn.
  for (let attempt = 0; names.length < wanted && attempt < 3 * wanted; attempt++) {
    const culture = cultures[Math.floor(attempt / 2) % cultures.length]!;
    const name = one(culture, attempt % 2 ? "f" : "m", blocked);
    if (name) names.push(name);
  }
  if (era !== MEDIEVAL) return names;
  const peoples = shuffled(SPECIES).slice(0, MOST_PEOPLES);
  const others = peoples.map((people) => one(people, below(2) ? "f" : "m", blocked));
  return [...names, ...others.filter(isNew)];
}
