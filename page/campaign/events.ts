import { report } from "../basics/report";

/**
 * Why the campaign changed: "commit", "save", "roll", "library", "switch", "remote",
 * "replace", "undo", "update", or the reason a commit names for itself.
 */
export type ChangeReason = string;
export type Listener = (reason: ChangeReason) => void;

const listeners: Listener[] = [];

export function onChange(listener: Listener): void {
  listeners.push(listener);
}

export function emit(reason: ChangeReason): void {
  for (const listener of listeners) {
    // The step is already made: one listener's fault must not keep it from the others.
    try {
      listener(reason);
    } catch (error) {
      report(error);
    }
  }
}
