import { own } from "../../basics/data";
import { num } from "../../basics/numbers";
import { sameName } from "../../basics/texts";
import { TW } from "../../tw";
import type { Ability, HeroView } from "../record";

export const ABILITIES = [
  "STR",
  "DEX",
  "CON",
  "INT",
  "WIS",
  "CHA",
] as const satisfies readonly Ability[];

export const ABILITY_NAMES: Readonly<Record<Ability, string>> = {
  STR: "Strength",
  DEX: "Dexterity",
  CON: "Constitution",
  INT: "Intelligence",
  WIS: "Wisdom",
  CHA: "Charisma",
};

/** The classic skills and the ability each uses. */
export const SKILLS = {
  Acrobatics: "DEX",
  "Animal Handling": "WIS",
  Arcana: "INT",
  Athletics: "STR",
  Deception: "CHA",
  History: "INT",
  Insight: "WIS",
  Intimidation: "CHA",
  Investigation: "INT",
  Medicine: "WIS",
  Nature: "INT",
  Perception: "WIS",
  Performance: "CHA",
  Persuasion: "CHA",
  Religion: "INT",
  "Sleight of Hand": "DEX",
  Stealth: "DEX",
  Survival: "WIS",
} as const satisfies Record<string, Ability>;

export type SkillName = keyof typeof SKILLS;

/** What a skill of the player's own is likely about; the first row that knows it decides. */
const SKILL_GUESS: readonly [Ability, RegExp][] = [
  ["WIS", /fish|angl|track|forag|hunt|herb|navig|weather|tam|animal|medic|cook|scout|sens/i],
  [
    "INT",
    /craft|smith|brew|alchem|engineer|lore|research|apprais|carpent|tinker|mechan|cartograph|scholar|read|write/i,
  ],
  ["DEX", /sail|boat|row|climb|swim|acrobat|pick|lock|thiev|danc|juggl|ride|archer|shoot|sneak/i],
  ["STR", /lift|haul|wrestl|smash|labor|labour|forge|chop|dig/i],
  ["CON", /endur|drink|carous|marathon|toler/i],
  [
    "CHA",
    /sing|music|perform|barter|haggl|trade|lead|command|charm|seduc|bluff|gambl|negot|intimid/i,
  ],
];

/** The modifier of an ability score. */
export function mod(score: unknown): number {
  return Math.floor((num(score) - 10) / 2);
}

export function signed(value: unknown): string {
  const number = num(value);
  return number >= 0 ? `+${number}` : String(number);
}

export function proficiencyOf(state: HeroView): number {
  return num(state.character.proficiency) || 2;
}

const knows = (names: readonly string[] | undefined, name: string): boolean =>
  !!names?.some((known) => sameName(known, name));

/** The ability a skill uses: classic, chosen by the player, or guessed from its name. */
export function skillAbility(state: HeroView, skill: string): Ability {
  const classic = own<Ability>(SKILLS, skill);
  if (classic) return classic;
  const chosen = Object.entries(state.character.customSkills ?? {}).find(([name]) =>
    sameName(name, skill),
  )?.[1];
  return (
    ABILITIES.find((ability) => ability === chosen) ??
    SKILL_GUESS.find(([, words]) => words.test(skill))?.[0] ??
    "WIS"
  );
}

/** The hero's skills beyond the classic ones, each name once. */
export function customSkills(state: HeroView): string[] {
  const { skillProfs, customSkills: chosen } = state.character;
  const names = [
    ...skillProfs,
    ...Object.keys(chosen ?? {}),
    ...state.progression.tracks.map((track) => track.name),
  ];
  const classic = Object.keys(SKILLS);
  const kept: string[] = [];
  for (const name of names.map((text) => text.trim())) {
    if (!name || knows(classic, name) || knows(kept, name)) continue;
    kept.push(name.charAt(0).toUpperCase() + name.slice(1));
  }
  return kept;
}

/** The bonus to a check with the skill. */
export function skillBonus(state: HeroView, skill: string): number {
  const { abilities, skillProfs, expertise } = state.character;
  const bonus = mod(abilities[skillAbility(state, skill)] ?? 10);
  if (!knows(skillProfs, skill)) return bonus;
  return bonus + proficiencyOf(state) * (knows(expertise, skill) ? 2 : 1);
}

/** The bonus to a saving throw, with what the gear adds. */
export function saveBonus(state: HeroView, ability: Ability): number {
  const { abilities, saveProfs } = state.character;
  const trained = saveProfs.includes(ability) ? proficiencyOf(state) : 0;
  return mod(abilities[ability] ?? 10) + trained + (TW.equipment?.saveBonusFromGear(state) ?? 0);
}

/** Whether the worn armor hinders sneaking. */
export function stealthDis(state: HeroView): boolean {
  const { body, armor } = state.character.equipped;
  const worn = state.items.find((item) => item.id === (body || armor));
  return /stealth disadvantage/i.test(worn?.props ?? "");
}

/** What a hero notices without looking for it. */
export const passivePerception = (hero: HeroView): number => 10 + skillBonus(hero, "Perception");
