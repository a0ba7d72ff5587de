import type { Combatant, HeroView } from "../campaign/record";
import { rowOf } from "../rules/combat/heroes";
import { list, type PartyEntry } from "../rules/heroes/list";

/** The hero whom a row of the fight stands for; nobody for a foe. */
export function heroOf(state: HeroView, row: Combatant): PartyEntry | undefined {
  return list(state).find((entry) => rowOf(state.combat, entry) === row);
}
