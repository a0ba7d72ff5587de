import { own } from "../../basics/data";
import { SKILLS } from "../../campaign/figures/skills";
import { BACKGROUNDS } from "./backgrounds";
import { SPECIES_TRAITS } from "./species-traits";

/** What a species' texts promise: "Keen Senses: trained in Perception". */
function promised(species: string, traits: string): string[] {
  const gifts = [traits, ...(own(SPECIES_TRAITS, species)?.pros ?? [])].join("; ");
  return Object.keys(SKILLS).filter((skill) => gifts.includes(`trained in ${skill}`));
}

/** The skills that a hero has without picking them, from the background and the species. */
export function trainedSkills(background: string, species: string, traits = ""): string[] {
  return [...new Set([...(own(BACKGROUNDS, background) ?? []), ...promised(species, traits)])];
}
