import { type Loose, own } from "../../basics/data";
import { num } from "../../basics/numbers";
import { sameName } from "../../basics/texts";
import type { Ability, HeroSheet, HeroView } from "../record";
import { textOf } from "./collections";

/* What a hero can suffer from: how it is spelled, what it does, and how it ends. */

/** The standard conditions; a hero's sheet may name others too, such as "Dead". */
export const CONDITIONS = [
  "Blinded",
  "Charmed",
  "Deafened",
  "Exhaustion",
  "Frightened",
  "Grappled",
  "Incapacitated",
  "Invisible",
  "Paralyzed",
  "Petrified",
  "Poisoned",
  "Prone",
  "Restrained",
  "Stunned",
  "Unconscious",
] as const;

const BOONS =
  /^(?:invisib|stable|mage armor|shield|bless|hast|heroi|inspir|aid\b|concentrat|protect|resist|rag(?:e|ing)|sanctuary|barkskin|stoneskin|mirror image|blur\b|fly|levitat|water breathing|freedom of movement)/i;
/** Whether it helps whoever has it, as Mage Armor does. */
export const isBoon = (condition: string): boolean => BOONS.test(condition);

/** What the levels 1 to 6 of exhaustion do. */
export const EXHAUSTION = [
  "Disadvantage on ability checks",
  "Speed halved",
  "Disadvantage on attack rolls and saving throws",
  "Hit point maximum halved",
  "Speed reduced to 0",
  "Death",
] as const;

/** Known by the rules of life and death, which look for exactly these words. */
const SPELLED: readonly string[] = [...CONDITIONS, "Stable", "Dead"];

const NOTHING = /^(?:none|no conditions?|nothing|healthy|normal|n\/a|[-–—])$/i;

/** "Poisoned (until dawn)" is the condition, and what is to be noted with it. */
function apart(name: string): [name: string, note: string] {
  const at = name.search(/[(:]/);
  const words = (at < 0 ? name : name.slice(0, at)).trim().replace(/\.$/, "");
  const known = SPELLED.find((one) => sameName(one, words));
  if (!known) return [name.trim(), ""];
  return [
    known,
    at < 0
      ? ""
      : name
          .slice(at + 1)
          .replace(")", "")
          .trim(),
  ];
}

const spelled = (name: string): string => apart(name)[0];

/** What names of conditions say besides, by the condition. */
export function notesAside(names: readonly string[]): Record<string, string> {
  return Object.fromEntries(names.map(apart).filter(([, note]) => note));
}

/** Names of conditions as the rules spell them, each once; the word for none names nothing. */
export function spelledConditions(names: readonly string[]): string[] {
  const known = names.map(spelled).filter((name) => name && !NOTHING.test(name));
  return known.filter((name, at) => known.findIndex((first) => sameName(first, name)) === at);
}

/** Notes by the names of their conditions, which are spelled like these. */
export function spelledNotes(notes: Loose): Record<string, string> {
  const rows = Object.entries(notes).map(([name, note]) => [spelled(name), textOf(note)]);
  return Object.fromEntries(rows);
}

/** The rolls that conditions act on. */
export type Test = "attack" | "check" | "save";

export interface Effect {
  condition: string;
  /** From this level of exhaustion on. */
  level?: number;
  dis?: readonly (Test | `${Ability} save`)[];
  adv?: readonly Test[];
  /** The part of the speed that is left. */
  speed?: number;
}

const EFFECTS: readonly Effect[] = [
  { condition: "Poisoned", dis: ["attack", "check"] },
  { condition: "Frightened", dis: ["attack", "check"] },
  { condition: "Blinded", dis: ["attack"] },
  { condition: "Prone", dis: ["attack"] },
  { condition: "Restrained", dis: ["attack", "DEX save"], speed: 0 },
  { condition: "Exhaustion", level: 1, dis: ["check"] },
  { condition: "Exhaustion", level: 2, speed: 0.5 },
  { condition: "Exhaustion", level: 3, dis: ["attack", "save"] },
  { condition: "Exhaustion", level: 5, speed: 0 },
  { condition: "Invisible", adv: ["attack"] },
  ...["Grappled", "Paralyzed", "Petrified", "Stunned", "Unconscious", "Dead"].map((condition) => ({
    condition,
    speed: 0,
  })),
];

/** Fear hinders only while its source is in sight. */
const OUT_OF_SIGHT =
  /out of (?:sight|view)|outside (?:of )?(?:(?:my|the) )?(?:line of )?(?:sight|view)|no line of sight|not in (?:sight|view)|(?:can(?: ?not|['’]?t)|unable to|do(?:es)?n['’]?t) see|hidden from (?:view|me)|behind (?:an? |the )?wall/i;

function isOn(character: HeroSheet, { condition, level }: Effect): boolean {
  const { conditions, conditionNotes = {}, exhaustion } = character;
  if (level) return num(exhaustion) >= level;
  const name = conditions.find((one) => sameName(one, condition));
  if (!name) return false;
  const note = condition === "Frightened" ? own(conditionNotes, name) : undefined;
  return !OUT_OF_SIGHT.test(note ?? "");
}

/** What a hero's conditions and exhaustion do now. */
export function effectsOn(character: HeroSheet): Effect[] {
  return EFFECTS.filter((effect) => isOn(character, effect));
}

/** How far a hero gets in a turn, whatever holds them back. */
export function speedOf(character: HeroSheet): number {
  const parts = effectsOn(character).map(({ speed = 1 }) => speed);
  return Math.floor(num(character.speed) * Math.min(1, ...parts));
}

export function isDead({ character }: Pick<HeroView, "character">): boolean {
  return character.conditions.includes("Dead");
}

/** Ends the conditions of these names, with their notes: one that comes back begins anew. */
export function endConditions(character: HeroSheet, names: RegExp): void {
  character.conditions = character.conditions.filter((name) => !names.test(name));
  const { conditionNotes = {} } = character;
  for (const name of Object.keys(conditionNotes)) {
    if (names.test(name)) delete conditionNotes[name];
  }
}
