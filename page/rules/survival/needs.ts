import { clamp } from "../../basics/numbers";
import { isDead } from "../../campaign/figures/conditions";
import type { CampaignState, HeroView } from "../../campaign/record";
import { list } from "../heroes/list";
import { SUPPLIES, type Supply } from "./supplies";

const MODULE = "survival";
const FULL = 100;

/** What a hero has left, in percent. */
export type Reserves = Record<Supply, number>;

export function hasNeeds({ campaign }: HeroView): boolean {
  return campaign.modules.includes(MODULE);
}

function reserve(stored: unknown): number {
  return typeof stored === "number" && Number.isFinite(stored) ? clamp(stored, 0, FULL) : FULL;
}

/** The hero's reserves; one that was never recorded is full. */
export function needs({ character }: HeroView): Reserves {
  const { survival } = character;
  return { food: reserve(survival?.food), water: reserve(survival?.water) };
}

/** A reserve after so many servings. */
export function filled(before: number, supply: Supply, servings: number): number {
  return Math.min(FULL, before + servings * SUPPLIES[supply].serving);
}

/** The servings that fill the reserve. */
export function missing(before: number, supply: Supply): number {
  // A hair's breadth that arithmetic left behind is not worth a serving.
  return Math.ceil((FULL - before) / SUPPLIES[supply].serving - 1e-9);
}

/** Game time makes every living hero hungry and thirsty, those who are away too. */
export function advance(s: HeroView, minutes: number): void {
  if (!hasNeeds(s) || !Number.isFinite(minutes) || minutes <= 0) return;
  const after = (before: number, supply: Supply): number =>
    Math.max(0, before - (minutes * FULL) / SUPPLIES[supply].minutes);
  for (const { view } of list(s)) {
    if (isDead(view)) continue;
    const { food, water } = needs(view);
    view.character.survival = { food: after(food, "food"), water: after(water, "water") };
  }
}

/** Turned off, the reserves stay as they are until the module is on again. */
export function setEnabled(s: CampaignState, enabled: boolean): void {
  const { campaign } = s;
  if (!enabled) {
    campaign.modules = campaign.modules.filter((name) => name !== MODULE);
    return;
  }
  if (!hasNeeds(s)) campaign.modules.push(MODULE);
  for (const { view } of list(s)) view.character.survival = needs(view);
}
