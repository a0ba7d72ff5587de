import { TW } from "../../tw";
import type { CommitOptions, Mutator } from "../neighbours";

const NOTICE_EVERY_MS = 2500;

let lastNotice = Number.NEGATIVE_INFINITY;

/** A step made while a friend's campaign is on screen: their app makes it, or nobody does. */
export function commitAsGuest<Result>(
  label: string,
  mutator: Mutator<Result>,
  options: CommitOptions,
): Result | undefined {
  if (TW.core?.guestCommit) return TW.core.guestCommit(label, mutator, options);
  const now = Date.now();
  if (now - lastNotice >= NOTICE_EVERY_MS) {
    lastNotice = now;
    TW.ui?.toast(
      "You're at the host's table: the host's app makes the changes. Send your action in the Story.",
      "bad",
    );
  }
  return undefined;
}
