import { skillPool } from "../class-repair/request";
import { CLASSES, type ClassName } from "../creation/classes";
import { trainedSkills } from "../creation/trained-skills";

/**
 * The class skills of a hero who doesn't choose them: the first of the class's list that the
 * background and species don't train already, or the hero would have fewer skills than others.
 */
export function firstSkills(className: ClassName, background: string, species: string): string[] {
  const trained = trainedSkills(background, species);
  const fresh = skillPool(className).filter((skill) => !trained.includes(skill));
  return fresh.slice(0, CLASSES[className].n);
}
