/** Seconds that notes are handed over ahead: so long the page may be busy with a long campaign. */
export const AHEAD = 1;

/** Where a mood stands in its time. */
export interface Beat {
  /** When the next step sounds, on the graph's clock. */
  due: number;
  /** The steps since the mood began. */
  count: number;
  /** A step's length in seconds. */
  length: number;
}

/** The steps that have to be handed over now. Those that a stall has swallowed are left out. */
export function stepsDue(beat: Beat, now: number): { at: number; count: number }[] {
  const steps: { at: number; count: number }[] = [];
  for (; beat.due < now + AHEAD; beat.due += beat.length, beat.count++) {
    if (beat.due >= now) steps.push({ at: beat.due, count: beat.count });
  }
  return steps;
}
