import { report } from "../basics/report";
import type { DiceStyle, RollOptions, ShownDie } from "../campaign/figures/rolls";
import { prefs, reducedMotion } from "../campaign/saves/preferences";
import { TW } from "../tw";
import type { ShownOutcome } from "./tray";

/** The dice that tumble across the window, where the device can draw them. */
export interface Dice3d {
  readonly available: boolean;
  /** Resolves when the last die lies still: true, or false when none was thrown. */
  throw?(
    dice: readonly ShownDie[],
    options: { crit: boolean; fumble: boolean; style?: DiceStyle },
  ): Promise<boolean>;
  /** There is something new to read where the dice lie. */
  makeRoom?(): void;
}

declare module "../tw" {
  interface Modules {
    dice3d: Dice3d;
  }
}

const LONGEST_MS = 6000;

export function wait(milliseconds: number): Promise<void> {
  return new Promise((resolve) => setTimeout(resolve, milliseconds));
}

/** In a hidden window no die would ever land. */
export const canTumble = (): boolean =>
  !!TW.dice3d?.available && prefs.get().dice3d && !reducedMotion() && !document.hidden;

/** Throws the decided dice across the window; false when the player saw none land. */
export async function tumble(options: RollOptions, outcome: ShownOutcome): Promise<boolean> {
  const { dice3d } = TW;
  if (!dice3d?.throw || !canTumble()) return false;
  const { dice, crit, fumble } = outcome;
  const look = { crit: crit || !!options.crit, fumble, style: options.style };
  try {
    return await Promise.race([dice3d.throw(dice, look), wait(LONGEST_MS).then(() => false)]);
  } catch (error) {
    // The number stands whatever happens to its picture, and callers wait for it.
    report(error);
    return false;
  }
}
