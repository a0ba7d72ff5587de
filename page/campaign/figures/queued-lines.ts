import type { HeroView } from "../record";

const MOST_LINES = 8;

/** Leaves a line for the Game Master, who reads it with the players' next message. */
export function queueLine({ saga }: HeroView, line: string): void {
  saga.queued = [...(saga.queued ?? []), line].slice(-MOST_LINES);
}
