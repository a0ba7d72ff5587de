import { own } from "../../basics/data";
import { CLASS_TRAITS } from "./class-traits";
import { SPECIES_TRAITS } from "./species-traits";

export const TRAITS = { species: SPECIES_TRAITS, classes: CLASS_TRAITS } as const;

/** The one-line tag of a species; empty for one of the player's own making. */
export function speciesTag(name: string): string {
  return own(SPECIES_TRAITS, name)?.tag ?? "";
}

export function classTag(name: string): string {
  return own(CLASS_TRAITS, name)?.tag ?? "";
}

const HOUSE_RULE = /^House rule:\s*/;

export function isHouseRule(weakness: string): boolean {
  return HOUSE_RULE.test(weakness);
}

/** A weakness as cards and the sheet show it: "d8 hit die" stays as it is. */
export function traitLine(weakness: string): string {
  const line = weakness.replace(HOUSE_RULE, "");
  return /^d\d/.test(line) ? line : line.charAt(0).toUpperCase() + line.slice(1);
}
