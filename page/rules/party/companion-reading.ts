import { own } from "../../basics/data";
import { literally, sameName } from "../../basics/texts";
import { textOf } from "../../campaign/figures/collections";
import type { HeroLook } from "../../campaign/record";
import { CLASS_CHOICES } from "../creation/class-choices";
import type { ClassName } from "../creation/classes";
import { OTHER } from "../creation/own-rulebook";
import { LINEAGES, SPECIES, type SpeciesName } from "../creation/species";
import { classOf } from "../levels/class-table";
import { wordIn } from "./making";
import { BEAST, ROLE_CLASS, ROLE_WORDS } from "./making-tables";

export interface SpeciesReading {
  key: SpeciesName | typeof OTHER;
  /** As it was written: "Wood Elf". */
  label: string;
  /** The words name the one subrace that the tables hold. */
  lineage: boolean;
  beast: boolean;
}

/** The longest first: "Half-Orc" holds "Orc". */
const SPECIES_KEYS = (Object.keys(SPECIES) as SpeciesName[]).sort(
  (one, other) => other.length - one.length,
);

/** The species that the Game Master's words mean; one that no table holds keeps its words. */
export function readSpecies(words: string): SpeciesReading {
  const text = words.trim();
  if (!text) return { key: "Human", label: "Human", lineage: false, beast: false };
  const key = SPECIES_KEYS.find((name) => wordIn(name, text));
  if (!key) return { key: OTHER, label: text, lineage: false, beast: BEAST.test(text) };
  const lineage = own(LINEAGES, key)?.name;
  return {
    key,
    label: sameName(text, key) ? key : text,
    lineage: !!lineage && wordIn(lineage, text),
    beast: false,
  };
}

export interface ClassReading {
  key: ClassName | "";
  /** The subclass, given as such or standing beside the class: "Tempest Domain Cleric". */
  sub: string;
}

export function readClass(words: string, subclass = ""): ClassReading {
  const key = classOf({ classPath: words }) ?? "";
  const rest = key ? words.replace(new RegExp(literally(key), "i"), "") : "";
  const beside = rest
    .replace(/\b(?:of|the)\s*$/i, "")
    .replace(/^[\s,:()-]+|[\s,:()-]+$/g, "")
    // "Warlock of the Fiend" names the patron "The Fiend".
    .replace(/^of\b\s*/i, "");
  return { key, sub: subclass.trim() || beside };
}

/** The class of somebody whom the story tells only by what they do; nothing when it tells none. */
export function classByRole(role: string, story: string): ClassName | undefined {
  const byName = ROLE_CLASS.get(role.trim().toLowerCase());
  return byName ?? ROLE_WORDS.find(([, words]) => words.test(story))?.[0];
}

/** A companion as the story tells of them; each field may hold anything, or be missing. */
export type Described = Readonly<
  Partial<
    Record<
      | "name"
      | "species"
      | "cls"
      | "subclass"
      | "kind"
      | "speed"
      | "role"
      | "abilities"
      | "skills"
      | "level"
      | "notes"
      | "background"
      | "memberId",
      unknown
    >
  >
>;

/** The same companion in the words of the tables. */
export interface Companion {
  name: string;
  species: SpeciesReading;
  beast: boolean;
  cls: ClassName;
  /** The class's level-1 choice, when the subclass is one of its options. */
  choice?: string;
  /** A subclass that the tables don't hold. */
  subclass: string;
  /** Of somebody without a calling: they fight like a fighter, and don't look like one. */
  look?: HeroLook;
}

const AGES: readonly (readonly [age: string, words: RegExp])[] = [
  ["young", /\b(?:young|youth|boy|girl|lad|lass|teenage[rd]?|apprentice)\b/i],
  ["elder", /\b(?:old|elderly|elder|aged|gr[ea]y[- ]haired)\b/i],
];

/** The age that the story tells, and no painting of a class. */
function plainLook(told: string): HeroLook {
  const age = AGES.find(([, words]) => words.test(told))?.[0] ?? "adult";
  return { age, drawn: true };
}

/** Longer texts tell no more, and would take seconds to search. */
const MOST_READ = 300;

export function readCompanion(said: Described): Companion {
  const read = (field: keyof Described): string => textOf(said[field]).slice(0, MOST_READ);
  const name = read("name").trim() || "Companion";
  const cls = read("cls");
  const calling = `${cls} ${read("role")}`;
  const species = readSpecies(read("species"));
  const { key, sub } = readClass(cls, read("subclass"));
  const isUnknown = !key && species.key === OTHER;
  if (sameName(said.kind, "beast") || species.beast || (isUnknown && BEAST.test(calling))) {
    return { name, species, beast: true, cls: "Fighter", subclass: "" };
  }
  const told = `${calling} ${read("notes")}`;
  const byRole = key || classByRole(cls, told);
  const className = byRole || "Fighter";
  const options = Object.keys(own(CLASS_CHOICES, className)?.options ?? {});
  const choice = options.find((option) => sameName(option, sub));
  return {
    name,
    species,
    beast: false,
    cls: className,
    choice,
    subclass: choice ? "" : sub,
    ...(!byRole && { look: plainLook(told) }),
  };
}
