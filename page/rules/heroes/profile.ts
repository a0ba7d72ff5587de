import type { HeroView } from "../../campaign/record";
import { FIRST_HERO_ID, idOf } from "./model";

/**
 * What the player wrote of a hero: titles to texts. The campaign's first hero has it in the
 * story; whoever joined later carries their own, or they would pass for the first one.
 */
export function profileOf(hero: HeroView): Readonly<Record<string, string>> {
  const { character, story } = hero;
  return character.profile ?? (idOf(hero) === FIRST_HERO_ID ? story.profile : {});
}
