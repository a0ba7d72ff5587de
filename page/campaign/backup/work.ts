/** How long work shows that it goes on, and hears that it is to stop. */
export interface Work {
  signal?: AbortSignal;
  /** Told before each campaign: its name, and how many are done of how many. */
  told?(name: string, done: number, all: number): void;
}

/** Between two campaigns: the page draws and hears the player. Throws when the work is stopped. */
export async function breathe(
  { signal, told }: Work,
  ...news: Parameters<NonNullable<Work["told"]>>
): Promise<void> {
  told?.(...news);
  await new Promise((done) => setTimeout(done));
  signal?.throwIfAborted();
}
