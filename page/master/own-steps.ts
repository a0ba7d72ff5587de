import { type UndoEntry, undoStep } from "../campaign/live/undo";

/** Which reply made which undo step: recorded, applied after its repair, or by the player. */
const makers = new WeakMap<UndoEntry, string>();

/** Remembers that the newest undo step is this reply's. */
export function noteStep(turnId: string): void {
  const step = undoStep();
  if (step) makers.set(step, turnId);
}

/**
 * How many undo steps take a reply back as if it had never come; 0 when something else was
 * done since, which must not be undone with it.
 */
export function ownSteps(turnId: string): number {
  for (let back = 0; ; back++) {
    const step = undoStep(back);
    if (!step || makers.get(step) !== turnId) return 0;
    if (!step.data.includes(`"id":${JSON.stringify(turnId)}`)) return back + 1;
  }
}
