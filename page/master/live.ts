import { changeEvent } from "../basics/change-event";

/** A move that waits for the Game Master to finish. */
export interface WaitingMove {
  text: string;
  /** Who typed it; null while one hero plays alone. */
  heroId: string | null;
  /** The player at another device. */
  by: string;
  /** The campaign it was typed for. */
  camp: string;
}

/** Why the last reply failed. */
export interface Failure {
  text: string;
  /** The campaign it was for. */
  camp: string;
  /** The player had something to do first: once that is done, the reason is gone. */
  isBlocked?: boolean;
  /** The reply that was to be written again: the next try is for its place too. */
  replaces?: string | undefined;
}

/** What everybody may see of the Game Master at work. Nothing of it is ever saved. */
export const live = {
  /** True from the moment a reply is asked for until it is recorded or has failed. */
  busy: false,
  /** The reply as far as it has arrived. */
  stream: "",
  failure: null as Failure | null,
  /** The first word is long in coming. */
  slowHint: false,
  /** Why no move is taken just now; empty when one is. */
  pause: "",
  queue: [] as readonly WaitingMove[],
  /** The campaign in which dice fell while the Game Master was writing: it is owed an answer. */
  owesAnswer: "",
  /** There only while the keyboard passes to the next hero by itself. */
  voiceHandoff: undefined as { campaign: string; from: string; to: string } | undefined,
};

export const { onChange, changed } = changeEvent();

export function show(change: Partial<typeof live>): void {
  Object.assign(live, change);
  changed();
}
