const PATIENCE_MS = 4000;

/** Resolves when the page has nothing to do, or has had something for too long. */
export function idle(): Promise<unknown> {
  return new Promise((resolve) => {
    if ("requestIdleCallback" in window) requestIdleCallback(resolve, { timeout: PATIENCE_MS });
    // Not every browser tells.
    else setTimeout(resolve, 200);
  });
}
