import { isDefeated, isFoe } from "../../campaign/figures/combatants";
import { foeXP } from "../../campaign/figures/foes";
import type { Combat, CombatAct, Combatant, HeroView } from "../../campaign/record";

const MOST_LINES = 60;
const NOT_ROLLED = -99;

/** Who acts when: the highest initiative first; of two equal ones the higher bonus. */
export function order(list: readonly Combatant[]): Combatant[] {
  const rank = ({ init }: Combatant): number => init ?? NOT_ROLLED;
  return [...list].sort(
    (one, other) => rank(other) - rank(one) || (other.initBonus || 0) - (one.initBonus || 0),
  );
}

/** Whose turn it is; nobody's outside a fight. */
export function acting({ active, list, turn }: Combat): Combatant | undefined {
  return active ? order(list)[turn % list.length] : undefined;
}

/** Writes a line into the fight's log, newest first. */
export function note(combat: Combat, text: string, act?: CombatAct): void {
  combat.log.unshift({ r: combat.round, text, ...(act && { act }) });
  combat.log.length = Math.min(combat.log.length, MOST_LINES);
}

/** Passes the turn on to a place of the order; past its end, or back in it, a round begins. */
export function passTurn(combat: Combat, to: number): void {
  const places = combat.list.length;
  const at = combat.turn % places;
  if (to !== at) combat.turned = true;
  if (to < at || to >= places) {
    combat.round++;
    note(combat, `— Round ${combat.round} —`);
  }
  combat.turn = to % places;
}

/**
 * Whoever acts keeps the turn while others join or roll. Before the first turn is under way,
 * the highest initiative acts: heroes roll after the first goblin stands there.
 */
export function keepTurn(combat: Combat, change: () => void): void {
  const current = combat.turned ? acting(combat) : undefined;
  change();
  if (current) combat.turn = order(combat.list).indexOf(current);
}

/** Once everybody has rolled, the first turn is under way: a late foe doesn't take it away. */
export function beginFirstTurn(combat: Combat): void {
  if (combat.active && combat.list.every(({ init }) => init !== null)) combat.turned = true;
}

export function setInitiative(combat: Combat, combatant: Combatant, init: number | null): void {
  keepTurn(combat, () => {
    combatant.init = init;
  });
  beginFirstTurn(combat);
}

/** Takes a combatant out of the fight; when it was acting, the next in line acts now. */
export function removeCombatant({ combat }: HeroView, id: string): boolean {
  const line = order(combat.list);
  const place = line.findIndex((one) => one.id === id);
  const leaving = line[place];
  if (!leaving) return false;
  if (isFoe(leaving) && isDefeated(leaving)) {
    combat.gone ??= [];
    combat.gone.push({ name: leaving.name, xp: foeXP(leaving) });
  }
  const at = combat.turn % line.length;
  combat.list.splice(combat.list.indexOf(leaving), 1);
  if (!combat.active || !combat.list.length) return true;
  combat.turn = place < at ? at - 1 : at;
  if (combat.turn === combat.list.length) {
    combat.turn = 0;
    combat.round++;
  }
  return true;
}
