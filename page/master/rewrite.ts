import { undo } from "../campaign/live/commit";
import { get } from "../campaign/live/open";
import { TW } from "../tw";
import type { Answer } from "./ask";
import { retry } from "./moves";
import { ownSteps } from "./own-steps";

/**
 * Takes the newest reply back with all that it changed, and asks for another. Refuses, and
 * undoes nothing, when the players did something since.
 */
export function rewrite(): Answer | undefined {
  const newest = get().saga.turns.at(-1);
  const steps = newest?.role === "gm" ? ownSteps(newest.id) : 0;
  if (!steps) {
    TW.ui?.toast("Only the newest reply can be rewritten", "bad");
    return undefined;
  }
  for (let step = 0; step < steps; step++) if (undo() === null) return undefined;
  return retry();
}
