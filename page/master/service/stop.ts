let latest: AbortController | undefined;

/** The one handle of a request that the player waits for, its retries and its repair included. */
export function stoppable(): AbortSignal {
  latest = new AbortController();
  return latest.signal;
}

/** The Stop button; what has ended already stays as it is. */
export function abort(): void {
  latest?.abort();
}

const LEAVING_MS = 10_000;
let leftAt = Number.NEGATIVE_INFINITY;

/** The page may be about to end, and its lines with it; a download looks the same, and it goes on. */
export function leavePage(): void {
  leftAt = performance.now();
}

export const isLeaving = (): boolean => performance.now() - leftAt < LEAVING_MS;
