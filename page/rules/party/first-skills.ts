import { own } from "../../basics/data";
import { skillPool } from "../class-repair/request";
import { BACKGROUNDS } from "../creation/backgrounds";
import { CLASSES, type ClassName } from "../creation/classes";

/**
 * The class skills of a hero who doesn't choose them: the first of the class's list that the
 * background doesn't train already, or the hero would have fewer skills than others.
 */
export function firstSkills(className: ClassName, background: string): string[] {
  const trained: readonly string[] = own(BACKGROUNDS, background) ?? [];
  const fresh = skillPool(className).filter((skill) => !trained.includes(skill));
  return fresh.slice(0, CLASSES[className].n);
}
