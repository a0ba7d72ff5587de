import { own } from "../../basics/data";
import type { Ability, HeroView } from "../../campaign/record";
import { gearAC } from "../gear/armor-class";

export type Modifiers = Readonly<Record<Ability, number>>;

interface Armor {
  base: number;
  adds: readonly Ability[];
  /** The most that the ability adds. */
  most?: number;
  item?: readonly [name: string, description: string];
  shield?: true;
}

const UNARMORED: Armor = { base: 10, adds: ["DEX"] };
const LEATHER: Armor = { base: 11, adds: ["DEX"], item: ["Leather armor", "AC 11 + DEX"] };
const SCALE: Armor = {
  base: 14,
  adds: ["DEX"],
  most: 2,
  item: ["Scale mail", "AC 14 + DEX (max 2); stealth disadvantage"],
};
const CHAIN: Armor = { base: 16, adds: [], item: ["Chain mail", "AC 16; stealth disadvantage"] };
const SHIELD = 2;

const kinds = {
  "unarmored-con": { base: 10, adds: ["DEX", "CON"] },
  "unarmored-wis": { base: 10, adds: ["DEX", "WIS"] },
  leather: LEATHER,
  "leather-shield": { ...LEATHER, shield: true },
  scale: SCALE,
  "scale-shield": { ...SCALE, shield: true },
  chain: CHAIN,
  "chain-shield": { ...CHAIN, shield: true },
  none: UNARMORED,
} satisfies Record<string, Armor>;

export type ArmorKind = keyof typeof kinds;

const KINDS: Readonly<Record<ArmorKind, Armor>> = kinds;

export interface StartingArmor {
  ac: number;
  armor: readonly [name: string, description: string] | null;
  shield?: true;
}

/** What a hero starts in; a kind that the table lacks counts as no armor. */
export function armorClass(kind: string, modifiers: Modifiers): StartingArmor {
  const { base, adds, most, item, shield } = own(KINDS, kind) ?? KINDS.none;
  const added = adds.reduce((sum, ability) => sum + modifiers[ability], 0);
  const worn = base + Math.min(added, most ?? added);
  return { ac: shield ? worn + SHIELD : worn, armor: item ?? null, shield };
}

/** The class's own gear together with the level-1 choices that touch the armor class. */
export function startingArmor(kind: string, choice: string, modifiers: Modifiers): StartingArmor {
  const worn = armorClass(kind, modifiers);
  if (choice === "Draconic Bloodline" && !worn.armor) return { ...worn, ac: 13 + modifiers.DEX };
  if (choice === "Defense" && worn.armor) return { ...worn, ac: worn.ac + 1 };
  return worn;
}

/** What the worn gear gives, for a hero without the class's own gear. */
export function wornArmorClass(state: HeroView): number {
  return gearAC(state).ac;
}
