export type KitLetter = "w" | "m" | "s" | "t";

export interface KitItem {
  name: string;
  category: "Weapon" | "Armor" | "Equipment";
  /** What it does by the rules, in parts. */
  props: string;
  /** The ammunition that comes with a weapon. */
  ammo?: string;
  /** The letters of the kits that offer it. */
  k: string;
}

/** The places of a kit. A list only grows at its end: choices name an item by its position. */
export type KitList = "weapons" | "armor" | "offhand" | "packs";

export type Era = Readonly<Record<KitList, readonly KitItem[]>> & {
  readonly name: string;
  readonly note: string;
};

type Row = Omit<KitItem, "category">;

/** An era as its table writes it: the list tells the category, except for the off hand. */
export interface EraRow {
  name: string;
  note: string;
  weapons: readonly Row[];
  armor: readonly Row[];
  offhand: readonly KitItem[];
  packs: readonly Row[];
}

export const SHIELD = { category: "Armor", props: "+2 AC · shield" } as const;
export const FOCUS = {
  category: "Equipment",
  props: "Spellcasting focus; no combat use",
} as const;

const of = (category: KitItem["category"], rows: readonly Row[]): KitItem[] =>
  rows.map((row) => ({ ...row, category }));

export function eraOf({ weapons, armor, packs, ...era }: EraRow): Era {
  return {
    ...era,
    weapons: of("Weapon", weapons),
    armor: of("Armor", armor),
    packs: of("Equipment", packs),
  };
}
