export interface Late<Brought> {
  /** The part, once it has come. */
  readonly here: Brought | undefined;
  /** Fetches it; nothing when it can't be had now, and the next call tries again. */
  load(): Promise<Brought | undefined>;
}

/** A part of the program that the page's first load doesn't bring. */
export function late<Brought>(bring: () => Promise<Brought>): Late<Brought> {
  let here: Brought | undefined;
  let coming: Promise<Brought | undefined> | undefined;
  return {
    get here() {
      return here;
    },
    load() {
      coming ??= bring().then(
        (part) => {
          here = part;
          return part;
        },
        () => {
          coming = undefined;
          return undefined;
        },
      );
      return coming;
    },
  };
}
