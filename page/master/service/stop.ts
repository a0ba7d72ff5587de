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
