/** A thing as the rules know it: what an item of its name is filled in from. */
export interface CatalogueRow {
  name: string;
  category: "Armor" | "Weapon" | "Ammunition" | "Equipment" | "Consumable" | "Tool";
  /** The line of figures that a player reads, and the rules of play too. */
  props: string;
  desc: string;
  /** Gold pieces for one. */
  value: number;
  /** Pounds of one. */
  weight: number;
}

/** The parts of a line of figures that are there. */
export const line = (...parts: readonly (string | false | undefined)[]): string =>
  parts.filter(Boolean).join(" · ");
