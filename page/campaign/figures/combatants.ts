import { clamp, num, round } from "../../basics/numbers";
import type { Combat, Combatant } from "../record";

/** Squares from the middle of the table: one a million steps away would hang its drawing. */
const FARTHEST = 120;
const MOST_FEET = 600;
const ID_LENGTH = 7;

/** One figure of a place on the battle table. */
export function square(value: unknown): number {
  // A little less than nothing is no "-0": the save would hold another square than the page.
  return clamp(round(value, 0), -FARTHEST, FARTHEST) + 0;
}

/** How far off somebody stands when no square is known; 0 when that isn't said either. */
export function feet(value: unknown): number {
  return clamp(num(value), 0, MOST_FEET);
}

export function randomId(): string {
  const digit = (): string => Math.floor(Math.random() * 36).toString(36);
  return Array.from({ length: ID_LENGTH }, digit).join("");
}

export function isFoe({ pc, hero }: Combatant): boolean {
  return !pc && !hero;
}

/** Foes only: a hero's hit points stand on the sheet. */
export function isDefeated(foe: Combatant): boolean {
  return num(foe.hp) <= 0;
}

/** The record of a campaign without a fight. */
export function noCombat(): Combat {
  return { active: false, round: 1, turn: 0, list: [], log: [] };
}
