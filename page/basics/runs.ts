/** A piece of work that newer work makes void. */
export interface Run {
  readonly current: boolean;
}

/**
 * Work of which only the newest counts. Nothing is aborted: who comes back after a wait asks
 * `if (!mine.current) return`.
 */
export function runs() {
  let newest = 0;
  const now = (): Run => {
    const own = newest;
    return {
      get current() {
        return own === newest;
      },
    };
  };
  return {
    /** How often it was begun or ended. */
    get count(): number {
      return newest;
    },
    /** What is under way, for work that belongs to it. */
    now,
    begin(): Run {
      newest++;
      return now();
    },
    end(): void {
      newest++;
    },
  };
}
