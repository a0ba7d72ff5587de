/*
 * Works out the level 1 character sheet from a hero whose class, species, scores, armor and skills
 * are already settled. startingSheet puts the record together, while hit points, expertise and the
 * first attack come from helpers that read the same NewHero and change nothing in it. GEAR_ID
 * links the sheet to the inventory: the equipped slots name these ids, and the items have to be
 * given under the same ones.
 */
import { clone } from "../../basics/data";
import { signed } from "../../campaign/figures/skills";
import type { Attack, HeroSheet } from "../../campaign/record";
import type { NewHero } from "./new-hero";

/** The items of the class's own gear; the worn ones stand on the sheet from the start. */
export const GEAR_ID = {
  weapon: "EQ-001",
  armor: "EQ-002",
  pack: "EQ-003",
  rations: "EQ-004",
  shield: "EQ-005",
  ammunition: "EQ-006",
} as const;

/**
 * The abilities, saves and skills are copied, so that later changes to the sheet don't reach the
 * class table or the hero.
 */
export function startingSheet(hero: NewHero): HeroSheet {
  const { answers, cls, species, modifiers, armor, skills } = hero;
  const hp = hitPoints(hero);
  return {
    name: answers.name || "Unnamed hero",
    title: answers.title ?? "",
    ancestry: species.name,
    classPath: cls.name,
    background: answers.background ?? "",
    level: 1,
    hp: { cur: hp, max: hp },
    ac: armor.ac,
    speed: species.row.speed,
    initiative: modifiers.DEX,
    proficiency: 2,
    conditions: [],
    hitDie: `d${cls.row.die}`,
    hitDice: { cur: 1, max: 1 },
    abilities: { ...hero.abilities },
    saveProfs: [...cls.row.saves],
    skillProfs: [...skills],
    expertise: expertiseOf(hero),
    proficiencies: { weapons: "", smithTools: "", other: skills.join("; ") },
    attacks: [startingAttack(hero)],
    equipped: {
      weapon: GEAR_ID.weapon,
      armor: armor.armor ? GEAR_ID.armor : "",
      shield: armor.shield ? GEAR_ID.shield : "",
    },
    goal: answers.goal ?? "",
    deathSaves: { ok: 0, fail: 0 },
    alignment: answers.alignment ?? "",
    ...(answers.portrait && { portrait: clone(answers.portrait) }),
    lineage: hero.lineage?.name ?? "",
    dragon: species.key === "Dragonborn" ? hero.dragon : "",
  };
}

/**
 * A d8 with CON +2 and a dwarf's lineage gives 8 + 2 + 1 = 11. The result never falls below 1,
 * however bad the CON modifier.
 */
export function hitPoints({ cls, species, lineage, choice, modifiers }: NewHero): number {
  const tough = species.key === "Dwarf" && lineage ? 1 : 0;
  const draconic = choice === "Draconic Bloodline" ? 1 : 0;
  return Math.max(1, cls.row.die + modifiers.CON + tough + draconic);
}

function expertiseOf({ cls, answers, skills }: NewHero): string[] {
  if (cls.key !== "Rogue") return [];
  // Filtering comes before the cut to two, so an untrained skill doesn't use up a place.
  return (answers.expertise ?? []).filter((skill) => skills.includes(skill)).slice(0, 2);
}

function startingAttack({ cls, choice, modifiers }: NewHero): Attack {
  const [name, die, ability, type] = cls.row.weapon;
  const bonus = modifiers[ability];
  // Dueling raises the damage but not the attack roll: a 1d8 weapon with a +3 modifier gets +5 to
  // hit and 1d8+5.
  const damage = bonus + (choice === "Dueling" ? 2 : 0);
  return { name, bonus: bonus + 2, damage: diceWith(die, damage), type };
}

/** "1d8+3", "1d6-1", "1d12". */
export function diceWith(dice: string, modifier: number): string {
  return modifier === 0 ? dice : `${dice}${signed(modifier)}`;
}
