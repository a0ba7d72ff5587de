/** Time as the road to the Game Master needs it; tests hand in one that doesn't wait. */
export interface Clock {
  /** Milliseconds that only ever rise, whatever is done to the computer's own clock. */
  now(): number;
  /** Rejects with the signal's reason as soon as it is stopped. */
  wait(milliseconds: number, signal?: AbortSignal): Promise<void>;
}

export const realClock: Clock = {
  now: () => performance.now(),
  wait: (milliseconds, signal) =>
    new Promise((resolve, reject) => {
      signal?.throwIfAborted();
      const stopped = (): void => {
        clearTimeout(timer);
        reject(signal?.reason);
      };
      const timer = setTimeout(() => {
        signal?.removeEventListener("abort", stopped);
        resolve();
      }, milliseconds);
      signal?.addEventListener("abort", stopped, { once: true });
    }),
};
