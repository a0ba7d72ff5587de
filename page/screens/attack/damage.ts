import type { RollResult } from "../../campaign/figures/rolls";
import { get } from "../../campaign/live/open";
import type { Attack, Combat } from "../../campaign/record";
import { saveSoon } from "../../campaign/saves/saves";
import { dice } from "../../dice";

/** The turn of a fight; outside of one, every blow is its own. */
const turnOf = ({ active, round, turn }: Combat): string | undefined =>
  active ? `${round}:${turn}` : undefined;

/** Rolls an attack's damage. Heavy Hammer Training throws a 1 again once in a turn. */
export function damage(row: Attack, isCritical = false): RollResult | null {
  const { name, type, damage: expr, heavyHammer } = row;
  const turn = turnOf(get().combat);
  const isSpent = !!heavyHammer && turn !== undefined && get().combat.hhKey === turn;
  const result = dice.roll({
    label: [
      `${name} — ${isCritical ? "CRITICAL " : ""}damage`,
      type && ` (${type})`,
      isSpent && " — Heavy Hammer already used this turn",
    ]
      .filter(Boolean)
      .join(""),
    expr,
    weapon: row,
    crit: isCritical,
    heavyHammer: !!heavyHammer && !isSpent,
    mode: "normal",
  });
  if (result?.hhUsed && turn) {
    get().combat.hhKey = turn;
    saveSoon("roll");
  }
  return result;
}
