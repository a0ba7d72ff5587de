import type { Work } from "../../campaign/backup/work";
import { refuse, toast } from "../../kit/notices";
import { TW } from "../../tw";

/** A backup or a restore under way, as the Saves page shows it. */
interface Progress {
  /** "Backing up". */
  doing: string;
  name: string;
  done: number;
  all: number;
  stop(): void;
}

let current: Progress | undefined;

export const progress = (): Progress | undefined => current;

/** Does long work while the page shows how far it is; the player can stop it. */
export async function atWork(
  doing: string,
  failed: string,
  run: (work: Work) => Promise<unknown>,
): Promise<void> {
  if (current) return;
  const stopping = new AbortController();
  const { signal } = stopping;
  const told: Work["told"] = (name, done, all) => {
    current = { doing, name, done, all, stop: () => stopping.abort() };
    TW.render?.();
  };
  told("", 0, 0);
  try {
    await run({ signal, told });
  } catch (error) {
    if (signal.aborted) toast("Stopped.");
    else refuse(error, failed);
  } finally {
    current = undefined;
    TW.render?.();
  }
}
