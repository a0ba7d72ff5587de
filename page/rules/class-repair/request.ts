/*
 * Turns an unchecked request for a new class into a ClassRequest that the rebuild can rely on, or
 * throws a Refusal whose sentence says what is wrong. The hero's level and both classes are
 * checked first, then skills, feature choices and Expertise, because the later checks need the
 * class and the chosen skills. Nothing is written to the hero here.
 */
import { has, isKeyOf, isRecord, type Loose } from "../../basics/data";
import { Refusal } from "../../basics/refusal";
import { derive } from "../../campaign/figures/derive";
import { SKILLS } from "../../campaign/figures/skills";
import type { HeroView } from "../../campaign/record";
import { CLASS_CHOICES } from "../creation/class-choices";
import { CLASSES, type ClassName } from "../creation/classes";

/**
 * As readRequest gives it, choice is empty for a class without a row in CLASS_CHOICES, and
 * expertise is empty for any class but Rogue.
 */
export interface ClassRequest {
  classPath: ClassName;
  skills: string[];
  choice: { main?: string; second?: string };
  expertise: string[];
}

/** The skills that a new hero of the class chooses from. */
export function skillPool(className: ClassName): readonly string[] {
  const { skills } = CLASSES[className];
  return skills === "any" ? Object.keys(SKILLS) : skills;
}

/** So many different texts, all of them among those allowed; nothing when it is another list. */
function chosen(value: unknown, count: number, pool: readonly string[]): string[] | undefined {
  const list: unknown[] = Array.isArray(value) ? value : [];
  const texts = [...new Set(list.filter((text) => pool.includes(text as string)))] as string[];
  // Both lengths are needed. For two skills, Arcana twice is a list of 2 but only one text, while
  // two good skills and an unknown one give 2 texts from a list of 3.
  return list.length === count && texts.length === count ? texts : undefined;
}

function readChoice(className: ClassName, value: unknown): ClassRequest["choice"] {
  const row = CLASS_CHOICES[className];
  if (!row) return {};
  const { main, second }: Loose = isRecord(value) ? value : {};
  const knowsMain = typeof main === "string" && has(row.options, main);
  // A class without second options passes whatever was sent, and the result then leaves second
  // out.
  const knowsSecond = !row.options2 || row.options2.includes(second as string);
  if (knowsMain && knowsSecond) return { main, ...(row.options2 && { second: second as string }) };
  throw new Refusal("Complete the class feature choices first.");
}

/**
 * Both the derived level and the one on the sheet must be 1; a sheet level that is missing or 0
 * counts as 1.
 */
const isNew = ({ character }: HeroView, level: number): boolean =>
  level === 1 && (character.level || 1) === 1;

/** What the player or the Game Master asks for, or the sentence that refuses it. */
export function readRequest(state: HeroView, value: unknown): ClassRequest {
  // Anything but a record, such as true, becomes an empty request and is refused below for want of
  // a class.
  const said: Loose = isRecord(value) ? value : {};
  const { classPath } = said;
  const current = state.character.classPath;
  if (
    !isNew(state, derive(state).char.level) ||
    !isKeyOf(CLASSES, current) ||
    typeof classPath !== "string" ||
    !isKeyOf(CLASSES, classPath)
  ) {
    throw new Refusal(
      "Automatic class repair supports level-one standard classes only. Higher-level or custom builds need a reviewed rebuild.",
    );
  }
  const { n } = CLASSES[classPath];
  const pool = skillPool(classPath);
  const skills = chosen(said.skills, n, pool);
  if (!skills) {
    throw new Refusal(`Choose ${n} different class skills from: ${pool.join(", ")}`);
  }
  const choice = readChoice(classPath, said.choice);
  // Expertise is picked from the skills just chosen, not from those of the background. For other
  // classes, any expertise sent is ignored.
  const expertise = classPath === "Rogue" ? chosen(said.expertise, 2, skills) : [];
  if (!expertise) throw new Refusal("Choose two proficient skills for Expertise.");
  // Comes last, so an incomplete request for the present class hears first what it lacks.
  if (classPath === current) {
    throw new Refusal("This class is already selected. Edit its feature choices on the sheet.");
  }
  return { classPath, skills, choice, expertise };
}
