import { textOf } from "../../campaign/figures/collections";
import type { Contact, HeroView, SitePlan } from "../../campaign/record";
import { places } from "../../rules/world/contacts";
import { here } from "../../rules/world/whereabouts";
import { key } from "../../rules/world/wording";
import { oneOf } from "../nets/sentences";
import { planOf } from "./ensure";

const BIG = oneOf("big large long huge sprawling massive endless deep");
const ASKS_FOR_BIG = new RegExp(
  `\\b(?:mega-?dungeons?|dungeon crawls?|${BIG}\\s(?:dungeon|cave|ruin|mine|crawl)s?)\\b`,
  "i",
);

/** Whether the players' own guide wants dungeons that last. */
export function bigDungeons({ campaign }: HeroView): boolean {
  const { guide, charter } = campaign as { guide?: unknown; charter?: unknown };
  return ASKS_FOR_BIG.test(textOf(guide || charter));
}

/** The site plan of a place, or of the place that it lies in. */
export function siteOf(
  state: HeroView,
  place: Pick<Contact, "name" | "parent"> | null | undefined,
): SitePlan | null {
  const names = place ? [key(place.name), key(place.parent)].filter(Boolean) : [];
  return planOf(state).sites.find((site) => names.includes(key(site.place))) ?? null;
}

/** The site plan of the place where the party is. */
export function siteHere(state: HeroView): SitePlan | null {
  const location = ` ${key(state.meta.location)} `;
  const isNamed = ({ place }: SitePlan): boolean => !!place && location.includes(` ${key(place)} `);
  return siteOf(state, here(state)) ?? planOf(state).sites.find(isNamed) ?? null;
}

/** How many areas of a site the party has been in, however each was recorded. */
export function explored(state: HeroView, { place }: Pick<SitePlan, "place">): number {
  const site = key(place);
  const areas = new Set<string>();
  for (const { name, parent, areas: within = [] } of places(state)) {
    const own = key(name);
    if (own === site) for (const area of within) areas.add(key(area));
    else if (own.startsWith(`${site} `)) areas.add(own.slice(site.length + 1));
    else if (key(parent) === site) areas.add(own);
  }
  return areas.size;
}

/** All that a player may know of a plan. */
export function status(state: HeroView, place?: Contact): string {
  const site = place ? siteOf(state, place) : siteHere(state);
  if (!site) return "";
  return site.done ? "Fully explored" : "Not fully explored";
}
