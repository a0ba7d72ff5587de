import { newUid } from "../library/uid";
import type { Guard, Mark, Merge, Saved } from "./guard";
import { copyKey, idOfKey } from "./keys";

interface Line {
  marks: Mark[];
  /** The newest text of this line that the database has. */
  base: string | null;
  /** Where this line's texts are kept once another window's took their place. */
  beside?: string;
}

/** What one window knows of the saves in the database. */
export interface Known {
  /** The newest text of every save but the chapters. */
  texts: Map<string, string>;
  /** Keys of texts that no start needs: they are read after it. */
  unread: Set<string>;
  /** Takes what the database holds for the text to go on from. */
  learn(key: string, saved: Saved | undefined): void;
  /** True when the text with this mark is the window's own, or the one it went on from. */
  knows(key: string, mark: Mark): boolean;
  /** For the next write, which belongs to the window's line from then on. */
  guard(key: string, merge?: Merge): Guard;
  /** For a removal; `keptAs` has the last copy of the text. */
  removal(key: string, keptAs?: string): Guard;
  /** The window goes on from this write, and from none before it. */
  landed(key: string, mark: Mark): void;
  /** The database has this text, as it is or made one with another window's. */
  stored(key: string, text: string | null): void;
  /** The newest mark, to see whether the window wrote meanwhile. */
  newest(key: string): Mark;
}

export function known(): Known {
  const name = newUid();
  const texts = new Map<string, string>();
  const unread = new Set<string>();
  const lines = new Map<string, Line>();
  let writes = 0;

  const nextMark = (): string => `${name}.${++writes}`;

  function lineOf(key: string): Line {
    const line = lines.get(key) ?? { marks: [undefined], base: null };
    lines.set(key, line);
    return line;
  }

  /** No other window may come to the same key, in the same millisecond either. */
  function besideKey(key: string, mark: string): string {
    const id = idOfKey(key);
    return id ? `${copyKey(id)}.${mark}` : `${key}.${Date.now()}.${mark}`;
  }

  return {
    texts,
    unread,
    learn(key, saved) {
      unread.delete(key);
      lines.set(key, { marks: [saved?.mark], base: saved?.text ?? null });
      if (saved) texts.set(key, saved.text);
      else texts.delete(key);
    },
    knows: (key, mark) => lineOf(key).marks.includes(mark),
    guard(key, merge) {
      const mark = nextMark();
      const line = lineOf(key);
      line.beside ??= besideKey(key, mark);
      const guard: Guard = { line: [...line.marks], mark, beside: line.beside };
      // Asked while it writes: by then the writes before this one have landed, or failed.
      if (merge) guard.merge = (theirs) => merge(theirs, lineOf(key).base);
      line.marks.push(mark);
      return guard;
    },
    removal(key, keptAs) {
      const { marks } = lineOf(key);
      const guard = { line: [...marks], mark: nextMark(), beside: keptAs };
      marks.push(undefined);
      return guard;
    },
    landed(key, mark) {
      const { marks } = lineOf(key);
      marks.splice(0, Math.max(0, marks.indexOf(mark)));
    },
    stored(key, text) {
      lineOf(key).base = text;
    },
    newest: (key) => lineOf(key).marks.at(-1),
  };
}
