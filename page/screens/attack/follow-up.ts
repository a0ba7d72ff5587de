import type { Attack } from "../../campaign/record";
import { dice } from "../../dice";
import type { HeroRolls } from "../../dice/hero-rolls";
import { toast } from "../../kit/notices";
import { owner } from "../../kit/owner";
import { damage } from "./damage";
import { strike } from "./strike";

/** The damage that waits for the player, after the latest attack. */
let waiting: { owner: string; attack: Attack; isCritical: boolean } | undefined;

/** Rolls to hit, and keeps the damage ready on the dice tray; false when nothing was rolled. */
export function attack(row: Attack | undefined): boolean {
  const struck = row && strike(row);
  if (!struck) return false;
  waiting = { owner: owner(), attack: struck.attack, isCritical: struck.result.crit };
  return true;
}

// Under any later roll, a foe's or a spell's, the tray would offer damage that isn't its own.
dice.onThrow(() => {
  waiting = undefined;
});

const CHANGED = "The active hero changed. Reopen the original hero’s damage roll.";

function rollWaiting(): void {
  const blow = waiting;
  waiting = undefined;
  if (!blow) return;
  if (blow.owner === owner()) {
    damage(blow.attack, blow.isCritical);
    return;
  }
  toast(CHANGED, "bad");
  dice.mount();
}

/** What the tray offers after an attack. */
export const next: HeroRolls["next"] = () => {
  if (!waiting) return undefined;
  const { attack: row, isCritical } = waiting;
  return { label: `Roll ${isCritical ? "CRIT " : ""}damage (${row.damage})`, roll: rollWaiting };
};
