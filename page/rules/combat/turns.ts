import { num } from "../../basics/numbers";
import { textOf } from "../../campaign/figures/collections";
import { isDefeated, isFoe } from "../../campaign/figures/combatants";
import type { Combatant, HeroView } from "../../campaign/record";
import { eligible, list } from "../heroes/list";
import type { CombatChange } from "./change";
import { rowOf } from "./heroes";
import { named } from "./names";
import { acting, note, order, passTurn } from "./order";

/**
 * Whether a combatant still takes turns. A hero at 0 hit points does: they roll against death;
 * the defeated and the dead are passed over.
 */
export function takesTurns(state: HeroView, row: Combatant): boolean {
  if (isFoe(row)) return !isDefeated(row);
  const hero = list(state).find((entry) => rowOf(state.combat, entry) === row);
  return !hero || eligible(hero);
}

/** Passes the turn to the next who can take it, so many times; nobody else can: it stays. */
export function nextTurn(state: HeroView, times = 1): void {
  const { combat } = state;
  const line = order(combat.list);
  const able = line.flatMap((row, place) => (takesTurns(state, row) ? [place] : []));
  if (!combat.active || !able.length) return;
  const at = combat.turn % line.length;
  const after = able.filter((place) => place > at);
  // On through this round, then the next one's from its top to whoever acts now.
  const places = [
    ...after,
    ...able.filter((place) => place <= at).map((place) => place + line.length),
  ];
  passTurn(combat, places[Math.min(times, places.length) - 1]!);
}

function tellTurn({ state: { combat }, op }: CombatChange): void {
  const text = `${acting(combat)!.name}'s turn`;
  note(combat, text);
  op(text);
}

/** "next" goes on along the order; "turn" gives the turn to whoever it names, fallen or not. */
export function turnPasses(change: CombatChange): void {
  const { state, value, warn } = change;
  const { combat } = state;
  const { next, turn } = value;
  if (!combat.active || !combat.list.length || !(next || turn)) return;
  if (!turn) nextTurn(state, Math.max(1, Math.trunc(num(next))));
  else {
    const line = order(combat.list);
    const [called] = named(line, turn);
    if (!called) {
      warn(`No one called "${textOf(turn)}" in the fight`);
      return;
    }
    combat.turned = true;
    if (called === acting(combat)) return;
    passTurn(combat, line.indexOf(called));
  }
  tellTurn(change);
}

/** The blows of an update land after its turns: whoever fell to them doesn't act any more. */
export function fallenPassedOver(change: CombatChange): void {
  const { state, value } = change;
  const current = acting(state.combat);
  if (!current || value.turn || value.end || takesTurns(state, current)) return;
  nextTurn(state);
  if (acting(state.combat) !== current) tellTurn(change);
}
