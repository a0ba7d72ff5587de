import type { RollOptions, RollResult } from "../../campaign/figures/rolls";
import { get } from "../../campaign/live/open";
import { refuse, toast } from "../../kit/notices";
import { stillCurrent } from "../../master/current";
import { activeId } from "../../rules/heroes/model";
import { TW } from "../../tw";

/** What is being rolled for whom: pressed twice, it is still one roll. */
const inAir = new Set<string>();

async function land(result: RollResult, heroId: string, write: () => unknown): Promise<void> {
  const isCurrent = stillCurrent();
  await result.shown;
  if (!isCurrent({ heroId })) {
    toast("The campaign or active hero changed. The roll was not recorded.", "bad");
    return;
  }
  try {
    write();
  } catch (error) {
    refuse(error, "The roll could not be recorded.");
  }
}

export interface Throw {
  options: RollOptions;
  /** Refuses dice that show something else than was asked for. */
  accept?(result: RollResult): void;
  /** Writes the result for the hero who rolled, who may have left the keyboard by then. */
  write(result: RollResult, heroId: string): unknown;
}

/**
 * Rolls for the hero at the keyboard, and writes the result once the player has seen it. False
 * when nothing was rolled.
 */
export function throwDice({ options, accept, write }: Throw): boolean {
  const state = get();
  const heroId = activeId(state);
  const key = `${state.campaign.id} ${heroId} ${options.label}`;
  if (inAir.has(key)) return false;
  const result = TW.dice?.roll({ mode: "normal", quiet: true, ...options });
  if (!result) return false;
  accept?.(result);
  inAir.add(key);
  void land(result, heroId, () => write(result, heroId)).then(() => inAir.delete(key));
  return true;
}
