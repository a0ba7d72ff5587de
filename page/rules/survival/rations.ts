import { derive, type StockedItem } from "../../campaign/figures/derive";
import type { HeroView } from "../../campaign/record";
import { withYou } from "../actions/with-you";
import { rationOf } from "./supplies";

/** The rations that the hero can eat on a rest; nothing when none are at hand. */
export function rations(hero: HeroView): StockedItem | undefined {
  const atHand = derive(hero).items.filter((item) => item.available >= 1 && withYou(item));
  return rationOf(atHand, hero.settings.resources.food);
}
