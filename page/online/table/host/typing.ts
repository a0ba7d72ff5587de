/*
 * Keeps a time and, where words are known, a draft for each name, and reports who is typing
 * through `show` and to the guests. Each change calls `run`, which drops what is stale, reports,
 * and sets a single timer to run again until no mark is left.
 */
import type { Typing } from "../typing";
import { type HostTable, tell } from "./table";

const TYPING_MS = 4000;
const DRAFT_MS = 45_000;
const AGAIN_MS = 1000;

/** Gathers who at the table is typing what, and tells everybody. */
export function typingRelay(table: HostTable, show: (typing: Typing) => void) {
  const { clock, guests } = table;
  const marks = new Map<string, number>();
  const drafts = new Map<string, string>();
  let off: (() => void) | undefined;

  const forget = (name: string): void => {
    marks.delete(name);
    drafts.delete(name);
  };
  const run = (): void => {
    off?.();
    off = undefined;
    const now = clock.now();
    for (const [name, at] of marks) {
      // A name without a draft goes after 4 seconds, one with a draft after 45. Ten seconds after
      // the last key, a writer is no longer in `names`, but the draft is still shown.
      if (now - at > (drafts.has(name) ? DRAFT_MS : TYPING_MS)) forget(name);
    }
    const names = [...marks].filter(([, at]) => now - at <= TYPING_MS).map(([name]) => name);
    show({ names, drafts: new Map(drafts) });
    if (guests.size) {
      tell(table, "", "typing", { who: names, drafts: Object.fromEntries(drafts) });
    }
    if (marks.size) off = clock.after(AGAIN_MS, run);
  };
  return {
    /** Somebody types: without words to show when there is no text at all. */
    note(name: string, words: string | undefined): void {
      if (words === "") forget(name);
      else marks.set(name, clock.now());
      if (words) drafts.set(name, words);
      run();
    },
    done(name: string): void {
      if (!marks.has(name) && !drafts.has(name)) return;
      forget(name);
      run();
    },
    stop: () => off?.(),
  };
}

export type TypingRelay = ReturnType<typeof typingRelay>;
