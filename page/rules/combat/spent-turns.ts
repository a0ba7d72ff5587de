import type { Combat, HeroView } from "../../campaign/record";
import { acting } from "./order";

/** More blows than anybody has: the whole action went into one thing. */
export const WHOLE_ACTION = 99;

const turnOf = ({ round }: Combat, id: string): string => `${round}:${id}`;

/** Counts the blows of whoever acts. Those struck on another's turn, in return, cost no turn. */
export function spendTurn(combat: Combat, id: string | undefined, blows = 1): void {
  if (!id || acting(combat)?.id !== id) return;
  combat.spent = { turn: turnOf(combat, id), blows: blowsStruck(combat) + blows };
}

/** How many blows whoever acts has struck since the turn came to them. */
export function blowsStruck(combat: Combat): number {
  const { spent } = combat;
  const current = acting(combat);
  return current && spent?.turn === turnOf(combat, current.id) ? spent.blows : 0;
}

const EXTRA_ATTACK = /\bextra attack\b(?: \((\d) attacks\))?/i;

/** How often a hero strikes with one action. */
export function blowsOf({ features }: HeroView): number {
  const counts = features.map(({ name }) => {
    const extra = EXTRA_ATTACK.exec(name);
    return extra ? Number(extra[1] ?? 2) : 1;
  });
  return Math.max(1, ...counts);
}
