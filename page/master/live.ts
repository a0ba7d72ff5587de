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

/** What everybody may see of the Game Master at work. Nothing of it is ever saved. */
export const live = {
  /** True from the moment a reply is asked for until it is recorded or has failed. */
  busy: false,
  /** The reply as far as it has arrived. */
  stream: "",
  /** Why the last reply failed, and for which campaign it was. */
  failure: null as { text: string; camp: string } | null,
  /** The first word is long in coming. */
  slowHint: false,
  queue: [] as readonly WaitingMove[],
  /** There only while the keyboard passes to the next hero by itself. */
  voiceHandoff: undefined as { campaign: string; from: string; to: string } | undefined,
};

export const { onChange, changed } = changeEvent();

export function show(change: Partial<typeof live>): void {
  Object.assign(live, change);
  changed();
}
