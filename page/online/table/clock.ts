/** Time as a table needs it; tests hand in one that they move themselves. */
export interface Clock {
  /** Milliseconds. */
  now(): number;
  /** Does the work after so many milliseconds, unless it is called off. */
  after(milliseconds: number, work: () => void): () => void;
}

export const realClock: Clock = {
  now: () => Date.now(),
  after(milliseconds, work) {
    const timer = setTimeout(work, milliseconds);
    return () => clearTimeout(timer);
  },
};
