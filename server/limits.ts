import { HTTPException } from "hono/http-exception";

/** The most tries in so many minutes, by the account that is meant and by the sender's address. */
const MOST = {
  login: { account: 10, address: 100, minutes: 15 },
  signup: { account: 10, address: 50, minutes: 60 },
  forgot: { account: 5, address: 50, minutes: 60 },
  reset: { account: 20, address: 50, minutes: 60 },
  password: { account: 10, address: 100, minutes: 15 },
  report: { account: 30, address: 30, minutes: 60 },
};

/** An attacker with many addresses must not fill the memory with them. */
const MOST_COUNTS = 50_000;

/** Counts tries in memory: a restart forgives them, and nobody's address is ever written down. */
export class Limits {
  readonly #counts = new Map<string, { left: number; until: number }>();

  /** Takes one of `most` tries in `minutes`; the answer puts it back. Nothing when none is left. */
  take(key: string, most: number, minutes: number): (() => void) | undefined {
    const now = Date.now();
    let count = this.#counts.get(key);
    if (!count || count.until <= now) {
      this.#makeRoom(now);
      count = { left: most, until: now + minutes * 60_000 };
      this.#counts.set(key, count);
    }
    if (count.left <= 0) return undefined;
    const taken = count;
    taken.left--;
    return () => void taken.left++;
  }

  /** Takes a try of this kind or refuses; the answer gives it back after a success. */
  must(kind: keyof typeof MOST, account: string, address: string): () => void {
    const { minutes, ...most } = MOST[kind];
    // The address first: once it has no try left, it must not use up the account's.
    const ofAddress = this.take(`${kind} address ${address}`, most.address, minutes);
    const ofAccount = ofAddress && this.take(`${kind} account ${account}`, most.account, minutes);
    if (!ofAccount) {
      const message = `Too many tries. Wait ${minutes} minutes, then try again.`;
      throw new HTTPException(429, { message });
    }
    return () => {
      ofAddress();
      ofAccount();
    };
  }

  #makeRoom(now: number): void {
    if (this.#counts.size < MOST_COUNTS) return;
    for (const [key, { until }] of this.#counts) if (until <= now) this.#counts.delete(key);
    for (const key of this.#counts.keys()) {
      if (this.#counts.size < MOST_COUNTS) break;
      this.#counts.delete(key);
    }
  }
}
