/*
 * Crosses two parent species into one row that can be used like any other species. The parents are
 * settled first, because the bonuses, the gifts, the speed and the traits text are all read from
 * them. Answers that fit no table are replaced or dropped, so an empty mix still gives a
 * Human-Elf.
 */
import { isKeyOf, own } from "../../basics/data";
import { ABILITIES } from "../../campaign/figures/skills";
import type { Ability } from "../../campaign/record";
import type { NamedSpecies } from "./own-rulebook";
import { SPECIES, type SpeciesName } from "./species";
import { SPECIES_TRAITS } from "./species-traits";

/** Stands for a species crossed from two parents. */
export const MIXED = "__mixed";

const MOST_GIFTS = 2;

export interface MixedHeritage {
  a?: string;
  b?: string;
  name?: string;
  /** Whose speed the hero has. */
  speedFrom?: string;
  giftsA?: readonly string[];
  giftsB?: readonly string[];
}

export interface MixedSpecies extends NamedSpecies {
  a: SpeciesName;
  b: SpeciesName;
}

/** What a species can pass on: its advantages but for the ability line. */
export function parentGifts(species: string): string[] {
  // Leaves out lines that open with a plus and a digit, such as "+2 Dexterity", since mixedSpecies
  // works out the ability bonuses itself.
  return (own(SPECIES_TRAITS, species)?.pros ?? []).filter((gift) => !/^\+\d/.test(gift));
}

const hasDarkvision = (text: string): boolean => /darkvision/i.test(text);

export function mixedSpecies(mix: MixedHeritage = {}): MixedSpecies {
  const a = isKeyOf(SPECIES, mix.a) ? mix.a : "Human";
  // The parents always differ. When the second is unknown or repeats the first, it becomes Elf, or
  // Human if the first is Elf: "Elf" with "Elf" gives Elf and Human.
  const b = isKeyOf(SPECIES, mix.b) && mix.b !== a ? mix.b : a === "Elf" ? "Human" : "Elf";
  const best = bestAbility(a);
  const giftsA = keptGifts(a, mix.giftsA);
  const giftsB = keptGifts(b, mix.giftsB);
  // Darkvision passes on from either parent without being picked, but is not told twice when a
  // kept gift already mentions it.
  const sees =
    [a, b].some((parent) => hasDarkvision(SPECIES[parent].traits)) &&
    ![...giftsA, ...giftsB].some(hasDarkvision);
  const sentences = [
    `Mixed heritage: ${a} and ${b}.`,
    sees && "Darkvision 60 ft.",
    giftsA.length > 0 && `From the ${a} side: ${giftsA.join("; ")}.`,
    giftsB.length > 0 && `From the ${b} side: ${giftsB.join("; ")}.`,
  ];
  // The first parent's best ability gets +2 and the second's gets +1. The second search leaves out
  // the first result, because a repeated key would overwrite the +2.
  return {
    name: (mix.name ?? "").trim() || `${a}-${b}`,
    a,
    b,
    speed: SPECIES[mix.speedFrom === "b" ? b : a].speed,
    bonus: { [best]: 2, [bestAbility(b, best)]: 1 },
    traits: sentences.filter(Boolean).join(" "),
  };
}

/** The ability that the species raises most, leaving one out. */
function bestAbility(species: SpeciesName, leftOut?: Ability): Ability {
  const { bonus } = SPECIES[species];
  const raised = ABILITIES.filter((ability) => ability !== leftOut && bonus[ability]);
  // The sort is stable, so a tie goes to whichever comes first in ABILITIES. Filtering made a new
  // array, so that shared list keeps its order.
  return raised.sort((one, other) => (bonus[other] ?? 0) - (bonus[one] ?? 0))[0] ?? "CON";
}

function keptGifts(parent: SpeciesName, picked: readonly string[] = []): string[] {
  // Going through the parent's own list drops picks that are not its gifts, and the two kept are
  // the first in that list's order, not in the player's.
  return parentGifts(parent)
    .filter((gift) => picked.includes(gift))
    .slice(0, MOST_GIFTS);
}
