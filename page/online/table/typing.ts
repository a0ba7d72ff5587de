import type { Clock } from "./clock";
import { cleanWords } from "./fields";

const SIGNAL_MS = 700;

/** Tells the table what this player types: not each letter, but the last words always. */
export function typingSignal(clock: Clock, signal: (words: string) => void) {
  let words = "";
  let last = Number.NEGATIVE_INFINITY;
  let off: (() => void) | undefined;
  const send = (): void => {
    off = undefined;
    last = clock.now();
    signal(words);
  };
  return {
    note(text?: string): void {
      words = cleanWords(text ?? (words || "…"));
      if (off) return;
      const wait = last + SIGNAL_MS - clock.now();
      if (wait <= 0) send();
      else off = clock.after(wait, send);
    },
    done(): void {
      words = "";
      off?.();
      off = undefined;
    },
  };
}

/** What the screen shows of the others' typing. */
export interface Typing {
  names: readonly string[];
  /** Name to words. */
  drafts: ReadonlyMap<string, string>;
}

export const SILENCE: Typing = { names: [], drafts: new Map() };
