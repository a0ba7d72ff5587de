import { copied } from "../../basics/data";
import { num } from "../../basics/numbers";
import { derive } from "../../campaign/figures/derive";
import type { CampaignState, Feature, HeroSheet, HeroView, Item } from "../../campaign/record";
import { hero, view } from "../heroes/model";
import { profileOf } from "../heroes/profile";
import { eraIn } from "../names/pick";

/** A hero's copy on the way to another campaign: what is on hand, and nothing that tells of home. */
export interface TravellingHero {
  character: HeroSheet;
  features: Feature[];
  items: Item[];
  /** How many of each item, by its id. */
  qty: Record<string, number>;
  gold: number;
  xp: number;
  /** The campaign that the copy comes from. */
  from: string;
  era: string;
}

const heroIn = (state: CampaignState, id: string): HeroView =>
  hero(state, id) ? view(state, id) : state;

export function travelHero(state: CampaignState, id: string): TravellingHero {
  const seen = heroIn(state, id);
  const { onHand, purse, charXP } = derive(seen);
  // The lock is the host's, and stays with the hero at home.
  const { keepHere: _, ...character } = copied(seen.character);
  const items = seen.items.filter((item) => num(onHand[item.id]) > 0);

  return {
    // The first hero's past stands in the story, which stays at home.
    character: { ...character, profile: { ...profileOf(seen) } },
    features: copied(seen.features ?? []),
    items: copied(items),
    qty: Object.fromEntries(items.map((item) => [item.id, num(onHand[item.id])])),
    gold: purse.carried,
    xp: charXP,
    from: state.campaign.name || "",
    era: eraIn(state),
  };
}

/** The host keeps this hero in their campaign. */
export const keptHere = (state: CampaignState, id: string): boolean =>
  !!heroIn(state, id).character.keepHere;
