import { isKeyOf } from "../../basics/data";
import { get } from "../../campaign/live/open";
import type { PortraitSubject } from "../../campaign/neighbours/page";

/** The ages of the world that a campaign can be set in. */
export const ERAS = {
  prehistoric: "Prehistoric",
  ancient: "Ancient",
  medieval: "Medieval",
  sail: "Age of Sail",
  industrial: "Industrial",
  modern: "Modern",
} as const;

export type Era = keyof typeof ERAS;

/** The era the hero lives in: their own, else the open campaign's. */
export function eraOf(hero: PortraitSubject): Era {
  // Before a campaign is open there is a hero to draw all the same: the one being made.
  const setting = get().campaign?.setting || undefined;
  const era = hero.era || setting?.era;
  return isKeyOf(ERAS, era) ? era : "medieval";
}
