import { literally } from "../../basics/texts";
import { ABILITIES, ABILITY_NAMES, customSkills, SKILLS } from "../../campaign/figures/skills";
import type { Ability, HeroView } from "../../campaign/record";

/** Whether the name stands in the text as a whole, in any case and with any blanks. */
function holds(text: string, name: string): boolean {
  const words = literally(name).replace(/ /g, "\\s+");
  return new RegExp(`(?<![\\p{L}\\p{N}])${words}(?![\\p{L}\\p{N}])`, "iu").test(text);
}

/** The ability that a text names. A short name counts in capitals only: "con" is a word too. */
export function abilityIn(text: string): Ability | undefined {
  return (
    ABILITIES.find((ability) => new RegExp(`\\b${ability}\\b`).test(text)) ??
    ABILITIES.find((ability) => holds(text, ABILITY_NAMES[ability]))
  );
}

/** The skills that a text names, classic ones first. */
export function skillsIn(text: string, hero: HeroView): string[] {
  return [...Object.keys(SKILLS), ...customSkills(hero)].filter((skill) => holds(text, skill));
}
