/*
 * Works out the hero's casting figures afresh on each call, so that a changed ability score,
 * proficiency or level shows at once.
 */
import { own } from "../../basics/data";
import { mod, proficiencyOf } from "../../campaign/figures/skills";
import type { CastingFigures } from "../../campaign/neighbours";
import type { HeroView } from "../../campaign/record";
import { maxSlots } from "./slots";

/** What the hero casts with; nothing for who casts no spells. */
export function stats(state: HeroView): CastingFigures | null {
  const { character } = state;
  const { spellcasting } = character;
  if (!spellcasting) return null;
  const { ability, used } = spellcasting;
  // A missing or zero score counts as 10.
  const modifier = mod(own<number>(character.abilities, ability) || 10);
  const attack = proficiencyOf(state) + modifier;
  // The counts in used are the record's own object, not a copy.
  return { ability, mod: modifier, dc: 8 + attack, attack, slots: maxSlots(character), used };
}
