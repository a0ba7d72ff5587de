/*
 * The rule of who may write: a window replaces only a text that it has read or written itself.
 * The storage looks while it writes, in one transaction, so nobody above can forget to ask.
 */

/** The write that made a text: "" for one without a mark, undefined where nothing is stored. */
export type Mark = string | undefined;

export interface Saved {
  text: string;
  mark: Mark;
}

/**
 * Makes one text of another window's and the own one; `before` is the one that this window went on
 * from. null leaves the other's as it is, undefined says that the two can't be made one: the own
 * text is kept beside it.
 */
export type Merge = (theirs: string | null, before: string | null) => string | null | undefined;

export type GuardedMerge = (theirs: string | null) => ReturnType<Merge>;

/** What a window knows under a key when it writes there. */
export interface Guard {
  /** The text it read, and its own writes since. */
  line: readonly Mark[];
  /** The mark of this write. */
  mark: string;
  /** Where the loser is kept when another window wrote meanwhile; nowhere: nothing is changed. */
  beside?: string;
  merge?: GuardedMerge;
}

/** What a write met in place of what its window knew; nothing when it landed. */
export type Met = "merged" | "beside" | "left" | undefined;

export interface Change {
  met?: Met;
  /** What to put under which key; null removes. */
  texts: [key: string, text: string | null][];
}

/** What becomes of a write, or a removal, that met another window's text. */
export function meeting(
  key: string,
  text: string | null,
  theirs: string | null,
  { merge, beside }: Pick<Guard, "merge" | "beside">,
): Change {
  if (theirs === text) return { texts: [[key, text]] };
  const both = merge?.(theirs);
  if (both === null) return { met: "left", texts: [] };
  if (both !== undefined) return { met: "merged", texts: [[key, both]] };
  if (!beside) return { met: "left", texts: [] };
  if (text !== null) return { met: "beside", texts: [[beside, text]] };
  // What is removed is the newest text, so that is what the copy must hold.
  const removal: Change["texts"] = [[beside, theirs]];
  return { met: "beside", texts: [...removal, [key, null]] };
}
